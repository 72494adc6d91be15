namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class VaultHeistSample
{
    /// <summary>The team's, and what the box of the second room takes.</summary>
    public const int Keys = 993, Needed = 1000;

    /// <summary>The player in the team.</summary>
    public const int Place = 3;

    public const string Face = "9", NewTasksIn = "14h";

    public static readonly (string Badge, int Frame) Team = ("ui_gh_gicon_7", 3);

    public static readonly HeistTask Left = new("crown", "ID20202", 4, 9, 3, 5), Done = new("flame", "ID20203", 3, 3, 7), Right = new("star", "ID20201", 11, 15, 14, 25);
}

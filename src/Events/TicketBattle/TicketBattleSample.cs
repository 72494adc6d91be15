namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class TicketBattleSample
{
    /// <summary>The three best.</summary>
    public static readonly (string Name, string Badge, int Frame, int Tickets)[] Teams = [("Sleepy Otters", "ui_gh_gicon_3", 3, 300), ("Tea & Toast", "ui_gh_gicon_7", 2, 200), ("Paper Tigers", "ui_gh_gicon_5", 1, 100)];
}

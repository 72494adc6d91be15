namespace Tumbletray.Game;

/// <summary>The pictures and the colour of the pass, which change with the time of year.</summary>
/// <param name="Charm">The name of the picture on the button in the hall.</param>
sealed record SeasonTheme(string SceneryName, string Charm, Colour Colour)
{
    static readonly SeasonTheme[] themes =
    [
        new("pass_winter", "charm_winter", 0x3A9BE8),
        new("pass_spring", "charm_spring", 0x4FB83C),
        new("pass_summer", "charm_summer", 0xFF8A2E),
        new("pass_autumn", "charm_autumn", 0xE8642E),
    ];

    /// <summary>The name of the picture of the platforms on which the gifts stand.</summary>
    public string StepModel => SceneryName.Replace("pass", "step", StringComparison.Ordinal);

    /// <summary>The theme of the current month. Winter begins in December.</summary>
    public static SeasonTheme Current => themes[GameTime.Now.Month % 12 / 3];
}

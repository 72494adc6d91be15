namespace Tumbletray.Game;

/// <summary>The panel before a level of a race with streak bonuses: the player's place, and how much a win will count.</summary>
sealed class StreakSummaryCard : SummaryCard
{
    /// <param name="winsInARow">The number of levels won in a row.</param>
    public StreakSummaryCard(string icon, int place, int winsInARow) : base(icon)
    {
        Add(new Label($"#{place}", TextStyles.OnBlue with { Size = 120 }) { Offset = new(120, 66) });
        Add(new StreakLights(winsInARow, isShort: true) { Scale = new(0.9f), Offset = new(120, -70) });
    }
}

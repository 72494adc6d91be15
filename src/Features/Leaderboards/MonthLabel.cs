namespace Tumbletray.Game;

/// <summary>A label with a month in the player's language, for example "January 2027".</summary>
public sealed class MonthLabel : Label
{
    public MonthLabel(TextStyle style) : base("", style) => this.KeepUpdated(Show);

    /// <summary>When the month ended, in seconds since 1970.</summary>
    public long End
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Whether the year is below the month.</summary>
    public bool IsStacked { get; init; }

    void Show()
    {
        if (End == 0) return;
        // A month ends at the first moment of the next one.
        var month = Schedule.NumToTime(End).AddMonths(-1);
        // The names of the months are ID1067 (January) to ID1078 (December).
        Text = $"{I18N.GetText($"ID{1066 + month.Month}")}{(IsStacked ? '\n' : ' ')}{month.Year}";
    }
}

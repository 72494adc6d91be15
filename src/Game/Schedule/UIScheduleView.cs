/*
 * Lists the schedule for testers and keeps its texts current while the panel is open. Refresh
 * collects the entries and sorts them by the Order from StateOf, and the list fills each Row from
 * the entry at the same index. Each second only the rows are refreshed, and Row.Show asks StateOf
 * again, so the countdowns move but the order stays as it was.
 */
using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Shows testers all entries of the schedule and their state for this player. Available entries come first, ordered by their end, and then
/// future ones.
/// </summary>
public sealed partial class UIScheduleView : UIPanel
{
    readonly ListView<Row> rows;
    ScheduleConfigDB[] entries = [];

    /// <summary>Above everything that pops up in the hall.</summary>
    public override UILayer UILayer => UILayer.Tips;

    /// <summary>
    /// Does nothing unless the host is a tester's, so callers need no check of their own.
    /// </summary>
    public static void OnShow()
    {
        if (Host.Current.IsTester) UIManager.Instance.Show<UIScheduleView>();
    }

    public UIScheduleView()
    {
        Children =
        [
            new ColourRect(Colour.Black.Fade(0.6f)) { Touchable = true },
            new Image(Skins.Panel)
            {
                Inset = new(20, 40, 20, 20), Touchable = true,
                Children =
                [
                    new Label("Schedule", TextStyles.OnPanel with { Size = 56 })
                    {
                        IsPlainText = true, Anchor = Anchor.TopStretch, Size = new(-300, 100), Offset = new(0, -84),
                    },
                    new CrossButton(OnCloseClick, crossSize: 66) { Size = new(110, 112), Offset = new(-80, -82) },
                    rows = new ListView<Row>(static _ => new(), (row, i) => row.Show(entries[i]))
                    {
                        Inset = new(26, 160, 26, 40), RowHeight = 108, Gap = 10, Margin = 6,
                    },
                ],
            },
        ];
        this.EachSecond(() => rows.Refresh());
        this.PauseLevelWhileActive();
    }

    protected override void Refresh()
    {
        // Leaves out parts of offers that have neither a node nor a place among the pop-ups. The
        // sort is stable, so entries with equal Order keep their sequence.
        entries =
        [
            .. ScheduleTable.Instance.Entries.Where(static entry => entry.Node != "" || entry.Pop > 0).OrderBy(static entry => StateOf(entry).Order),
        ];
        rows.Count = entries.Length;
        rows.ScrollTo(0);
    }

    /// <summary>Returns until when an entry is available, or why it isn't and when it comes.</summary>
    internal static (string Text, bool IsAvailable, long Order) StateOf(ScheduleConfigDB entry)
    {
        // Available entries are ordered by their end, which is a much smaller number.
        const long future = long.MaxValue / 4, unavailable = long.MaxValue / 2;
        long now = GameTime.Seconds;
        if (ScheduleTable.IsAvailable(entry, out var window))
        {
            string endText = entry.From is null ? "always" : $"until {FormatDate(window.End)}, {FormatTimeLeft(window.End - now)} left";
            // Comes before the check of the node, so a used-up entry is reported as such even if
            // another has its place.
            if (ScheduleTable.Instance.IsUsedUp(entry, window.Start)) return ($"used up, {endText}", IsAvailable: false, unavailable);
            // Only one entry of a node is on offer at a time.
            var chosen = entry.Node == "" ? null : ScheduleTable.Instance.ChosenEntry(entry.Node);
            if (chosen is not null && chosen != entry) return ($"{chosen.Id} has its place", IsAvailable: false, unavailable);
            // An entry without From ends about 2.5e11 seconds after 1970, so it comes last among
            // the available ones but far below future, about 2.3e18.
            return (endText, IsAvailable: true, window.End);
        }
        // IsAvailable sets the window even when it returns false. Inside the window, only the
        // level can have made it fail.
        bool isLevelTooLow = now >= window.Start && now < window.End;
        if (isLevelTooLow) return ($"from level {entry.Level}", IsAvailable: false, unavailable + entry.Level);
        // There is no next start for an entry of length 0, or for one that has started and doesn't
        // repeat. Those sort last.
        if (entry.NextStart(now) is not { } next) return ("never", IsAvailable: false, long.MaxValue);
        // Sorts by the next start, ahead of used-up, displaced and level-locked entries.
        return ($"from {FormatDate(next)}, in {FormatTimeLeft(next - now)}", IsAvailable: false, future + next);
    }

    static string FormatDate(long seconds) => Schedule.NumToTime(seconds).ToString("ddd dd MMM HH:mm", CultureInfo.InvariantCulture);

    static string FormatTimeLeft(long seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        // From one day on, minutes are dropped: 93,600 seconds give "1d 2h", while 86,399 give
        // "23:59:59".
        return time.Days > 0 ? $"{time.Days}d {time.Hours}h" : $"{time:hh\\:mm\\:ss}";
    }

    sealed class Row : Image
    {
        readonly Label name, node, state;

        public Row() : base(Skins.Row) => Children =
        [
            name = CreateText(new(30, 8, 600, 52), 38),
            node = CreateText(new(30, 56, 600, 14), 28),
            state = CreateText(new(420, 8, 30, 14), 32),
        ];

        static Label CreateText(Inset inset, float size) => new("", TextStyles.OnPanel with { Size = size })
        {
            IsPlainText = true, Inset = inset, Align = TextAlign.Start, Wrap = false, SmallestSize = 28,
        };

        public void Show(ScheduleConfigDB entry)
        {
            var (text, isAvailable, _) = StateOf(entry);
            name.Text = entry.Id;
            node.Text = entry.Node == "" ? "pops up in the hall" : entry.Node;
            state.Text = text;
            Alpha = isAvailable ? 1 : 0.6f;
        }
    }
}

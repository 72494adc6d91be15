namespace Tumbletray.Game;

/// <summary>
/// One occurrence of a schedule entry. It ends by itself. What the player does with it is saved until the next occurrence.
/// </summary>
public sealed class KXOPSItem // alias ScheduleOccurrence
{
    readonly long start, end;
    readonly ScheduleOccurrence? parent;

    /// <param name="parent">The offer of which this is a part, or null.</param>
    internal KXOPSItem(ScheduleConfigDB entry, long start, long end, ScheduleOccurrence? parent = null)
    {
        Entry = entry;
        this.start = start;
        this.end = end;
        this.parent = parent;
        Record = ScheduleModel.Instance.GetOrAddRecord(entry, start);
    }

    /// <summary>The schedule entry, with its price, action and so on.</summary>
    public ScheduleConfigDB Entry { get; }

    internal EntryRecord Record { get; }

    /// <summary>
    /// Whether this is available to the player. It must not be over, used up, closed or bought for good, and neither must the offer of
    /// which it is a part.
    /// </summary>
    internal bool IsOffered => !IsOver && !Record.IsClosed
        && (Entry.TIMES_ACTION == 0 || Record.Uses < Entry.TIMES_ACTION)
        && !ScheduleModel.Instance.HasPermanentFlag(Entry.Keeps)
        && (parent is null || parent.IsOffered);

    /// <summary>Whether this occurrence is over. A page that was already open may still show it.</summary>
    internal bool IsOver => GameTime.Seconds >= end;

    /// <summary>Returns the contents: amounts by the names of items.</summary>
    public Dictionary<string, string> GetItems() => Entry.Items;

    /// <summary>Returns further values for the feature, such as "percent_off".</summary>
    public Dictionary<string, string> GetInfos() => Entry.Infos;

    /// <summary>The rewards that <see cref="GetItems"/> describes.</summary>
    public List<ItemAmount> Rewards
    {
        get
        {
            List<ItemAmount> rewards = [];
            foreach (var (name, amount) in GetItems())
                if (int.TryParse(amount, out int count) && Schedule.ItemIdOf(name, count) is > 0 and var id) rewards.Add(new(id, count));
            return rewards;
        }
    }

    /// <summary>The price in money, as text for a button. It is empty for anything that is free or costs a video.</summary>
    public string Price => Entry.ACTION is nameof(KXCOPSStyle.inApp) or nameof(KXCOPSStyle.inAppUnConsume)
        ? Checkout.FormatPrice(Entry.PRICE)
        : "";

    /// <summary>Returns the start in seconds since 1970.</summary>
    public long GetStartTime() => start;

    /// <summary>The seconds that are left. Below 1, this occurrence or its countdown is over.</summary>
    public long SecondsLeft
    {
        get
        {
            long now = GameTime.Seconds, countdownStart = Record.Countdown;
            if (countdownStart == 0) return end - now;
            return Math.Min(end, countdownStart + Entry.CountdownSeconds) - now;
        }
    }

    /// <summary>The scheduled end in seconds since 1970, without regard to the countdown.</summary>
    public long ScheduledEnd => end;

    /// <summary>How often this can be used; 0 means without limit.</summary>
    public int MaxUses => Entry.TIMES_ACTION;

    /// <summary>How often this has been used.</summary>
    public int Uses => Record.Uses;

    public bool IsFirstShow() => Record.Shows == 0;

    /// <summary>Saves a text of the feature, such as the player's progress. It is kept until the next occurrence.</summary>
    public void SaveExtraParams(string value)
    {
        Record.ExtraParams = value;
        Save();
    }

    public string? GetExtraParams(string? defaultValue) => Record.ExtraParams ?? defaultValue;

    /// <summary>Saves another text, independent of the first. In spite of the name, there is only one for each entry.</summary>
    public void SaveExtraParamsByID(string value)
    {
        Record.ExtraParamsByID = value;
        Save();
    }

    public string? GetExtraParamsByID(string? defaultValue) => Record.ExtraParamsByID ?? defaultValue;

    /// <summary>Counts one more time that the player has seen the entry.</summary>
    public void CountAsSeen()
    {
        Record.Shows++;
        Save();
    }

    /// <summary>
    /// Plays the video, buys the pack and so on. <paramref name="callback"/> is called exactly once, with whether this was completed.
    /// </summary>
    public void Use(Action<bool>? callback = null) => ScheduleActions.Perform(this, isComplete =>
    {
        if (isComplete)
        {
            Record.Uses++;
            if (parent is not null) parent.Record.Uses++;
            ScheduleModel.Instance.SetPermanentFlag(Entry.Keeps);
            Save();
        }
        callback?.Invoke(isComplete);
    });

    /// <summary>
    /// The parts of an offer in order, such as steps or packs to choose from. Buying a part also counts as using the whole offer.
    /// </summary>
    public List<ScheduleOccurrence> Parts => field ??=
    [
        .. Entry.Children.Select(ScheduleTable.Instance.FindEntry).OfType<ScheduleConfigDB>()
            .Select(part => new ScheduleOccurrence(part, start, end, parent: this)),
    ];

    /// <summary>Starts the countdown, unless it is already running.</summary>
    public void StartCountdown()
    {
        if (Record.Countdown > 0) return;
        Record.Countdown = GameTime.Seconds;
        Save();
    }

    /// <summary>Resets the number of uses, for packs that can be bought again at once or on the next day.</summary>
    internal void ResetUses()
    {
        Record.Uses = 0;
        Save();
    }

    /// <summary>Closes the entry until its next occurrence.</summary>
    public void Close()
    {
        Record.IsClosed = true;
        Save();
    }

    static void Save() => ScheduleModel.Instance.SaveData();

    [Obsolete("Use StartCountdown")] public void Staged_StartCountdown() => StartCountdown();
    [Obsolete("Use Close")] public void Staged_Close() => Close();
    [Obsolete("Use ScheduledEnd")] public long GetOutsideEndTime() => ScheduledEnd;
    [Obsolete("Use Uses")] public int GetCompleteTimes() => Uses;
    [Obsolete("Use MaxUses")] public int GetTimes() => MaxUses;
    [Obsolete("Use Entry")] public ScheduleConfigDB m_KXOPSItemModel => Entry;
    [Obsolete("Use SecondsLeft")] public long GetEndTime() => SecondsLeft;
    [Obsolete("Use CountAsSeen")] public void ActionShow(string? opsExtraParams = null) => CountAsSeen();
    [Obsolete("Call Use")] public void ActionClick(Action<bool>? callback = null) => Use(callback);
    [Obsolete("Use Parts")] public List<ScheduleOccurrence> GetKXOPSItemList() => Parts;
}

namespace Tumbletray.Game;

/// <summary>
/// An entry of the schedule, for one of the times that it is there. Its seconds run out by themselves; what the player does with
/// it is saved until it comes again.
/// </summary>
public sealed class KXOPSItem
{
    readonly long start, end;
    readonly KXOPSItem? whole;
    List<KXOPSItem>? parts;

    /// <param name="whole">The offer that it is a part of.</param>
    internal KXOPSItem(ScheduleConfigDB entry, long start, long end, KXOPSItem? whole = null)
    {
        (m_KXOPSItemModel, this.start, this.end, this.whole) = (entry, start, end, whole);
        Record = PublisherModel.Instance.Of(entry, start);
    }

    /// <summary>What the schedule says: price, action and so on.</summary>
    public ScheduleConfigDB m_KXOPSItemModel { get; }

    internal OpsRecord Record { get; }

    /// <summary>It can be handed out: still there, not used up, not closed and not bought for good, nor is the whole that it is a part of.</summary>
    internal bool IsOffered => !IsOver && !Record.IsClosed
        && (m_KXOPSItemModel.TIMES_ACTION == 0 || Record.Uses < m_KXOPSItemModel.TIMES_ACTION)
        && !PublisherModel.Instance.Owns(m_KXOPSItemModel.Keeps)
        && whole is not { IsOffered: false };

    /// <summary>It has gone; a page that was open then may still show it.</summary>
    internal bool IsOver => GameTime.Seconds >= end;

    public Dictionary<string, string> GetItems() => m_KXOPSItemModel.Items;

    public Dictionary<string, string> GetInfos() => m_KXOPSItemModel.Infos;

    /// <summary>What <see cref="GetItems"/> means: ready to be shown and granted.</summary>
    public List<PropsClass> Rewards
    {
        get
        {
            List<PropsClass> rewards = [];
            foreach (var (word, amount) in GetItems())
                if (int.TryParse(amount, out int count) && VanteoSdkManager.StrToPropsId(word, count) is > 0 and var id) rewards.Add(new(id, count));
            return rewards;
        }
    }

    /// <summary>What it costs in money, as a button writes it; empty when it is free or a video.</summary>
    public string Price => m_KXOPSItemModel.ACTION is nameof(KXCOPSStyle.inApp) or nameof(KXCOPSStyle.inAppUnConsume)
        ? $"${m_KXOPSItemModel.PRICE}"
        : "";

    /// <summary>The moment at which it began.</summary>
    public long GetStartTime() => start;

    /// <summary>Seconds left; below 1 it is over.</summary>
    public long GetEndTime()
    {
        long now = GameTime.Seconds;
        long left = end - now;
        return Record.Countdown == 0 ? left : Math.Min(left, Record.Countdown + m_KXOPSItemModel.CountdownSeconds - now);
    }

    /// <summary>The moment at which it ends, whatever its countdown says.</summary>
    public long GetOutsideEndTime() => end;

    public int GetTimes() => m_KXOPSItemModel.TIMES_ACTION;

    public int GetCompleteTimes() => Record.Uses;

    public bool IsFirstShow() => Record.Shows == 0;

    /// <summary>Keeps a text with it, until it comes again.</summary>
    public void SaveExtraParams(string value)
    {
        Record.ExtraParams = value;
        Save();
    }

    public string? GetExtraParams(string? defaultValue) => Record.ExtraParams ?? defaultValue;

    /// <summary>Another text, kept apart.</summary>
    public void SaveExtraParamsByID(string value)
    {
        Record.ExtraParamsByID = value;
        Save();
    }

    public string? GetExtraParamsByID(string? defaultValue) => Record.ExtraParamsByID ?? defaultValue;

    /// <summary>The player has seen it.</summary>
    public void ActionShow(string? opsExtraParams = null)
    {
        Record.Shows++;
        Save();
    }

    /// <summary>Plays the video, buys the pack and so on. <paramref name="callback"/> always comes, once: whether it was done to the end.</summary>
    public void ActionClick(Action<bool>? callback = null) => PublisherActions.Run(this, isComplete =>
    {
        if (isComplete)
        {
            Record.Uses++;
            if (whole is not null) whole.Record.Uses++;
            PublisherModel.Instance.Keep(m_KXOPSItemModel.Keeps);
            Save();
        }
        callback?.Invoke(isComplete);
    });

    /// <summary>What it is made up of, in order: packs to choose from, steps. Who buys one has used the whole, too.</summary>
    public List<KXOPSItem> GetKXOPSItemList() => parts ??=
    [
        .. m_KXOPSItemModel.Children.Select(KXOPSMgr.Instance.Entry).OfType<ScheduleConfigDB>().Select(part => new KXOPSItem(part, start, end, this)),
    ];

    /// <summary>Its time begins to run.</summary>
    public void Staged_StartCountdown()
    {
        if (Record.Countdown > 0) return;
        Record.Countdown = GameTime.Seconds;
        Save();
    }

    /// <summary>It can be used as often as at first, for what is counted by days.</summary>
    internal void Refill()
    {
        Record.Uses = 0;
        Save();
    }

    /// <summary>It is gone until it comes again.</summary>
    public void Staged_Close()
    {
        Record.IsClosed = true;
        Save();
    }

    static void Save() => PublisherModel.Instance.SaveData();
}

using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A mail with rewards.</summary>
public class MailInfor
{
    public int ID { get; set; }
    /// <summary>When the mail was sent, in seconds since 1970.</summary>
    public long SaveTime { get; set; }
    /// <summary>Whether the rewards have been claimed.</summary>
    public bool IsOpen { get; set; }
    public string? StrTitle { get; set; }
    /// <summary>The id of a text.</summary>
    [JsonIgnore] public string? TitleId { get => StrTitle; set => StrTitle = value; }
    public List<ItemAmount>? ListItem { get; set; }
    [JsonIgnore] public List<ItemAmount>? Rewards { get => ListItem; set => ListItem = value; }
    /// <summary>The <see cref="ChangeReason"/> with which the rewards are granted.</summary>
    public int AddType { get; set; }
}

/// <summary>The saved mailbox.</summary>
public class MailData
{
    public List<MailInfor> InforList { get; set; } = [];
    [JsonIgnore] public List<MailInfor> Mails { get => InforList; set => InforList = value; }
    /// <summary>The id of the next mail.</summary>
    public int AddId { get; set; }
    /// <summary>When old mails were last deleted, in seconds since 1970.</summary>
    public long BeforeDec { get; set; }
}

/// <summary>
/// The mailbox, for rewards that wait for the player, such as those of past events. A mail expires at midnight UTC, six to seven days after
/// it was sent. To send one, call <c>MailModel.Instance.SendMail(rewards, titleId, ChangeReason.FishGiftRank)</c>.
/// </summary>
public sealed class MailModel : BaseModel<MailModel, MailData>
{
    const int DaysKept = 7, LastId = 999_999;

    internal const long Day = TimeSpan.SecondsPerDay;

    /// <summary>Whether the mailbox is open. The daily deletion of expired mails waits until it is closed.</summary>
    internal bool IsMailboxOpen { get; set; }

    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventGlobal.EverySecond, _ => DeleteExpired());

    public override void InitData()
    {
        base.InitData();
        // The mailbox is opened from the settings.
        GameController.Instance.RedDots.Register(RedDotType.Setting, CheckCanGetRed);
    }

    /// <summary>Puts a mail with rewards into the player's mailbox. Without rewards, there is no mail.</summary>
    /// <param name="titleId">The id of the title's text.</param>
    /// <param name="sentAt">When the mail was sent, in seconds since 1970; 0 means now.</param>
    public void SendMail(IEnumerable<ItemAmount> rewards, string titleId, ChangeReason reason, long sentAt = 0)
    {
        List<ItemAmount> items = [.. rewards];
        if (items.Count == 0) return;
        if (Data.AddId > LastId) Data.AddId = 1;
        Data.Mails.Add(new()
        {
            ID = Data.AddId++, SaveTime = sentAt > 0 ? sentAt : GameTime.Seconds, TitleId = titleId, Rewards = items, AddType = (int)reason,
        });
        SaveData();
        UpdateRedDot();
    }

    /// <summary>Returns the seconds until a mail expires. Below 1 it has expired.</summary>
    public static long SecondsLeft(MailInfor mail) => (mail.SaveTime / Day + DaysKept) * Day - GameTime.Seconds;

    public static bool IsClaimable(MailInfor mail) => !mail.IsOpen && SecondsLeft(mail) > 0;

    /// <summary>Whether at least one mail can be claimed.</summary>
    public bool CheckCanGetRed() => Data.Mails.Exists(IsClaimable);

    /// <summary>Returns all mails, unclaimed ones first and newer ones before older ones.</summary>
    public IReadOnlyList<MailInfor> SortMails()
    {
        Data.Mails = [.. Data.Mails.OrderBy(static mail => mail.IsOpen).ThenByDescending(static mail => mail.SaveTime)];
        return Data.Mails;
    }

    /// <summary>Grants the rewards of these mails and returns one flight for each item. Claimed and expired mails bring nothing.</summary>
    public IReadOnlyList<RewardFlight> Claim(IEnumerable<MailInfor> mails)
    {
        List<RewardFlight> claimed = [];
        foreach (var mail in mails.Where(IsClaimable).ToArray())
        {
            mail.IsOpen = true;
            var reason = (ChangeReason)mail.AddType;
            bool isKnown = reason != ChangeReason.None && Enum.IsDefined(reason);
            claimed.AddRange(RewardFlight.Grant(mail.Rewards ?? [], isKnown ? reason : ChangeReason.MailAward));
        }
        SaveData();
        UpdateRedDot();
        return RewardFlight.AddUp(claimed);
    }

    /// <summary>Deletes all claimed and expired mails.</summary>
    public void DeceleteTotalInfor()
    {
        if (Data.Mails.RemoveAll(static mail => !IsClaimable(mail)) > 0) SaveData();
    }

    /// <summary>Deletes expired mails if that hasn't happened today.</summary>
    void DeleteExpired()
    {
        if (IsMailboxOpen || GameTime.Seconds / Day <= Data.BeforeDec / Day) return;
        Data.BeforeDec = GameTime.Seconds;
        Data.Mails.RemoveAll(static mail => SecondsLeft(mail) < 1);
        SaveData();
        UpdateRedDot();
    }

    static void UpdateRedDot() => GameController.Instance.RedDots.UpdateDot(RedDotType.Setting);

    [Obsolete("Use SendMail")] public void AddInfor(IEnumerable<ItemAmount> rewards, string titleId, ChangeReason reason, long sentAt = 0) =>
        SendMail(rewards, titleId, reason, sentAt);
}

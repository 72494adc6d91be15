namespace Tumbletray.Game;

public class MailInfor
{
    public int ID { get; set; }
    public long SaveTime { get; set; }
    /// <summary>What was in it is taken.</summary>
    public bool IsOpen { get; set; }
    /// <summary>Id of a text.</summary>
    public string? StrTitle { get; set; }
    public List<PropsClass>? ListItem { get; set; }
    /// <summary>A <see cref="ResChangeType"/>.</summary>
    public int AddType { get; set; }
}

public class MailData
{
    public List<MailInfor> InforList { get; set; } = [];
    /// <summary>The next mail's.</summary>
    public int AddId { get; set; }
    /// <summary>When old mails were last thrown away.</summary>
    public long BeforeDec { get; set; }
}

/// <summary>
/// Rewards that wait for the player, such as those of events that are over:
/// <c>MailModel.Instance.AddInfor(rewards, "ID1444", ResChangeType.FishGiftRank)</c>. They wait for seven days, which end at
/// midnight UTC.
/// </summary>
public sealed class MailModel : BaseModel<MailModel, MailData>
{
    const int Days = 7, LastId = 999_999;

    const long Day = 86_400;

    /// <summary>The mailbox is open: nothing is thrown away under the player's fingers.</summary>
    internal bool IsInOpen { get; set; }

    private protected override void Begin() => EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ => CheckTimeAndDec());

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.Setting, CheckCanGetRed);
    }

    /// <param name="strTitle">Id of a text.</param>
    /// <param name="GMAddTimt">When it was sent; now unless given.</param>
    public void AddInfor(IEnumerable<PropsClass> ListAward, string strTitle, ResChangeType type, long GMAddTimt = 0)
    {
        List<PropsClass> rewards = [.. ListAward];
        if (rewards.Count == 0) return;
        if (Data.AddId > LastId) Data.AddId = 1;
        Data.InforList.Add(new()
        {
            ID = Data.AddId++, SaveTime = GMAddTimt > 0 ? GMAddTimt : GameTime.Seconds,
            StrTitle = strTitle, ListItem = rewards, AddType = (int)type,
        });
        SaveData();
        Tell();
    }

    /// <summary>Seconds until a mail is lost; below 1 it is.</summary>
    public static long TimeLeft(MailInfor mail) => (mail.SaveTime / Day + Days) * Day - GameTime.Seconds;

    public static bool IsWaiting(MailInfor mail) => !mail.IsOpen && TimeLeft(mail) > 0;

    /// <summary>At least one mail waits.</summary>
    public bool CheckCanGetRed() => Data.InforList.Exists(IsWaiting);

    /// <summary>Those that wait first, and the newest first.</summary>
    public IReadOnlyList<MailInfor> Sorted()
    {
        Data.InforList = [.. Data.InforList.OrderBy(static mail => mail.IsOpen).ThenByDescending(static mail => mail.SaveTime)];
        return Data.InforList;
    }

    /// <summary>Grants what is in these mails, and answers that. What was taken or is lost brings nothing.</summary>
    public List<PropsClass> Claim(IEnumerable<MailInfor> mails)
    {
        List<PropsClass> claimed = [];
        foreach (var mail in mails.Where(IsWaiting).ToArray())
        {
            mail.IsOpen = true;
            var reason = (ResChangeType)mail.AddType;
            bool isKnown = reason != ResChangeType.None && Enum.IsDefined(reason);
            UserModel.Instance.OnReciveReward(mail.ListItem, isKnown ? reason : ResChangeType.MailAward);
            claimed.AddRange(mail.ListItem ?? []);
        }
        if (claimed.Count == 0) return claimed;
        SaveData();
        Tell();
        return PropsClass.AddUp(claimed);
    }

    /// <summary>Throws away what was taken and what is lost.</summary>
    public void DeceleteTotalInfor()
    {
        if (Data.InforList.RemoveAll(static mail => !IsWaiting(mail)) > 0) SaveData();
    }

    /// <summary>Once a day what is lost is thrown away.</summary>
    void CheckTimeAndDec()
    {
        if (IsInOpen || GameTime.Seconds / Day <= Data.BeforeDec / Day) return;
        Data.BeforeDec = GameTime.Seconds;
        Data.InforList.RemoveAll(static mail => TimeLeft(mail) < 1);
        SaveData();
        Tell();
    }

    static void Tell() => GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Setting);
}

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

/// <summary>Rewards that wait for the player.</summary>
public sealed class MailModel : BaseModel<MailModel, MailData>;

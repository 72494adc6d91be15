namespace Tumbletray.Game;

public class SignData
{
    public int Id { get; set; }
    public bool IsSigned { get; set; }
    public long SignTime { get; set; }
}

/// <summary>The sign-in calendar.</summary>
public class SignListData
{
    public Dictionary<int, SignData>? SignDatas { get; set; }
    public bool IsTodaySigned { get; set; }
    /// <summary>Midnight of the first day.</summary>
    public long StartSinedTime { get; set; }
    /// <summary>Days signed in a row.</summary>
    public int CurToday { get; set; }
    /// <summary>Midnight of the last signed day.</summary>
    public long LastSignTime { get; set; }
}

public sealed class SignModel : BaseModel<SignModel, SignListData>
{
    protected override SignListData NewRecord() => new()
    {
        SignDatas = SignController.Instance.GetSignConfigDBs().ToDictionary(row => row.ID, row => new SignData { Id = row.ID }),
        StartSinedTime = Utility.ConvertDateTimeInt(GameTime.Now.Date),
    };
}

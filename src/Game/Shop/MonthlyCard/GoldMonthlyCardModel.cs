namespace Tumbletray.Game;

/// <summary>The card that pays coins every day.</summary>
public class GoldMonthlyCardData
{
    public string? commid { get; set; }
    public bool isbuy { get; set; }
    /// <summary>From then on the next card is offered.</summary>
    public long exchangetime { get; set; }
    public long endtime { get; set; }
    /// <summary>Today's coins were taken.</summary>
    public bool isRecive { get; set; }
    /// <summary>Days paid so far.</summary>
    public int hasRecive { get; set; }
}

public sealed class GoldMonthlyCardModel : BaseModel<GoldMonthlyCardModel, GoldMonthlyCardData>, INewDay
{
    const string FirstCard = "GMC01";
    const int Day = 24 * 3600;

    protected override GoldMonthlyCardData NewRecord() => new()
    {
        commid = FirstCard,
        exchangetime = GameTime.Seconds + (GoldMonthlyCardController.Instance.GetGoldMonthlyCardConfigDBbyID(FirstCard)?.nextgoldnum ?? 0) * Day,
    };

    public void RefreshDay()
    {
        Data.isRecive = false;
        SaveData();
    }
}

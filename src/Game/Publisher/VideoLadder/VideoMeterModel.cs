namespace Tumbletray.Game;

public class VideoMeterData
{
    /// <summary>Watched today for free coins.</summary>
    public int watchnum { get; set; }
}

public sealed class VideoMeterModel : BaseModel<VideoMeterModel, VideoMeterData>, INewDay
{
    public void RefreshDay()
    {
        Data.watchnum = 0;
        SaveData();
    }
}

namespace Tumbletray.Game;

public sealed partial class VanteoSdkManager
{
    /// <summary>Seconds since 1970, the same for all players.</summary>
    public long GetCurTime() => GameTime.Seconds;

    public static DateTime NumToTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public DateTime GetNowDateTime() => NumToTime(GetCurTime());

    /// <summary>Under which the services know this player.</summary>
    public string GetUserAdJustId() => PublisherModel.Instance.Data.AdjustId;
}

namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>Plain names for what a player gets for going on after failing. A strike is one of lightning.</summary>
public static class Revival
{
    // After the tray was full. Its objects return to the board.
    public const ResurgenceType EmptyTray = ResurgenceType.ResurgenceType_Recall;
    public const ResurgenceType EmptyTrayAndSmallStrike = ResurgenceType.ResurgenceType_Recall2SFlash60Time;
    public const ResurgenceType EmptyTrayAndBigStrike = ResurgenceType.ResurgenceType_Recall1BFlash60Time;

    // After time was up
    public const ResurgenceType Minute = ResurgenceType.ResurgenceType_60Time;
    public const ResurgenceType MinuteAndSmallStrike = ResurgenceType.ResurgenceType_60Time2sFlash;
    public const ResurgenceType MinuteAndBigStrike = ResurgenceType.ResurgenceType_60Time1bFlash;

    // No view offers these.
    public const ResurgenceType ThreeObjects = ResurgenceType.ResurgenceType_Ad, TwentySeconds = ResurgenceType.ResurgenceType_Ad20Time;
}

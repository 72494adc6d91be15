namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>Plain names for what a player gets for going on after failing. A strike is one of lightning.</summary>
public static class Revival
{
    // After the tray was full. Its objects return to the board.
    public const RevivalHelp EmptyTray = RevivalHelp.ResurgenceType_Recall;
    public const RevivalHelp EmptyTrayAndSmallStrike = RevivalHelp.ResurgenceType_Recall2SFlash60Time;
    public const RevivalHelp EmptyTrayAndBigStrike = RevivalHelp.ResurgenceType_Recall1BFlash60Time;

    // After time was up
    public const RevivalHelp Minute = RevivalHelp.ResurgenceType_60Time;
    public const RevivalHelp MinuteAndSmallStrike = RevivalHelp.ResurgenceType_60Time2sFlash;
    public const RevivalHelp MinuteAndBigStrike = RevivalHelp.ResurgenceType_60Time1bFlash;

    // No view offers these.
    public const RevivalHelp ThreeObjects = RevivalHelp.ResurgenceType_Ad, TwentySeconds = RevivalHelp.ResurgenceType_Ad20Time;
}

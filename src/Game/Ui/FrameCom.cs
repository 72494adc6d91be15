namespace Tumbletray.Game;

/// <summary>A player's picture in a frame. It shows what it is told, whoever's it is.</summary>
public sealed class FrameCom : RectNode
{
    /// <summary>By number: everybody's, the season pass's, the anglers'.</summary>
    static readonly Sprite[] frames = [Skins.BlueCard, Skins.Card, Skins.GreenButton];

    readonly Image frame, icon, badge;

    public FrameCom()
    {
        Size = new(120);
        Children =
        [
            frame = new Image(frames[0]) { Anchor = Anchor.Fill },
            icon = new Image { Inset = new(8, 2, 8, 14) },
            badge = new Image { Anchor = Anchor.BottomRight, Offset = new(-14, 16), Size = new(56), Active = false },
        ];
    }

    /// <summary>One of the pictures "1" to "12"; anything else changes nothing.</summary>
    public void SetIcon(string iconName)
    {
        if (Utility.CheckHeadIconValidity(iconName)) ResLoadMgr.Instance.LoadHeadIcon(icon, iconName);
    }

    public void SetFrameShow(int frameNum)
    {
        if (frameNum >= 0 && frameNum < frames.Length) frame.Sprite = frames[frameNum];
    }

    /// <summary>The player's place among last season's masters, 1 to 3; there is none for others.</summary>
    public void SetBadgeStatus(int badgeNum)
    {
        badge.Active = badgeNum is >= 1 and <= 3;
        if (badge.Active) badge.Sprite = Things.Portrait(badgeNum switch { 1 => "cup_gold", 2 => "cup_silver", _ => "cup_bronze" });
    }
}

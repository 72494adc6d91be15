namespace Tumbletray.Game;

/// <summary>A player's picture in a frame. It shows what it is told, whoever's it is.</summary>
public sealed class FrameCom : RectNode
{
    /// <summary>By number: everybody's, the season pass's, the anglers'.</summary>
    static readonly string[] frames = ["frame_white", "frame_festive", "frame_angler"];

    readonly Image frame, icon, badge;

    public FrameCom()
    {
        Size = new(120);
        Children =
        [
            new Image(Skins.BlueCard) { Inset = new(10) },
            icon = new Image { Inset = new(14) },
            frame = new Image { Sprite = Things.Portrait(frames[0]), Anchor = Anchor.Fill },
            badge = new Image { Anchor = Anchor.BottomRight, Offset = new(-14, 16), Size = new(56), Active = false },
        ];
    }

    public void Show(PlayerLook look)
    {
        SetIcon(look.Icon == "" ? "1" : look.Icon);
        SetFrameShow(look.Frame);
        SetBadgeStatus(look.Badge);
    }

    /// <summary>One of the pictures "1" to "12"; anything else changes nothing.</summary>
    public void SetIcon(string iconName)
    {
        if (Utility.CheckHeadIconValidity(iconName)) ResLoadMgr.Instance.LoadHeadIcon(icon, iconName);
    }

    public void SetFrameShow(int frameNum)
    {
        if (frameNum >= 0 && frameNum < frames.Length) frame.Sprite = Things.Portrait(frames[frameNum]);
    }

    /// <summary>The player's place among last season's masters, 1 to 3; there is none for others.</summary>
    public void SetBadgeStatus(int badgeNum)
    {
        badge.Active = badgeNum is >= 1 and <= 3;
        if (badge.Active) badge.Sprite = Things.Portrait(badgeNum switch { 1 => "cup_gold", 2 => "cup_silver", _ => "cup_bronze" });
    }
}

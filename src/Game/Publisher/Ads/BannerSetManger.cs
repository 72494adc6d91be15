namespace Tumbletray.Game;

/// <summary>
/// The game's own banner: a strip at the lower edge of the screen with toys that walk by. It only appears if the window is tall enough, and
/// everything else moves up.
/// </summary>
public sealed class BannerSetManger : RectNode
{
    const float bottomOffset = 135, Gap = 210;

    /// <summary>In front of all views, but behind films and the loading screen.</summary>
    const int StripOrder = 690;

    static readonly string[] toys = ["duck", "rabbit", "car", "snail", "robot", "penguin", "train", "pig"];

    readonly RectNode strip, parade;

    /// <summary>Adds the banner, which appears as soon as it may.</summary>
    public static void Start() => Host.Current.Screen.Add(new BannerSetManger());

    BannerSetManger()
    {
        (Anchor, Order) = (Anchor.BottomStretch, StripOrder);
        Children =
        [
            strip = new RectNode("strip")
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, bottomOffset), Touchable = true, Clips = true, Active = false,
                Children =
                [
                    new Scenery(0x8CD0FF, 0xD8F0FF, Scenery.Hills(0x8FD694, 64)),
                    parade = new RectNode("parade") { Children = [.. Enumerable.Range(0, 2 * toys.Length).Select(Toy)] },
                ],
            },
        ];
        parade.Repeat(static parade => new Sequence().Append(parade.OffsetToX(toys.Length * Gap / 2, 40, Ease.Linear).From(-toys.Length * Gap / 2)));
        this.EachSecond(Show);
        this.Listen(EventEnum.UpdateFreeAd, Show);
    }

    static Image Toy(int place)
    {
        float x = (place - toys.Length + 0.5f) * Gap;
        return new Image { Sprite = Things.Portrait(toys[place % toys.Length]), Size = new(112), Offset = new(x, 4) }
            .Repeat(toy => new Sequence().Wait(place * 0.07f).Append(toy.OffsetToY(18, 0.22f, Ease.OutQuad).Loop(2, back: true)).Wait(0.3f));
    }

    /// <summary>Whether the window is tall enough, advertisements aren't switched off and the schedule has a banner.</summary>
    static bool IsShowBanner() => Host.Current.Screen.Height >= ScreenFit.LeastUnitsHigh + bottomOffset
        && !ADManager.IsSilent && KXOPSMgr.Instance.GetOPSItem(nameof(KXCOPSNode.ad_banner)) is not null;

    void Show()
    {
        strip.Active = IsShowBanner();
        UIManager.Instance.Floor = strip.Active ? bottomOffset : 0;
    }

    /// <summary>To be viewed in a window of 720 x 1600.</summary>
    [PictureScene("banner")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        HomeModel.Instance.Data.CurHomeProcess = 10;
        HallScenes.Quiet();
    }
}

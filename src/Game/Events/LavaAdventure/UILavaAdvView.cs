/*
 * Builds two pages of the lava race, one for a leap in mid-run and one for the start, from the
 * pieces that CrossingPage supplies. Both constructors fill Content once from sample values, and
 * the code here reads nothing from LavaAdvModel. Each page opens through its own OnShow, which its
 * picture scene also passes on as the callback.
 */
namespace Tumbletray.Game;

/// <summary>The leap to the next stone, over the lava: who makes it, who falls, and how far it still is to the pot.</summary>
public sealed class UILavaAdvView : CrossingPage
{
    /// <summary>
    /// Shared with UILavaJoinView, so a change to the wear, colours or reward shows on both pages.
    /// </summary>
    internal static readonly CrossingLook Look = new(
        LavaCrossing.Plan, new("leap_boot", "leap_hand", ["helmet_red", "helmet_blue", "helmet_green", "helmet_purple", "helmet_gold"]),
        "splash_lava", 0xFFD24A, "salamander", "score_stone", "coinpot", Consts.LavaCoinReward, 0x3A2A48);

    public static void OnShow() => UIManager.Instance.Show<UILavaAdvView>();

    /// <summary>
    /// Racers further away come before nearer ones, as Leaper expects, so row 1 precedes row 0. The
    /// numbers start at step 3 and the keeper gets 61.
    /// </summary>
    public UILavaAdvView() : base("lavapath", 0xF0702A, "ID30306", Look, EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        .. Prize(),
        .. Numbers(first: LavaSample.Step),
        .. Crowd(1, Leap.Cheers, new(-134, 100), new(0, 116), new(132, 94), new(-200, -10), new(-68, -24), new(66, -20), new(196, -6)),
        Flying(EventSample.Face(10), 4, 30, -236, 14),
        .. Own(new(200, -440), new(256, -176), 12),
        .. Crowd(0, Leap.Stands, new(-166, -24), new(146, -46), new(-10, -108)),
        .. Fallen(EventSample.Face(3), 3, -330, -330, 20),
        .. Fallen(EventSample.Face(7), 1, 414, -326, -24),
        .. Keeper(LavaSample.Left, new(-334, -630)),
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172) },
    ];

    [PictureScene("lava")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_100Race, OnShow);
}

/// <summary>All hundred have come, and the way lies before them.</summary>
public sealed class UILavaJoinView : CrossingPage
{
    public static void OnShow() => UIManager.Instance.Show<UILavaJoinView>();

    /// <summary>
    /// The copy replaces only Plan and leaves the shared Look untouched. Nobody has leapt yet:
    /// numbers start at 0, and the keeper gets the full 100.
    /// </summary>
    public UILavaJoinView() : base("lavapath", 0xF0702A, "ID30306", UILavaAdvView.Look with { Plan = LavaCrossing.Start }, EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        .. Prize(),
        .. Numbers(first: 0, isTaken: false),
        .. Everybody(-160, -705),
        .. Standing(new(70, -812)),
        .. Keeper(100, new(-334, -630)),
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172) },
    ];

    [PictureScene("lava-2")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_100Race, OnShow);
}

/*
 * Puts the choice between paying and giving up to the player and passes the answer to the
 * DiveModel. The constructor lays out the fixed parts, and Refresh fills in the price, the bag and
 * the boxes that are left. Both buttons change the model before they close the popup, because its
 * callback carries no result: the dive page reads the model afterwards, and shows the level again
 * if the dive goes on or closes itself if not.
 */
namespace Tumbletray.Game;

/// <summary>
/// Shown when the octopus holds the bag. The player pays it with coins, after which the other three boxes are safe, or gives up the bag.
/// </summary>
public sealed partial class UIAbyssalTreasureFailView : UIPopUp // alias UIOctopusView
{
    /// <summary>For this many seconds the player can't give up, because a tap may still have been meant for a box.</summary>
    const float GiveUpDelay = 0.6f;

    const string Gotcha = "ID36104", BribeForSilence = "ID36105";

    /// <summary>
    /// The eight large clouds come first, so that the six small drops, of size 60 to 110, lie in
    /// front of them.
    /// </summary>
    static readonly (float X, float Y, float Size)[] inkClouds =
    [
        (-400, 560, 420), (-130, 730, 460), (240, 700, 480), (460, 460, 430), (-500, 180, 440), (500, 60, 400), (-420, -160, 360), (390, -200, 330),
        (-250, 420, 90), (330, 262, 70), (-330, 30, 80), (-60, 560, 60), (460, 250, 110), (-500, 400, 100),
    ];

    /// <summary>The ornaments on the boxes' lids, by the box's index. The player recognizes the boxes by them.</summary>
    static readonly string[] ornaments = ["star", "coral", "shell", "anemone"];

    readonly TextI18N demandText;
    readonly RectNode safeBoxes;
    readonly ListView<DiveReward> bag;
    readonly PriceButton payButton;
    /// <summary>
    /// A time on the RealNow clock, set by Refresh. GiveUp must compare it with the same clock.
    /// </summary>
    double giveUpEnabledAt;

    static DiveModel Dive => DiveModel.Instance;

    /// <summary>
    /// The dive page draws this sprite in advance, so a change of its size or angle belongs here,
    /// where both pages get it.
    /// </summary>
    internal static Sprite ThievingOctopus => Things.SpriteOf("abyss_octopus_thief", 900, ClaySprites.ThreeQuarter);

    protected override bool ReplaysEntrance => true;

    /// <param name="onClosed">Called when the view has closed. The model knows whether the player has paid, given up or not decided
    /// yet.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIOctopusView>(onClosed: onClosed);

    public UIAbyssalTreasureFailView() => Children =
    [
        Sceneries.Create("abyssal"),
        new ColourRect(new Colour(0.1f, 0.07f, 0.27f, 0.8f)) { Touchable = true },
        new RectNode
        {
            Anchor = Anchor.Fill, IsBackground = true,
            Children =
            [
                // All clouds have the same picture, so each is turned differently.
                .. inkClouds.Select(static (cloud, i) => new Image
                {
                    Sprite = Things.LargeSpriteOf("abyss_ink"), Size = new(cloud.Size), Offset = new(cloud.X, cloud.Y),
                    Angles = new(0, 0, i * 47), Tint = new(0.66f, 0.62f, 0.9f, 0.94f),
                }),
            ],
        },
        new Image(EffectSprites.Glow) { Size = new(1300), Offset = new(0, 300), Tint = new(0.55f, 0.75f, 1, 0.75f) },
        new Image { Sprite = ThievingOctopus, Size = new(1040), Offset = new(0, 186) }.Wander(x: 0, y: 10, seconds: 1.4f),
        new Image(EffectSprites.Glow) { Size = new(300), Offset = new(-420, 420), Tint = new(1, 0.85f, 0.4f, 0.9f) },
        new Image { Sprite = Things.SpriteOf("coin"), Size = new(130), Offset = new(-420, 426) }.Wander(x: 0, y: 16, seconds: 0.7f),
        new Image(Skins.Bubble)
        {
            Offset = new(0, 818), Size = new(820, 214),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(40, -16) },
                new TextI18N(Gotcha, TextStyles.OnOrange with { Size = 92, Fill = 0xFFB03A, FillBottom = 0xFF6A2A })
                {
                    Offset = new(0, 42), Size = new(740, 100), Wrap = false, SmallestSize = 50,
                },
                demandText = new TextI18N(BribeForSilence, TextStyles.OnPanel with { Size = 50 })
                {
                    // Refresh replaces this text with one that contains the price. A long
                    // translation shrinks, down to size 30, to stay on one line.
                    Offset = new(0, -44), Size = new(740, 70), Wrap = false, SmallestSize = 30,
                },
            ],
        },
        safeBoxes = new RectNode("boxes"),
        new TextI18N(UIDiveView.OthersHoldTreasure, TextStyles.Outlined(0x06264A) with { Size = 52, Fill = 0xFFF3B0 })
        {
            Offset = new(0, -618), Size = new(960, 80), Wrap = false, SmallestSize = 32,
        },
        new Image(Seabed.Panel)
        {
            Anchor = Anchor.Bottom, Offset = new(40, 344), Size = new(880, 150),
            Children =
            [
                bag = new ListView<DiveReward>(static _ => new(size: 92), static (reward, i) => reward.Show(Dive.Data.Bag.Values.ElementAt(i)))
                {
                    IsSideways = true, FadeLength = 24, Inset = new(120, 10, 24, 10), RowHeight = 99, Gap = 4,
                },
            ],
        },
        new Image { Sprite = Things.SpriteOf("abyss_bag"), Anchor = Anchor.Bottom, Offset = new(-400, 354), Size = new(190) },
        new TextButton(TextId.GiveUp, GiveUp)
        {
            Style = ButtonStyle.Red, Anchor = Anchor.Bottom, Offset = new(-320, 150), Size = new(330, 160),
        },
        payButton = new PriceButton(TextId.Continue, Pay) { Anchor = Anchor.Bottom, Offset = new(184, 150), Size = new(620, 190) },
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
    ];

    protected override void Refresh()
    {
        var dive = Dive.Data;
        giveUpEnabledAt = Host.Current.Clock.RealNow + GiveUpDelay;
        // Pay compares the player's coins with this price, so it is set together with the text
        // that names it.
        payButton.Price = Dive.Price;
        demandText.SetText(BribeForSilence, I18N.FormatNumber(Dive.Price));
        // The rows read the bag by position with ElementAt, which throws if the count is larger
        // than the bag.
        bag.Count = dive.Bag.Count;
        bag.ScrollTo(0);
        // Follows the rule of the dive page, so that the boxes look the same on both: gold on
        // level 7 of a golden dive, pearl on level 10 of any dive.
        string material = UIDiveView.MaterialOf(dive.CurLevel);
        // Only the box with the octopus has the state true, and a box without a state counts as
        // false. If box 2 held the octopus, shell drops out and star, coral and anemone remain.
        var safeOrnaments = ornaments.Where((_, box) => !dive.BoxStates.GetValueOrDefault(box));
        // Here i counts the remaining boxes and isn't the box's index. Three boxes stand at x =
        // -320, 0 and 320, with the middle one 24 lower, at y = -448.
        safeBoxes.Children = [.. safeOrnaments.Select((ornament, i) => new RectNode
        {
            Offset = new(i * 320 - 320, -424 - i % 2 * 24),
            Children =
            [
                new Image(EffectSprites.Glow) { Size = new(620), Tint = new(1, 0.86f, 0.45f) },
                new Image(Seabed.Shadow) { Size = new(300, 110), Offset = new(14, -76) },
                new Image { Sprite = Things.LargeSpriteOf($"abyss_{material}_{ornament}"), Size = new(300) },
                // Light shines from below the lid.
                new Image(EffectSprites.Glow) { Size = new(330, 84), Offset = new(-4, 14), Tint = new(1, 0.9f, 0.5f) },
                new RectNode { Size = new(270), Components = [new Particles(ParticleEffects.Glitter)] },
            ],
        })];
    }

    void Pay()
    {
        // Ignores a tap that arrives when the popup is no longer open, so that the octopus isn't
        // paid twice.
        if (!IsOpen) return;
        if (UserModel.Instance.Coin < payButton.Price)
        {
            // The popup stays open behind the shop, and the player can still pay or give up
            // afterwards.
            payButton.ShowTooFewCoins();
            UIShopview.OnShow(StatisticsSubject.storeNode_abyssalTreasureRevive);
        }
        else
        {
            // If the model refuses the payment, the popup stays open and nothing is decided.
            bool isPaid = Dive.PayOctopus();
            if (isPaid) Close();
        }
    }

    void GiveUp()
    {
        // If Refresh ran at 10.0 seconds, taps before 10.6 do nothing.
        if (!IsOpen || Host.Current.Clock.RealNow < giveUpEnabledAt) return;
        // Comes before Close, since the callback asks the model whether the dive goes on.
        Dive.GiveUp();
        Close();
    }
}

/*
 * Builds four pages once, in the constructor, and goes back to the first one on Refresh. Three of
 * them pair a large scene with a text by way of CreatePage, and the fourth puts the small scenes
 * from CreateBoosters into two columns. What moves in the scenes is an image on which Repeat was
 * called, with a function that builds one round of the movement as a Sequence.
 */
namespace Tumbletray.Game;

/// <summary>Explains the game on four pages. The last one shows the boosters.</summary>
public sealed partial class UIHelpView : UIPopUp
{
    const string ThreeAlikeClear = "ID32201", ClearGoalsInTime = "ID32202", KeepTheTrayFree = "ID32203";

    /// <summary>
    /// Seven different pictures, so no three are alike and nothing in this tray could clear. Their
    /// number is also the number of slots.
    /// </summary>
    static readonly string[] fullTray = ["strawberry", "duck", "star", "car", "mushroom", "fish", "cupcake"];

    /// <summary>
    /// Two small scenes and the gap of 14 between them need 2 * 424 + 14 = 862, which fits within
    /// the width of a large scene.
    /// </summary>
    static readonly Vector2 sceneSize = new(870, 680), smallSceneSize = new(424, 264);

    readonly PageView pages;

    public static void OnShow() => UIManager.Instance.Show<UIHelpView>();

    /// <summary>
    /// The order within Content matters: pages is assigned while the list is being built, and
    /// PageArrows, which comes after it, needs the finished PageView.
    /// </summary>
    public UIHelpView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.HowItWorks, OnCloseClick)
        {
            Size = new(980, 1290),
            Content =
            [
                pages = new PageView
                {
                    Anchor = Anchor.Fill,
                    Pages =
                    [
                        CreatePage(ThreeAlikeClear, new FramedPopUpScene(
                            "heap", sceneSize, [CreateTray(slotSize: 180, slotCount: 3), .. Enumerable.Range(0, 3).Select(CreateBerry)])),
                        CreatePage(ClearGoalsInTime, new FramedPopUpScene(
                            "heap", sceneSize,
                            CreateTarget("duck", count: 3, x: -130), CreateTarget("car", count: 6, x: 130),
                            PopUpScene.Figure("alarmfriend", size: 270, x: 280))),
                        CreatePage(KeepTheTrayFree, new FramedPopUpScene(
                            "heap", sceneSize, CreateTray(slotSize: 100, fullTray.Length, fullTray).Repeat(Shake))),
                        new RectNode
                        {
                            Children = [new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Columns = 2, Gap = 14, Children = CreateBoosters() }],
                        },
                    ],
                },
                new PageArrows(pages) { Anchor = Anchor.BottomStretch, Size = new(0, 130), Offset = new(0, 64) },
            ],
        },
    ];

    /// <summary>
    /// The pages are built only once and would otherwise stay where the player left them.
    /// </summary>
    protected override void Refresh() => pages.JumpTo(0);

    /// <summary>
    /// Places the scene at the top of a page and its text below. It changes the scene that it is
    /// given, so each page needs a scene of its own.
    /// </summary>
    static RectNode CreatePage(string textId, FramedPopUpScene scene)
    {
        scene.Anchor = Anchor.Top;
        // The offset moves the scene's centre, so half the height, 680 / 2 = 340, brings its upper
        // edge to the top of the page.
        scene.Offset = new(0, -sceneSize.Y / 2);
        var text = new TextI18N(textId, TextStyles.OnPanel with { Size = 62 }) { Anchor = Anchor.Bottom, Offset = new(0, 290), Size = new(820, 220) };
        return new RectNode { Children = [scene, text] };
    }

    /// <param name="pictures">The pictures in the slots, from the left. The other slots are empty.</param>
    static Image CreateTray(float slotSize, int slotCount, params string[] pictures)
    {
        // Each slot counts with a gap of 6, and 60 more go to the rim. Three slots of 180 give 3 *
        // 186 + 60 = 618 by 262, and seven of 100 give 7 * 106 + 60 = 802 by 182. Both are
        // narrower than the scene's 870.
        return new(Skins.Tray)
        {
            Offset = new(0, 20), Size = new(slotCount * (slotSize + 6) + 60, slotSize + 82),
            Children = [new Stack { Gap = 6, Offset = new(0, 8), Children = [.. Enumerable.Range(0, slotCount).Select(CreateSlot)] }],
        };

        // Slots beyond the given pictures get no children. The first page passes no pictures at
        // all, because its berries are separate images that hop into the empty slots.
        Image CreateSlot(int index) => new(Skins.TraySlot)
        {
            Size = new(slotSize),
            Children = index < pictures.Length ? [new Image(Things.SpriteOf(pictures[index])) { Size = new(slotSize * 0.94f) }] : [],
        };
    }

    /// <summary>Shakes the tray, because it is full.</summary>
    static Sequence Shake(Image tray) => new Sequence().Append(tray.ShakePosition(new(10, 0, 0), 0.5f)).Wait(1);

    /// <summary>Creates one of three strawberries, which hop into the tray one after another and clear together.</summary>
    static Image CreateBerry(int i)
    {
        // The slots are at x = -186, 0 and 186, which matches the tray of the first page with its
        // slots of 180 and gaps of 6, so both have to change together. Berry i leaves the heap at
        // 0.5 + 0.4 * i seconds, and the last one lands at 1.3 + 0.35 = 1.65. All shrink to
        // nothing between 3 and 3.27 seconds. Every berry's round has the same length, which keeps
        // the three in step when they repeat.
        Vector2 slot = new((i - 1) * 186, 36), heap = new((i - 1) * 190, 330 + 60 * (i % 2));
        // Each repetition starts in the heap, where the berry jumps while it is too small to be seen.
        return new Image(Things.SpriteOf("strawberry")) { Offset = slot, Size = new(176) }.Repeat(berry => new Sequence()
            .Append(berry.ScaleTo(1, 0.25f, Ease.OutBack).From(0)).Join(berry.OffsetTo(heap, 0.01f))
            .Insert(0.5f + 0.4f * i, berry.OffsetTo(slot, 0.35f, Ease.InQuad))
            .Insert(3, berry.ScaleTo(1.2f, 0.12f)).Insert(3.12f, berry.ScaleTo(0, 0.15f))
            .Wait(0.4f));
    }

    /// <summary>
    /// The card is centred at x. With x = -130 and 130, two cards of width 196 leave a gap of 260 -
    /// 196 = 64.
    /// </summary>
    static Image CreateTarget(string picture, int count, float x) => new(Skins.Card)
    {
        Offset = new(x, 412), Size = new(196, 212),
        Children =
        [
            new Image(Things.SpriteOf(picture)) { Size = new(166), Offset = new(0, 8) },
            new Label($"{count}", TextStyles.OnScene with { Size = 70 }) { Anchor = Anchor.BottomRight, Offset = new(-44, 40) },
        ],
    };

    /// <summary>Explains the boosters that can be used during a level.</summary>
    static RectNode[] CreateBoosters() =>
    [
        CreateBooster(ItemId.Magnet, "strawberry", static image => new Sequence()
            .Append(image.OffsetToX(20, 0.5f, Ease.InQuad).From(150))
            .Wait(0.5f)),
        CreateBooster(ItemId.Undo, "duck", static image => new Sequence()
            .Append(image.OffsetToY(150, 0.3f, Ease.OutQuad))
            .Append(image.OffsetToY(60, 0.3f, Ease.InQuad))
            .Wait(0.6f)),
        CreateBooster(ItemId.Wind, "donut", static image => new Sequence().Append(image.TurnTo(360, 1.2f).From(0)).Wait(0.3f)),
        CreateBooster(ItemId.Freeze, "clock", Reactions.Beat),
    ];

    /// <summary>Shows a booster at work, with a short description.</summary>
    /// <param name="example">The picture of an object that the booster moves.</param>
    static RectNode CreateBooster(int itemId, string example, Func<RectNode, Sequence> movement)
    {
        // The item must have an entry in the booster tables. Without one, reading its texts below
        // throws, and the whole help can't be created.
        var config = BoosterTables.Instance.GetLevelItemConfigDB(itemId)!;
        var boosterImage = new Image { Size = new(190), Offset = new(-90, 92), KeepsAspectRatio = true };
        AssetLoader.Instance.LoadItemIcon(boosterImage, itemId);
        // The movements in CreateBoosters are written for this offset. The one for Undo ends at y
        // = 60 again, so its rounds join without a jump, and the one for the Magnet ends at x =
        // 20, close to the booster's picture at -90.
        var exampleImage = new Image(Things.SpriteOf(example)) { Size = new(130), Offset = new(100, 60) }.Repeat(movement);
        return new()
        {
            Size = new(smallSceneSize.X, 454),
            Children =
            [
                new FramedPopUpScene("bare table", smallSceneSize, exampleImage, boosterImage)
                {
                    // Half the height again, here 264 / 2 = 132, to align the upper edges.
                    Anchor = Anchor.Top,
                    Offset = new(0, -smallSceneSize.Y / 2),
                },
                new TextI18N(config.PropName, TextStyles.OnPanel with { Size = 48, Weight = TextWeight.Black })
                {
                    // The scene leaves 454 - 264 = 190 at the bottom. The name takes 128 to 188 of
                    // it, on a single line that shrinks if it is too long.
                    Anchor = Anchor.Bottom, Size = new(400, 60), Offset = new(0, 158), Wrap = false, SmallestSize = 30,
                },
                new TextI18N(config.PropDes, TextStyles.OnPanel with { Size = 38 })
                {
                    // This box reaches from 12 to 128, where the name's box begins, so a higher
                    // one would run into the name.
                    Anchor = Anchor.Bottom, Size = new(400, 116), Offset = new(0, 70), SmallestSize = 28,
                },
            ],
        };
    }
}

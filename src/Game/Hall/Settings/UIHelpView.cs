namespace Tumbletray.Game;

/// <summary>The game in four pictures.</summary>
public sealed class UIHelpView : UIEffectPanel
{
    static readonly string[] things = ["strawberry", "duck", "star", "car", "mushroom", "fish", "cupcake"];

    /// <summary>Those that help in the middle of a level.</summary>
    static readonly int[] boosters = [1002, 1003, 1004, 1015];

    readonly PageView pages;

    public static void OnShow() => UIManager.Instance.Show<UIHelpView>();

    public UIHelpView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID30225", OnCloseClick)
        {
            Size = new(980, 1180),
            Content =
            [
                pages = new PageView
                {
                    Anchor = Anchor.Fill,
                    Pages =
                    [
                        Page("ID32201", Tray(190, "strawberry", "strawberry", "strawberry").Repeat(Reactions.Beat)),
                        Page("ID32202", new Stack { Gap = 30, Children = [Goal("duck", 3), Goal("car", 6), Thing("alarmfriend", 250)] }),
                        Page("ID32203", Tray(118, things)),
                        new Stack { Vertical = true, Gap = 12, Offset = new(0, 100), Children = [.. boosters.Select(Booster)] },
                    ],
                },
                new PageArrows(pages) { Anchor = Anchor.BottomStretch, Size = new(0, 130), Offset = new(0, 40) },
            ],
        },
    ];

    protected override void Refresh() => pages.Jump(0);

    static RectNode Page(string textId, RectNode picture)
    {
        picture.Offset = new(0, 170);
        return new RectNode { Children = [picture, new TextI18N(textId, Lettering.Reading with { Size = 54 }) { Anchor = Anchor.Bottom, Offset = new(0, 330), Size = new(780, 220) }] };
    }

    static Stack Tray(float size, params string[] things) => new()
    {
        Gap = 6, Children = [.. things.Select(thing => new Image(Skins.TraySlot) { Size = new(size, size * 1.08f), Children = [Thing(thing, size * 0.94f)] })],
    };

    static Image Goal(string thing, int count) => new(Skins.Card)
    {
        Size = new(190, 216),
        Children = [Thing(thing, 160), new Label($"{count}", Lettering.OnScene with { Size = 70 }) { Anchor = Anchor.BottomRight, Offset = new(-44, 40) }],
    };

    static Image Thing(string name, float size) => new() { Sprite = Things.Portrait(name), Size = new(size), Offset = new(0, 8) };

    static Image Booster(int item)
    {
        var about = LevelItemController.Instance.GetLevelItemConfigDB(item)!;
        var picture = new Image { Anchor = Anchor.Left, Size = new(130), Offset = new(92, 4), KeepsShape = true };
        ResLoadMgr.Instance.LoadPro(picture, item);
        return new(Skins.BlueCard)
        {
            Size = new(800, 184),
            Children =
            [
                picture,
                new TextI18N(about.PropName, Lettering.OnBlue with { Size = 46 }) { Anchor = Anchor.TopLeft, Pivot = new(0, 1), Size = new(590, 60), Offset = new(176, -14), Align = TextAlign.Left, Wrap = false },
                new TextI18N(about.PropDes, Lettering.Reading with { Size = 36 }) { Anchor = Anchor.BottomLeft, Pivot = new(0, 0), Size = new(590, 84), Offset = new(176, 18), Align = TextAlign.Left },
            ],
        };
    }

    [PictureScene("help")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }

    [PictureScene("help-boosters")]
    static void LastPicture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
        UIManager.Instance.GetUIPanle<UIHelpView>()!.pages.Jump(3);
    }
}

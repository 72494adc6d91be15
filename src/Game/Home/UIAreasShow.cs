namespace Tumbletray.Game;

/// <summary>All homes: those that are done can be watched once more, one is being built, the others wait.</summary>
public sealed class UIAreasShow : UIEffectPanel
{
    const float CardHeight = 300;

    readonly ScrollView list;
    readonly Stack cards;

    public UIAreasShow() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID30014", OnCloseClick)
        {
            Size = new(980, 1700), Content = [list = new ScrollView { Anchor = Anchor.Fill, Content = cards = new Stack { Vertical = true, Gap = 24 } }],
        },
    ];

    public static void OnShow() => UIManager.Instance.Show<UIAreasShow>();

    protected override void Refresh() => AreaManger.Instance.LoadTables(() =>
    {
        cards.Children = [.. Enumerable.Range(1, HomeModel.LastHome).Select(HomeContoller.Instance.GetHomeConfigDBByLevel).OfType<HomeConfigDB>().Select(Card)];
        list.ScrollTo(new(0, (HomeModel.Instance.Data.CurHomeLv - 1) * (CardHeight + 24)));
    });

    static ButtonAnimation Card(HomeConfigDB home)
    {
        var (current, built) = (HomeModel.Instance.Data.CurHomeLv, HomeModel.Instance.Data.CurHomeProcess);
        bool isDone = home.Level < current || home.Level == current && built >= home.UnlockStarNum, isLocked = home.Level > current;
        var card = new ButtonAnimation(isLocked ? Skins.GreyButton : Skins.BlueCard, () => UIShowAreView.OnShow(home.Level))
        {
            Size = new(860, CardHeight), Interactable = isDone,
            Children =
            [
                new Image { Sprite = HomeModel.PictureOf(home.Level), Anchor = Anchor.Left, Size = new(260), Offset = new(24, 6), Tint = isLocked ? new(0.55f, 0.6f, 0.72f) : Colour.White },
                new TextI18N(home.HomeName, (isLocked ? Lettering.OnScene : Lettering.Reading) with { Size = 52 }) { Anchor = Anchor.Right, Size = new(520, 140), Offset = new(-30, 56) },
            ],
        };
        card.Tint = Colour.White;
        if (isLocked) card.Add(new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Right, Size = new(110), Offset = new(-230, -64) });
        else if (isDone) card.Add(new TextI18N("ID157", Lettering.OnGreen with { Size = 50 }) { Anchor = Anchor.Right, Size = new(520, 80), Offset = new(-30, -64) });
        else
        {
            var way = card.Add(new ProgressBar { Anchor = Anchor.Right, Size = new(460, 60), Offset = new(-60, -64) });
            way.Show(built, home.UnlockStarNum);
        }
        return card;
    }

    [PictureScene("homes")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        (HomeModel.Instance.Data.CurHomeLv, HomeModel.Instance.Data.CurHomeProcess) = (3, 5);
        OnShow();
    }
}

/// <summary>Builds a home once more, from the first step to the last.</summary>
public sealed class UIShowAreView : UIPanel
{
    readonly RectNode place;
    int number;

    public override UILayer UILayer => UILayer.Dialog;

    public override PlaneType PlaneType => PlaneType.Destory;

    public UIShowAreView() => Children =
    [
        new RectNode("ground") { Anchor = Anchor.Fill, Touchable = true, Children = [new Sky()] },
        place = new RectNode("home"),
        new ButtonAnimation(Skins.RedButton, OnCloseClick)
        {
            IsWayOut = true, Anchor = Anchor.TopRight, Size = new(112, 116), Offset = new(-90, -86), Children = [new Image { Sprite = Things.Portrait("cross"), Size = new(68), Offset = new(0, 8) }],
        },
    ];

    public static void OnShow(int number) => UIManager.Instance.Show<UIShowAreView>(view => view.number = number);

    protected override void Refresh() => AreaManger.Instance.Load(number, home =>
    {
        if (IsDestroyed) return;
        CoversScreen = true;
        place.Scale = new(UnitsPerWorld);
        place.Add(home);
        Run(UIAreUpLvView.Replay(home));
    });
}

/*
 * Lists the homes as cards and replays the construction of a chosen one. The list is filled twice,
 * once from what is known at once and again when the area tables have loaded. Only the card of a
 * completed home can be tapped, and it passes its level to the replay view. That view loads the
 * home, places it between its own background and its controls, and runs the replay from the first
 * step.
 */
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

    /// <summary>What is known at once; the others follow when their table has come.</summary>
    protected override void Refresh()
    {
        // The first filling may lack homes, so a waiting text goes below it. The second filling
        // assigns the children anew, which also removes that text.
        Fill();
        cards.Add(new TextI18N("ID1003", Lettering.Reading with { Size = 46 }) { Size = new(860, 120) });
        AreaManger.Instance.LoadTables(() =>
        {
            if (!IsDestroyed) Fill();
        });
    }

    void Fill()
    {
        // Levels run from 1 to LastHome. A level whose entry is still missing gives null, which
        // OfType drops, so it has no card yet.
        cards.Children = [.. Enumerable.Range(1, HomeModel.LastHome).Select(HomeContoller.Instance.GetHomeConfigDBByLevel).OfType<HomeConfigDB>().Select(Card)];
        // Scrolls to the current home: each card takes its height plus the gap, so level 3 starts
        // at 2 * (300 + 24) = 648. The 24 has to match the stack's Gap.
        list.ScrollTo(new(0, (HomeModel.Instance.Data.CurHomeLv - 1) * (CardHeight + 24)));
    }

    static ButtonAnimation Card(HomeConfigDB home)
    {
        var (current, built) = (HomeModel.Instance.Data.CurHomeLv, HomeModel.Instance.Data.CurHomeProcess);
        // The current home counts as done once its steps are all built, even before the player
        // moves on. With level 3 and 5 steps built, homes 1 and 2 are done, home 3 is done only if
        // it needs 5 steps or fewer, and home 4 is locked.
        bool isDone = home.Level < current || home.Level == current && built >= home.UnlockStarNum, isLocked = home.Level > current;
        var card = new ButtonAnimation(isLocked ? Skins.GreyButton : Skins.BlueCard, () => UIShowAreView.OnShow(home.Level))
        {
            Size = new(860, CardHeight), Interactable = isDone,
            Children =
            [
                new Image { Sprite = Things.LargePortrait(HomeModel.PictureOf(home.Level)), Anchor = Anchor.Left, Size = new(264), Offset = new(164, 8), Tint = isLocked ? new(0.62f, 0.66f, 0.78f) : Colour.White },
                new Label($"{home.Level}", Lettering.OnScene with { Size = 64 }) { Anchor = Anchor.TopLeft, Offset = new(52, -54) },
                new TextI18N(home.HomeName, (isLocked ? Lettering.OnScene : Lettering.Reading) with { Size = 54 }) { Anchor = Anchor.Right, Size = new(510, 140), Offset = new(-285, 58) },
            ],
        };
        card.Tint = Colour.White;
        RectNode state;
        if (isLocked) state = new Image { Sprite = Things.Portrait("lock"), Size = new(112) };
        else if (isDone)
            state = new Stack
            {
                Gap = 18,
                Children = [new Image { Sprite = Things.Portrait("play"), Size = new(92) }, new TextI18N("ID33853", Lettering.OnGreen with { Size = 50 }) { Size = new(300, 90) }],
            };
        else
        {
            // Neither locked nor done leaves only the current home, so the current step count is
            // the right one for this bar.
            var way = new ProgressBar { Size = new(460, 60) };
            way.Show(built, home.UnlockStarNum);
            state = way;
        }
        (state.Anchor, state.Offset) = (Anchor.Right, new(-285, -62));
        card.Add(state);
        return card;
    }

    [PictureScene("homes")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        (HomeModel.Instance.Data.CurHomeLv, HomeModel.Instance.Data.CurHomeProcess) = (3, 5);
        // Refresh reads the level and the step count while it builds the cards, so both are set
        // before the list opens.
        OnShow();
    }
}

/// <summary>Builds a home once more, from the first step to the last.</summary>
public sealed class UIShowAreView : UIPanel
{
    /// <summary>The dialogs' place in the one drawing order; the home stands before its sky, and the rest before the home.</summary>
    const int HomeOrder = 201, FrontOrder = 203;

    readonly RectNode ground, place;
    readonly TextI18N wait;
    readonly HomeReplay replay;
    /// <summary>
    /// The home's level, counted from 1. OnShow sets it for each showing, and Refresh loads the
    /// home by it.
    /// </summary>
    int number;

    public override UILayer UILayer => UILayer.Dialog;

    public override PlaneType PlaneType => PlaneType.Destory;

    public UIShowAreView() => Children =
    [
        ground = new RectNode("ground") { Anchor = Anchor.Fill, Touchable = true, Children = [new Sky()] },
        place = new RectNode("home"),
        wait = new TextI18N("ID1003", Lettering.OnScene with { Size = 56 }) { Size = new(900, 160) },
        replay = new HomeReplay { Order = FrontOrder },
        new ButtonAnimation(Skins.RedButton, OnCloseClick)
        {
            IsWayOut = true, Order = FrontOrder, Anchor = Anchor.TopRight, Size = new(112, 116), Offset = new(-90, -86),
            Children = [new Image { Sprite = Things.Portrait("cross"), Size = new(68), Offset = new(0, 8) }],
        },
    ];

    public static void OnShow(int number) => UIManager.Instance.Show<UIShowAreView>(view => view.number = number);

    protected override void Refresh() => AreaManger.Instance.Load(number, home =>
    {
        // The player can close the view while the home is still loading, and then there is nothing
        // left to add it to.
        if (IsDestroyed) return;
        wait.Active = false;
        // Set only now, because until the home arrives there is just the plain sky and the waiting
        // text.
        CoversScreen = true;
        if (home.Sky is { } sky) ground.Add(sky);
        home.Order = HomeOrder;
        place.Scale = new(UnitsPerWorld);
        place.Add(home);
        // The replay wants a home ID, and IDs follow on from FirstHome: number 1 is FirstHome
        // itself, number 3 is FirstHome + 2.
        Run(replay.Play(home, HomeContoller.FirstHome + number - 1));
    });

    [PictureScene("home-replay")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow(1);
    }
}

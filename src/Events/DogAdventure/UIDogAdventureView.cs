namespace Tumbletray.Game;

/// <summary>The page of the dog path: the puppy's way home between two fences, seen from the stone on which it sits.</summary>
public sealed class UIDogAdventureView : UIPage
{
    static readonly Colour fresh = new(0.62f, 0.36f, 0.2f), ahead = new(1, 0.96f, 0.84f);

    readonly StepPath path;
    readonly RectNode prints;
    readonly ButtonAnimation treats;
    readonly TextButton next;
    int seen;

    static DogAdventureModel Model => DogAdventureModel.Instance;

    /// <param name="call">Called when the player has left the page.</param>
    public static void OnShow(Action? call = null) => UIManager.Instance.Show<UIDogAdventureView>(closed: call);

    public UIDogAdventureView() : base("dogpath", 0xF29F05, DogAdventureModel.Title, static () => Model.SecondsLeft, Explain)
    {
        Content =
        [
            new Button { Anchor = Anchor.Fill, Clicked = () => path!.Hurry() },
            prints = new RectNode("prints"),
            path = new StepPath(FenceLane.Plan, Scenery, Things.Portrait("puppy", 500, Things.From(20, 20)), 500)
            {
                PrizeOf = level => level <= seen ? [] : Model.PrizeAt(level), Dark = 0x7A4A1C,
            },
            treats = new ButtonAnimation(Skins.Card, Claim) { Anchor = Anchor.Bottom, Offset = new(0, 390) },
            next = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnNext) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 190) },
        ];
        this.EachSecond(() =>
        {
            if (IsAcitive() && next.Active && !Model.CanPlay) ShowTreats();
        });
    }

    static void Explain() => UIPictureHelpView.OnShow(
        DogAdventureModel.Title, ("garden", "puppy", "ID35611"), ("garden", "gift", "ID35612"), ("garden", "kennel", "ID35613"));

    protected override void Refresh()
    {
        path.Last = Model.MaxLv;
        var data = Model.Data;
        int from = Math.Min(data.CatLastLevel, data.CatLevel), to = data.CatLevel;
        // On a new stone, all paw prints are new.
        int steps = from < to ? 0 : Math.Min(data.CatLastStep, data.CatCurStep);
        Model.UpdateLastLv();
        next.Active = false;
        treats.Active = false;
        seen = from;
        path.Stand(from);
        if (from == to) Arrive(steps);
        else
        {
            prints.DestroyChildren();
            path.Expect(to);
            After(0.4f, () => path.Walk(from, to, () => Arrive(0)));
        }
    }

    /// <summary>Shows the new paw prints one after another, and the unclaimed rewards above the button.</summary>
    void Arrive(int old)
    {
        int wins = Model.ToNext;
        seen = Model.Data.CatLevel;
        path.Renew();
        ShowTreats();
        prints.Children = [.. Enumerable.Range(0, wins).Select(win => Print(win, wins, old))];
        next.Active = true;
        next.ScaleTo(1, 0.25f, Ease.OutBack).From(0.4f);
    }

    /// <summary>Creates a paw print on the way to the next stone, left and right in turn.</summary>
    Image Print(int win, int wins, int old)
    {
        float at = 0.34f + 0.3f * win / Math.Max(wins - 1, 1), size = Trail.SizeOf(at);
        Vector2 here = FenceLane.Plan.SpotOf(at), way = FenceLane.Plan.SpotOf(at + 0.05f) - here;
        var print = new Image(FenceLane.Print)
        {
            Size = new(84 * size), Offset = here + new Vector2((win % 2 * 34 - 17) * size, 0),
            Angles = new(0, 0, MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI), Tint = win < old ? fresh : ahead,
        };
        if (win >= old && win < Model.Data.CatCurStep) After(0.3f * (win - old + 1), () =>
        {
            print.Tint = fresh;
            print.ScaleTo(1, 0.25f, Ease.OutBack).From(1.8f);
            SoundManager.Instance.PlaySound("pop.mp3");
        });
        return print;
    }

    /// <summary>Shows the unclaimed rewards above the button. The button then claims them before it leads to the next level.</summary>
    void ShowTreats()
    {
        var found = Model.Treats;
        treats.Active = found.Count > 0;
        treats.Size = new(70 + 140 * found.Count, 190);
        treats.Children = [new Stack { Gap = 12, Offset = new(0, 6), Children = [.. found.Select(static prize => new UIAwardLay(prize, 128))] }];
        treats.Scale = new(MathF.Min(1, 1000 / treats.Size.X));
        next.Text.SetKeyId(treats.Active ? "ID11" : Model.CanPlay ? "ID769" : "ID54");
    }

    void Claim()
    {
        var found = Model.TakeTreats();
        ShowTreats();
        UIResultAwardView.OnShow(found);
    }

    void OnNext()
    {
        if (treats.Active) Claim();
        else if (Model.CanPlay) PlayOn();
        else OnCloseClick();
    }

    /// <summary>When the event's time is over, pays the unclaimed rewards and starts the next event.</summary>
    public override void OnCloseClick()
    {
        if (path.IsMoving)
        {
            path.Hurry();
            return;
        }
        if (Model.Data.IsStart && Model.SecondsLeft == 0)
        {
            var left = Model.EndAcitity();
            DogLavaModel.Instance.Begin(DogLavaType.DogLavaType_Lava);
            var then = HandOn();
            Close();
            UIResultAwardView.OnShow(left, then);
        }
        else Close();
    }

    [PictureScene("dog-path")]
    static void Picture(Host host) => Show(host, wins: 10);

    [PictureScene("dog-home")]
    static void AtHome(Host host) => Show(host, wins: 40);

    static void Show(Host host, int wins)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(30, () =>
        {
            Model.PassLevel();
            Model.StartAcitity();
            for (int i = 0; i < wins; i++) Model.PassLevel();
            (Model.Data.CatLastLevel, Model.Data.CatLastStep) = (Model.Data.CatLevel - 1, 0);
            OnShow();
        });
    }
}

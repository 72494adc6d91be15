namespace Tumbletray.Game;

/// <summary>
/// Shows the next home completely furnished, after the player has finished one. When the player moves in, everything in it disappears, and
/// the home looks as it does in the hall.
/// </summary>
public sealed partial class UIAreaUnlockView : UIPage // alias UINextHomeView
{
    /// <summary>The drawing order, within the range of the dialogs: the home's two cameras, then what is in front of the home.</summary>
    const int HomeOrder = 201, FrontOrder = 203;

    /// <summary>How long everything in the home takes to disappear, and how long the empty home is then shown.</summary>
    const float ClearSeconds = 0.5f, EmptyHomeSeconds = 0.9f;

    const string NewHome = "ID33850", MoveInText = "ID33851";

    readonly RectNode homeFrame, front;
    readonly TextI18N name;
    HomeIsland? island;
    bool isMovingIn;

    internal TextButton UnlockButton { get; }

    protected override bool IsKept => false;

    public static void OnShow() => UIManager.Instance.Show<UINextHomeView>();

    public UIAreaUnlockView() : base("homes", 0xFF9433, titleId: NewHome)
    {
        Content =
        [
            homeFrame = new RectNode("home") { Anchor = Anchor.Fill },
            front = new RectNode("front")
            {
                Anchor = Anchor.Fill, Order = FrontOrder,
                Children =
                [
                    name = new TextI18N("", TextStyles.OnScene with { Size = 76 })
                    {
                        Anchor = Anchor.Bottom, Size = new(980, 110), Offset = new(0, 430), Active = false, SmallestSize = 44, Wrap = false,
                    },
                    UnlockButton = new TextButton(MoveInText, OnUnlockTapped)
                    {
                        Anchor = Anchor.Bottom, Size = new(640, 196), Offset = new(0, 250),
                    },
                ],
            },
        ];
        Title.Order = CloseBtn.Order = FrontOrder;
    }

    protected override void Refresh()
    {
        var homes = IHomes.Current;
        int next = Math.Min(homes.CurrentNumber + 1, HomeModel.LastHome);
        island ??= homeFrame.Add(new HomeIsland(homes, next, new(0, 20), zoom: 1) { CameraOrder = HomeOrder, OnLoaded = OnHomeLoaded });
        // The table with the home's name may still be loading.
        homes.LoadTables(() =>
        {
            if (IsDestroyed || homes.NameOf(next) is not { } nameId) return;
            name.SetText(nameId);
            name.Active = true;
        });
    }

    void OnHomeLoaded(Home home)
    {
        if (home.Sky is { } sky) homeFrame.Add(sky).FadeTo(1, 0.4f).From(0);
        homeFrame.Add(Scenery.Rays(new Colour(1, 1, 0.9f, 0.34f), y: 120));
        front.Add(new RectNode { Offset = new(0, 500), Components = [new Particles(ParticleEffects.Confetti)] }).Destroy(delay: 5);
    }

    /// <summary>Moves on to the next home and saves that before the animation starts.</summary>
    void OnUnlockTapped()
    {
        if (isMovingIn) return;
        isMovingIn = true;
        if (IHomes.Current.TryMoveToNextHome()) SoundManager.Instance.PlaySound("appear_2.mp3");
        Run(MoveIn());
    }

    IEnumerator<Wait> MoveIn()
    {
        UnlockButton.ScaleTo(0, 0.25f, Ease.InBack);
        if (island?.Home is { } home)
        {
            foreach (var step in home.Steps) step.Disappear();
            yield return ClearSeconds;
            home.Show(built: 0);
            front.Add(new RectNode { Components = [new Particles(ParticleEffects.Puff)] }).Destroy(delay: 1);
            yield return EmptyHomeSeconds;
        }
        Close();
    }

    /// <summary>Hides the home at once, because it can't fade out with the rest of the page.</summary>
    protected override void OnExit() => homeFrame.Active = false;
}

namespace Tumbletray.Game;

/// <summary>Replays the construction of a home from the first step to the last.</summary>
public sealed partial class UIShowAreView : UIPanel // alias UIHomeReplayView
{
    /// <summary>The drawing order, within the range of the dialogs: the sky, then the home, then everything else.</summary>
    const int BackgroundOrder = 220, HomeOrder = 221, FrontOrder = 223;

    readonly RectNode background, homeFrame;
    readonly TextI18N loadingText;
    readonly HomeReplay replay;
    int homeNumber;

    public override UILayer UILayer => UILayer.Dialog;

    protected override bool IsKept => false;

    public UIShowAreView() => Children =
    [
        background = new RectNode("background") { Order = BackgroundOrder, Anchor = Anchor.Fill, Touchable = true, Children = [new Sky()] },
        homeFrame = new RectNode("home"),
        loadingText = new TextI18N(TextId.Loading, TextStyles.OnScene with { Size = 56 }) { Order = FrontOrder, Size = new(900, 160) },
        replay = new HomeReplay { Order = FrontOrder },
        new CrossButton(OnCloseClick) { Order = FrontOrder, Offset = new(-90, -86) },
    ];

    public static void OnShow(int homeNumber) => UIManager.Instance.Show<UIHomeReplayView>(view => view.homeNumber = homeNumber);

    protected override void Refresh() => HomeLoader.Instance.Load(homeNumber, home =>
    {
        if (IsDestroyed) return;
        loadingText.Active = false;
        CoversScreen = true;
        if (home.Sky is { } sky) background.Add(sky);
        home.Order = HomeOrder;
        homeFrame.Scale = new(UnitsPerWorld);
        homeFrame.Add(home);
        Run(replay.Play(home, HomeTables.IdOf(homeNumber)));
    });
}

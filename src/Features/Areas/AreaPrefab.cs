namespace Tumbletray.Game;

/// <summary>
/// Builds a step that the shop of the areas has sold: the hall's buttons move away, the step falls into place, and the shop opens again.
/// The last step opens the area's chest and replays the whole construction.
/// </summary>
public sealed partial class AreaPrefab : UIPanel
{
    const float SlideSeconds = 0.4f;

    /// <summary>An invisible node on the new step, from which sparks fly to the hall's button.</summary>
    readonly RectNode sparkSource;
    readonly HomeReplay replay;

    public override UILayer UILayer => UILayer.Dialog;

    protected override bool IsKept => false;

    static AreaModel Model => AreaModel.Instance;

    static HomeScenery Scenery => UIHallView.Instance!.Scenery;

    public static void OnShow()
    {
        HallHome.Instance!.SlideOut();
        Scenery.IsBuilding = true;
        UIManager.Instance.Show<AreaPrefab>(onClosed: HallHome.Instance.SlideIn);
    }

    public AreaPrefab() => Children =
    [
        // An invisible button over the whole screen keeps taps away from the hall.
        new Button { Anchor = Anchor.Fill, Tapped = static () => { } },
        replay = new HomeReplay(),
        sparkSource = new RectNode("spark source"),
    ];

    protected override void Refresh()
    {
        int built = Model.Data.curProcess;
        // Draw the shop's next pictures in advance.
        Add(new SpritePreloader([.. Model.AreaSteps.Skip(built).Take(2).Select(static step => Atlases.All[Atlases.Areas][step.icon])]));
        Run(AnimateStep(built - 1));
    }

    IEnumerator<Wait> AnimateStep(int step)
    {
        Scenery.SetNear(isNear: true, SlideSeconds);
        yield return 2 * SlideSeconds;
        sparkSource.Offset = FromScreen(Scenery.Home!.ScreenPositionOf(step));
        yield return Wait.For(Scenery.Build(step, Model.AreaSteps[step].Audio, this, sparkSource.Offset));
        yield return SlideSeconds;
        if (!Model.IsHomeBuilt())
        {
            var hall = HallHome.Instance!;
            Scenery.SetNear(isNear: false, SlideSeconds);
            hall.SlideIn();
            yield return HallHome.SlideSeconds;
            bool haveSparksLanded = false;
            BuildSparkles.FlySparks(sparkSource, hall.HomeButton, () => haveSparksLanded = true);
            yield return Wait.Until(() => haveSparksLanded);
            hall.HomeButton.Pulse();
            yield return SlideSeconds;
            Close();
            UIAreasShop.OnShow();
            yield break;
        }
        // The shop doesn't open again after the last step, so it can't mark this itself.
        Model.MarkStepsAsShown();
        bool isChestViewClosed = false;
        Model.OpenChest(() => isChestViewClosed = true);
        yield return Wait.Until(() => isChestViewClosed);
        yield return Wait.For(replay.Play(Scenery.Home, Model.AreaSteps.Select(static (step, i) => new BuildTask(i, Variant: 1, step.Audio))));
        Close();
        if (Model.IsLastHome) UIHomesCompleteView.OnShow();
        else UINextHomeView.OnShow();
    }

    protected override void OnExit()
    {
        Scenery.SetNear(isNear: false, SlideSeconds);
        Scenery.IsBuilding = false;
        Scenery.ShowBuiltSteps();
    }
}

/*
 * Shows a panel with a single green button when a level is won, the tray is full or time is up.
 * Each OnShow opens its panel through UIManager, and Build supplies the background and the button.
 * A tap closes the panel first and then hands over to LevelGameContoller, either to set up a level
 * or to resume.
 */
namespace Tumbletray.Game;

/// <summary>The level is won.</summary>
public sealed class UIPassLevel : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UIPassLevel>();

    /// <summary>
    /// The button is both a child in the list and the panel's PopUp.
    /// </summary>
    protected internal override IReadOnlyList<Node> Build() =>
    [
        PopUpBk(),
        PopUp = new ButtonAnimation(Skins.GreenButton, () =>
        {
            OnCloseClick();
            // Init is passed on, not called here, so the mask view decides when it runs.
            UILevelMaskView.OnShow(LevelGameContoller.Instance.Init, isAni: false);
        }) { Size = new(500, 200), Children = [new TextI18N("ID1097", Lettering.OnGreen)] },
    ];
}

/// <summary>The tray is full: going on costs coins.</summary>
public sealed class UILevelContinue : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UILevelContinue>();

    protected internal override IReadOnlyList<Node> Build() =>
    [
        PopUpBk(),
        PopUp = new ButtonAnimation(Skins.GreenButton, () =>
        {
            OnCloseClick();
            LevelGameContoller.Instance.Resurgence(ResurgenceType.ResurgenceType_Recall);
        }) { Size = new(500, 200), Children = [new TextI18N("ID1095", Lettering.OnGreen)] },
    ];
}

/// <summary>Time is up: going on costs coins.</summary>
public sealed class UILevelResurgenceTime : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UILevelResurgenceTime>();

    protected internal override IReadOnlyList<Node> Build() =>
    [
        PopUpBk(),
        PopUp = new ButtonAnimation(Skins.GreenButton, () =>
        {
            OnCloseClick();
            // This argument tells the controller which kind of failure to resume from.
            LevelGameContoller.Instance.Resurgence(ResurgenceType.ResurgenceType_60Time);
        }) { Size = new(500, 200), Children = [new TextI18N("ID1094", Lettering.OnGreen)] },
    ];
}

/*
 * Builds the pause menu over a running level: three switches for sound, music and shake, and two
 * buttons. The resume button and the panel's own close action both run OnCloseClick, so they do
 * the same. The leave button closes the menu too, then hands over to one of two other views, which
 * take it from there.
 */
namespace Tumbletray.Game;

/// <summary>The pause menu. The level waits until the player goes on.</summary>
public sealed partial class UILevelSetNewView : UIPopUp // alias UIPauseView
{
    const string Paused = "ID30251";

    internal Button ResumeButton { get; }

    internal Button LeaveButton { get; }

    public static void OnShow() => UIManager.Instance.Show<UIPauseView>();

    public UILevelSetNewView()
    {
        // Each switch takes its first state from the settings here, in the constructor, and passes
        // later changes to the settings through its callback.
        var settings = SettingsModel.Instance;
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(Paused, OnCloseClick)
            {
                Scene = new("table", groundDistance: 350) { Figures = [PopUpScene.Figure("biscuit", size: 310)] }, Size = new(880, 1310),
                Content =
                [
                    new Stack
                    {
                        Anchor = Anchor.Top, Offset = new(0, -480), Gap = 50,
                        Children =
                        [
                            new SwitchButton("speaker", TextId.Sound, settings.IsSoundOn, settings.ChangeSound),
                            new SwitchButton("note", TextId.Music, settings.IsMusicOn, settings.ChangeMusic),
                            new SwitchButton("vibration", TextId.ScreenShake, settings.IsShakeOn, settings.ChangeShake),
                        ],
                    },
                    ResumeButton = new TextButton(TextId.PlayOn, OnCloseClick)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 310), Size = new(600, 180),
                    },
                    LeaveButton = new TextButton(TextId.Leave, OnLeaveTapped)
                    {
                        Style = ButtonStyle.Red, Anchor = Anchor.Bottom, Offset = new(0, 100),
                    },
                ],
            },
        ];
        this.PauseLevelWhileActive();
    }

    void OnLeaveTapped()
    {
        // The menu closes before the checks, so a level that is already won simply goes on.
        OnCloseClick();
        // Lightning that has already begun can win the level while this menu is open.
        if (RunningLevel.Instance.IsWin) return;
        // Exactly one view follows: UILevelExitView below FirstStarLevel, UIQuitLostView from that
        // level on.
        if (UserModel.Instance.CurLevel < Consts.FirstStarLevel) UILevelExitView.OnShow();
        else UIQuitLostView.OnShow();
    }
}

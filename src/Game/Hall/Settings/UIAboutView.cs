namespace Tumbletray.Game;

/// <summary>
/// Information about the game, with links to help, support and its web page. A tap on the version copies it, so that players can quote it
/// to support.
/// </summary>
public sealed partial class UIAboutView : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UIAboutView>();

    public UIAboutView()
    {
        List<Node> rows = [new SettingRow("speech", TextId.Help, static () => VanteoSdkManager.Instance.OpenHelpRpa())];
        if (SupportMail.Exists) rows.Add(new SettingRow("mail", "ID34902", SupportMail.OpenMail));
        if (WebPage.Exists(UIVersionUpdateView.Page)) rows.Add(new SettingRow("globe", "ID34701", UIVersionUpdateView.OnClickUpdate));
        // This only says that the player needs no account.
        rows.Add(new SettingRow("key", "ID34900", FirebaseAuth.LoginFB));
        rows.Add(new SettingRow("lock", "ID30236", static () => UINoteView.OnShow("ID30236", "ID31611", "lock")));
        rows.Add(new SettingRow("team", "ID30237", static () => UINoteView.OnShow("ID30237", "ID31612", "team")));
        Children =
        [
            PopUpBk(),
            PopUp = new PopUpPanel("ID32200", OnCloseClick)
            {
                Scene = new("garden", 450) { Figures = [PopUpScene.Figure("biscuit", 380)] }, Size = new(920, 830 + 158 * rows.Count),
                Content =
                [
                    new Label("Tumbletray", TextStyles.OnOrange with { Size = 104 }) { IsPlainText = true, Anchor = Anchor.Top, Offset = new(0, -492) },
                    new ButtonAnimation
                    {
                        Clicked = CopyVersion, Anchor = Anchor.Bottom, Size = new(300, 110), Offset = new(0, 22),
                        Children = [new Label($"V {GameVersion.Text}", TextStyles.OnPanel with { Size = 36, Fill = 0x7381B5 })],
                    },
                    new Stack
                    {
                        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 84), Vertical = true, Gap = 20,
                        Children = rows,
                    },
                ],
            },
        ];
    }

    static void CopyVersion()
    {
        const string done = "ID163";
        Host.Current.Input.Clipboard = $"Tumbletray {GameVersion.Text}";
        UITipView.OnShow(I18N.GetText(done));
    }
}

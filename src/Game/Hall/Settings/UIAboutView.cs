/*
 * Builds the whole dialog once, in the constructor: first a list of rows, then a panel whose
 * height follows from their number. The rows for mail and the web page are there only if
 * SupportMail and WebPage report a target for them, so the panel is lower without them. Most rows
 * open something else, while the version button copies a text and confirms it with a toast.
 */
namespace Tumbletray.Game;

/// <summary>
/// Information about the game, with links to help, support and its web page. A tap on the version copies it, so that players can quote it
/// to support.
/// </summary>
public sealed partial class UIAboutView : UIPopUp
{
    public static void OnShow() => UIManager.Instance.Show<UIAboutView>();

    public UIAboutView()
    {
        const string writeToUs = "ID34902", gamePage = "ID34701";
        const string privacy = "ID30236", privacyText = "ID31611", terms = "ID30237", termsText = "ID31612";
        // Every row has to be in this list before the panel is created below, because the panel's
        // height counts them.
        List<Node> rows = [new SettingRow("speech", TextId.Help, static () => Schedule.Instance.ShowHelp())];
        if (SupportMail.Exists) rows.Add(new SettingRow("mail", writeToUs, SupportMail.OpenMail));
        if (WebPage.Exists(UIVersionUpdateView.GamePageSetting))
            rows.Add(new SettingRow("globe", gamePage, static () => WebPage.Open(UIVersionUpdateView.GamePageSetting)));
        // This only says that the player needs no account.
        rows.Add(new SettingRow("key", TextId.Account, FirebaseAuth.LoginFB));
        rows.Add(new SettingRow("lock", privacy, static () => UINoteView.OnShow(privacy, privacyText, "lock")));
        rows.Add(new SettingRow("team", terms, static () => UINoteView.OnShow(terms, termsText, "team")));
        // A row takes 138 + 20 = 158. With all six rows the panel is 830 + 6 * 158 = 1778 high,
        // and without the two optional ones 830 + 4 * 158 = 1462.
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(TextId.About, OnCloseClick)
            {
                Scene = new("garden", groundDistance: 450) { Figures = [PopUpScene.Figure("biscuit", size: 380)] },
                Size = new(920, 830 + SettingRow.Distance * rows.Count),
                Content =
                [
                    new Label("Tumbletray", TextStyles.OnOrange with { Size = 104 }) { IsPlainText = true, Anchor = Anchor.Top, Offset = new(0, -492) },
                    new GameButton
                    {
                        Tapped = CopyVersion, Anchor = Anchor.Bottom, Size = new(300, 110), Offset = new(0, 22),
                        Children = [new Label($"V {GameVersion.Text}", TextStyles.OnPanel with { Size = 36, Fill = 0x7381B5 })],
                    },
                    new Stack
                    {
                        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 84), Vertical = true, Gap = SettingRow.Gap, Children = rows,
                    },
                ],
            },
        ];
    }

    /// <summary>
    /// The button shows only "V" and the version, but the copied text also has the game's name, so
    /// that it still makes sense when pasted elsewhere.
    /// </summary>
    static void CopyVersion()
    {
        const string done = "ID163";
        Host.Current.Input.Clipboard = $"Tumbletray {GameVersion.Text}";
        UIToast.OnShow(I18N.GetText(done));
    }
}

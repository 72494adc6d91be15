/*
 * Builds the settings once and keeps the parts whose content can change, which Refresh fills with
 * the current name, language, team text and version dot. Each switch gets a pair of
 * SettingsModel's methods, one to read its state and one to change it. Some rows open another view
 * and leave the settings open, while others go through CloseAndOpen. SettingRow, the button for
 * all these rows, also serves the about dialog, and both panels compute their height from its
 * Distance.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The settings: switches for sound, music, screen shake and notifications, and the way to the player's name, language, mailbox and team, to
/// help and to information about the game.
/// </summary>
public sealed partial class UISetting : UIPopUp
{
    /// <summary>
    /// These rows are kept because Refresh changes them. The others keep what the constructor gave
    /// them.
    /// </summary>
    readonly SettingRow name, language, team;
    readonly RedDot newVersionDot;

    public static void OnShow() => UIManager.Instance.Show<UISetting>();

    public UISetting()
    {
        const string notifications = "ID30234";
        var settings = SettingsModel.Instance;
        // Needed only until the dot for a new version has been added to this row, below.
        SettingRow about;
        SettingRow[] rows =
        [
            name = new SettingRow("avatar1", TextId.YourName, EditProfile),
            language = new SettingRow("globe", TextId.Language, () => CloseAndOpen(UISetLanguage.OnShow)),
            // This dot also announces a new version, but only until the settings are opened.
            new SettingRow("mail", TextId.Mailbox, () => UIMailView.OnShow(), RedDotType.Setting),
            team = new SettingRow("team", TextId.FindATeam, () => CloseAndOpen(() => UIHallView.Instance?.Jump(HallTab.Team))),
            new SettingRow("questionmark", TextId.HowItWorks, UIHelpView.OnShow),
            about = new SettingRow("house", TextId.About, UIAboutView.OnShow),
        ];
        // The panel grows with the array: six rows give 872 + 6 * 158 = 1820.
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(TextId.Settings, OnCloseClick)
            {
                Scene = new("mirror", groundDistance: 330) { Figures = [new PlayerPicture(isOwn: true) { Size = new(250), Offset = new(0, 146) }] },
                Size = new(920, 872 + SettingRow.Distance * rows.Length),
                Content =
                [
                    new Stack
                    {
                        Anchor = Anchor.Top, Offset = new(0, -466), Gap = 20,
                        Children =
                        [
                            new SwitchButton("speaker", TextId.Sound, settings.IsSoundOn, settings.ChangeSound) { CompactTextSize = 35 },
                            new SwitchButton("note", TextId.Music, settings.IsMusicOn, settings.ChangeMusic) { CompactTextSize = 35 },
                            new SwitchButton("vibration", TextId.ScreenShake, settings.IsShakeOn, settings.ChangeShake) { CompactTextSize = 35 },
                            new SwitchButton("bell", notifications, settings.AreNotificationsOn, settings.ChangeNotifications) { CompactTextSize = 35 },
                        ],
                    },
                    new Stack
                    {
                        Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -690), Vertical = true, Gap = SettingRow.Gap, Children = rows,
                    },
                ],
            },
        ];
        // A RedDot works with a count, so yes and no become 1 and 0, and the number itself is
        // hidden.
        newVersionDot = about.Add(new RedDot(static () => UpdateVersionData.IsNewerVersionOut ? 1 : 0)
        {
            Anchor = Anchor.TopLeft, Offset = new(22, -22), ShowsCount = false,
        });
        // The name can change while the settings are open, as EditProfile doesn't close them. This
        // event then brings the new name into its row.
        this.KeepUpdated(Refresh, EventEnum.UpdateUserName);
    }

    protected override void Refresh()
    {
        name.Value = UserModel.Instance.Name;
        language.Value = I18N.GetText(TextId.LanguageName);
        newVersionDot.Refresh();
        // Only the text depends on the membership. The row leads to the hall's team tab either
        // way.
        team.TextId = QZGuildAgent.isGuildMember() ? TextId.MyTeam : TextId.FindATeam;
    }

    /// <summary>
    /// If a participant offers an editor for the player's look, that one opens. Otherwise the
    /// dialog for the name does.
    /// </summary>
    static void EditProfile()
    {
        if (Participants.Find<ILookEditor>() is { } editor) editor.Open();
        else UISettingName.OnShow();
    }

    /// <summary>
    /// For targets that take the place of the settings: the language list, which reopens them when
    /// it is closed, and the team tab in the hall. If there is no hall view, the team row only
    /// closes the settings.
    /// </summary>
    void CloseAndOpen(Action open)
    {
        Close();
        open();
    }
}

/// <summary>A row of the settings that opens something. It shows a name and the current value.</summary>
sealed class SettingRow : GameButton
{
    /// <summary>The space between two rows.</summary>
    public const float Gap = 20;

    /// <summary>The distance from one row to the next.</summary>
    public const float Distance = RowHeight + Gap;

    /// <summary>
    /// A change here also moves the rows and resizes the panels of the settings and the about
    /// dialog, through Distance.
    /// </summary>
    const float RowHeight = 138;

    readonly Label value;
    readonly TextI18N text;

    /// <summary>
    /// Without a dot type the row gets no dot. A caller that needs a dot with its own count adds it
    /// afterwards, as the settings do for a new version.
    /// </summary>
    public SettingRow(string picture, string textId, Action onTapped, RedDotType? dot = null) : base(Skins.Row, onTapped)
    {
        Size = new(800, RowHeight);
        Add(new Image { Sprite = Things.SpriteOf(picture), Anchor = Anchor.Left, Size = new(104), Offset = new(82, 4) });
        Add(text = new TextI18N(textId, TextStyles.OnPanel with { Size = 48, Weight = TextWeight.Black })
        {
            Anchor = Anchor.Left, Pivot = new(0, 0.5f), Size = new(400, 80), Offset = new(158, 4), Align = TextAlign.Left, Wrap = false,
        });
        // Empty until Value is set. It can hold a name that the player typed, hence the plain
        // text, and a long one shrinks down to 28 instead of wrapping.
        Add(value = new Label("", TextStyles.OnPanel with { Size = 42, Fill = 0x5B7FF0 })
        {
            Anchor = Anchor.Right, Pivot = new(1, 0.5f), Size = new(270, 80), Offset = new(-86, 4), Align = TextAlign.Right,
            IsPlainText = true, Wrap = false, SmallestSize = 28,
        });
        Add(new Label("›", TextStyles.OnPanel with { Size = 78, Fill = 0x9DB2E8 }) { Anchor = Anchor.Right, Offset = new(-48, 14) });
        if (dot is { } type) Add(new RedDot(type) { Anchor = Anchor.TopLeft, Offset = new(22, -22) });
    }

    /// <summary>
    /// Takes the id of a text, whereas Value takes the text itself. Within this class, the property
    /// hides the TextId that holds the ids.
    /// </summary>
    public string TextId
    {
        set => text.SetText(value);
    }

    public string Value
    {
        // Here "value" alone is the new text, so the label needs "this".
        set => this.value.Text = value;
    }
}

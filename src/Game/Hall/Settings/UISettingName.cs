/*
 * Asks for a name, checks it and passes it to SettingsModel. Refresh prepares the dialog for one
 * of two cases, depending on IsSetNickName: a first choice with an empty field and no close
 * button, or a change that starts from the present name. The save button and the field's Submitted
 * event both lead to OnSaveTapped, which either refuses the name and leaves the dialog open, or
 * saves it and closes.
 */
namespace Tumbletray.Game;

/// <summary>
/// The dialog in which the player chooses a name. The first time it can't be closed without one. Later the old name can be kept.
/// </summary>
public sealed partial class UISettingName : UIPopUp
{
    /// <summary>
    /// Both limits are allowed lengths: 3 and 13 pass, 2 and 14 don't. The upper one also goes to
    /// the input field.
    /// </summary>
    const int MinLength = 3, MaxLength = 13;

    const string WhoSeesTheName = "ID35310";

    readonly TextInput inputField;
    readonly GameButton closeButton;
    readonly TextI18N note;
    readonly PopUpPanel panel;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UISettingName>(onClosed: onClosed);

    public UISettingName()
    {
        Children =
        [
            DarkBackground(),
            PopUp = panel = new PopUpPanel(TextId.YourName, OnCloseClick)
            {
                Scene = new("mirror", groundDistance: 430, hasShadow: false), Size = new(880, 1174), Offset = new(0, 160),
                Content =
                [
                    new PlayerPicture(isOwn: true) { Anchor = Anchor.Top, Offset = new(0, -166), Size = new(250) },
                    inputField = new TextInput(Skins.WhitePill, TextStyles.OnPanel with { Size = 60 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -540), Size = new(680, 140), MaxLength = MaxLength,
                    },
                    note = new TextI18N(WhoSeesTheName, TextStyles.OnPanel with { Size = 42 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -690), Size = new(740, 110),
                    },
                    SaveButton = new TextButton(TextId.Save, OnSaveTapped)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(520, 170),
                    },
                ],
            },
        ];
        // The panel must have a close button, since Refresh shows or hides it each time.
        closeButton = panel.CloseBtn!;
        inputField.Submitted += _ => OnSaveTapped();
    }

    internal Button SaveButton { get; }

    internal TextInput Input => inputField;

    protected override void Refresh()
    {
        var settings = SettingsModel.Instance;
        // The tutorial no longer has to lead to this dialog.
        settings.MarkNameDialogAsSeen();
        bool hasChosenName = settings.Data.IsSetNickName;
        inputField.Text = hasChosenName ? UserModel.Instance.Name : "";
        closeButton.Active = hasChosenName;
        // A first choice needs the rule for the characters. Later, the note tells who sees the
        // name.
        note.SetText(hasChosenName ? WhoSeesTheName : TextId.LettersAndDigitsOnly);
        inputField.Focus();
    }

    void OnSaveTapped()
    {
        // Only the first rule that fails is reported. "a!" has two characters and is refused for
        // its length, without a word about the "!".
        string name = inputField.Text;
        const string wrongLength = "ID855";
        if (WritingRules.Instance.HasForbiddenWord(name)) Refuse(TextId.WordIsForbidden);
        else if (name.Length is < MinLength or > MaxLength) Refuse(wrongLength);
        else if (!name.All(WritingRules.IsAllowedInName)) Refuse(TextId.LettersAndDigitsOnly);
        else
        {
            // Saved before closing, so that code waiting for the dialog to close finds the new
            // name.
            SettingsModel.Instance.ChangePlayerName(name);
            Close();
        }
    }

    /// <summary>Says why the name isn't possible, and lets the player type another one at once.</summary>
    void Refuse(string reasonId)
    {
        UIToast.OnShow(I18N.GetText(reasonId));
        inputField.Focus();
    }
}

/*
 * The constructor builds only the frame, and Refresh fills it with buttons, so that the list can
 * follow the current language. A tap on another language leads to Choose, which stores it in
 * SettingsModel and calls Refresh again. The settings close themselves before they open this list,
 * so OnCloseClick has to bring them back.
 */
namespace Tumbletray.Game;

/// <summary>All languages, each by its own name, with the current one at the top. A tap changes all texts on the screen at once.</summary>
public sealed partial class UISetLanguage : UIPopUp
{
    readonly Stack rows;

    public static void OnShow() => UIManager.Instance.Show<UISetLanguage>();

    public UISetLanguage() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Language, OnCloseClick)
        {
            Scene = new("clouds", groundDistance: 330) { Figures = [PopUpScene.Figure("globe", size: 320)] },
            Size = new(980, 1740),
            Content = [rows = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -336), Vertical = true, Gap = 18 }],
        },
    ];

    protected override void Refresh()
    {
        var current = SettingsModel.GameLanguage;
        // Languages that I18N can't display are left out. The current one is shown above in any
        // case, without this check.
        var otherLanguages = Enum.GetValues<LanguageType>().Where(I18N.CanDisplay).Where(language => language != current);
        rows.Children =
        [
            new LanguageButton(current, onChosen: static () => { }, ButtonStyle.Green, textSize: 62) { Size = new(864, 156) },
            new Stack
            {
                Columns = 3, Gap = 18,
                Children = [.. otherLanguages.Select(CreateButton)],
            },
        ];

        LanguageButton CreateButton(LanguageType language) => new(language, () => Choose(language), ButtonStyle.Blue, textSize: 44);
    }

    void Choose(LanguageType language)
    {
        // The language has to be stored first, because Refresh reads it from there to decide which
        // button goes to the top.
        SettingsModel.GameLanguage = language;
        Refresh();
    }

    /// <summary>Returns to the settings.</summary>
    public override void OnCloseClick()
    {
        Close();
        UISetting.OnShow();
    }

    sealed class LanguageButton : GameButton
    {
        public LanguageButton(LanguageType language, Action onChosen, ButtonStyle style, float textSize) : base(style.Skin, onChosen)
        {
            // After a choice, another language is in this place.
            IgnoresEarlyTaps = true;
            // The size for the grid: three buttons and two gaps make 3 * 276 + 2 * 18 = 864, as
            // wide as the button of the current language, which sets its own size.
            Size = new(276, 146);
            // Looks the name up in the button's language instead of the current one.
            Add(new Label(I18N.GetText(TextId.LanguageName, language), style.TextStyle with { Size = textSize })
            {
                Inset = new(26, 8, 26, 26), IsPlainText = true, SmallestSize = 34,
            });
        }
    }
}

namespace Tumbletray.Game;

/// <summary>All languages, each by its own name. A touch changes every text on the screen at once.</summary>
public sealed class UISetLanguage : UIEffectPanel
{
    readonly LanguageButton[] buttons;

    public static void OnShow() => UIManager.Instance.Show<UISetLanguage>();

    public UISetLanguage() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID30012", OnCloseClick)
        {
            Size = new(980, 1400),
            Content =
            [
                new Stack
                {
                    Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -36), Columns = 3, Gap = 18,
                    Children = buttons = [.. Enum.GetValues<LanguageType>().Where(I18N.CanWrite).Select(language => new LanguageButton(language, () => Choose(language)))],
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        foreach (var button in buttons) button.Show();
    }

    void Choose(LanguageType language)
    {
        if (language == SetModel.GameLanguage) return;
        SetModel.GameLanguage = language;
        Refresh();
    }

    /// <summary>Back to where the player came from.</summary>
    public override void OnCloseClick()
    {
        Close();
        UISetting.OnShow();
    }

    sealed class LanguageButton : ButtonAnimation
    {
        readonly LanguageType language;
        readonly Label name;

        public LanguageButton(LanguageType language, Action chosen) : base(Skins.BlueButton, chosen)
        {
            this.language = language;
            Size = new(276, 146);
            name = Add(new Label(I18N.GetText("ID99999", language), Lettering.OnBlue with { Size = 44 }) { Inset = new(20, 8, 20, 28), Plain = true, Wrap = false, SmallestSize = 26 });
        }

        public void Show()
        {
            bool isChosen = language == SetModel.GameLanguage;
            Sprite = isChosen ? Skins.GreenButton : Skins.BlueButton;
            name.Style = (isChosen ? Lettering.OnGreen : Lettering.OnBlue) with { Size = 44 };
        }
    }

    [PictureScene("language")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}

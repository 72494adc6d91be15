namespace Tumbletray.Game;

/// <summary>Tabs for the upper edge of a panel whose content they switch: <c>new PanelTabs(["ID…", "ID…"], ShowPage)</c>.</summary>
public sealed class PanelTabs : RectNode
{
    const float LetterSize = 46, Gap = 16, Beside = 14;

    readonly Action<int> chosen;
    readonly Button[] tabs;
    readonly TextI18N[] words;

    public PanelTabs(string[] textIds, Action<int> chosen) : this([.. textIds.Select(Word)], chosen) => this.Follow(FitWords);

    /// <param name="faces">The nodes that the tabs show instead of text, such as pictures.</param>
    public PanelTabs(RectNode[] faces, Action<int> chosen)
    {
        (this.chosen, words) = (chosen, [.. faces.OfType<TextI18N>()]);
        (Anchor, Size) = (Anchor.TopStretch, new(0, 116));
        Children = tabs =
        [
            .. faces.Select((face, i) => new ButtonAnimation(Skins.BlueCard, () => Choose(i))
            {
                Anchor = Anchor.Stretch((float)i / faces.Length, 0, (i + 1f) / faces.Length, 1), Size = new(-Gap, 0), Children = [face],
            }),
        ];
        Show();
    }

    static TextI18N Word(string textId) => new(textId, Lettering.OnBlue with { Size = LetterSize })
    {
        Inset = new(Beside, 8, Beside, 14), Wrap = false, SmallestSize = 28,
    };

    public int Chosen { get; private set; }

    /// <summary>Adds a red dot to a tab, for things that wait behind it.</summary>
    public UIReadDot Mark(int tab, params RedDotType[] types) =>
        tabs[tab].Add(new UIReadDot(types) { Anchor = Anchor.TopRight, Offset = new(-16, -12) });

    public void Choose(int tab)
    {
        if (tab == Chosen) return;
        Chosen = tab;
        Show();
        tabs[tab].Pulse();
        chosen(tab);
    }

    protected override void OnResized() => FitWords();

    void FitWords()
    {
        if (words.Length > 0) TextI18N.Match(words, LetterSize, Width / tabs.Length - Gap - 2 * Beside);
    }

    void Show()
    {
        for (int i = 0; i < tabs.Length; i++) tabs[i].Sprite = i == Chosen ? Skins.OrangeButton : Skins.BlueButton;
    }
}

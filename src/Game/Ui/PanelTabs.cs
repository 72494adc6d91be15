namespace Tumbletray.Game;

/// <summary>Tabs for the upper edge of a panel whose content they switch: <c>new PanelTabs(["ID…", "ID…"], ShowPage)</c>.</summary>
public sealed class PanelTabs : RectNode
{
    const float LetterSize = 46, Gap = 16, SideMargin = 14;

    readonly Action<int> onChosen;
    readonly Button[] tabs;
    readonly TextI18N[] labels;

    public PanelTabs(string[] textIds, Action<int> onChosen) : this([.. textIds.Select(CreateLabel)], onChosen) =>
        // In another language, the texts have other lengths.
        this.KeepUpdated(FitLabels);

    /// <param name="contents">The nodes that the tabs show instead of text, such as pictures.</param>
    public PanelTabs(RectNode[] contents, Action<int> onChosen)
    {
        this.onChosen = onChosen;
        labels = [.. contents.OfType<TextI18N>()];
        Anchor = Anchor.TopStretch;
        Size = new(0, 116);
        Children = tabs =
        [
            .. contents.Select((content, i) => new GameButton(Skins.BlueButton, () => Choose(i))
            {
                Anchor = Anchor.Stretch((float)i / contents.Length, 0, (i + 1f) / contents.Length, 1), Size = new(-Gap, 0), Children = [content],
            }),
        ];
        Show();
    }

    static TextI18N CreateLabel(string textId) => new(textId, TextStyles.OnBlue with { Size = LetterSize })
    {
        Inset = new(SideMargin, 8, SideMargin, 14), Wrap = false, SmallestSize = 28,
    };

    public int Chosen { get; private set; }

    /// <summary>Adds a red dot to a tab, for things that wait behind it.</summary>
    public RedDot AddRedDot(int tab, params RedDotType[] types) =>
        tabs[tab].Add(new RedDot(types) { Anchor = Anchor.TopRight, Offset = new(-16, -12) });

    public void Choose(int tab)
    {
        if (tab == Chosen) return;
        Chosen = tab;
        Show();
        tabs[tab].Pulse();
        onChosen(tab);
    }

    protected override void OnResized() => FitLabels();

    void FitLabels()
    {
        if (labels.Length > 0) TextI18N.MatchSizes(labels, LetterSize, Width / tabs.Length - Gap - 2 * SideMargin);
    }

    void Show()
    {
        for (int i = 0; i < tabs.Length; i++) tabs[i].Sprite = i == Chosen ? Skins.OrangeButton : Skins.BlueButton;
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The player chooses a picture, a frame, a style for the name, and whether to wear a medal. Looks that the player doesn't own say how to
/// get them.
/// </summary>
public sealed partial class UIUserIconView : UIPage
{
    const string YourLook = "ID33006", KeepYourNewLook = "ID33007";

    /// <summary>The sources of looks: the text IDs of their names, and of hints how to get the looks.</summary>
    static readonly (string NameId, string HintId)
        fromPass = (TextId.SeasonPass, "ID1372"), // You get this on the season pass.
        fromFishing = (TextId.FishingContest, "ID1454"), // Win this in the fishing contest!
        fromLeaderboard = (TextId.TheMasters, UIBadgeChangeView.HowToWinAMedal);

    /// <summary>The distances from the top of the page to the middle of the mirror, and to the sheet with the looks.</summary>
    const float MirrorY = 660, SheetTop = 1016;

    /// <summary>The numbers of frames and of styles for the name, including the plain ones.</summary>
    const int FrameCount = 3, NameStyleCount = 3;

    readonly PlayerPicture face;
    readonly NameLabel name;
    readonly Choice<PlayerPicture>[] pictures, frames;
    readonly Choice<NameLabel>[] nameStyles;
    readonly Choice<Image> medal;
    readonly RectNode[] pages;

    /// <summary>The look that the player tries on. It is only worn once it is saved.</summary>
    PlayerLook chosen = PlayerLook.Plain;

    static readonly Sprite namePlate = new Skin
    {
        Top = 0xFFFFFF, Bottom = 0xEAF0FF, Rim = 0xFFC93C, Radius = 44, RimWidth = 9, LipHeight = 12, Shine = 0.6f,
    }.ToSprite("name plate");

    /// <summary>What the player wears at present. Players who have never chosen a picture have the first one.</summary>
    static PlayerLook CurrentLook
    {
        get
        {
            var look = PlayerLook.Own;
            return look.Icon == "" ? look with { Icon = "1" } : look;
        }
    }

    public static void OnShow() => OnShow(null);

    public static void OnShow(Action? onClosed) => UIManager.Instance.Show<UIUserIconView>(onClosed: onClosed);

    public UIUserIconView() : base("profile", 0x4A83F5, YourLook)
    {
        pictures = [.. Enumerable.Range(1, Utility.HeadIconCount).Select(i => new Choice<PlayerPicture>(
            new() { Size = new(184) }, size: new(242, 214), () => Choose(chosen with { Icon = $"{i}" })))];
        frames = [.. Enumerable.Range(0, FrameCount).Select(i => new Choice<PlayerPicture>(
            new() { Size = new(270) }, size: new(324, 440), () => Choose(chosen with { Frame = i }), i == Wardrobe.FishingFrame ? fromFishing : fromPass))];
        nameStyles = [.. Enumerable.Range(0, NameStyleCount).Select(i => new Choice<NameLabel>(
            new() { LetterSize = 76, Size = new(760, 110) }, size: new(1000, 206), () => Choose(chosen with { NameStyle = i }), fromPass))];
        medal = new(new() { Size = new(150) }, size: new(190, 236), OpenMedalView, fromLeaderboard) { Offset = new(414, 70) };
        pages =
        [
            new Stack { Columns = 4, Gap = 12, Pivot = new(0.5f, 1), Children = pictures },
            new Stack { Gap = 14, Pivot = new(0.5f, 1), Offset = new(0, -90), Children = frames },
            new Stack { Vertical = true, Gap = 16, Pivot = new(0.5f, 1), Children = nameStyles },
        ];
        var nameStyleIcon = new Label("Aa", TextStyles.OnBlue with { Size = 60 }) { Offset = new(0, 4) };
        Content =
        [
            new RectNode
            {
                Anchor = Anchor.Top, Offset = new(0, -MirrorY), MirrorsForRtl = false,
                Children =
                [
                    new Image(EffectSprites.Glow) { Size = new(1180, 980), Offset = DressingTable.GlassCentre, Tint = new(1, 0.95f, 0.75f, 0.5f) },
                    new Image(DressingTable.Picture),
                    new Image(DressingTable.Gleam) { Offset = DressingTable.GlassCentre + new Vector2(0, 6) },
                    face = new PlayerPicture { Size = new(410), Offset = DressingTable.GlassCentre + new Vector2(0, 8) },
                    medal,
                ],
            },
            new Image(namePlate)
            {
                Anchor = Anchor.Top, Size = new(720, 128), Offset = new(-20, -SheetTop + 78),
                Children = [name = new NameLabel { LetterSize = 76, Inset = new(36, 8, 96, 14) }],
            },
            new GameButton(Skins.GreenButton, () => UISettingName.OnShow(ShowChosenLook))
            {
                Anchor = Anchor.Top, Size = new(124, 128), Offset = new(330, -SheetTop + 80),
                Children = [new Image { Sprite = Things.SpriteOf("pencil"), Size = new(86), Offset = new(0, 8) }],
            },
            new Image(Skins.Sheet)
            {
                Inset = new(20, SheetTop, 20, 0),
                Children =
                [
                    Tabs = new PanelTabs([CreateTabIcon("avatar1"), CreateTabIcon("frame_festive"), nameStyleIcon], Open)
                    {
                        Size = new(-64, 124), Offset = new(0, -90),
                    },
                    new RectNode { Anchor = Anchor.Top, Offset = new(0, -186), Children = pages },
                    new TextButton(TextId.Save, Save) { Anchor = Anchor.Bottom, Size = new(600, 170), Offset = new(0, 116) },
                ],
            },
        ];
        Open(0);
        // When the player buys the golden pass, show the looks that come with it.
        this.Listen(EventEnum.PassGateBuySuc, () => Choose(chosen with { Frame = Wardrobe.PassFrame, NameStyle = Wardrobe.PassNameStyle }));

        static Image CreateTabIcon(string iconName) => new() { Sprite = Things.SpriteOf(iconName), Size = new(104), Offset = new(0, 6) };
    }

    /// <summary>The tabs for pictures, frames and name styles.</summary>
    internal PanelTabs Tabs { get; }

    void Open(int page)
    {
        for (int i = 0; i < pages.Length; i++) pages[i].Active = i == page;
    }

    protected override void Refresh()
    {
        Wardrobe.RemoveUnownedLooks();
        Choose(CurrentLook);
    }

    /// <summary>Opens the view in which the player puts the medal on or takes it off.</summary>
    void OpenMedalView() => UIBadgeChangeView.OnShow(isWorn: chosen.Badge > 0, place: Wardrobe.MedalPlace, () =>
    {
        bool isWorn = chosen.Badge > 0;
        Choose(chosen with { Badge = isWorn ? 0 : Wardrobe.MedalPlace });
    });

    void Choose(PlayerLook look)
    {
        chosen = look;
        ShowChosenLook();
    }

    void ShowChosenLook()
    {
        string userName = UserModel.Instance.Name;
        face.Show(chosen);
        name.Show(userName, chosen.NameStyle);
        for (int i = 0; i < pictures.Length; i++)
        {
            pictures[i].Content.Show(PlayerLook.Plain with { Icon = $"{i + 1}" });
            pictures[i].Show(isChosen: chosen.Icon == $"{i + 1}");
        }
        for (int i = 0; i < frames.Length; i++)
        {
            frames[i].Content.Show(chosen with { Frame = i, Badge = 0 });
            frames[i].Show(isChosen: chosen.Frame == i, isOwned: Wardrobe.HasFrame(i));
        }
        for (int i = 0; i < nameStyles.Length; i++)
        {
            nameStyles[i].Content.Show(userName, i);
            nameStyles[i].Show(isChosen: chosen.NameStyle == i, isOwned: Wardrobe.HasNameStyle(i));
        }
        int medalPlace = Wardrobe.MedalPlace;
        // Players without a medal see the gold one, locked.
        medal.Content.Sprite = Things.SpriteOf(PlayerPicture.Badges[Math.Max(medalPlace, 1) - 1]);
        medal.Show(isChosen: chosen.Badge > 0, isOwned: medalPlace > 0);
    }

    void Save()
    {
        Wardrobe.SetLook(chosen);
        Close();
    }

    public override void OnCloseClick()
    {
        // The player answers after this view has closed. By then, it may be open again with another chosen look.
        var look = chosen;
        if (look != CurrentLook)
            UIQuestionView.OnShow(titleId: YourLook, textId: KeepYourNewLook, () => Wardrobe.SetLook(look),
                sceneName: "mirror", picture: "hat", yesId: TextId.Save);
        Close();
    }

    /// <summary>
    /// Shows a hint how to get a look. If it comes with the golden pass and that is for sale, this opens the offer instead.
    /// </summary>
    static void ShowHowToGet(RectNode choice, (string NameId, string HintId) source)
    {
        if (source == fromLeaderboard) UIBadgeChangeView.OnShow(isWorn: false, place: 0, onToggled: null);
        else if (source == fromPass && Participants.Find<IGoldenPass>() is { IsOffered: true } pass) pass.OpenOffer();
        else RewardTooltip.OnShow(choice, [], I18N.GetText(source.HintId));
    }

    /// <summary>
    /// A look that the player can choose. If the player doesn't own it, it is locked and says where it comes from, and a tap leads there.
    /// </summary>
    sealed class Choice<T> : GameButton where T : RectNode
    {
        readonly Action choose;
        readonly Image tick, lockIcon;
        readonly TextI18N? sourceText;
        readonly (string NameId, string HintId) source;

        public Choice(T content, Vector2 size, Action choose, (string NameId, string HintId)? source = null) : base(Skins.Row, () => { })
        {
            // Show decides what a tap does.
            Content = content;
            Size = size;
            this.choose = choose;
            Children = [content, tick = CreateCornerIcon("tick"), lockIcon = CreateCornerIcon("lock")];
            if (source is null) return;
            this.source = source.Value;
            sourceText = Add(new TextI18N(source.Value.NameId, TextStyles.OnPanel with { Size = 34 })
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(-28, 84), Offset = new(0, 14), SmallestSize = 28,
            });
        }

        static Image CreateCornerIcon(string iconName) => new()
        {
            Sprite = Things.SpriteOf(iconName), Anchor = Anchor.TopRight, Size = new(64), Offset = new(-16, -16),
        };

        public T Content { get; }

        public void Show(bool isChosen, bool isOwned = true)
        {
            Sprite = isChosen ? Skins.GoldRow : Skins.Row;
            tick.Active = isChosen;
            lockIcon.Active = !isOwned;
            Content.Alpha = isOwned ? 1 : 0.7f;
            Content.Offset = new(0, isOwned || sourceText is null ? 4 : 36);
            if (sourceText is not null) sourceText.Active = !isOwned;
            Tapped = isOwned ? choose : () => ShowHowToGet(this, source);
        }
    }
}

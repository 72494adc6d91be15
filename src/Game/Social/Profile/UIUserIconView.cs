/*
 * Keeps a draft of the player's look in chosen and draws the page from it. Touching an owned
 * choice passes a changed copy to Choose, which stores it and redraws the preview and all the
 * choices, so that ticks and locks agree with it. The draft is put on through Wardrobe.Wear,
 * either by Save or by a yes to the question that closing asks. Touching a locked choice leaves
 * the draft alone and goes through LeadTo to where the look can be had.
 */
namespace Tumbletray.Game;

/// <summary>The player chooses a picture, a frame, how the name is written and whether to wear a medal. What isn't owned says how to get it.</summary>
public sealed class UIUserIconView : UIPage
{
    /// <summary>Where looks come from, and how one gets them there.</summary>
    static readonly (string PlaceId, string HintId) pass = ("ID1087", "ID1372"), angling = ("ID30313", "ID1454"), masters = ("ID1086", "ID1375");

    readonly FrameCom face;
    readonly NameCom name;
    readonly Choice<FrameCom>[] pictures, frames;
    readonly Choice<NameCom>[] fronts;
    readonly Choice<Image> medal;
    PlayerLook chosen = PlayerLook.Plain;

    /// <summary>As the player has it outside. Who has never chosen a picture has the first one.</summary>
    static PlayerLook Worn => PlayerLook.Own is { Icon: "" } own ? own with { Icon = "1" } : PlayerLook.Own;

    public static void OnShow() => UIManager.Instance.Show<UIUserIconView>();

    public UIUserIconView() : base("profile", 0x4A83F5, "ID33006")
    {
        // Pictures count from 1 and are kept as text, so index 0 stands for "1"; Choose compares
        // them in the same way.
        pictures = [.. Enumerable.Range(1, Utility.HeadIcons).Select(i => new Choice<FrameCom>(new() { Size = new(130) }, new(146, 152), () => Choose(chosen with { Icon = $"{i}" })))];
        // The lambda reads chosen at the touch, not now, so the picture, front and medal picked
        // meanwhile are kept. Frame 2 has a source of its own; frame 0 names the pass too, but is
        // owned by everybody and so doesn't show it.
        frames = [.. Enumerable.Range(0, 3).Select(i => new Choice<FrameCom>(new() { Size = new(150) }, new(222, 276), () => Choose(chosen with { Frame = i }), i == 2 ? angling : pass))];
        medal = new(new() { Size = new(150) }, new(222, 276), ShowMedal, masters);
        fronts = [.. Enumerable.Range(0, 3).Select(i => new Choice<NameCom>(new() { LetterSize = 50, Size = new(250, 80) }, new(288, 232), () => Choose(chosen with { Front = i }), pass))];
        Content =
        [
            new Stack
            {
                Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -HeadHeight - 24), Vertical = true, Gap = 40,
                Children =
                [
                    new PinCard(1, face = new FrameCom { Anchor = Anchor.Left, Size = new(300), Offset = new(200, -6) }, name = new NameCom { LetterSize = 76, Inset = new(380, 40, 176, 30) },
                        new ButtonAnimation(Skins.GreenButton, () => UISettingName.OnShow(() => Choose(chosen)))
                        {
                            Anchor = Anchor.Right, Size = new(112, 114), Offset = new(-90, -4), Children = [new Image { Sprite = Things.Portrait("pencil"), Size = new(82), Offset = new(0, 8) }],
                        }) { Size = new(960, 370) },
                    Card(2, new Stack { Columns = 6, Gap = 10, Children = pictures }, 386),
                    Card(3, new Stack { Gap = 10, Children = [.. frames, medal] }, 336),
                    Card(5, new Stack { Gap = 16, Children = fronts }, 292),
                ],
            },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30207", Save) { Anchor = Anchor.Bottom, Size = new(600, 170), Offset = new(0, 120) },
        ];
        // Buying the pass while the page is open picks its frame and front in the draft and
        // unlocks them by the redraw; they still have to be saved.
        this.Listen(EventEnum.PassGateBuySuc, () => Choose(chosen with { Frame = 1, Front = 1 }));

        static PinCard Card(int number, RectNode content, float height)
        {
            content.Offset = new(0, -8);
            return new(number, content) { Size = new(960, height) };
        }
    }

    protected override void Refresh()
    {
        // Must come before Worn is read: otherwise the draft could begin with a look that is no
        // longer owned, and saving would put it on again.
        Wardrobe.Tidy();
        Choose(Worn);
    }

    /// <summary>
    /// Works as a switch: a draft with badge 2 goes to 0, and one with 0 takes the player's place,
    /// say 3. The draft is read when the callback runs.
    /// </summary>
    void ShowMedal() => UIBadgeChangeView.OnShow(chosen.Badge > 0, Wardrobe.Medal, () => Choose(chosen with { Badge = chosen.Badge > 0 ? 0 : Wardrobe.Medal }));

    void Choose(PlayerLook look)
    {
        chosen = look;
        // Read anew on each call, so that choosing the same look again after a renaming shows the
        // new name.
        string called = UserModel.Instance.username;
        face.Show(look);
        name.Show(called, look.Front);
        for (int i = 0; i < pictures.Length; i++)
        {
            pictures[i].Content.Show(new($"{i + 1}", 0, 0, 0));
            pictures[i].Show(isChosen: look.Icon == $"{i + 1}");
        }
        // Frames and fronts share this loop, so both arrays need the same length.
        for (int i = 0; i < frames.Length; i++)
        {
            // Each frame is shown around the picture in the draft, without the medal.
            frames[i].Content.Show(look with { Frame = i, Badge = 0 });
            frames[i].Show(look.Frame == i, Wardrobe.HasFrame(i));
            fronts[i].Content.Show(called, i);
            fronts[i].Show(look.Front == i, Wardrobe.HasFront(i));
        }
        int place = Wardrobe.Medal;
        // Place 3 takes index 2. Without a place the first badge is shown, locked.
        medal.Content.Sprite = Things.Portrait(FrameCom.Badges[Math.Max(place, 1) - 1]);
        medal.Show(look.Badge > 0, place > 0);
    }

    void Save()
    {
        // Closes directly, past the question in OnCloseClick.
        Wardrobe.Wear(chosen);
        Close();
    }

    public override void OnCloseClick()
    {
        // Held in a local because the answer comes after the page has closed, when chosen may have
        // been set anew.
        var look = chosen;
        if (look != Worn) UIQuestionView.OnShow("ID33006", "ID33007", () => Wardrobe.Wear(look), yesId: "ID30207");
        Close();
    }

    [PictureScene("chooser")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.username = "1234567890123";
        OnShow();
    }

    /// <summary>What the golden pass brings can be had at once while there is one; of everything else a hint tells how to win it.</summary>
    static void LeadTo(RectNode choice, string hintId)
    {
        // The hint's id tells the source. The pass opens its offer only while it can be bought;
        // otherwise its hint is shown like the others.
        if (hintId == masters.HintId) UIBadgeChangeView.OnShow(HasUsed: false, BadgeNum: 0, callFunc: null);
        else if (hintId == pass.HintId && PassModel.Instance.IsPremiumOffered) UIGatePassActive.OnShow();
        else RewardTipsShow.OnShow(choice, [], I18N.GetText(hintId));
    }

    /// <summary>Something to wear. What the player doesn't own is locked and says where it comes from; a touch leads there.</summary>
    sealed class Choice<T> : ButtonAnimation where T : RectNode
    {
        readonly Action choose;
        readonly Image tick, locked;
        readonly TextI18N? place;
        readonly string hintId = "";

        /// <summary>
        /// The base gets an empty action, since Show sets the real one: until its first call a
        /// touch does nothing.
        /// </summary>
        public Choice(T content, Vector2 size, Action choose, (string PlaceId, string HintId)? from = null) : base(Skins.Row, () => { })
        {
            (Content, Size, this.choose) = (content, size, choose);
            Children = [content, tick = Corner("tick"), locked = Corner("lock")];
            // Without a source there is no line to show, and place stays null.
            if (from is not var (placeId, hint)) return;
            hintId = hint;
            place = Add(new TextI18N(placeId, Lettering.Reading with { Size = 34 }) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(-10, 84), Offset = new(0, 14), SmallestSize = 26 });
        }

        static Image Corner(string thing) => new() { Sprite = Things.Portrait(thing), Anchor = Anchor.TopRight, Size = new(64), Offset = new(-16, -16) };

        public T Content { get; }

        public void Show(bool isChosen, bool isOwned = true)
        {
            Sprite = isChosen ? Skins.OwnRow : Skins.Row;
            (tick.Active, locked.Active) = (isChosen, !isOwned);
            Content.Alpha = isOwned ? 1 : 0.5f;
            // Locked content moves up to leave room for the source line: at a height of 276 the
            // offset is 138 - 94 = 44 instead of 4.
            Content.Offset = new(0, isOwned ? 4 : Height / 2 - 94);
            if (place is not null) place.Active = !isOwned;
            // Set on each redraw, so a choice that becomes owned can be picked at once.
            Clicked = isOwned ? choose : () => LeadTo(this, hintId);
        }
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The page of a dive. On each level the player opens one of four boxes, and the rewards stay in the bag until the player swims home.
/// Further down it gets darker, the music slows down and more eyes watch. An interrupted dive continues where it was.
/// </summary>
public sealed class UIAbyssalTreasureView : UIPage
{
    /// <summary>The boxes, by the charm on their lids, and their places on the reef. The boxes in the back come first.</summary>
    static readonly (string Charm, float X, float Z)[] places =
        [("star", -0.92f, -0.5f), ("coral", 1.48f, -0.42f), ("shell", -0.8f, 1.95f), ("anemone", 1.2f, 2.05f)];

    /// <summary>
    /// The duration of animations in seconds: the reward, the content of the other boxes, the octopus, and the way to the next level.
    /// </summary>
    const float Won = 0.85f, Missed = 1.3f, Caught = 0.9f, Sinks = 0.3f;

    /// <summary>Every fifth level has special boxes.</summary>
    internal const int Special = 5;

    readonly DiveBox[] boxes;
    readonly RectNode reef, watchers, empty, home, ahead;
    readonly DiveLine line;
    readonly ListView<DivePrize> bag;
    readonly Image sack, ink, keeper;
    readonly TextI18N hint;
    bool isOpening, isHurried;

    static AbyssaTreasureModel Dive => AbyssaTreasureModel.Instance;

    static bool IsGolden => Dive.Data.Type == AbyssaTreasureModel.Gold;

    static string Kind => KindOf(Dive.Data.CurLevel);

    internal static string KindOf(int level) => level % Special == 0 ? "pearl" : IsGolden ? "gold" : "silver";

    /// <summary>From 0 at the surface to 1 in complete darkness. Golden dives start deeper.</summary>
    static float Depth => Math.Clamp((Dive.Data.CurLevel - 1 + (IsGolden ? 3 : 0)) / 14f, 0, 1);

    /// <summary>The jar with the octopus, or the empty jar while the octopus is in a box.</summary>
    static Sprite JarOf(bool isHome) => Things.LargePortrait(isHome ? "abyss_octopus_jar" : "abyss_jar");

    internal IReadOnlyList<DiveBox> Boxes => boxes;

    public static void OnShow(Action? nextCall = null) => UIManager.Instance.Show<UIAbyssalTreasureView>(closed: nextCall);

    internal static void Help() => UIPictureHelpView.OnShow("ID1092",
        ("reef", "ticket_silver", "ID36113"), ("reef", "abyss_gold_star", "ID36102"),
        ("reef", "abyss_bag", "ID36114"), ("reef", "find_blackpearl", "ID36111"));

    public UIAbyssalTreasureView() : base("abyssal", 0x1A9CC0, "ID1092", static () => AbyssalActivityModel.Instance.RoundLeft, Help)
    {
        Content =
        [
            ahead = new RectNode("ahead"),
            watchers = new RectNode("watchers"),
            new Image(Seabed.Shadow) { Size = new(420, 130), Offset = new(70, 70) },
            keeper = new Image { Size = new(540), Offset = new(54, 296) },
            reef = new RectNode("reef") { Children = boxes = [.. places.Select((box, i) => new DiveBox(i, box.Charm, box.X, box.Z, Pick))] },
            ink = new Image { Sprite = Things.LargePortrait("abyss_ink"), Size = new(1500), Tint = new(0.66f, 0.62f, 0.9f, 0.94f), Active = false },
            hint = new TextI18N("ID36102", Lettering.Over(0x06264A) with { Size = 46 })
            {
                Anchor = Anchor.Bottom, Offset = new(68, 496), Size = new(850, 70), Wrap = false, SmallestSize = 28,
            },
            line = new DiveLine { SticksOut = true },
            new Image(Seabed.Plate)
            {
                Anchor = Anchor.Bottom, Offset = new(140, 340), Size = new(720, 176),
                Children =
                [
                    empty = new TextI18N("ID36115", Lettering.Over(0x06264A) with { Size = 42, Fill = 0x9CD8F4 })
                    {
                        Inset = new(110, 16, 36, 16), SmallestSize = 28,
                    },
                    bag = new ListView<DivePrize>(static _ => new(112), static (prize, i) => prize.Show(Dive.Data.Props.Values.ElementAt(i)))
                    {
                        IsSideways = true, Softness = 24, Inset = new(96, 16, 20, 16), RowHeight = 120, Gap = 4,
                    },
                ],
            },
            home = new TextButton(Skins.GreenButton, Lettering.OnGreen with { Size = 78 }, "ID36103", AskToGoHome)
            {
                Anchor = Anchor.Bottom, Offset = new(160, 146), Size = new(680, 190),
            },
            new Image(Bits.Glow) { Anchor = Anchor.Bottom, Offset = new(-330, 250), Size = new(520), Tint = new(1, 0.85f, 0.5f, 0.5f) },
            sack = new Image { Anchor = Anchor.Bottom, Offset = new(-330, 250), Size = new(370) },
        ];
    }

    protected override void Refresh()
    {
        StopRoutines();
        (isOpening, isHurried, ink.Active) = (false, false, false);
        (reef.Offset, reef.Alpha) = (Vector2.Zero, 1);
        ShowLevel();
        // The game was closed right after the last box was opened.
        if (Dive.IsDiving && Dive.IsWin) After(0.5f, SwimHome);
    }

    /// <summary>If the window is wide enough, the rope hangs beside the screen.</summary>
    protected override void OnUpdate() => line.Offset = new(Host.Current.WindowWidth > 1500 ? -560 : -442, 60);

    void ShowLevel()
    {
        var dive = Dive.Data;
        foreach (var box in boxes)
        {
            box.MoveToFront();
            // The box with the octopus stays open until the player opens another one.
            if (dive.BoxStates.GetValueOrDefault(box.Index)) box.Open(Kind, held: null, isChosen: true, isStill: true);
            else box.Shut(Kind);
        }
        line.Show(dive.CurLevel, Dive.GetMaxLv(), dive.PropsLevel);
        ShowBag();
        home.Active = Dive.CanGoHome && !Dive.IsWin;
        keeper.Sprite = JarOf(dive.BoxStates.Count == 0);
        hint.Active = true;
        hint.SetKeyId(dive.BoxStates.Count > 0 ? "ID36106" : "ID36102");
        Scenery.Light = IsGolden ? Colour.Mix(0xDCD0FF, 0x4C4896, Depth) : Colour.Mix(Colour.White, 0x5878A8, Depth);
        watchers.Children = [Seabed.Watchers((int)(Depth * 10))];
        Host.Current.Audio.MusicSpeed = 1 - 0.25f * Depth;
        ahead.Children = [new DrawnAhead([.. Coming()])];
    }

    /// <summary>The pictures that the next touch may need. They are drawn in advance, so that the box opens without delay.</summary>
    static IEnumerable<Sprite> Coming()
    {
        string next = KindOf(Dive.Data.CurLevel + 1);
        return
        [
            Things.LargePortrait($"abyss_{Kind}_open"), Things.LargePortrait("abyss_octopus"), JarOf(isHome: false),
            .. places.Select(box => Things.LargePortrait($"abyss_{next}_{box.Charm}")), UIAbyssalTreasureFailView.Thief,
        ];
    }

    void ShowBag()
    {
        bag.Count = Dive.Data.Props.Count;
        empty.Active = bag.Count == 0;
        sack.Sprite = Things.LargePortrait(empty.Active ? "abyss_bag_empty" : "abyss_bag");
        // Scroll to the latest reward.
        if (Dive.Data.PropsLevel is [.., var last]) bag.ScrollTo(Dive.Data.Props.Keys.ToList().IndexOf(last.PropID), 0.2f);
    }

    // Opening a box

    void Pick(DiveBox box)
    {
        if (isOpening) isHurried = true;
        else if (Dive.Data.IsFail) Offer();
        else if (Dive.CanOpen(box.Index))
        {
            int level = Dive.Data.CurLevel;
            bool isSafe = true;
            if (Dive.Data.IsFirst) isSafe = Dive.TryOpenBox(box.Index);
            else Dive.SecordOpenBox(box.Index);
            Tell(box, level, isSafe);
        }
    }

    /// <summary>Animates the opening of a box, whose content is already settled.</summary>
    internal void Tell(DiveBox box, int level, bool isSafe)
    {
        (isOpening, isHurried, home.Active, hint.Active) = (true, false, false, false);
        Run(isSafe ? Win(box, KindOf(level)) : Lose(box, KindOf(level)));
    }

    /// <summary>Waits for this time, or until a touch skips the rest.</summary>
    Wait Watch(float seconds)
    {
        double until = Host.Current.Clock.Now + seconds;
        return Wait.Until(() => isHurried || Host.Current.Clock.Now >= until);
    }

    IEnumerator<Wait> Win(DiveBox box, string kind)
    {
        var held = Dive.Data.PropsCurinfos;
        var won = held.GetValueOrDefault(box.Index);
        SoundManager.Instance.PlaySound(won is { HightStatus: 1 } ? "abt_openBox_hight.mp3" : "abt_openBox.mp3");
        box.Open(kind, won, isChosen: true);
        yield return Watch(Won);
        box.SendTo(sack);
        foreach (var other in boxes.Where(other => other != box)) other.Open(kind, held.GetValueOrDefault(other.Index), isChosen: false);
        keeper.Sprite = JarOf(isHome: false);
        After(0.4f, () =>
        {
            ShowBag();
            sack.Pulse();
            SoundManager.Instance.PlaySound("common_collect.mp3");
        });
        yield return Watch(Missed);
        if (Dive.IsWin)
        {
            SwimHome();
            yield break;
        }
        reef.OffsetToY(520, Sinks, Ease.InQuad);
        reef.FadeTo(0, Sinks);
        yield return Sinks;
        ShowLevel();
        reef.OffsetToY(0, Sinks, Ease.OutQuad).From(-420);
        reef.FadeTo(1, Sinks);
        yield return Sinks;
        isOpening = false;
    }

    IEnumerator<Wait> Lose(DiveBox box, string kind)
    {
        SoundManager.Instance.PlaySound("abt_zhangyu.mp3");
        keeper.Sprite = JarOf(isHome: false);
        box.Open(kind, held: null, isChosen: true);
        yield return Watch(Caught);
        SoundManager.Instance.PlaySound("abt_moshui.mp3");
        ink.Active = true;
        ink.Offset = box.Offset;
        ink.ScaleTo(1, 0.35f, Ease.OutQuad).From(0.1f);
        ink.FadeTo(1, 0.2f).From(0);
        yield return 0.35f;
        isOpening = false;
        Offer();
    }

    // The octopus

    void Offer() => UIAbyssalTreasureFailView.OnShow(() =>
    {
        if (!IsAcitive()) return;
        ink.FadeTo(0, 0.4f).Then(() => ink.Active = false);
        if (Dive.IsDiving) ShowLevel();
        else Close();
    });

    // Going home

    void AskToGoHome()
    {
        if (!isOpening && Dive.CanGoHome) UIQuestionView.OnShow("ID36103", "ID36107", SwimHome, "reef", "abyss_bag", "ID36103", "ID36108");
    }

    void SwimHome()
    {
        PropsClass[] won = [.. Dive.Data.Props.Values];
        UIResultAbyssalView.OnShow(won, Dive.TakeHome(), Close);
    }

    /// <summary>
    /// Finishes a running animation, or asks again whether to pay the octopus. Otherwise closes the page and leaves the dive as it is.
    /// </summary>
    public override void OnCloseClick()
    {
        if (isOpening) isHurried = true;
        else if (Dive.Data.IsFail) Offer();
        else Close();
    }

    protected override void OnExit() => Host.Current.Audio.MusicSpeed = 1;
}

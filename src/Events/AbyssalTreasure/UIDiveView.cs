namespace Tumbletray.Game;

/// <summary>
/// The page of a dive. On each level the player opens one of four boxes, and the rewards stay in the bag until the player swims home.
/// Further down it gets darker, the music slows down and more eyes watch. An interrupted dive continues where it was.
/// </summary>
public sealed class UIAbyssalTreasureView : UIPage // alias UIDiveView
{
    internal const string OthersHoldTreasure = "ID36106";

    const string OneHoldsTrouble = "ID36102", BagIsEmpty = "ID36115", SwimHomeText = "ID36103", SwimHomeWithTheBag = "ID36107",
        GoDeeper = "ID36108";

    /// <summary>The boxes, by the ornament on their lids, and their positions on the reef. The boxes in the back come first.</summary>
    static readonly (string Ornament, float X, float Z)[] boxPositions =
        [("star", -0.92f, -0.5f), ("coral", 1.48f, -0.42f), ("shell", -0.8f, 1.95f), ("anemone", 1.2f, 2.05f)];

    /// <summary>
    /// The duration of animations in seconds: the reward, the content of the other boxes, the octopus, and the dive to the next level.
    /// </summary>
    const float RewardSeconds = 0.85f, OtherBoxesSeconds = 1.3f, OctopusSeconds = 0.9f, LevelChangeSeconds = 0.3f;

    /// <summary>Every fifth level has special boxes.</summary>
    internal const int SpecialInterval = 5;

    readonly DiveBox[] boxes;
    readonly RectNode boxGroup, eyes, emptyBagText, homeButton, preloader;
    readonly DepthRope rope;
    readonly ListView<DiveReward> bag;
    readonly Image bagPicture, ink, jar;
    readonly TextI18N hint;
    bool isOpening, isSkipping;

    static DiveModel Dive => DiveModel.Instance;

    static bool IsGolden => Dive.Data.Type == DiveModel.Gold;

    /// <summary>The material of the boxes on the current level.</summary>
    static string Material => MaterialOf(Dive.Data.CurLevel);

    internal static string MaterialOf(int level)
    {
        if (level % SpecialInterval == 0) return "pearl";
        return IsGolden ? "gold" : "silver";
    }

    /// <summary>From 0 at the surface to 1 in complete darkness. Golden dives start deeper.</summary>
    static float Depth => Math.Clamp((Dive.Data.CurLevel - 1 + (IsGolden ? 3 : 0)) / 14f, 0, 1);

    /// <summary>The jar with the octopus, or the empty jar while the octopus is in a box.</summary>
    static Sprite JarPortrait(bool hasOctopus) => Things.LargeSpriteOf(hasOctopus ? "abyss_octopus_jar" : "abyss_jar");

    internal IReadOnlyList<DiveBox> Boxes => boxes;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIDiveView>(onClosed: onClosed);

    internal static void Help() => UIPictureHelpView.OnShow(AbyssalActivityModel.SunkenTreasure,
        ("reef", "ticket_silver", "ID36113"), // Each dive costs a ticket. Do tasks to earn more.
        ("reef", "abyss_gold_star", "ID36102"), // Three hold treasure, one holds trouble.
        ("reef", "abyss_bag", "ID36114"), // Swim home in time, or the octopus keeps your bag!
        ("reef", "find_blackpearl", "ID36111")); // Finds are worth points. Bring them home!

    public UIAbyssalTreasureView() : base("abyssal", 0x1A9CC0, AbyssalActivityModel.SunkenTreasure, static () => AbyssalActivityModel.Instance.RoundSecondsLeft, Help)
    {
        Content =
        [
            preloader = new RectNode("preloader"),
            eyes = new RectNode("eyes"),
            new Image(Seabed.Shadow) { Size = new(420, 130), Offset = new(70, 70) },
            jar = new Image { Size = new(540), Offset = new(54, 296) },
            boxGroup = new RectNode("boxes")
            {
                Children = boxes = [.. boxPositions.Select((box, i) => new DiveBox(i, box.Ornament, box.X, box.Z, OnBoxTapped))],
            },
            ink = new Image { Sprite = Things.LargeSpriteOf("abyss_ink"), Size = new(1500), Tint = new(0.66f, 0.62f, 0.9f, 0.94f), Active = false },
            hint = new TextI18N(OneHoldsTrouble, TextStyles.Outlined(0x06264A) with { Size = 46 })
            {
                Anchor = Anchor.Bottom, Offset = new(68, 496), Size = new(850, 70), Wrap = false, SmallestSize = 28,
            },
            rope = new DepthRope { ExtendsBeyondScreen = true },
            new Image(Seabed.Panel)
            {
                Anchor = Anchor.Bottom, Offset = new(140, 340), Size = new(720, 176),
                Children =
                [
                    emptyBagText = new TextI18N(BagIsEmpty, TextStyles.Outlined(0x06264A) with { Size = 42, Fill = 0x9CD8F4 })
                    {
                        Inset = new(110, 16, 36, 16), SmallestSize = 28,
                    },
                    bag = new ListView<DiveReward>(static _ => new(size: 112), static (reward, i) => reward.Show(Dive.Data.Bag.Values.ElementAt(i)))
                    {
                        IsSideways = true, FadeLength = 24, Inset = new(96, 16, 20, 16), RowHeight = 120, Gap = 4,
                    },
                ],
            },
            homeButton = new TextButton(SwimHomeText, AskToSwimHome)
            {
                Anchor = Anchor.Bottom, Offset = new(160, 146), Size = new(680, 190),
            },
            new Image(EffectSprites.Glow) { Anchor = Anchor.Bottom, Offset = new(-330, 250), Size = new(520), Tint = new(1, 0.85f, 0.5f, 0.5f) },
            bagPicture = new Image { Anchor = Anchor.Bottom, Offset = new(-330, 250), Size = new(370) },
        ];
    }

    protected override void Refresh()
    {
        StopRoutines();
        isOpening = false;
        isSkipping = false;
        ink.Active = false;
        boxGroup.Offset = Vector2.Zero;
        boxGroup.Alpha = 1;
        ShowLevel();
        // The game may have been closed right after the last box was opened. The player swims home now.
        if (Dive.IsDiving && Dive.IsWin) After(0.5f, SwimHome);
    }

    /// <summary>In a wide window, the rope hangs beside the page.</summary>
    protected override void OnUpdate() => rope.Offset = new(Host.Current.WindowUnitsWide > 1500 ? -560 : -442, 60);

    void ShowLevel()
    {
        var record = Dive.Data;
        foreach (var box in boxes)
        {
            // An opened box has moved in front of the others. This restores the order.
            box.MoveToFront();
            // The box with the octopus stays open until the player opens another one.
            if (record.BoxStates.GetValueOrDefault(box.Index)) box.Open(Material, content: null, isChosen: true, isInstant: true);
            else box.Close(Material);
        }
        rope.Show(record.CurLevel, Dive.GetMaxLv(), record.PropsLevel);
        ShowBag();
        homeButton.Active = Dive.CanSwimHome && !Dive.IsWin;
        // The boxes of a level have no states until the octopus was met.
        bool wasOctopusMet = record.BoxStates.Count > 0;
        jar.Sprite = JarPortrait(hasOctopus: !wasOctopusMet);
        hint.Active = true;
        hint.SetText(wasOctopusMet ? OthersHoldTreasure : OneHoldsTrouble);
        Scenery.LandscapeTint = IsGolden ? Colour.Mix(0xDCD0FF, 0x4C4896, Depth) : Colour.Mix(Colour.White, 0x5878A8, Depth);
        eyes.Children = [Seabed.Watchers((int)(Depth * 10))];
        Host.Current.Audio.MusicSpeed = 1 - 0.25f * Depth;
        preloader.Children = [new SpritePreloader([.. NextPictures()])];
    }

    /// <summary>The pictures that the next tap may need. They are drawn in advance, so that the box opens without delay.</summary>
    static IEnumerable<Sprite> NextPictures()
    {
        string nextMaterial = MaterialOf(Dive.Data.CurLevel + 1);
        return
        [
            .. OpeningPictures(Material),
            .. boxPositions.Select(box => Things.LargeSpriteOf($"abyss_{nextMaterial}_{box.Ornament}")), UIOctopusView.ThievingOctopus,
        ];
    }

    /// <summary>The pictures that the opening of any box shows.</summary>
    static Sprite[] OpeningPictures(string material) =>
        [Things.LargeSpriteOf($"abyss_{material}_open"), Things.LargeSpriteOf("abyss_octopus"), JarPortrait(hasOctopus: false)];

    /// <summary>Waits until everything that the opening of a box shows is drawn. Only a slow machine takes long.</summary>
    /// <param name="contents">The parts that appear only this time.</param>
    Wait DrawOpening(string material, IEnumerable<RectNode> contents) =>
        Host.Current.PendingViews.Draw(this, [.. contents, .. OpeningPictures(material).Select(static picture => new Image(picture))]);

    void ShowBag()
    {
        bag.Count = Dive.Data.Bag.Count;
        emptyBagText.Active = bag.Count == 0;
        bagPicture.Sprite = Things.LargeSpriteOf(emptyBagText.Active ? "abyss_bag_empty" : "abyss_bag");
        // Scroll to the latest reward. When the page opens, the list already stands there.
        if (Dive.Data.PropsLevel is [.., var last]) bag.ScrollTo(Dive.Data.Bag.Keys.ToList().IndexOf(last.ItemId), isOpening ? 0.2f : 0);
    }

    // Opening a box

    void OnBoxTapped(DiveBox box)
    {
        if (isOpening) isSkipping = true;
        else if (Dive.IsCaught) OfferRansom();
        else if (Dive.CanOpen(box.Index))
        {
            int level = Dive.Data.CurLevel;
            bool isFirstBoxOfLevel = Dive.Data.IsFirst, isSafe;
            if (isFirstBoxOfLevel) isSafe = Dive.TryOpenBox(box.Index);
            else
            {
                // After the octopus was paid, the other boxes of the level are safe.
                isSafe = true;
                Dive.SecordOpenBox(box.Index);
            }
            PlayOpening(box, level, isSafe);
        }
    }

    /// <summary>Animates the opening of a box, whose content is already settled.</summary>
    internal void PlayOpening(DiveBox box, int level, bool isSafe)
    {
        isOpening = true;
        isSkipping = false;
        homeButton.Active = false;
        hint.Active = false;
        Run(isSafe ? PlayReward(box, MaterialOf(level)) : PlayOctopus(box, MaterialOf(level)));
    }

    /// <summary>Waits for this time, or until a tap skips the rest.</summary>
    Wait WaitOrSkip(float seconds)
    {
        double end = Host.Current.Clock.Now + seconds;
        return Wait.Until(() => isSkipping || Host.Current.Clock.Now >= end);
    }

    /// <summary>Shows the reward and the content of the other boxes, then sinks to the next level or swims home after the last one.</summary>
    IEnumerator<Wait> PlayReward(DiveBox box, string material)
    {
        var contents = Dive.Data.PropsCurinfos;
        var reward = contents.GetValueOrDefault(box.Index);
        bool isPrecious = reward is { HightStatus: 1 };
        yield return DrawOpening(
            material,
            contents.Values.OfType<PropInfo>().Select(static content => new DiveReward(new(content.ItemId, content.Amount), size: 200)));
        SoundManager.Instance.PlaySound(isPrecious ? "abt_openBox_hight.mp3" : "abt_openBox.mp3");
        box.Open(material, reward, isChosen: true);
        yield return WaitOrSkip(RewardSeconds);
        box.FlyTo(bagPicture);
        foreach (var otherBox in boxes.Where(otherBox => otherBox != box))
            otherBox.Open(material, contents.GetValueOrDefault(otherBox.Index), isChosen: false);
        jar.Sprite = JarPortrait(hasOctopus: false);
        After(0.4f, () =>
        {
            ShowBag();
            bagPicture.Pulse();
            SoundManager.Instance.PlaySound("common_collect.mp3");
        });
        yield return WaitOrSkip(OtherBoxesSeconds);
        if (Dive.IsWin)
        {
            SwimHome();
            yield break;
        }
        boxGroup.OffsetToY(520, LevelChangeSeconds, Ease.InQuad);
        boxGroup.FadeTo(0, LevelChangeSeconds);
        yield return LevelChangeSeconds;
        ShowLevel();
        yield return Host.Current.PendingViews.Show(boxGroup);
        boxGroup.OffsetToY(0, LevelChangeSeconds, Ease.OutQuad).From(-420);
        boxGroup.FadeTo(1, LevelChangeSeconds);
        yield return LevelChangeSeconds;
        isOpening = false;
    }

    /// <summary>Shows the octopus, whose ink covers the screen, then what it demands for the bag.</summary>
    IEnumerator<Wait> PlayOctopus(DiveBox box, string material)
    {
        const string octopusSound = "abt_zhangyu.mp3", inkSound = "abt_moshui.mp3";
        yield return DrawOpening(material, [new Image(ink.Sprite!) { Size = ink.Size }]);
        SoundManager.Instance.PlaySound(octopusSound);
        jar.Sprite = JarPortrait(hasOctopus: false);
        box.Open(material, content: null, isChosen: true);
        yield return WaitOrSkip(OctopusSeconds);
        SoundManager.Instance.PlaySound(inkSound);
        ink.Active = true;
        ink.Offset = box.Offset;
        ink.ScaleTo(1, 0.35f, Ease.OutQuad).From(0.1f);
        ink.FadeTo(1, 0.2f).From(0);
        yield return 0.35f;
        isOpening = false;
        OfferRansom();
    }

    // The octopus

    void OfferRansom() => UIOctopusView.OnShow(() =>
    {
        if (!IsOpen) return;
        ink.FadeTo(0, 0.4f).Then(() => ink.Active = false);
        if (Dive.IsDiving) ShowLevel();
        else Close();
    });

    // Swimming home

    void AskToSwimHome()
    {
        if (!isOpening && Dive.CanSwimHome)
            UIQuestionView.OnShow(SwimHomeText, SwimHomeWithTheBag, SwimHome, "reef", "abyss_bag", yesId: SwimHomeText, noId: GoDeeper);
    }

    void SwimHome()
    {
        ItemAmount[] bagContent = [.. Dive.Data.Bag.Values];
        var rewards = Dive.SwimHome();
        UIResultAbyssalView.OnShow(bagContent, rewards, Close);
    }

    /// <summary>
    /// Finishes a running animation, or asks again whether to pay the octopus. Otherwise closes the page and leaves the dive as it is.
    /// </summary>
    public override void OnCloseClick()
    {
        if (isOpening) isSkipping = true;
        else if (Dive.IsCaught) OfferRansom();
        else Close();
    }

    protected override void OnExit() => Host.Current.Audio.MusicSpeed = 1;
}

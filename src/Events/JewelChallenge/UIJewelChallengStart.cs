namespace Tumbletray.Game;

/// <summary>The page of the jewel challenge, with the number of gems still missing and the chests to earn.</summary>
public sealed class UIJewelChallengStart : UIPage
{
    static readonly string[] chests = ["chest_green", "chest_blue", "chest_purple"];

    readonly TextI18N toGo;
    readonly ProgressBar bar;
    readonly Image gem;
    readonly RectNode boxes;

    static JewelChallengeModel Challenge => JewelChallengeModel.Instance;

    public static void OnShow(Action? action = null) => UIManager.Instance.Show<UIJewelChallengStart>(closed: action);

    public UIJewelChallengStart() : base("gemcave", 0x9A62F0, "ID32632", static () => Challenge.Data.EndTimes - GameTime.Seconds) => Content =
    [
        new Image(Bits.Rays) { Offset = new(0, 400), Size = new(1500), Tint = new(0.85f, 0.75f, 1, 0.8f) }.Repeat(Reactions.Turn),
        new Image { Sprite = Things.LargePortrait("step_cave"), Offset = new(0, 190), Size = new(600) },
        gem = new Image { Offset = new(0, 462), Size = new(520), Children = [new RectNode { Components = [new Particles(Bursts.Glitter)] }] },
        toGo = new TextI18N("ID808", Lettering.OnPurple with { Size = 66 }, 0) { Offset = new(0, 66), Size = new(960, 90), SmallestSize = 40, Wrap = false },
        bar = new ProgressBar { Offset = new(0, -30), Size = new(700, 84) },
        boxes = new RectNode { Offset = new(0, -390) },
        new TextButton(Skins.GreenButton, Lettering.OnGreen with { Size = 66 }, "ID54", OnCloseClick)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 220), Size = new(600, 190),
        },
    ];

    /// <summary>Returns the chest for a reward. There are three chests, and the last one also stands for all later rewards.</summary>
    internal static string ChestOf(int stage) => chests[Math.Min(stage, chests.Length - 1)];

    protected override void Refresh()
    {
        var tables = JewelChallengeController.Instance;
        int need = tables.GetNeedCurLevelNum(), done = Math.Min(Challenge.Data.JewelCollectNum, need), stage = Challenge.Data.Rewardindex;
        toGo.Args = [need - done];
        bar.Show(done, need);
        gem.Sprite = Jewels.Great(tables.GetJewelChallengeModelName());
        boxes.Children = [.. chests.Take(tables.GetJewelDBCount()).Select((chest, i) => Step(chest, i, stage))];
    }

    /// <summary>Creates a chest on its stone. Each stone stands higher than the one to its left.</summary>
    static RectNode Step(string chest, int place, int now) => new()
    {
        Offset = new((place - 1) * 350, (place - 1) * 50), Scale = new(Journey.SizeOf(place, now)), Alpha = Journey.ClearnessOf(place, now, isWaiting: false),
        Children =
        [
            new Image(Bits.Glow) { Size = new(620), Offset = new(0, 40), Tint = new(1, 0.9f, 0.5f, 0.8f), Active = place == now },
            new Image { Sprite = Things.LargePortrait("step_cave"), Size = new(420), Offset = new(0, -96) },
            new Image { Sprite = Things.LargePortrait(place < now ? chest.Replace("chest", "chest_open") : chest), Size = new(320), Offset = new(0, 50) },
            new Image { Sprite = Things.Portrait("tick"), Size = new(150), Offset = new(100, -50), Active = place < now },
        ],
    };

    [PictureScene("jewels")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        Challenge.RecoverData();
        Challenge.SetJewelEndTime(GameTime.Seconds + 200_000);
        (Challenge.Data.JewelCollectNum, Challenge.Data.Rewardindex) = (14, 1);
        OnShow();
    }
}

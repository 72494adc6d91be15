namespace Tumbletray.Game;

/// <summary>The page of the gem challenge, with the number of gems still missing and the chests to earn.</summary>
public sealed partial class UIJewelChallengStart : UIPage
{
    const string GemChallenge = "ID32632", GemsToGo = "ID808";

    static readonly string[] chests = ["chest_green", "chest_blue", "chest_purple"];

    readonly TextI18N missingText;
    readonly ProgressBar bar;
    readonly Image gem;
    readonly RectNode chestSteps;

    static JewelChallengeModel Challenge => JewelChallengeModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIJewelChallengStart>(onClosed: onClosed);

    public UIJewelChallengStart() : base("gemcave", 0x9A62F0, GemChallenge, static () => Challenge.Data.EndTimes - GameTime.Seconds) => Content =
    [
        new Image(EffectSprites.Rays) { Offset = new(0, 400), Size = new(1500), Tint = new(0.85f, 0.75f, 1, 0.8f) }.Repeat(Reactions.Turn),
        new Image { Sprite = Things.LargeSpriteOf("step_cave"), Offset = new(0, 190), Size = new(600) },
        gem = new Image { Offset = new(0, 462), Size = new(520), Children = [new RectNode { Components = [new Particles(ParticleEffects.Glitter)] }] },
        missingText = new TextI18N(GemsToGo, TextStyles.OnPurple with { Size = 66 }, args: 0)
        {
            Offset = new(0, 66), Size = new(960, 90), SmallestSize = 40, Wrap = false,
        },
        bar = new ProgressBar { Offset = new(0, -30), Size = new(700, 84) },
        chestSteps = new RectNode { Offset = new(0, -390) },
        new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 220), Size = new(600, 190) },
    ];

    /// <summary>Returns the chest for a reward. There are three chests, and the last one also stands for all later rewards.</summary>
    internal static string ChestOf(int rewardIndex) => chests[Math.Min(rewardIndex, chests.Length - 1)];

    protected override void Refresh()
    {
        var tables = JewelChallengeController.Instance;
        int required = tables.GetRequiredGems();
        int collected = Math.Min(Challenge.Data.JewelCollectNum, required);
        int rewardIndex = Challenge.Data.Rewardindex;
        missingText.Args = [required - collected];
        bar.Show(collected, required);
        gem.Sprite = Jewels.LargePicture(tables.GetJewelChallengeModelName());
        chestSteps.Children = [.. chests.Take(tables.GetJewelDBCount()).Select((chest, i) => CreateChestStep(chest, i, rewardIndex))];
    }

    /// <summary>Creates a chest on its stone. Each stone stands higher than the one to its left.</summary>
    /// <param name="current">The index of the reward for which the player is collecting.</param>
    static RectNode CreateChestStep(string chest, int index, int current) => new()
    {
        Offset = new((index - 1) * 350, (index - 1) * 50),
        Scale = new(RewardPath.ScaleOf(index, current)),
        // Chests of earlier steps have already been claimed.
        Alpha = RewardPath.OpacityOf(index, current, hasReward: false),
        Children =
        [
            new Image(EffectSprites.Glow) { Size = new(620), Offset = new(0, 40), Tint = new(1, 0.9f, 0.5f, 0.8f), Active = index == current },
            new Image { Sprite = Things.LargeSpriteOf("step_cave"), Size = new(420), Offset = new(0, -96) },
            new Image { Sprite = Things.LargeSpriteOf(index < current ? chest.Replace("chest", "chest_open") : chest), Size = new(320), Offset = new(0, 50) },
            new Image { Sprite = Things.SpriteOf("tick"), Size = new(150), Offset = new(100, -50), Active = index < current },
        ],
    };
}

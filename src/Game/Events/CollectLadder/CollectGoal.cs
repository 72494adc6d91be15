/*
 * Draws the header of the crown ladder from CollectModel: the look picks the pictures once in the
 * constructor, while Refresh fills in progress and reward and is called again by the page after
 * each claim.
 */
namespace Tumbletray.Game;

/// <summary>The present goal of the crown ladder: how many crowns there are, how many it takes, and what for.</summary>
sealed class CollectGoal : Image
{
    readonly ProgressBar bar;
    readonly UIAwardLay reward;

    public CollectGoal(CollectLook look)
    {
        Anchor = Anchor.Fill;
        Children =
        [
            new Image { Sprite = Things.LargePortrait(look.King), Anchor = Anchor.Left, Offset = new(140, 6), Size = new(280) },
            bar = new ProgressBar { Offset = new(40, -4), Size = new(340, 70) },
            new Image { Sprite = Things.Portrait(look.Crown), Offset = new(-130, 0), Size = new(130) },
            new Image(Bits.Glow) { Anchor = Anchor.Right, Offset = new(-130, 0), Size = new(330), Tint = new(1, 0.9f, 0.5f, 0.8f) }.Repeat(Reactions.Beat),
            reward = new UIAwardLay(width: 210) { Anchor = Anchor.Right, Offset = new(-130, 6) },
        ];
        // Has to come after Children is set, since bar and reward are created there.
        Refresh();
    }

    public void Refresh()
    {
        // Without a present step the pattern fails on null, and bar and reward keep what they
        // showed last.
        if (CollectModel.Instance.Current is not var (goal, row)) return;
        bar.Show(goal.Process, row.ModelNum);
        reward.Init(new(row.PropID, row.RewardNum));
    }
}

namespace Tumbletray.Game;

/// <summary>A "+" and a reward to the right of a button, for a gift that the player gets for pressing it.</summary>
sealed class ButtonGift : RectNode
{
    /// <summary>The picture and the amount of the reward.</summary>
    readonly RewardCell rewardCell;

    /// <param name="width">The width of the card with the reward.</param>
    public ButtonGift(float width = 176) : base("gift") => Children =
    [
        new Image(Skins.Card) { Size = new Vector2(1, 1.08f) * width, Children = [rewardCell = new RewardCell(width: 0.88f * width) { Offset = new(0, 6) }] },
        new Label("+", TextStyles.OnGreen with { Size = 0.52f * width }) { Offset = new(-0.7f * width, 8) },
    ];

    /// <param name="reward">The reward to show; null hides this.</param>
    public void SetReward(ItemAmount? reward)
    {
        Active = reward is not null;
        if (reward is not null) rewardCell.Init(reward);
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The page of an event that only testers see. The green button leads to the next level. After the end, the page shows the rewards and pays
/// them when the player leaves.
/// </summary>
public abstract class TesterOnlyPage : UIPage
{
    /// <summary>The number of rewards for which the page has room.</summary>
    const int MaxRewards = 5;

    readonly ITesterOnlyEvent model;

    /// <summary>Whether the page already shows that the round is over.</summary>
    bool showsEnd;

    /// <param name="textId">The text of the help.</param>
    /// <param name="picture">The picture of the help.</param>
    protected TesterOnlyPage(ITesterOnlyEvent model, string sceneryName, Colour colour, string titleId, string textId, string picture)
        : base(sceneryName, colour, titleId, () => model.SecondsLeft, () => UINoteView.OnShow(titleId, textId, picture))
    {
        this.model = model;
        Add(Rewards = new Stack { Anchor = Anchor.Bottom, Offset = new(0, 356), Gap = 24 });
        Add(PlayButton = new PlayButton(this, () => !IsOver, () => ClaimRewards)
        {
            Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 116),
        });
        this.EachSecond(() =>
        {
            if (IsOpen && IsOver && !showsEnd) Refresh();
        });
    }

    /// <summary>The rewards, shown after the end.</summary>
    protected Stack Rewards { get; }

    protected PlayButton PlayButton { get; }

    protected bool IsOver => model.IsOver;

    /// <summary>The height of the area at the bottom.</summary>
    protected float FooterHeight => Rewards.Children.Count > 0 ? 498 : 230;

    protected override void Refresh()
    {
        showsEnd = IsOver;
        Rewards.Children = IsOver ? [.. ItemAmount.AddUp(model.DueRewards).Take(MaxRewards).Select(static reward => new RewardCell(reward, 200))] : [];
        PlayButton.UpdateText();
    }

    /// <summary>Claims the rewards that are due. Null if there are none.</summary>
    protected virtual Action? ClaimRewards => IsOver && Rewards.Children.Count > 0 ? OnCloseClick : null;

    /// <summary>Settles the round if it is over.</summary>
    public override void OnCloseClick()
    {
        var next = CloseForNextView();
        // Without rewards, this only calls next.
        UIRewardBoxView.OnShow(model.Settle(), next);
    }
}

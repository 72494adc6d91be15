namespace Tumbletray.Game;

/// <summary>
/// The page of an event that a team plays. When the time is up, it waits for the final places and grants their prizes at once. The player
/// sees them when leaving the page.
/// </summary>
public abstract class TeamPage : UIPage
{
    readonly TeamRoom room;
    readonly Settlement settlement;

    protected TeamPage(
        string sceneryName, Colour colour, string titleId, Func<long> secondsLeft, (string SceneName, string Picture, string TextId)[] help,
        TeamRoom room, Settlement settlement)
        : base(sceneryName, colour, titleId, secondsLeft, () => UIPictureHelpView.OnShow(titleId, help))
    {
        this.room = room;
        this.settlement = settlement;
        room.FollowChanges(this, Show);
        room.WatchForEnd(this, () =>
        {
            if (IsRoundOver) return;
            IsRoundOver = true;
            Refresh();
        });
    }

    /// <summary>Whether the time is up.</summary>
    protected bool IsRoundOver { get; set; }

    /// <summary>The prizes for the final places; null until these are known.</summary>
    protected IReadOnlyList<RewardFlight>? GrantedRewards { get; set; }

    /// <summary>Whether to offer a level. After the end of the round, or after leaving a team, levels no longer count.</summary>
    protected bool OffersLevel => !IsRoundOver && !room.HasLeft;

    /// <summary>Shows the prizes to the player. Null if there are none.</summary>
    protected Action? ClaimPrizes => GrantedRewards is { Count: > 0 } ? OnCloseClick : null;

    protected override bool ReplaysEntrance => true;

    protected override void Refresh()
    {
        GrantedRewards = null;
        Show();
        if (IsRoundOver && settlement.IsResultDue) settlement.Await(this, OnResultKnown);
        else room.Join(this, RequestScores);
    }

    /// <summary>Updates the page with everything that is known so far.</summary>
    protected abstract void Show();

    /// <summary>Called when the player is in the room, to ask for the latest scores.</summary>
    protected abstract void RequestScores();

    /// <summary>Called when the final places are known. Grants the prizes.</summary>
    protected virtual void OnResultKnown()
    {
        GrantedRewards = settlement.Settle();
        Show();
    }

    /// <summary>
    /// Closes the page and shows the prizes. Players who leave before the final places are known get them on their next visit.
    /// </summary>
    public sealed override void OnCloseClick()
    {
        var rewards = GrantedRewards;
        GrantedRewards = null;
        var next = CloseForNextView();
        // Without prizes, this only calls next.
        UIRewardsView.OnShow(rewards ?? [], next);
    }
}

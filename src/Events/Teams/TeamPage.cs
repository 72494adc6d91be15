namespace Tumbletray.Game;

/// <summary>
/// The page of an event that a team plays. When the time is up, it waits for the final places and grants their prizes at once. The player
/// sees them when leaving the page.
/// </summary>
public abstract class TeamPage : UIPage
{
    readonly TeamRoom room;
    readonly Settlement result;

    protected TeamPage(
        string place, Colour colour, string titleId, Func<long> secondsLeft, (string, string, string)[] help, TeamRoom room, Settlement result)
        : base(place, colour, titleId, secondsLeft, () => UIPictureHelpView.OnShow(titleId, help))
    {
        (this.room, this.result) = (room, result);
        room.Follow(this, Show);
        room.Expect(this, () =>
        {
            if (IsResult) return;
            IsResult = true;
            Refresh();
        });
    }

    /// <summary>Whether the time is up.</summary>
    protected bool IsResult { get; set; }

    /// <summary>The prizes for the final places; null until these are known.</summary>
    protected IReadOnlyList<RewardFlight>? Won { get; private set; }

    /// <summary>Whether to offer a level. After the end of the round, or after leaving a team, levels no longer count.</summary>
    protected bool OffersLevel => !IsResult && !room.HasLeft;

    protected override bool EntersAgain => true;

    protected override void Refresh()
    {
        Won = null;
        Show();
        if (IsResult && result.IsOwed) result.Await(this, Decide);
        else room.Join(this, Ask);
    }

    /// <summary>Updates the page with everything that is known so far.</summary>
    protected abstract void Show();

    /// <summary>Called when the player is in the room, to ask for the latest scores.</summary>
    protected abstract void Ask();

    /// <summary>Called when the final places are known. Grants the prizes.</summary>
    protected virtual void Decide()
    {
        Won = result.Settle();
        Show();
    }

    /// <summary>
    /// Closes the page and shows the prizes. Players who leave before the final places are known get them on their next visit.
    /// </summary>
    public sealed override void OnCloseClick()
    {
        var (next, rewards) = (HandOn(), Won);
        Won = null;
        Close();
        UIResultAwardView.OnShow(rewards ?? [], next);
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The page of an event that a team plays. When the time is up it waits for the places; what they have won is the player's at once, and shown
/// on the way out.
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

    /// <summary>The time is up.</summary>
    protected bool IsResult { get; set; }

    /// <summary>What the places have won, once that is known.</summary>
    protected IReadOnlyList<RewardFlight>? Won { get; private set; }

    /// <summary>After leaving a team no level counts in this round, and after its end none for anybody.</summary>
    protected bool OffersLevel => !IsResult && !room.HasLeft;

    protected override bool EntersAgain => true;

    protected override void Refresh()
    {
        Won = null;
        Show();
        if (IsResult && result.IsOwed) result.Await(this, Decide);
        else room.Join(this, Ask);
    }

    /// <summary>Puts on the page what is known.</summary>
    protected abstract void Show();

    /// <summary>The player is in the room: asks for news of it.</summary>
    protected abstract void Ask();

    /// <summary>The places are known.</summary>
    protected virtual void Decide()
    {
        Won = result.Settle();
        Show();
    }

    /// <summary>Who leaves before the places are known sees them at the next visit.</summary>
    public sealed override void OnCloseClick()
    {
        var (next, rewards) = (HandOn(), Won);
        Won = null;
        Close();
        UIResultAwardView.OnShow(rewards ?? [], next);
    }
}

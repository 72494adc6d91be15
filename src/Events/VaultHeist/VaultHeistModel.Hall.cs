namespace Tumbletray.Game;

/// <summary>What players see of the vault heist in the hall, and before and after levels.</summary>
public sealed partial class VaultHeistModel : IHallButton, IStake, ITesterCommands
{
    const string KeyPicture = "key";

    /// <summary>The dot for boxes that can be opened. <see cref="InitData"/> registers a second one for finished tasks.</summary>
    protected override RedDotType? RedDot => RedDotType.VaultHeistGreen;

    protected override int PendingCount => IsTakingPart ? Boxes.OpenableCount : 0;

    // Before and after levels

    IEnumerable<Stake> IStake.CurrentStakes() => KeysFound > 0 && TeamRoom.CountsPoints ? [new(KeyPicture, $"-{KeysFound}")] : [];

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 62, "burglar", () => OpenPage())
    {
        SceneryToPreload = "heist",
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = () => CanJoin ? I18N.GetText(TextId.Start) : null,
        Progress = () => Boxes.Progress,
        IsGlowing = () => Result.IsResultDue,
        // Boxes that are ready to open take priority over tasks.
        PendingCount = () => Boxes.OpenableCount is > 0 and var boxes ? boxes : ReadyTaskCount,
        FlightTargets = [HallPlace.VaultHeist],
    };

    void OpenPage(Action? next = null)
    {
        if (TeamRoom.IsInRoom) UIVaultHeistView.OnShow(next, TeamRoom.IsRoundOver);
        else UIVaultStartView.OnShow(next);
    }

    protected override void Introduce(Action next)
    {
        Statistics.VaultHeistStart();
        BeginRound();
        UIVaultStartView.OnShow(next);
    }

    /// <summary>Joins the team's room. If the player is already in it, exchanges the latest points with the service.</summary>
    public override void QueueStanding(AsyncQueue queue) => Boxes.JoinOrRefresh();

    public override void QueueResult(AsyncQueue queue)
    {
        // Players with too few keys get no result. If the number that they need isn't known yet, they have to wait for it.
        bool hasTooFewKeys = Boxes.IsTeamLevelKnown && Data.SelfScore < Data.AwardLimit;
        if (!TeamRoom.HasScored || hasTooFewKeys) EndRound(keys: 0, boxes: -1, place: -1);
        else Result.QueueResult(queue, static next => UIVaultHeistView.OnShow(next, isRoundOver: true));
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add keys", defaultNumber: 50, keys =>
        {
            TeamRoom.AddPoints(keys);
            TeamRoom.LoadMembers(static _ => { });
        }) { Picture = KeyPicture },
        new("Finish the tasks", FinishTasks),
        new("New tasks", InitTaskConfig),
        new("Begin anew", () =>
        {
            BeginRound();
            UIVaultStartView.OnShow();
        }),
        new("Look at the museum", () => OpenPage()),
    ];
}

namespace Tumbletray.Game;

/// <summary>
/// Flies what the last level brought to its place in the hall: stars and coins to their counters, then what each event has gained to its
/// button. The player can go on meanwhile.
/// </summary>
public sealed class UIFlyRewardView : UIPanel
{
    /// <summary>The seconds from one flight to the next.</summary>
    const float Gap = 0.35f;

    /// <summary>The seconds after the last flight has begun. The view then closes even if something hasn't landed.</summary>
    const float Timeout = 4;

    /// <summary>The order of the events' flights, by their targets. Events that aren't listed come last.</summary>
    static readonly HallPlace[] targetOrder =
    [
        HallPlace.CollectObj, HallPlace.HomeClothStarJump, HallPlace.SuperRocket, HallPlace.JewelObj, HallPlace.CoinReserve, HallPlace.PassGate,
        HallPlace.SkyRace, HallPlace.treasure, HallPlace.WeekRank, HallPlace.teamTreasure, HallPlace.VaultHeist, HallPlace.teamBattle,
        HallPlace.ArenaAward, HallPlace.Hidden, HallPlace.SeedAdv, HallPlace.BF, HallPlace.RaceCar,
    ];

    public override UILayer UILayer => UILayer.Effect;

    protected override bool ReplaysEntrance => true;

    /// <summary>
    /// Keeps a reward that was won in a level until the hall appears, where it flies to its counter. Call it before the hall opens.
    /// </summary>
    public static void AddReward(RewardFlight flight) => PendingRewards.Add(flight);

    static RewardList PendingRewards => Host.Current.Service<RewardList>();

    sealed class RewardList : List<RewardFlight>;

    /// <param name="next">Called when all rewards have landed.</param>
    public static void OnShow(Action next) => UIManager.Instance.Show<UIFlyRewardView>(onClosed: next);

    public static void OnClose() => UIManager.Instance.Hide<UIFlyRewardView>();

    /// <summary>Called when a level begins or the view closes. Lets the counters include all rewards that haven't flown yet.</summary>
    internal static void AddPendingRewardsToCounters()
    {
        foreach (var flight in PendingRewards) flight.ShowAllInCounter();
        PendingRewards.Clear();
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        Run(Fly());
    }

    IEnumerator<Wait> Fly()
    {
        int flyingCount = 0;
        bool HaveAllLanded() => flyingCount == 0;

        foreach (var flight in PendingRewards.ToArray())
        {
            flyingCount++;
            RewardAnimator.Instance.FlyFromMiddle(flight, () => flyingCount--);
            yield return Gap;
        }
        PendingRewards.Clear();

        var flights = Participants.Collect<IHallFlight, HallFlight?>("hall", static feature => [feature.TakePendingFlight()]).OfType<HallFlight>();
        foreach (var flight in flights.OrderBy(static flight => OrderOf(flight.Target)))
        {
            flyingCount++;
            RewardAnimator.Instance.FlyIconRun(
                flight.Picture, flight.Count, flight.Target, onLanded: () => OnLanded(flight), onAllLanded: () => flyingCount--, flight.IsDoubled);
            if (flight.NextStep is { } nextStep)
            {
                yield return Wait.Until(HaveAllLanded);
                // The event shows the rewards that this flight has earned. Nothing else flies until that has ended.
                bool hasEnded = false;
                var queue = new AsyncQueue { complete = () => hasEnded = true };
                queue.Add(nextStep);
                queue.Start();
                yield return Wait.Until(() => hasEnded);
            }
            else yield return Gap;
        }
        double deadline = Host.Current.Clock.Now + Timeout;
        yield return Wait.Until(() => HaveAllLanded() || Host.Current.Clock.Now > deadline);
        Close();
    }

    static int OrderOf(HallPlace target)
    {
        int index = Array.IndexOf(targetOrder, target);
        return index < 0 ? targetOrder.Length : index;
    }

    static void OnLanded(HallFlight flight)
    {
        HallHome.Instance?.UpdateProgress(flight.Target);
        if (flight.OnLanded is { } onLanded) Guarded.Run("hall", onLanded);
    }

    protected override void OnExit() => AddPendingRewardsToCounters();
}

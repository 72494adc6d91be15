namespace Tumbletray.Game;

/// <summary>
/// Flies what the last level brought to its place in the hall: stars and coins to their counters, then each running event's finds to its
/// button. The player can go on meanwhile.
/// </summary>
public sealed class UIFlyRewardView : UIPanel
{
    const float Gap = 0.35f, Patience = 4;

    /// <summary>The order in which the events' finds fly. Events that aren't listed come last.</summary>
    static readonly PosType[] order =
    [
        PosType.CollectObj, PosType.HomeClothStarJump, PosType.SuperRocket, PosType.JewelObj, PosType.CoinReserve, PosType.PassGate,
        PosType.SkyRace, PosType.treasure, PosType.WeekRank, PosType.teamTreasure, PosType.VaultHeist, PosType.teamBattle,
        PosType.ArenaAward, PosType.Hidden, PosType.SeedAdv, PosType.BF, PosType.RaceCar,
    ];

    public override UILayer UILayer => UILayer.Effect;

    protected override bool EntersAgain => true;

    /// <summary>
    /// Keeps a reward that was won in a level until the hall appears, where it flies to its counter. Call it before the hall opens.
    /// </summary>
    public static void Bring(RewardFlight flight) => Luggage.Add(flight);

    static Bag Luggage => Host.Current.Service<Bag>();

    sealed class Bag : List<RewardFlight>;

    /// <param name="next">Called when all rewards have landed.</param>
    public static void OnShow(Action next) => UIManager.Instance.Show<UIFlyRewardView>(closed: next);

    public static void OnClose() => UIManager.Instance.Hide<UIFlyRewardView>();

    /// <summary>Counts what hasn't flown yet, because a level begins or the view ends.</summary>
    internal static void Unpack()
    {
        foreach (var flight in Luggage) flight.Land();
        Luggage.Clear();
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        Run(Fly());
    }

    IEnumerator<Wait> Fly()
    {
        int flying = 0;
        bool IsQuiet() => flying == 0;

        foreach (var flight in Luggage.ToArray())
        {
            flying++;
            UtilsTools.Instance.BringReward(flight, () => flying--);
            yield return Gap;
        }
        Luggage.Clear();

        var flights = Features.Ask<IHallFlight, HallFlight?>("hall", static feature => [feature.TakeFlight()]).OfType<HallFlight>();
        foreach (var flight in flights.OrderBy(static flight => (uint)Array.IndexOf(order, flight.To)))
        {
            flying++;
            UtilsTools.Instance.FlyIconRun(flight.Thing, flight.Count, flight.To, () => Landed(flight), () => flying--, flight.IsDoubled);
            if (flight.Then is { } then)
            {
                yield return Wait.Until(IsQuiet);
                bool isSeen = false;
                var after = new AsyncQueue { complete = () => isSeen = true };
                after.push(then);
                after.callPlay();
                yield return Wait.Until(() => isSeen);
            }
            else yield return Gap;
        }
        double latest = Host.Current.Clock.Now + Patience;
        yield return Wait.Until(() => IsQuiet() || Host.Current.Clock.Now > latest);
        Close();
    }

    static void Landed(HallFlight flight)
    {
        HallHome.Instance?.FillUp(flight.To);
        if (flight.Landed is { } landed) Guarded.Run("hall", landed);
    }

    protected override void OnExit() => Unpack();
}

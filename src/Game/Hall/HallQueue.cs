namespace Tumbletray.Game;

/// <summary>What is shown one after another when the player comes to the hall, in this order.</summary>
public enum HallPhase
{
    /// <summary>What levels have earned in running events.</summary>
    Earned,

    /// <summary>Events that are over: results, last rewards.</summary>
    Ended,

    /// <summary>Events that have begun.</summary>
    Opened,

    /// <summary>How running events stand.</summary>
    Running,

    /// <summary>When offers and all else have been seen: lessons, a word beside a button.</summary>
    Last,
}

/// <summary>
/// What the hall has to show, one after another: the winning streak, what the last level brought and flies to its place, results and
/// introductions of events, then the pop-ups of the schedule. Features add theirs as <see cref="IHallEvent"/>, <see cref="IHallSteps"/>
/// and <see cref="IHallPopUps"/>. However a view ends the next one follows; starting a level drops the rest, and while the player has
/// opened something else they wait.
/// </summary>
public sealed class HallQueue
{
    const float Rest = 0.15f;

    /// <summary>Nobody comes home to be sold everything at once. What is left over pops up the next time.</summary>
    const int MostPopUps = 2;

    /// <summary>Who comes first within a phase. Whoever isn't here comes after them.</summary>
    static readonly Dictionary<HallPhase, Type[]> order = new()
    {
        [HallPhase.Earned] = [typeof(SeedModel), typeof(HomeModel), typeof(RacingCarModel)],
        [HallPhase.Ended] =
        [
            typeof(SuperRocketModel), typeof(LavaAdvModel), typeof(GlacierQuestModel), typeof(PassModel), typeof(BalloonFestivalModel),
            typeof(TreasureHuntModel), typeof(WeekRankModel), typeof(SeedModel), typeof(TeamTreasureModel), typeof(TeamBattleModel),
            typeof(RacingCarModel), typeof(AbyssaTreasureModel), typeof(FishModel), typeof(GiftOfferModel), typeof(ArenaModel),
            typeof(SkyRaceModel), typeof(HiddenTempleModel), typeof(AscendVaultModel), typeof(AscendVaultGoldModel), typeof(VaultHeistModel),
            typeof(TeamLvModel),
        ],
        [HallPhase.Opened] =
        [
            typeof(PassModel), typeof(BalloonFestivalModel), typeof(TreasureHuntModel), typeof(WeekRankModel), typeof(SeedModel),
            typeof(LavaAdvModel), typeof(GlacierQuestModel), typeof(TeamTreasureModel), typeof(TeamBattleModel), typeof(RacingCarModel),
            typeof(GiftOfferModel), typeof(AbyssaTreasureModel), typeof(FishModel), typeof(HomeClothModel), typeof(ArenaModel),
            typeof(SkyRaceModel), typeof(HiddenTempleModel), typeof(VaultHeistModel), typeof(SuperRocketModel),
        ],
        [HallPhase.Running] = [typeof(BalloonFestivalModel), typeof(WeekRankModel), typeof(SkyRaceModel), typeof(HomeClothModel), typeof(TreasureHuntModel)],
        [HallPhase.Last] = [typeof(GuideModel), typeof(BalloonFestivalModel)],
    };

    AsyncQueue? queue;
    double restsUntil;

    /// <summary>Called each frame: what comes next comes when nothing else is open.</summary>
    /// <param name="isFree">The player looks at the home.</param>
    public void Go(bool isFree)
    {
        double now = Host.Current.Clock.RealNow;
        if (!isFree || UIManager.Instance.HasOpen(UILayer.Dialog)) restsUntil = now + Rest;
        else if (now >= restsUntil && queue is not null) queue.isEnable = true;
    }

    /// <param name="first">What the hall itself has to show first.</param>
    /// <param name="landed">What the last level brought has arrived.</param>
    public void Play(AsyncTaskCallback first, Action landed)
    {
        Clear();
        var schedule = VanteoSdkManager.Instance;
        schedule.BackHomeAndInitData();
        queue = new() { Pauses = true, isEnable = false };
        queue.push(first);
        queue.push(UIFlyRewardView.OnShow);
        queue.push(next =>
        {
            landed();
            next();
        });
        // How events stand is looked up once: what ends now begins anew at the next visit at the earliest.
        var standing = Features.Who<IHallEvent>().ToDictionary(static one => one, one => schedule.CheckActivityStatus(one.Node, one.IsMet));
        foreach (var phase in Enum.GetValues<HallPhase>())
        {
            if (phase == HallPhase.Last) AddPopUps(queue);
            foreach (var feature in InOrder(phase))
                Guarded.Run("hall", () =>
                {
                    if (feature is IHallEvent one) Add(one, standing[one], phase, queue);
                    if (feature is IHallSteps other) other.AddSteps(phase, queue);
                });
        }
    }

    public void Clear()
    {
        queue?.clear();
        queue = null;
        UIFlyRewardView.OnClose();
    }

    static IEnumerable<IModel> InOrder(HallPhase phase)
    {
        var first = order[phase];
        return Features.Who<IModel>().Where(static model => model is IHallEvent or IHallSteps).OrderBy(model => (uint)Array.IndexOf(first, model.GetType()));
    }

    static void Add(IHallEvent one, ActivityStatus status, HallPhase phase, AsyncQueue queue)
    {
        switch (phase, status)
        {
            case (HallPhase.Earned, ActivityStatus.ActivityLive): one.Earned(queue); break;
            case (HallPhase.Ended, ActivityStatus.ActivityResult): one.Ended(queue); break;
            case (HallPhase.Opened, ActivityStatus.FirstOpen): one.Opened(queue); break;
            case (HallPhase.Running, ActivityStatus.ActivityLive): one.Running(queue); break;
        }
    }

    /// <summary>Offers and reminders that are due; each counts as seen when its turn has come.</summary>
    static void AddPopUps(AsyncQueue queue)
    {
        var popUps = Features.Ask("hall", static (IHallPopUps feature) => feature.HallPopUps).ToLookup(static popUp => popUp.Name);
        foreach (var popUp in VanteoSdkManager.Instance.GetOpenShowList().SelectMany(name => popUps[name]).Take(MostPopUps))
            queue.push(next =>
            {
                popUp.Show(next);
                VanteoSdkManager.Instance.MainOpenActionShow(popUp.Name);
            });
    }
}

public static class HallEvents
{
    /// <summary>The player is introduced to what runs now. Call it in the step that does so, and it happens once a round.</summary>
    public static void Meet(this IHallEvent one)
    {
        VanteoSdkManager.Instance.ChangeActivityStatus(one.Node);
        one.IsMet = true;
    }
}

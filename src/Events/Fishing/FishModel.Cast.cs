namespace Tumbletray.Game;

/// <summary>
/// The casts. The bait is paid when the rod starts to swing, the fish are chosen at random when the player throws, and the fight runs in
/// steps of equal length. A landed fish belongs to the player in the same step.
/// </summary>
public sealed partial class FishModel
{
    /// <summary>
    /// In degrees: how far the rod swings to each side, and how close to the target a throw has to be to count as perfect or great.
    /// </summary>
    public const float MaxAngle = 29, PerfectAngle = 3, GreateAngle = 10;

    /// <summary>In metres: the distance at which a fish bites, and the one at which it escapes.</summary>
    public const float StartDisNum = 75, MaxDisNum = 125;

    const float SnapTension = 1000, StartTension = 100;

    /// <summary>The number of seconds at the end of a round in which no cast can start, except in the tutorial.</summary>
    const long CastCutoffSeconds = 600;

    /// <summary>The moods of a fish on the line, as <see cref="FishingCast.Mood"/> numbers them.</summary>
    public const int Tired = 1, Lively = 2, Fierce = 3;

    /// <summary>The qualities of a throw, as <see cref="FishingCast.ThrowQuality"/> numbers them.</summary>
    public const int OrdinaryThrow = 1, GreatThrow = 2, PerfectThrow = 3;

    /// <summary>How the fish on the line behaves.</summary>
    FishStateConfigDB? behaviour;

    /// <summary>The seconds since the fish's mood last changed.</summary>
    float moodElapsed;

    public FishingCast CurrentCast { get; private set; } = new();

    public int CastsInRound => Data.TotalStartTime;

    /// <summary>Whether the player still has to see the tutorial.</summary>
    public bool NeedsTutorial => !Data.IsShowGuide;

    /// <summary>Makes sure that the player has bait for the tutorial.</summary>
    public void GuideAddBit()
    {
        if (Data.Bait > 0) return;
        Data.Bait = 1;
        SaveData();
    }

    /// <summary>Saves that the player has seen the tutorial.</summary>
    public void ChangeGuideStatus()
    {
        Data.IsShowGuide = true;
        SaveData();
    }

    /// <summary>Returns whether enough time is left in the round for a cast.</summary>
    public bool CheckIsCanFish()
    {
        long remaining = RoundSecondsLeft;
        // The end isn't saved yet if the schedule was unavailable when the round began.
        if (Data.ActEndTime < 1 && remaining > 0)
        {
            Data.ActEndTime = GameTime.Seconds + remaining;
            SaveData();
        }
        return remaining > CastCutoffSeconds;
    }

    // The texts that say why the player can't cast
    internal const string NotNow = "ID1450", NoBait = "ID1414", TooLittleBait = "ID1437";

    /// <summary>Pays the bait and starts a cast. Returns null, or the id of a text that says why that isn't possible.</summary>
    /// <param name="isInTutorial">Whether this is the cast of the tutorial, which works at any time.</param>
    public string? StartCast(bool isInTutorial = false)
    {
        int bait = BaitPerCast;
        bool hasTime = isInTutorial || CheckIsCanFish();
        if (!hasTime || !HasFish(CurrentArea)) return NotNow;
        if (Data.Bait < bait) return Data.Bait < 1 ? NoBait : TooLittleBait;
        if (!UserModel.Instance.TryPay(bait, ItemType.Bait, ChangeReason.FishAct)) return NoBait;
        PlayerActions.Report(PlayerAction.UsedBait, bait);
        CurrentCast = new()
        {
            FishStatus = FishStatusType.WaitStart, RodType = Rod, PoolType = CurrentArea, UseLure = bait, Mood = Fierce,
            Distance = StartDisNum, TensionData = StartTension, MaxTension = SnapTension,
        };
        Data.TotalStartTime++;
        SaveData();
        return null;
    }

    /// <summary>Returns whether the tables have a fish of this level, and say how it fights on this rod.</summary>
    static bool HasFish(int area, int level = 1, int rod = 1) =>
        Tables.GetFishConfig(level, area, isFailed: false) is not null && Tables.GetFishStateConfig(level, area, rod) is not null;

    /// <summary>Returns the quality of a throw at this angle.</summary>
    public static int RateThrow(float angle, float target) =>
        MathF.Abs(angle - target) switch { <= PerfectAngle => PerfectThrow, <= GreateAngle => GreatThrow, _ => OrdinaryThrow };

    /// <summary>Ends the throw and randomly chooses the fish that will bite, one for each piece of bait.</summary>
    /// <param name="quality">The quality of the throw, from 1 to 3.</param>
    public void EndThrow(int quality)
    {
        var cast = CurrentCast;
        cast.FishStatus = FishStatusType.WaitAni;
        cast.ThrowQuality = quality;
        float points = 0;
        int highestLevel = 1;
        for (int i = 0; i < cast.UseLure; i++)
        {
            var fish = PickRandomFish(quality, cast);
            float weight = PickRandomWeight(fish, cast.RodType);
            cast.ListResultFishData.Add(new(weight, fish.ID, fish.ItemLevel));
            if (fish.ItemLevel >= highestLevel)
            {
                highestLevel = fish.ItemLevel;
                cast.ReliveGold = fish.Revive;
            }
            cast.Weight += weight;
            points += weight / KilogramsPerPoint(fish);
        }
        cast.TotalScore = (int)MathF.Round(points);
        // The fish with the highest level fights for all. If the table has no row for it, the next lower level applies.
        behaviour = Enumerable.Range(1, highestLevel).Reverse()
            .Select(level => Tables.GetFishStateConfig(level, cast.PoolType, cast.RodType))
            .OfType<FishStateConfigDB>().First();
        SetMood(Fierce);
    }

    /// <summary>
    /// Chooses a random level, with better odds after a better throw, and returns a fish of that level. If the area has none, takes the
    /// next lower level.
    /// </summary>
    static FishHandBookConfigDB PickRandomFish(int quality, FishingCast cast)
    {
        int level = Tables.GetFishType(quality, cast.PoolType);
        while (level > 1 && !HasFish(cast.PoolType, level, cast.RodType)) level--;
        return Tables.GetFishConfig(level, cast.PoolType, isFailed: false)!;
    }

    /// <summary>Returns a random weight in kilograms, with two decimals. Better rods pull up heavier fish.</summary>
    static float PickRandomWeight(FishHandBookConfigDB fish, int rod)
    {
        float[] range = fish.WeightRange[Math.Clamp(rod - 1, 0, fish.WeightRange.Length - 1)];
        return MathF.Round(float.Lerp(range[0], range[^1], Host.Current.Random.NextSingle()) * 100) / 100;
    }

    static float KilogramsPerPoint(FishHandBookConfigDB fish) => fish.PointPara > 0 ? fish.PointPara : 1;

    /// <summary>Starts the fight, also when it goes on after a loss.</summary>
    public void StartFight()
    {
        CurrentCast.FishStatus = FishStatusType.Fighting;
        moodElapsed = 0;
    }

    /// <summary>Simulates one step of the fight.</summary>
    /// <param name="isReelingIn">Whether the player is reeling in.</param>
    public FightEnd StepFight(bool isReelingIn, float seconds)
    {
        if (CurrentCast is not { IsFighting: true } cast || behaviour is null) return FightEnd.None;
        moodElapsed += seconds;
        cast.FightSeconds += seconds;
        float tensionRate = isReelingIn ? RateOf(behaviour.PullUp) : -RateOf(behaviour.PullDown);
        float distanceRate = isReelingIn ? -RateOf(behaviour.CloseDistance) : RateOf(behaviour.EscapeDistance);
        cast.TensionData = Math.Clamp(cast.TensionData + tensionRate * seconds, 0, cast.MaxTension);
        cast.Distance = Math.Clamp(cast.Distance + distanceRate * seconds, 0, MaxDisNum);
        if (cast.Distance <= 0)
        {
            LandFish();
            return FightEnd.Landed;
        }
        bool hasEscaped = cast.Distance >= MaxDisNum, hasSnapped = cast.TensionData >= cast.MaxTension;
        if (hasEscaped || hasSnapped)
        {
            cast.FishStatus = FishStatusType.DieWait;
            return hasEscaped ? FightEnd.Escaped : FightEnd.Snapped;
        }
        if (moodElapsed >= cast.ChangeStatusTime) ChangeMood();
        return FightEnd.None;

        float RateOf(int[] rates) => rates[Math.Min(cast.MoodIndex, rates.Length - 1)];
    }

    /// <summary>Chooses the fish's next mood at random. The longer the fight takes, the more tired the fish gets.</summary>
    void ChangeMood()
    {
        int rangeIndex = Array.FindIndex(behaviour!.FishingTime, end => CurrentCast.FightSeconds <= end);
        // The odds of the last range also apply after its end.
        int[] odds = rangeIndex < 0 ? behaviour.StateChangeWeight[^1] : behaviour.StateChangeWeight[rangeIndex];
        int index = Math.Max(Lookups.PickRandomIndex(odds), 0);
        SetMood(behaviour.FishState[index]);
    }

    void SetMood(int mood)
    {
        CurrentCast.Mood = Math.Clamp(mood, Tired, Fierce);
        float[] durations = behaviour!.StateChangeTime[Math.Min(CurrentCast.MoodIndex, behaviour.StateChangeTime.Length - 1)];
        CurrentCast.ChangeStatusTime = float.Lerp(durations[0], durations[^1], Host.Current.Random.NextSingle());
        moodElapsed = 0;
    }

    /// <summary>The ids of the fish that the last catch has added to the album.</summary>
    public IReadOnlyList<int> NewFishIds { get; private set; } = [];

    /// <summary>Adds the catch to the total weight, the points and the album, before the page shows it.</summary>
    void LandFish()
    {
        var cast = CurrentCast;
        cast.FishStatus = FishStatusType.FishOver;
        Data.TotalWeight = MathF.Round(Data.TotalWeight + cast.Weight, 2);
        var best = cast.ListResultFishData.MaxBy(static fish => fish.Weight)!;
        if (best.Weight > Data.BestWeight)
        {
            Data.BestFishId = best.FishConfigID;
            Data.BestWeight = best.Weight;
        }
        NewFishIds = Hub.Album.Add(cast.ListResultFishData.Select(static fish => fish.FishConfigID));
        UserModel.Instance.Grant(ItemId.FishPoint, cast.TotalScore, ChangeReason.FishAct);
        SaveData();
        Hub.Leaderboard.SendScore();
        ReportCast(isLanded: true);
    }

    /// <summary>
    /// Pays coins to go on with the same fish. It is tired now, and as far away as when it first bit. Returns false if the player can't pay.
    /// </summary>
    public bool TryContinueFight()
    {
        var cast = CurrentCast;
        if (cast.FishStatus != FishStatusType.DieWait) return false;
        if (!UserModel.Instance.TryPay(cast.ReliveGold, ItemType.Coin, ChangeReason.FishRelive)) return false;
        cast.FishStatus = FishStatusType.ReliveAni;
        cast.FightSeconds = 0;
        cast.TensionData = 0;
        cast.Distance = StartDisNum;
        cast.ReliveTime++;
        SetMood(Tired);
        return true;
    }

    /// <summary>Gives up the lost fish. Returns the points for the junk on the hook, which are paid at once.</summary>
    public int GiveUp()
    {
        var cast = CurrentCast;
        if (cast.FishStatus != FishStatusType.DieWait) return 0;
        cast.FishStatus = FishStatusType.FishOver;
        ReportCast(isLanded: false);
        if (Junk is not { } junk) return 0;
        // Each lost fish leaves a piece of junk with a weight of its own.
        float weight = cast.ListResultFishData.Sum(_ => PickRandomWeight(junk, cast.RodType));
        int points = (int)(weight / KilogramsPerPoint(junk));
        if (points > 0) UserModel.Instance.Grant(ItemId.FishPoint, points, ChangeReason.FishAct);
        return points;
    }

    /// <summary>The junk that the player pulls up after losing a fish. Null if the area has none.</summary>
    // A fish's type is its level, and junk has none.
    public FishHandBookConfigDB? Junk => Tables.GetFishConfig(level: -1, CurrentCast.PoolType, isFailed: true);

    void ReportCast(bool isLanded)
    {
        var cast = CurrentCast;
        // Each time that the player paid to go on, the fish had been lost. If it wasn't landed, it was lost once more.
        int losses = cast.ReliveTime + (isLanded ? 0 : 1);
        Statistics.FishPro(isLanded,
            ("area", cast.PoolType), ("rod", FishController.ItemIdOfRod(cast.RodType)), ("bait", cast.UseLure),
            ("strength", cast.ThrowQuality), ("weight", $"{cast.Weight:F2}"),
            ("failed_time", losses), ("revive_time", cast.ReliveTime));
    }

    [Obsolete("Use CurrentCast")] public FishingCast StartRodData => CurrentCast;
    [Obsolete("Use StartCast")] public string? StartFinish(bool isInTutorial = false) => StartCast(isInTutorial);
    [Obsolete("Use EndThrow")] public void ChangeRodStartType(int quality) => EndThrow(quality);
}

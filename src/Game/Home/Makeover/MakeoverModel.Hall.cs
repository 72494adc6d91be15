namespace Tumbletray.Game;

/// <summary>The part of the makeovers that is about the hall and levels.</summary>
public sealed partial class HomeClothModel : IHallSteps, IHallButton, IHallFlight, IHiddenObjectSource, ILevelObserver // alias MakeoverModel
{
    const ScheduleNode Node = ScheduleNode.ps_buildingEvent;

    /// <summary>The text IDs for a makeover that wasn't finished in time. The second one adds that the player keeps the rewards.</summary>
    internal const string MakeoverRanOutOfTime = "ID31817", YouKeepYourRewards = "ID31816";

    /// <summary>The levels from which on the hall shows the locked makeover, and its first home is loaded in advance.</summary>
    const int AnnouncementLevel = 3, PreloadLevel = 4;

    const int StarsInLevel = 3;

    /// <summary>Whether the schedule allows makeovers now.</summary>
    static bool IsScheduled => Schedule.Instance.IsAvailable(Node);

    /// <summary>Stars that haven't flown to the hall button yet.</summary>
    int starsToFly;

    /// <summary>The text ID of the news that a makeover wasn't finished in time; null if the player knows or there is none.</summary>
    string? missedTextId;

    /// <summary>Whether the hall shows the next makeover as locked, because the player's level doesn't unlock it yet.</summary>
    public bool IsAnnounced => !HasMakeover && UserModel.Instance.CurLevel is >= AnnouncementLevel and < UnlockLv && NextMakeover is not null;

    /// <summary>Whether the player can build something or move on to the next home.</summary>
    public bool IsShowRedDot() => PossibleSteps > 0;

    int PossibleSteps
    {
        get
        {
            if (!HasMakeover || IsComplete) return 0;
            // The only step in a complete home is to move on.
            return IsHomeBuilt() ? 1 : Choices.Count(part => PriceOf(part) <= Data.CurStars);
        }
    }

    /// <summary>
    /// Loads the current or first home in advance, and after that the next one. Players who see the hall are likely to open the makeover.
    /// </summary>
    internal void Preload()
    {
        if (UserModel.Instance.CurLevel < PreloadLevel || HasMakeover && IsComplete || Makeover is not { } makeover) return;
        int index = HasMakeover ? Data.CurHomeClothLv - 1 : 0;
        bool isLoaded = MakeoverLoader.Instance.Preload(makeover.HomeIds[index]);
        bool hasNextHome = index + 1 < makeover.HomeIds.Length;
        if (isLoaded && HasMakeover && hasNextHome) MakeoverLoader.Instance.Preload(makeover.HomeIds[index + 1]);
    }

    /// <summary>The progress of the current home while it is loading, from 0 to 1; null if it is ready.</summary>
    float? LoadingProgress => HasMakeover ? MakeoverLoader.Instance.ProgressOf(Data.CurHomeId) : null;

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 20, "paintroller", Open)
    {
        IsShown = () => IsAnnounced || HasMakeover && !IsComplete, IsLocked = () => IsAnnounced,
        SecondsLeft = () => SecondsLeft,
        CallToAction = CallToAction,
        Progress = () => HasMakeover
            ? (Data.BuiltSteps, HomeConfig!.StepCount)
            : (0, FirstHome?.StepCount ?? 1),
        PendingCount = () => PossibleSteps, FlightTargets = [HallPlace.HomeClothStarJump],
        DownloadProgress = () => LoadingProgress,
    };

    /// <summary>The first home of the current or next makeover; null if there is none.</summary>
    HomeConfigDB? FirstHome => Makeover is { } makeover ? Tables.FindHome(makeover.HomeIds[0]) : null;

    string? CallToAction()
    {
        if (IsAnnounced) return I18N.Format(TextId.Level, UnlockLv);
        const string newHome = "ID425";
        return IsHomeBuilt() ? I18N.GetText(newHome) : null;
    }

    void Open()
    {
        if (LoadingProgress is not null) UIToast.OnShow(I18N.GetText(TextId.Loading));
        else if (IsIntroduced) UIMakeoverView.OnShow();
        else
        {
            Start();
            UIMakeoverStartView.OnShow();
        }
    }

    /// <summary>Starts the makeover when its introduction opens, so that levels contain stars for it. Further calls do nothing.</summary>
    internal void Start()
    {
        if (!HasMakeover || IsIntroduced) return;
        // The schedule saves that the player takes part.
        Schedule.Instance.MarkAsIntroduced(Node);
        SetStart(true);
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (UserModel.Instance.CurLevel < UnlockLv) return;
        // After a makeover has run out of time, the next one starts on the next visit to the hall.
        if (phase == HallPhase.Standings && HasMakeover && SecondsLeft < 1)
        {
            bool hasRewards = Data.AcitityRewardStateList.Exists(static reward => reward.IsRecived);
            // A makeover that is complete, or that the player never started, isn't missed.
            if (IsRunning) missedTextId = hasRewards ? YouKeepYourRewards : MakeoverRanOutOfTime;
            else missedTextId = null;
            EndMakeover();
        }
        if (phase == HallPhase.Hints) queue.Add(next =>
        {
            // If the next makeover has begun, the text would seem to be about that one.
            if (TakeMissedTextId() is { } textId && !HasMakeover) UIToast.OnShow(I18N.GetText(textId));
            next();
        });
        if (phase != HallPhase.Introductions) return;
        if (!HasMakeover && IsScheduled) BeginNextMakeover();
        if (!HasMakeover || IsIntroduced || SecondsLeft < 1) return;
        queue.Add(next =>
        {
            if (LoadingProgress is not null)
            {
                next();
                return;
            }
            Start();
            UIMakeoverStartView.OnShow(next);
        });
    }

    /// <summary>
    /// Returns the text ID of the news about the last makeover, or null. Each is returned only once, so the caller must show it.
    /// </summary>
    internal string? TakeMissedTextId()
    {
        string? textId = missedTextId;
        missedTextId = null;
        return textId;
    }

    /// <summary>Levels contain stars only while there is time to spend them.</summary>
    IEnumerable<HiddenObjectGroup> IHiddenObjectSource.HiddenObjects() =>
        IsRunning && SecondsLeft > 0 ? [new(ObjectKind.BuildStar, "buildstar", StarsInLevel)] : [];

    /// <summary>Grants the stars found in the level. The stars of lost levels are lost.</summary>
    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int stars = IsRunning ? RunningLevel.Instance.TapHandler.FoundCount(ObjectKind.BuildStar) : 0;
        if (stars == 0) return [];
        starsToFly += stars;
        AddStars(stars);
        return [new("buildstar", $"+{stars}")];
    }

    HallFlight? IHallFlight.TakePendingFlight()
    {
        int stars = starsToFly;
        starsToFly = 0;
        return stars > 0 && HasMakeover ? new("buildstar", stars, HallPlace.HomeClothStarJump) : null;
    }
}

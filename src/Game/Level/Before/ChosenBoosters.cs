namespace Tumbletray.Game;

/// <summary>
/// The lightning and clock boosters for the next level. Those that the player has chosen are paid for when the level starts. Others are free:
/// they come from videos and from the winning streak (<see cref="WinningStreakModel.FreeBoosters"/>).
/// </summary>
public sealed class ChosenBoosters
{
    readonly HashSet<BoosterType> chosen = [];
    readonly List<BoosterType> videoBoosters = [];

    /// <summary>The boosters that can be chosen, in display order.</summary>
    public static readonly IReadOnlyList<BoosterType> Offered = [Booster.Lightning, Booster.Clock];

    static BoosterModel Stock => BoosterModel.Instance;

    public static ChosenBoosters Instance => Host.Current.Service<ChosenBoosters>();

    /// <summary>Whether an event makes a booster free and stronger. Only lightning can become so.</summary>
    internal static bool IsSuper(BoosterType type) =>
        type == Booster.Lightning && Participants.All<ISuperLightning>().Any(static feature => feature.IsLightningSuper);

    /// <summary>Whether a booster costs nothing in this level: while it <see cref="IsSuper"/>, and at its first use.</summary>
    public static bool IsFree(BoosterType type) => IsSuper(type) || Stock.IsFirstFree(type);

    public static bool CanChoose(BoosterType type) => Stock.IsUnLock(type) && (IsFree(type) || Stock.IsHaveItem(type, count: 1));

    /// <summary>
    /// Starts with what the player chose last time and still has. A free booster that a tutorial has just chosen stays chosen.
    /// </summary>
    public void RestoreChoice()
    {
        chosen.RemoveWhere(static type => !IsFree(type));
        videoBoosters.Clear();
        foreach (var type in Offered)
            if (CanChoose(type) && !Stock.IsUnlimited(type) && Stock.WasChosen(type, isFree: IsFree(type))) chosen.Add(type);
    }

    /// <summary>
    /// Whether a booster is used in the next level. An unlimited one always is. If its time runs out before the level starts, it isn't used
    /// and costs nothing.
    /// </summary>
    public bool IsChosen(BoosterType type) => chosen.Contains(type) || Stock.IsUnLock(type) && Stock.IsUnlimited(type);

    /// <summary>Chooses a booster, or gives up the choice if it is already chosen.</summary>
    public void Toggle(BoosterType type)
    {
        if (chosen.Remove(type)) Stock.ForgetChoice(type);
        else if (CanChoose(type))
        {
            chosen.Add(type);
            // Remember the choice for the next level, unless a tutorial made it.
            if (!TutorialModel.Instance.IsFollowingStep) Stock.RememberChoice(type);
        }
    }

    /// <summary>Adds a booster that the player got for a video. It counts for the next level only.</summary>
    public void AddFromVideo(BoosterType type) => videoBoosters.Add(type);

    /// <summary>Pays for the chosen boosters and returns all boosters for the level. Called when the level starts.</summary>
    internal IReadOnlyList<BoosterType> TakeAll()
    {
        var streakBoosters = WinningStreakModel.Instance.FreeBoosters.ToHashSet();
        List<BoosterType> all = [.. streakBoosters];
        // A chosen booster that the streak adds as well isn't paid for.
        foreach (var type in Offered)
            if (IsChosen(type) && !streakBoosters.Contains(type) && TryPay(type)) all.Add(type);
        all.AddRange(videoBoosters);
        chosen.Clear();
        videoBoosters.Clear();
        return all;

        static bool TryPay(BoosterType type)
        {
            if (!IsFree(type)) return Stock.TryUseItem(type, ChangeReason.PlayGameCost);
            // If an event makes the booster free, the player keeps the free first use.
            if (!IsSuper(type)) Stock.EndFreeUse(type);
            return true;
        }
    }

    [Obsolete("Use RestoreChoice")] public void InitBeforeItem() => RestoreChoice();
    [Obsolete("Use Toggle")] public void SeletbeforeItem(BoosterType type) => Toggle(type);
    [Obsolete("Use AddFromVideo")] public void AddAdbeforeItem(BoosterType type) => AddFromVideo(type);
    [Obsolete("Use IsChosen")] public bool IsSeleled(BoosterType type) => IsChosen(type);
}

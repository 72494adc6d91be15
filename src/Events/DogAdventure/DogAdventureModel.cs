namespace Tumbletray.Game;

/// <summary>The saved state of Puppy's Way Home. "Cat" in its names means the puppy.</summary>
public class DogAdventureData
{
    /// <summary>Whether the player has reached the required level.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether the event has started and the player hasn't seen its end.</summary>
    public bool IsStart { get; set; }
    /// <summary>When the round started, in Unix seconds.</summary>
    public long StartTime { get; set; }
    /// <summary>When the round ends, in Unix seconds.</summary>
    public long EndTime { get; set; }
    /// <summary>The index of the stone that the puppy has reached.</summary>
    public int CatLevel { get; set; }
    /// <summary>The index of the stone on which the player last saw the puppy.</summary>
    public int CatLastLevel { get; set; }
    /// <summary>The number of wins since the puppy reached its stone.</summary>
    public int CatCurStep { get; set; }
    /// <summary>The number of these wins that the player has already seen.</summary>
    public int CatLastStep { get; set; }
    /// <summary>The stones whose rewards were claimed. All values are true.</summary>
    public Dictionary<int, bool> RewardSates { get; set; } = [];
    /// <summary>The stones whose rewards can still be claimed. All values are true.</summary>
    public Dictionary<int, bool> NoRewardSates { get; set; } = [];
}

/// <summary>
/// The event Puppy's Way Home. Won levels lead a puppy home, from stone to stone, and each stone holds a reward. Giving up a level
/// loses the wins since the last stone. The event is never scheduled: testers start it, and it lasts three days.
/// </summary>
public sealed class DogAdventureModel : BaseModel<DogAdventureModel, DogAdventureData>, ILevelObserver, ITesterCommands
{
    internal const string PuppysWayHome = "ID35610";

    const int UnlockLevel = 25;

    /// <summary>The duration of the event in seconds.</summary>
    internal const long RoundSeconds = 3 * TimeSpan.SecondsPerDay;

    static DogAdventureController Tables => DogAdventureController.Instance;

    /// <summary>The index of the last stone, where the puppy is at home.</summary>
    public int MaxLv => Tables.GetCatAdventureConfigDBS().Count - 1;

    public long SecondsLeft => Math.Max(Data.EndTime - GameTime.Seconds, 0);

    /// <summary>Whether won levels count for the puppy now.</summary>
    public bool CanPlay => SecondsLeft > 0 && WinsToNextStone > 0;

    /// <summary>The number of wins from the current stone to the next, or 0 on the last stone.</summary>
    public int WinsToNextStone => Data.CatLevel < MaxLv ? Tables.GetCatAdventureConfigDBByLevel(Data.CatLevel)?.PassLevelNums ?? 0 : 0;

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.RedDots.Register(RedDotType.DogAdventure, () => Data.NoRewardSates.Count);
    }

    protected override void BeforeSave() => GameController.Instance.RedDots.UpdateDot(RedDotType.DogAdventure);

    /// <summary>Starts the event for three days.</summary>
    public void StartAcitity()
    {
        if (!Data.IsUnLock) return;
        Data.IsStart = true;
        Data.StartTime = GameTime.Seconds;
        Data.EndTime = GameTime.Seconds + RoundSeconds;
        Data.CatLevel = 0;
        Data.CatLastLevel = 0;
        Data.CatCurStep = 0;
        Data.CatLastStep = 0;
        Data.RewardSates = [];
        Data.NoRewardSates = [];
        SaveData();
    }

    /// <summary>Ends the event and pays the unclaimed rewards. Returns them for display.</summary>
    public IReadOnlyList<RewardFlight> EndAcitity()
    {
        Data.IsStart = false;
        return ClaimRewards();
    }

    void ILevelObserver.NextLevelUnlocked() => PassLevel();

    void ILevelObserver.LevelGivenUp() => FailPass();

    /// <summary>Counts a won level. If it was the last one to the next stone, the puppy goes there.</summary>
    public void PassLevel()
    {
        if (!Data.IsUnLock && UserModel.Instance.CurLevel < UnlockLevel) return;
        Data.IsUnLock = true;
        if (Data.IsStart && CanPlay)
        {
            int wins = WinsToNextStone;
            Data.CatCurStep++;
            if (Data.CatCurStep >= wins)
            {
                Data.CatCurStep -= wins;
                Data.CatLevel++;
                if (!Data.RewardSates.ContainsKey(Data.CatLevel)) Data.NoRewardSates[Data.CatLevel] = true;
            }
        }
        SaveData();
    }

    /// <summary>Removes the wins since the last stone.</summary>
    public void FailPass()
    {
        if (!Data.IsStart || Data.CatCurStep == 0) return;
        Data.CatCurStep = 0;
        SaveData();
    }

    public IReadOnlyList<ItemAmount> RewardsAt(int stone) =>
        Tables.GetCatAdventureConfigDBByLevel(stone) is { } row ? ItemAmount.Pair(row.ProId, row.ProNum) : [];

    /// <summary>Returns whether the reward on a stone was claimed.</summary>
    public bool IsRewarded(int stone) => Data.RewardSates.ContainsKey(stone);

    /// <summary>Returns whether the reward on a stone can be claimed.</summary>
    public bool IsNoRewarded(int stone) => Data.NoRewardSates.ContainsKey(stone);

    /// <summary>The unclaimed rewards of all stones that the puppy has reached.</summary>
    public IReadOnlyList<ItemAmount> UnclaimedRewards => ItemAmount.AddUp(Data.NoRewardSates.Keys.Order().SelectMany(RewardsAt));

    /// <summary>Pays the unclaimed rewards, once.</summary>
    public IReadOnlyList<RewardFlight> ClaimRewards()
    {
        var rewards = UnclaimedRewards;
        foreach (int stone in Data.NoRewardSates.Keys) Data.RewardSates[stone] = true;
        Data.NoRewardSates.Clear();
        SaveData();
        return RewardFlight.Grant(rewards, ChangeReason.PuppyAdventure);
    }

    /// <summary>Remembers that the player has seen where the puppy is.</summary>
    public void UpdateLastLv()
    {
        Data.CatLastLevel = Data.CatLevel;
        Data.CatLastStep = Data.CatCurStep;
        SaveData();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Invite", () =>
        {
            Data.IsUnLock = true;
            UIPuppyAdv.OnShow();
        }) { Picture = "kennel" },
        new("Begin anew", () =>
        {
            Data.IsUnLock = true;
            StartAcitity();
            UIDogAdventureView.OnShow();
        }) { Picture = "puppy" },
        new("Win levels", defaultNumber: 1, levels =>
        {
            for (int i = 0; i < levels && CanPlay; i++) PassLevel();
            UIDogAdventureView.OnShow();
        }),
        new("Give a level up", () =>
        {
            FailPass();
            UIDogAdventureView.OnShow();
        }),
    ];
}

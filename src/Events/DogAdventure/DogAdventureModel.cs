namespace Tumbletray.Game;

public class DogAdventureData
{
    public bool IsUnLock { get; set; }
    public bool IsStart { get; set; }
    public long StartTime { get; set; }
    public long EndTime { get; set; }
    /// <summary>Place on the path; "last" is what the player has seen.</summary>
    public int CatLevel { get; set; }
    public int CatLastLevel { get; set; }
    public int CatCurStep { get; set; }
    public int CatLastStep { get; set; }
    /// <summary>Rewards taken, then those that wait.</summary>
    public Dictionary<int, bool> RewardSates { get; set; } = [];
    public Dictionary<int, bool> NoRewardSates { get; set; } = [];
}

/// <summary>
/// Won levels are paw prints on a puppy's way home; some of them lead to the next stone, on which a treat lies. Giving a level up blurs the
/// prints to the next stone. It has no place in the schedule: testers let it run for its three days.
/// </summary>
public sealed class DogAdventureModel : BaseModel<DogAdventureModel, DogAdventureData>, ILevelFollower, ITesterCommands
{
    internal const string Title = "ID35610";

    const int UnlockLevel = 25;

    /// <summary>Seconds from its beginning to its end.</summary>
    internal const long Lasts = 3 * 86_400;

    static DogAdventureController Tables => DogAdventureController.Instance;

    /// <summary>The stone where the puppy is at home.</summary>
    public int MaxLv => Tables.GetCatAdventureConfigDBS().Count - 1;

    public long SecondsLeft => Math.Max(Data.EndTime - GameTime.Seconds, 0);

    /// <summary>Levels bring the puppy on.</summary>
    public bool CanPlay => SecondsLeft > 0 && ToNext > 0;

    /// <summary>Wins that lead from the present stone to the next.</summary>
    public int ToNext => Data.CatLevel < MaxLv ? Tables.GetCatAdventureConfigDBByLevel(Data.CatLevel)?.PassLevelNums ?? 0 : 0;

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.DogAdventure, () => Data.NoRewardSates.Count);
    }

    protected override void BeforeSave() => GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.DogAdventure);

    public void StartAcitity()
    {
        if (!Data.IsUnLock) return;
        Data.IsStart = true;
        (Data.StartTime, Data.EndTime) = (GameTime.Seconds, GameTime.Seconds + Lasts);
        (Data.CatLevel, Data.CatLastLevel, Data.CatCurStep, Data.CatLastStep) = (0, 0, 0, 0);
        (Data.RewardSates, Data.NoRewardSates) = ([], []);
        SaveData();
    }

    /// <summary>What was reached is paid; it answers what is still to be shown.</summary>
    public IReadOnlyList<RewardFlight> EndAcitity()
    {
        Data.IsStart = false;
        return TakeTreats();
    }

    void ILevelFollower.LevelReached() => PassLevel();

    void ILevelFollower.LevelLost() => FailPass();

    public void PassLevel()
    {
        if (!Data.IsUnLock && UserModel.Instance.CurLevel < UnlockLevel) return;
        Data.IsUnLock = true;
        int wins = ToNext;
        if (Data.IsStart && CanPlay && ++Data.CatCurStep >= wins)
        {
            Data.CatCurStep -= wins;
            Data.CatLevel++;
            if (!Data.RewardSates.ContainsKey(Data.CatLevel)) Data.NoRewardSates[Data.CatLevel] = true;
        }
        SaveData();
    }

    public void FailPass()
    {
        if (!Data.IsStart || Data.CatCurStep == 0) return;
        Data.CatCurStep = 0;
        SaveData();
    }

    public IReadOnlyList<PropsClass> PrizeAt(int level) =>
        Tables.GetCatAdventureConfigDBByLevel(level) is { } row ? PropsClass.Pair(row.ProId, row.ProNum) : [];

    public bool IsRewarded(int level) => Data.RewardSates.ContainsKey(level);

    public bool IsNoRewarded(int level) => Data.NoRewardSates.ContainsKey(level);

    /// <summary>What lies on the stones that the puppy has reached.</summary>
    public IReadOnlyList<PropsClass> Treats => PropsClass.AddUp(Data.NoRewardSates.Keys.Order().SelectMany(PrizeAt));

    /// <summary>Grants it, once.</summary>
    public IReadOnlyList<RewardFlight> TakeTreats()
    {
        var treats = Treats;
        foreach (int level in Data.NoRewardSates.Keys) Data.RewardSates[level] = true;
        Data.NoRewardSates.Clear();
        SaveData();
        return RewardFlight.Grant(treats, ResChangeType.PuppyAdventure);
    }

    /// <summary>The player has seen where the puppy is.</summary>
    public void UpdateLastLv()
    {
        (Data.CatLastLevel, Data.CatLastStep) = (Data.CatLevel, Data.CatCurStep);
        SaveData();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Invite", () =>
        {
            Data.IsUnLock = true;
            UIPuppyAdv.OnShow();
        }) { Thing = "kennel" },
        new("Begin anew", () =>
        {
            Data.IsUnLock = true;
            StartAcitity();
            UIDogAdventureView.OnShow();
        }) { Thing = "puppy" },
        new("Win levels", 1, levels =>
        {
            for (int i = 0; i < levels; i++) PassLevel();
            UIDogAdventureView.OnShow();
        }),
        new("Give a level up", () =>
        {
            FailPass();
            UIDogAdventureView.OnShow();
        }),
    ];
}

using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The level that the player has come to: its board, what will lie on it and how it is graded. Where a board asks for one of
/// several look-alikes they are drawn anew by <see cref="SetLevel"/>; a running level keeps its own <see cref="Plan"/>.
/// </summary>
public sealed class LevelModel : BaseModel<LevelModel, LevelsData>
{
    /// <summary>Past the last board that was made, a thousand of them come again and again.</summary>
    const int RepeatedBoards = 1000;

    public const int LevelsForAChest = 10;

    const int UsualTime = 240;

    /// <summary>Leaves the boards as they are.</summary>
    public const int Unadjusted = 1;

    /// <summary>How this player's boards are adjusted, 0 to 4.</summary>
    public int LevelCoefficient { get; set; } = Unadjusted;

    public Dictionary<string, ModelData> NomalList => Data.NomalList;

    public Dictionary<string, ModelData> TagetList => Data.TagetList;

    public Dictionary<string, ModelData> ContionModel => Data.ContionModelData;

    public override void InitData()
    {
        base.InitData();
        Data.RandomList ??= [];
        Data.CurNeedUnLockList ??= [];
        if (Data.CurBoxLv == 0) (Data.CurBoxLv, Data.ReachBoxLv) = (1, LevelsForAChest);
        SetLevel();
    }

    /// <summary>The level whose board the player plays next.</summary>
    public int GetWuXianLevel()
    {
        int level = UserModel.Instance.CurLevel;
        if (level <= LevelFiles.LastLevel) return level;
        int row = LevelFiles.LastLevel + 1 + (level - LevelFiles.LastLevel - 1) % RepeatedBoards;
        return LevelController.Instance.GetWuxianConfigDB(row)?.LevelIndex ?? LevelFiles.LastLevel;
    }

    /// <summary>
    /// The player has come to another level. Its board may have to be fetched; until <paramref name="call"/> comes, the
    /// lists are empty.
    /// </summary>
    public void CheckLockInfiniteLevel(Action? call = null)
    {
        Data.FailTimes = 0;
        Clear();
        SaveData();
        LevelController.Instance.RestartLoadLv(() =>
        {
            SetLevel();
            call?.Invoke();
        });
    }

    /// <summary>An extremely hard one.</summary>
    public const int Hardest = 3;

    /// <summary>1 normal, 2 hard, 3 extremely hard. The level that is played, until it has been won.</summary>
    public int GetDiffGrade() => Board?.D switch { "2" => 2, "3" => 3, _ => 1 };

    /// <summary>
    /// How steep the board is, which tells how much of a heap is buried: at first all lies in sight, and hard levels are deeper than their neighbours.
    /// </summary>
    public float Rise => RiseOf(UserModel.Instance.CurLevel, GetDiffGrade());

    public static float RiseOf(int level, int grade) => MathF.Min(0.3f * MathF.Log(level) + 0.3f * (grade - 1), 2.6f);

    /// <summary>The level's seconds; below 1 there is no limit.</summary>
    public int GameTime() => (int)(Board?.T ?? UsualTime);

    /// <summary>What the next attempt is about.</summary>
    public BoardPlan Plan() => new(TagetList.Values, NomalList.Values,
        ContionModel.Keys.Select(id => new BoxPlan(id, LevelController.Instance.LoadLevelBoxConfig(id), Data)).Where(static box => box.Model != ""));

    /// <summary>Who has tried often enough finds this part of the targets on top of the heap.</summary>
    public float EasedPart => Board is { } board && Data.FailTimes >= board.E ? board.A / 100f : 0;

    /// <summary>Counts an attempt whose board stands, and draws the next one's.</summary>
    public void Start()
    {
        Data.FailTimes++;
        SetLevel();
    }

    // A chest every ten levels

    public bool IsCanRecivedLevelReward() => UserModel.Instance.CurLevel >= Data.ReachBoxLv;

    /// <summary>Steps of the way to the next chest that are done.</summary>
    public int LevelsTowardChest => Math.Min(UserModel.Instance.CurLevel + LevelsForAChest - Data.ReachBoxLv, LevelsForAChest);

    /// <summary>Chests that wait for the player.</summary>
    public int ChestsReached => Math.Max(0, (UserModel.Instance.CurLevel - Data.ReachBoxLv) / LevelsForAChest + (IsCanRecivedLevelReward() ? 1 : 0));

    /// <summary>Every fifth chest is a large one.</summary>
    public bool IsChestLarge => Data.CurBoxLv % 5 == 0;

    /// <summary>What is in the next chest.</summary>
    public IReadOnlyList<PropsClass> ChestRewards => NextChest?.PropsClass ?? [];

    /// <summary>The last one that the table has comes again and again.</summary>
    LevelChallengeConfigDB? NextChest =>
        LevelController.Instance.GetLevelChallengeConfigDBBylevel(Data.ReachBoxLv) ?? LevelController.Instance.GetLevelChallengeConfigDBBylevel();

    /// <summary>The next chest is the player's, and the way to another one begins.</summary>
    public void RecivedLevelReward()
    {
        Data.CurBoxLv++;
        Data.ReachBoxLv = Data.CurBoxLv * LevelsForAChest;
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.UIHomeEvent_LV);
    }

    // What lies on the board

    /// <summary>Draws the contents of the next attempt.</summary>
    public void SetLevel()
    {
        var levels = LevelController.Instance;
        int level = GetWuXianLevel();
        Clear();
        if (levels.LoadLeveCnf(level) is { } board)
            BoardPlan.Draw(board, Data, levels.LoadLevelBoxConfig, levels.GetGroupModelName, levels.GetLevelElementCoeffs(LevelCoefficient, level));
        SaveData();
    }

    LevelCnf? Board => LevelController.Instance.LoadLeveCnf(GetWuXianLevel());

    void Clear()
    {
        Data.NomalList.Clear();
        Data.TagetList.Clear();
        Data.BoxNorList.Clear();
        Data.BoxTagetList.Clear();
        Data.ContionModelData.Clear();
    }
}

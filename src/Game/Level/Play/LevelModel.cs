using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The level that the player has come to: its board, what will lie on it and how it is graded. Where a board asks for one of
/// several look-alikes they are drawn anew by <see cref="SetLevel"/>, so a running level must keep its own copy of the lists.
/// </summary>
public sealed class LevelModel : BaseModel<LevelModel, LevelsData>
{
    /// <summary>Past the last board that was made, a thousand of them come again and again.</summary>
    const int RepeatedBoards = 1000;

    public const int LevelsForAChest = 10;

    const int UsualTime = 240;

    /// <summary>How this player's boards are adjusted, 0 to 4; 1 leaves them as they are.</summary>
    public int LevelCoefficient { get; set; } = 1;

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

    /// <summary>1 normal, 2 hard, 3 extremely hard.</summary>
    public int GetDiffGrade() => Board?.D switch { "2" => 2, "3" => 3, _ => 1 };

    /// <summary>The level's seconds; below 1 there is no limit.</summary>
    public int GameTime() => (int)(Board?.T ?? UsualTime);

    /// <summary>
    /// The things to lay on the board, the lowest first. When the player has tried often enough, some of the targets lie on top.
    /// </summary>
    public IReadOnlyList<string> ThingsFromBelow()
    {
        string[] targets = Things(TagetList), others = Things(NomalList);
        Host.Current.Random.Shuffle(targets);
        int onTop = Board is { } board && Data.FailTimes >= board.E ? targets.Length * (int)board.A / 100 : 0;
        string[] below = [.. others, .. targets[onTop..]];
        Host.Current.Random.Shuffle(below);
        return [.. below, .. targets[..onTop]];

        static string[] Things(Dictionary<string, ModelData> list) =>
            [.. list.Values.SelectMany(kind => Enumerable.Repeat(kind.ModelName, 3 * kind.ModelNum))];
    }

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
        Clear();
        if (Board is not { } board) return;
        foreach (var target in board.Fcarray) Add(Data.TagetList, Draw(target.T), target.N);
        foreach (var content in board.LCraay)
            foreach (var (name, sets) in Contents(content.C, content.M)) Add(Data.NomalList, name, sets);
        foreach (string id in board.MD) SetBox(id);
        Adjust();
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

    void SetBox(string id)
    {
        if (LevelController.Instance.LoadLevelBoxConfig(id) is not { } box) return;
        Data.BoxTagetList[id] = [.. box.Fcarray.Select(target => Sets(Draw(target.T), target.N))];
        Data.BoxNorList[id] = [.. box.LCraay.SelectMany(content => Contents(content.C, content.M)).Select(part => Sets(part.Name, part.Sets))];
        Data.ContionModelData[id] = Sets(box.Cm.ToLowerInvariant(), box.Cn);
    }

    /// <summary>Makes the board easier or harder by what lies in the way; what would disappear is left out.</summary>
    void Adjust()
    {
        float factor = LevelController.Instance.GetLevelElementCoeffs(LevelCoefficient, GetWuXianLevel());
        if (factor == 1) return;
        foreach (var (name, content) in Data.NomalList)
        {
            content.ModelNum = (int)MathF.Round(content.ModelNum * factor);
            if (content.ModelNum == 0) Data.NomalList.Remove(name);
        }
    }

    /// <summary>Of a group of look-alikes each set is another draw.</summary>
    static IEnumerable<(string Name, uint Sets)> Contents(string name, uint sets) =>
        IsGroup(name) ? Enumerable.Range(0, (int)sets).Select(_ => (Draw(name), 1u)) : [(Draw(name), sets)];

    static string Draw(string name) =>
        (IsGroup(name) ? LevelController.Instance.GetGroupModelName(name.Replace("!", "")) : name).ToLowerInvariant();

    static bool IsGroup(string name) => name.Contains('!');

    static void Add(Dictionary<string, ModelData> list, string name, uint sets)
    {
        if (!list.TryAdd(name, Sets(name, sets))) list[name].ModelNum += (int)sets;
    }

    static ModelData Sets(string name, uint sets) => new() { ModelName = name, ModelNum = (int)sets };
}

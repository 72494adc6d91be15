namespace Tumbletray.Game;

/// <summary>The chest that won levels open.</summary>
public class SignChestData
{
    /// <summary>Levels won for the chest.</summary>
    public int totalPass { get; set; }
    /// <summary>The last day that counted, in ticks.</summary>
    public long beforeLogin { get; set; }
    /// <summary>The ids of the taken awards, a comma behind each.</summary>
    public string? getAwardStr { get; set; }
    public bool isAwardShow { get; set; }
}

/// <summary>
/// Wins on days that follow one another open chest after chest. Up to three wait for the player; a day without the game begins the
/// row anew, unless some are waiting.
/// </summary>
public sealed class SignChestModel : BaseModel<SignChestModel, SignChestData>, ILevelFollower, IHallSteps, IHallButton, ITesterCommands
{
    /// <summary>Won levels from chest to chest, after those that a table lists.</summary>
    public const int maxLvAdd = 15;

    /// <summary>No player comes that far: the chests rest.</summary>
    const int openLimit = 1_111_111_116;

    const int MostWaiting = 3;
    const string TestedKey = "SignChestTested";

    protected override SignChestData NewRecord() => new() { getAwardStr = "," };

    private protected override void Begin() => GameController.Instance.ReadDotMgr.Follow(RedDotType.SignChest, GetAwardItemNum);

    static SignChestController Tables => SignChestController.Instance;

    /// <summary>Once a tester has opened them, levels don't matter.</summary>
    public bool GetIsActivityOpen() => UserModel.Instance.CurLevel >= openLimit || Host.Current.Store.Has(TestedKey);

    /// <summary>The last day that counted is today, or yesterday.</summary>
    public bool CheckTimeGap(bool isNextDay) => (GameTime.Now.Date - new DateTime(Data.beforeLogin).Date).Days == (isNextDay ? 1 : 0);

    bool IsInRow => Data.beforeLogin == 0 || CheckTimeGap(isNextDay: false) || CheckTimeGap(isNextDay: true);

    /// <summary>The first chest that hasn't been reached.</summary>
    public int GetPassAwardSolt()
    {
        int id = 0;
        while (Tables.OpenLevel(id) <= Data.totalPass) id++;
        return id;
    }

    public bool GetAwardIsReceive(int awardLevel) => Data.getAwardStr?.Contains($",{awardLevel},", StringComparison.Ordinal) == true;

    /// <summary>Reached and not taken.</summary>
    public List<int> GetAwardIdArr() => [.. Enumerable.Range(0, GetPassAwardSolt()).Where(id => !GetAwardIsReceive(id))];

    public int GetAwardItemNum() => GetIsActivityOpen() ? GetAwardIdArr().Count : 0;

    /// <summary>What waits, and what comes after it.</summary>
    public List<int> GetShowItemArr()
    {
        var shown = GetAwardIdArr();
        for (int next = GetPassAwardSolt(); shown.Count < MostWaiting; next++) shown.Add(next);
        return shown;
    }

    public void AddPassNum()
    {
        if (!GetIsActivityOpen() || !IsInRow || GetAwardItemNum() >= MostWaiting) return;
        if (Data.beforeLogin == 0) Data.beforeLogin = GameTime.Now.Ticks;
        Data.totalPass++;
        Changed();
    }

    /// <summary>The player is here today.</summary>
    public void SignInCheck()
    {
        if (!GetIsActivityOpen() || Data.beforeLogin != 0 && CheckTimeGap(isNextDay: false)) return;
        if (!IsInRow)
        {
            if (GetAwardItemNum() > 0) return;
            (Data.getAwardStr, Data.totalPass) = (",", 0);
        }
        Data.beforeLogin = GameTime.Now.Ticks;
        Changed();
        EventGlobal.DispatchEvent(EventEnum.UpdateSignShow);
    }

    /// <summary>Takes a chest, once; the caller grants what is in it, in the same frame.</summary>
    internal List<PropsClass>? GetAwardSave(int awardLevel)
    {
        bool isWaiting = awardLevel >= 0 && awardLevel < GetPassAwardSolt() && !GetAwardIsReceive(awardLevel);
        if (!isWaiting || Tables.GetAwardById(awardLevel) is not { } award) return null;
        Data.getAwardStr += $"{awardLevel},";
        Changed();
        SignInCheck();
        return award.PropsClass;
    }

    void Changed()
    {
        SaveData();
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.SignChest);
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        AddPassNum();
        return [];
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Earned) SignInCheck();
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 140, "chest", () => UISignChest.OnShow())
    {
        IsShown = GetIsActivityOpen, Dot = RedDotType.SignChest,
        Call = () => IsInRow ? I18N.Format("ID737", GetPassAwardSolt() + 1) : I18N.GetText("ID77"),
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the chests", () =>
        {
            BeginTest();
            UISignChest.OnShow();
        }) { Thing = "chest" },
        new("Win levels for the chests", 5, wins =>
        {
            BeginTest();
            for (int i = 0; i < wins; i++) AddPassNum();
        }),
    ];

    void BeginTest()
    {
        Host.Current.Store.SetInt(TestedKey, 1);
        SignInCheck();
    }
}

namespace Tumbletray.Game;

/// <summary>The saved state of the chests for won levels.</summary>
public class SignChestData
{
    /// <summary>The number of won levels that count for the chests.</summary>
    public int totalPass { get; set; }
    /// <summary>The last day that was counted as one on which the player came, in ticks; 0 for none.</summary>
    public long beforeLogin { get; set; }
    /// <summary>The IDs of the claimed chests, with commas around each: ",0,1,".</summary>
    public string? getAwardStr { get; set; }
    /// <summary>Not used at present.</summary>
    public bool isAwardShow { get; set; }
}

/// <summary>
/// Chests for levels won on consecutive days. Up to three reached chests can be unclaimed at a time. A missed day resets the progress, unless
/// there are unclaimed chests.
/// </summary>
public sealed class SignChestModel : BaseModel<SignChestModel, SignChestData>, ILevelObserver, IHallSteps, IHallButton, ITesterCommands
{
    /// <summary>The number of wins between two chests after the last one in the table.</summary>
    public const int maxLvAdd = 15;

    /// <summary>No player reaches this level: the chests are switched off.</summary>
    const int UnlockLevel = 1_111_111_116;

    const int MaxUnclaimed = 3;
    const string TestedKey = "SignChestTested";

    /// <summary>The text with the number of a chest, from 1.</summary>
    internal const string ChestText = "ID737";

    const string StartAgain = "ID77";

    protected override SignChestData NewRecord() => new() { getAwardStr = "," };

    private protected override void OnFirstUse() => GameController.Instance.RedDots.Register(RedDotType.SignChest, GetAwardItemNum);

    static SignChestController Tables => SignChestController.Instance;

    /// <summary>Whether there are chests. Testers can switch them on at any level.</summary>
    public bool GetIsActivityOpen() => UserModel.Instance.CurLevel >= UnlockLevel || Host.Current.Store.Has(TestedKey);

    /// <summary>Whether the last counted day was yesterday, or today if <paramref name="isNextDay"/> is false.</summary>
    public bool CheckTimeGap(bool isNextDay) => DaysSinceCountedDay == (isNextDay ? 1 : 0);

    int DaysSinceCountedDay => (GameTime.Now.Date - new DateTime(Data.beforeLogin).Date).Days;

    bool HasMissedDay => Data.beforeLogin != 0 && DaysSinceCountedDay is not (0 or 1);

    /// <summary>Returns the first chest that the player hasn't reached yet.</summary>
    public int GetPassAwardSolt()
    {
        int id = 0;
        while (Tables.OpenLevel(id) <= Data.totalPass) id++;
        return id;
    }

    /// <summary>Whether a chest has been claimed.</summary>
    /// <param name="id">The ID of the chest.</param>
    public bool GetAwardIsReceive(int id) => Data.getAwardStr?.Contains($",{id},", StringComparison.Ordinal) == true;

    /// <summary>Returns the chests that can be claimed.</summary>
    public List<int> GetAwardIdArr() => [.. Enumerable.Range(0, GetPassAwardSolt()).Where(id => !GetAwardIsReceive(id))];

    public int GetAwardItemNum() => GetIsActivityOpen() ? GetAwardIdArr().Count : 0;

    /// <summary>Returns the chests to show: those that can be claimed, then the next ones.</summary>
    public List<int> GetShowItemArr()
    {
        var shown = GetAwardIdArr();
        for (int next = GetPassAwardSolt(); shown.Count < MaxUnclaimed; next++) shown.Add(next);
        return shown;
    }

    /// <summary>Whether won levels count. They don't if a day was missed or too many chests are unclaimed.</summary>
    bool CanCountWin => GetIsActivityOpen() && !HasMissedDay && GetAwardItemNum() < MaxUnclaimed;

    /// <summary>Counts a won level if <see cref="CanCountWin"/> is true.</summary>
    public void AddPassNum()
    {
        if (!CanCountWin) return;
        if (Data.beforeLogin == 0) Data.beforeLogin = GameTime.Now.Ticks;
        Data.totalPass++;
        SaveAndUpdateDot();
    }

    /// <summary>
    /// Counts today as a day on which the player came. After a missed day the progress starts again, but not before all reached chests are
    /// claimed.
    /// </summary>
    public void SignInCheck()
    {
        bool isTodayCounted = Data.beforeLogin != 0 && CheckTimeGap(isNextDay: false);
        if (!GetIsActivityOpen() || isTodayCounted) return;
        if (HasMissedDay)
        {
            if (GetAwardItemNum() > 0) return;
            Data.getAwardStr = ",";
            Data.totalPass = 0;
        }
        Data.beforeLogin = GameTime.Now.Ticks;
        SaveAndUpdateDot();
        EventGlobal.DispatchEvent(EventEnum.UpdateSignShow);
    }

    /// <summary>Claims a chest and grants its contents. Returns null if it can't be claimed.</summary>
    internal IReadOnlyList<RewardFlight>? Claim(int id)
    {
        bool isClaimable = id >= 0 && id < GetPassAwardSolt() && !GetAwardIsReceive(id);
        if (!isClaimable || Tables.GetAwardById(id) is not { } chest) return null;
        Data.getAwardStr += $"{id},";
        SaveAndUpdateDot();
        // After a missed day, the progress can start again once the last reached chest is claimed.
        SignInCheck();
        return RewardFlight.Grant(chest.PropsClass, ChangeReason.SignIn);
    }

    void SaveAndUpdateDot()
    {
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.SignChest);
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        AddPassNum();
        return [];
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Rewards) SignInCheck();
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 140, "chest", () => UISignChest.OnShow())
    {
        IsShown = GetIsActivityOpen, RedDot = RedDotType.SignChest,
        CallToAction = () => HasMissedDay ? I18N.GetText(StartAgain) : I18N.Format(ChestText, GetPassAwardSolt() + 1),
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the chests", () =>
        {
            EnableForTester();
            UISignChest.OnShow();
        }) { Picture = "chest" },
        new("Win levels for the chests", 5, wins =>
        {
            EnableForTester();
            for (int i = 0; i < wins && CanCountWin; i++) AddPassNum();
        }),
    ];

    void EnableForTester()
    {
        Host.Current.Store.SetInt(TestedKey, 1);
        SignInCheck();
    }
}

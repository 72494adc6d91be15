namespace Tumbletray.Game;

/// <summary>How well a level of the touch mini-game went at best.</summary>
public class EarGameData
{
    public int curlevel { get; set; }
    public bool isPassLevel { get; set; }

    /// <summary>Per cent.</summary>
    public int maxProgress { get; set; }
}

/// <summary>The touch mini-game, by its levels: the patients of the toy clinic. Each pays once.</summary>
public sealed class EarGameModel : BaseModel<EarGameModel, Dictionary<int, EarGameData>>, IHallButton, ILevelFollower, ITesterCommands
{
    static List<EarGameConfigDB> Rows => EarGameController.Instance.GetEarGameDB();

    HallButton IHallButton.HallButton => new(HallSide.Left, 150, "doctorscase", () => UIOtherGameView.OnShow())
    {
        IsShown = static () => Rows.Exists(static row => row.UnLockNum <= UserModel.Instance.CurLevel),
        Opens = "waitingroom",
        Waiting = () => IsWaiting ? 1 : 0,
        IsReady = () => IsWaiting,
    };

    string ITesterCommands.TesterGroup => "Toy clinic";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the waiting room", static () => Visit(static () => UIOtherGameView.OnShow())) { Thing = "doctorscase" },
        new("Treat patient", GetEarLevel(), static level =>
        {
            if (Rows.Find(row => row.Level == level) is { } row) Visit(() => UIEarGameView.OnShow(row));
            else UITipView.OnShow($"There are patients 1 to {Rows.Count}");
        }),
        new("This patient is well", static () =>
        {
            UIGMView.OnClose();
            if (UIManager.Instance.GetUIPanle<UIEarGameView>() is { } view && view.IsAcitive()) view.SetGM();
            else UITipView.OnShow("Nobody is being treated");
        }) { Thing = "tick" },
        new("All are as ill as at first", () =>
        {
            Data.Clear();
            SaveData();
            UIGMView.GoOn();
        }),
    ];

    /// <summary>The way back leads to the hall, so a level can't stay open behind it.</summary>
    static void Visit(Action open)
    {
        UIGMView.OnClose();
        if (GameController.Instance.GetGameState() == GameState.GameState_Level) UITipView.OnShow("Please do it in the hall");
        else open();
    }

    /// <summary>Somebody has come whom the player could help for the first time.</summary>
    bool IsWaiting => Rows.Exists(row => CanTreat(row) && !ispasslevel(row.Level));

    public EarGameData GetEarGameData(int level) => Data.GetValueOrDefault(level) ?? new() { curlevel = level };

    /// <summary>Keeps the progress if it is the best so far.</summary>
    public void SaveLevelData(int level, int progress)
    {
        progress = Math.Clamp(progress, 0, 100);
        if (progress <= GetEarGameData(level).maxProgress) return;
        Data[level] = new() { curlevel = level, maxProgress = progress, isPassLevel = progress > 99 };
        SaveData();
    }

    /// <summary>The patient is well. The first time pays at once; what is left to do is to show it.</summary>
    public IReadOnlyList<RewardFlight> Pass(EarGameConfigDB row)
    {
        bool isFirst = !ispasslevel(row.Level);
        SaveLevelData(row.Level, 100);
        if (!isFirst) return [];
        var reason = row.Level == 1 ? ResChangeType.WinMiniGameFirstLevel : ResChangeType.MiniGame;
        return RewardFlight.Grant([new(row.RewardID, row.RewardNum)], reason);
    }

    public bool ispasslevel(int level) => GetEarGameData(level).isPassLevel;

    public bool IsLastPassLEvel(int level) => level == 1 || ispasslevel(level - 1);

    public bool IsOldPlayer() => ispasslevel(1);

    /// <summary>The one before is well, and the player has come far enough.</summary>
    public bool CanTreat(EarGameConfigDB row) => IsLastPassLEvel(row.Level) && row.UnLockNum <= UserModel.Instance.CurLevel;

    /// <summary>Somebody comes with this level, or has come before, whom the player has never touched.</summary>
    bool IsUnlcokLevelPlay(int level) => Rows.Exists(row => row.UnLockNum <= level && GetEarGameData(row.Level).maxProgress == 0);

    /// <summary>Whose turn it is; the last one when all are well.</summary>
    public int GetEarLevel() => Rows.Find(row => !ispasslevel(row.Level))?.Level ?? Rows.Count;

    /// <summary>Who knows the clinic sees with each win that somebody new waits there, or how far he still is.</summary>
    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        int reached = UserModel.Instance.CurLevel + 1;
        int last = EarGameController.Instance.GetLastUnLockProgress(), next = EarGameController.Instance.GetCurNeedProgress();
        if (!IsOldPlayer()) yield break;
        if (IsUnlcokLevelPlay(reached)) yield return new("doctorscase", I18N.GetText("ID45"));
        else if (next > last) yield return new("doctorscase", $"{reached - last}/{next - last}");
    }
}

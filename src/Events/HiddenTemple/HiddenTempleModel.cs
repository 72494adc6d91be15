using System.Globalization;
using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The saved state of the hidden temple, where pickaxes from won levels dig up gems.</summary>
public class HiddenTempleData
{
    /// <summary>Whether the player has a round and hasn't completed the last board.</summary>
    public bool IsUnClock { get; set; }
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>The boards, from 0, whose reward has been granted, each followed by a comma: "0,1,".</summary>
    public string? AwardGet { get; set; }
    /// <summary>The tiles that have been dug up, as "board_tile", both from 0.</summary>
    public Dictionary<string, bool> OpenItem { get; set; } = [];
    public int HarmNum { get; set; }
    /// <summary>The pickaxes that the player has.</summary>
    [JsonIgnore] public int Pickaxes { get => HarmNum; set => HarmNum = value; }
    /// <summary>All pickaxes that the player has received in this round.</summary>
    public int TotalHarmNum { get; set; }
    /// <summary>The board on which the player last dug, from 0; -1 if the player hasn't dug in this round.</summary>
    public int ClickLevel { get; set; }
    /// <summary>The slots of the gems that have been found, as "board_slot".</summary>
    public Dictionary<string, bool> CollectGem { get; set; } = [];
    /// <summary>The current board, from 0.</summary>
    public int OpenLevel { get; set; }
    /// <summary>The index of the current board's gem layout.</summary>
    public int PosSolt { get; set; }
    /// <summary>Whether the player has opened the page in this round.</summary>
    public bool IsOpenView { get; set; }
    /// <summary>Whether the player has seen the tutorial.</summary>
    public bool IsShowGuild { get; set; }
    /// <summary>The number of tiles that have been dug up on the current board.</summary>
    public int LevelOpenNum { get; set; }
    /// <summary>Whether the end of the round has been reported to analytics.</summary>
    public bool IsCallEndEvent { get; set; }
}

/// <summary>The result of a dig: the slots of the gems that were found and, if they completed the board, its reward.</summary>
public sealed record DigResult(IReadOnlyList<int> GemSlots, IReadOnlyList<RewardFlight>? Reward);

/// <summary>
/// An event in which won levels bring pickaxes, each of which breaks one stone. A gem is found when no stone is left on top of it. The last
/// gem completes the board, and a larger one follows. <see cref="Dig"/> decides and pays all of this at once. The page only animates the
/// result, so nothing is lost if the game closes meanwhile.
/// </summary>
public sealed partial class HiddenTempleModel : LiveEvent<HiddenTempleModel, HiddenTempleData>, ILevelObserver
{
    public const int BoardCount = 5;

    /// <summary>The number of pickaxes that the tutorial needs.</summary>
    const int TutorialPickaxes = 2;

    /// <summary>The index of the gem layout on which the tutorial plays. See <see cref="TutorialTiles"/>.</summary>
    const int TutorialLayout = 1;

    /// <summary>The width and height of each board in tiles.</summary>
    public static readonly IReadOnlyList<int> ShowNum = [4, 5, 6, 7, 8];

    public override ScheduleNode Node => ScheduleNode.ps_hiddenTemple;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    /// <summary>The tiles to dig up in the tutorial. They cover a gem on the first board that a player ever sees.</summary>
    public static readonly IReadOnlyList<int> TutorialTiles = [4, 8];

    static HiddenTempltContoller Tables => HiddenTempltContoller.Instance;

    public int Pickaxes => Data.Pickaxes;

    /// <summary>Whether there is a board to dig on. False after the last one.</summary>
    public bool HasBoard => Data.OpenLevel is >= 0 and < BoardCount;

    /// <summary>The number of stones on the current board.</summary>
    int StonesLeft => HasBoard ? ShowNum[Data.OpenLevel] * ShowNum[Data.OpenLevel] - Data.LevelOpenNum : 0;

    // State

    /// <summary>Returns whether the player has a round that isn't finished yet.</summary>
    public override bool IsShownInHall() => base.IsShownInHall() && Data.IsUnClock;

    /// <summary>Returns whether the player has a pickaxe for each stone that is left on this board and on all later ones.</summary>
    public bool CanCompleteAllBoards() => HasBoard && Pickaxes >= StonesLeft + ShowNum.Skip(Data.OpenLevel + 1).Sum(static side => side * side);

    /// <summary>Returns whether the player has a pickaxe for each stone on this board.</summary>
    public bool IsCurCanOpen() => HasBoard && Pickaxes >= StonesLeft;

    /// <summary>Whether the tutorial is due. It needs two pickaxes and the first board with its tutorial tiles untouched.</summary>
    public bool IsTutorialDue =>
        Data is { IsShowGuild: false, OpenLevel: 0, PosSolt: TutorialLayout, Pickaxes: >= TutorialPickaxes } && !TutorialTiles.Any(IsDugUp);

    /// <summary>Returns whether to show the player the pickaxes that won levels bring, because they are still useful.</summary>
    public bool IsNeedFlyAni() => IsOpen && IsShownInHall() && HasBoard && !CanCompleteAllBoards();

    /// <summary>Returns the number of pickaxes for winning the current level. Harder levels bring more.</summary>
    public int GetPickaxesForWin() => ReachedLevel.Instance.DifficultyGrade switch { < 2 => 1, 2 => 3, _ => 5 };

    /// <summary>Returns the reason under which a board's reward is granted.</summary>
    /// <param name="boardIndex">The board, from 0.</param>
    public static ChangeReason GetAwardType(int boardIndex) => ChangeReason.HiddenAward1 + boardIndex;

    /// <summary>Returns whether a tile of the current board has been dug up.</summary>
    public bool IsDugUp(int tile) => Data.OpenItem.GetValueOrDefault(KeyOf(Data.OpenLevel, tile));

    /// <summary>Returns whether the gem of a slot has been found.</summary>
    /// <param name="boardIndex">The board, from 0.</param>
    public bool CheckGemCollect(int slot, int boardIndex) => Data.CollectGem.GetValueOrDefault(KeyOf(boardIndex, slot));

    /// <summary>Returns whether a board's reward has been granted.</summary>
    public bool CheckBoxIsOpen(int boardIndex) => NumberList.Contains(Data.AwardGet, boardIndex);

    /// <summary>All gems of the current board, found or not. The tables count boards from 1.</summary>
    public IReadOnlyList<BuriedGem> Gems => Tables.GemsOf(Data.OpenLevel + 1, Data.PosSolt);

    static string KeyOf(int boardIndex, int tileOrSlot) => string.Create(CultureInfo.InvariantCulture, $"{boardIndex}_{tileOrSlot}");

    // Rounds

    /// <summary>The number of pickaxes at the start of a round.</summary>
    int StartPickaxes => Data.IsShowGuild ? 1 : TutorialPickaxes;

    /// <summary>Starts a new round. Before the tutorial, it begins with a second pickaxe and the tutorial's gem layout.</summary>
    public void BeginRound()
    {
        this.MarkAsIntroduced();
        Data.OpenItem = [];
        Data.CollectGem = [];
        Data.IsUnClock = true;
        Data.IsOpenView = false;
        Data.IsCallEndEvent = false;
        Data.AwardGet = "";
        Data.OpenLevel = 0;
        Data.LevelOpenNum = 0;
        Data.ClickLevel = -1;
        Data.Pickaxes = StartPickaxes;
        Data.TotalHarmNum = StartPickaxes;
        ChooseGemLayout();
        SaveData();
    }

    /// <summary>Marks the page as opened in this round.</summary>
    public void SetViewOpenStatus()
    {
        if (Data.IsOpenView) return;
        Data.IsOpenView = true;
        SaveData();
    }

    public void MarkTutorialAsSeen()
    {
        Data.IsShowGuild = true;
        SaveData();
    }

    /// <summary>Reports the end of the round to analytics, once.</summary>
    /// <param name="boardNumber">The board that the player reached, from 1. A negative value stands for the current board.</param>
    public void CallEndEvent(int boardNumber)
    {
        if (Data.IsCallEndEvent) return;
        Data.IsCallEndEvent = true;
        SaveData();
        Statistics.HiddenOver(boardNumber < 0 ? Math.Min(Data.OpenLevel + 1, BoardCount) : boardNumber);
    }

    /// <summary>Ends the round for the player, who loses all unused pickaxes.</summary>
    public override void EndRound()
    {
        base.EndRound();
        CallEndEvent(boardNumber: -1);
    }

    /// <summary>Chooses a random gem layout for the current board.</summary>
    void ChooseGemLayout()
    {
        if (Tables.GetConfigByLevel(Data.OpenLevel + 1) is not { PosClass.Count: > 0 and var count }) return;
        Data.PosSolt = Data.IsShowGuild ? Host.Current.Random.Next(count) : TutorialLayout;
    }

    // Digging

    /// <summary>Breaks a stone of the current board. Returns null if the tile has no stone or the player has no pickaxe.</summary>
    public DigResult? Dig(int tile)
    {
        if (!HasBoard || Pickaxes < 1) return null;
        int tiles = ShowNum[Data.OpenLevel] * ShowNum[Data.OpenLevel];
        if (tile < 0 || tile >= tiles || IsDugUp(tile)) return null;
        Data.Pickaxes--;
        Data.OpenItem[KeyOf(Data.OpenLevel, tile)] = true;
        Data.ClickLevel = Data.OpenLevel;
        Data.LevelOpenNum++;
        return CollectUncoveredGems();
    }

    /// <summary>Collects the gems that are completely uncovered. The last gem of a board also brings its reward.</summary>
    internal DigResult CollectUncoveredGems()
    {
        int side = ShowNum[Data.OpenLevel];
        var buried = Gems.Where(gem => !CheckGemCollect(gem.Slot, Data.OpenLevel)).ToArray();
        int[] uncovered = [.. buried.Where(gem => gem.Tiles(side).All(IsDugUp)).Select(static gem => gem.Slot)];
        foreach (int slot in uncovered) Data.CollectGem[KeyOf(Data.OpenLevel, slot)] = true;
        // Also true if all gems had been found earlier. Older versions could then be closed without paying the reward, so it is paid now.
        bool hasFoundAll = Gems.Count > 0 && uncovered.Length == buried.Length;
        var reward = hasFoundAll ? CompleteBoard() : null;
        SaveData();
        return new(uncovered, reward);
    }

    /// <summary>
    /// Completes all boards that are left, if the player has a pickaxe for each of their stones. Returns the reward of each board.
    /// </summary>
    public IReadOnlyList<IReadOnlyList<RewardFlight>> CompleteAllBoards()
    {
        List<IReadOnlyList<RewardFlight>> rewards = [];
        if (!CanCompleteAllBoards()) return rewards;
        while (HasBoard) rewards.Add(CompleteBoard());
        SaveData();
        return rewards;
    }

    /// <summary>Grants the reward of the current board, once, and goes on to the next board.</summary>
    IReadOnlyList<RewardFlight> CompleteBoard()
    {
        int boardIndex = Data.OpenLevel;
        Statistics.HiddenProcess(boardIndex + 1);
        IReadOnlyList<RewardFlight> reward = [];
        if (!CheckBoxIsOpen(boardIndex))
        {
            reward = RewardFlight.Grant(Tables.GetHiddenAward(boardIndex + 1), GetAwardType(boardIndex));
            Data.AwardGet = NumberList.Append(Data.AwardGet, boardIndex);
        }
        Data.OpenLevel = boardIndex + 1;
        Data.LevelOpenNum = 0;
        ChooseGemLayout();
        if (HasBoard) return reward;
        Data.IsUnClock = false;
        CallEndEvent(BoardCount);
        return reward;
    }

    // Levels

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!IsOpen || !IsShownInHall()) return [];
        // Checked first, because these pickaxes may be the last useful ones.
        bool isShown = IsNeedFlyAni();
        int count = GetPickaxesForWin();
        AddPickaxes(count);
        if (!isShown) return [];
        AddFlight(PickaxePicture, count, HallPlace.Hidden);
        return [new(PickaxePicture, $"+{count}")];
    }

    /// <summary>Adds pickaxes, while the round is running.</summary>
    void AddPickaxes(int count)
    {
        if (!Data.IsUnClock || IsOver) return;
        Data.Pickaxes += count;
        Data.TotalHarmNum += count;
        SaveData();
    }

    [Obsolete("Use CanCompleteAllBoards")] public bool IsShowMax() => CanCompleteAllBoards();
    [Obsolete("Use GetPickaxesForWin")] public int GetAddHarmNum() => GetPickaxesForWin();
    [Obsolete("Use IsDugUp")] public bool CheckCellOpen(int tile) => IsDugUp(tile);
    [Obsolete("Use BeginRound")] public void RefreshData() => BeginRound();
    [Obsolete("Use MarkTutorialAsSeen")] public void SaveGuidData() => MarkTutorialAsSeen();
}

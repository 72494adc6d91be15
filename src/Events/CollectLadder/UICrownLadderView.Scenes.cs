/*
 * Sets up named scenes that show the crown ladder in a known state. Those of the ladder page go
 * through ShowLadder, which starts the game, collects crowns and pays reached steps, then lets the
 * scene adjust the state before the page opens. The hall scene instead adds progress while the
 * hall is already running.
 */
namespace Tumbletray.Game;

public partial class UICollectReward // alias UICrownLadderView
{
    [PictureScene("crowns")]
    static void Picture(Host host) => ShowLadder(host, static () => Ladder.OnOpenCollectHelpView());

    [PictureScene("crowns-frost")]
    static void Frost(Host host) => ShowLadder(host, static () =>
    {
        Schedule.Instance.GetOccurrence(ScheduleNode.ps_mainTop)!.GetInfos()["look"] = CrownLadderTheme.Frost.Suffix;
        Ladder.OnOpenCollectHelpView();
        // Collected after the payout, so a step that these crowns reach stays claimable on the
        // page.
        Ladder.CountCollected("crown", 9);
    });

    /// <summary>
    /// Doesn't mark the help as seen, so the page opens it by itself.
    /// </summary>
    [PictureScene("crowns-help")]
    static void Help(Host host) => ShowLadder(host, static () => { });

    [PictureScene("crowns-summary")]
    static void Summary(Host host) => ShowLadder(host, static () =>
    {
        EventScenes.OpenHallWithPartlyBuiltHome();
        Ladder.OnOpenCollectHelpView();
        // The page opens only after this callback returns, so its view must be fetched later.
        GameController.Instance.After(0.5f, static () => UIManager.Instance.GetView<UICrownLadderView>()!.OpenNextLevelPopUp());
    });

    /// <summary>The hall when new crowns and keys of the season pass reach the next step. The piggy bank is full.</summary>
    [PictureScene("hall-next-stage")]
    static void NextStage(Host host)
    {
        AllEventScenes.StartManyEvents(host, static () =>
        {
            AddPassKeys(9);
            PiggyBankModel.Instance.Data.CollectGold = PiggyBankModel.Instance.Data.MaxCollect;
            HallScenes.OpenQuietHall();
        });
        new Driver(host).RunSeconds(6);
        AddPassKeys(2);
        Ladder.CountCollected("crown", 4);
        Ladder.PayReachedSteps();

        static void AddPassKeys(int count) => UserModel.Instance.AddCurrency(count, ItemType.PassKey, ChangeReason.GM);
    }

    static void ShowLadder(Host host, Action prepare) => EventScenes.StartGame(host, ScheduleNode.ps_mainTop, () =>
    {
        // Must come first, because crowns don't count until the player takes part in a round.
        Ladder.UpdateRound();
        Ladder.CountCollected("crown", 17);
        foreach (var reward in Ladder.PayReachedSteps()) reward.ShowAllInCounter();
        prepare();
        OnShow();
    });
}

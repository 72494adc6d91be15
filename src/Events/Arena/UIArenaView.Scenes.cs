/*
 * Puts the arena page, and the views around a level, into fixed states for pictures. The scenes go
 * through BeginScene, which begins a round, starts a duel with the given scores if there are any,
 * and only then opens the view. OpenScene does this for the arena page and can also let the duel
 * run out first.
 */
namespace Tumbletray.Game;

public sealed partial class UIArenaView
{
    [PictureScene("arena")]
    static void Picture(Host host) => OpenScene(host, points: 34, opponentPoints: 27);

    [PictureScene("arena-start")]
    static void Start(Host host) => OpenScene(host);

    [PictureScene("arena-join")]
    static void Joining(Host host)
    {
        OpenScene(host);
        // Starting a duel costs coins. The search runs only if TryPay succeeds, so they must be
        // there before the tap.
        UserModel.Instance.AddCurrency(1000, ItemType.Coin, ChangeReason.GM);
        UIManager.Instance.GetView<UIArenaView>()!.OnStartTapped();
    }

    [PictureScene("arena-won")]
    static void Won(Host host) => OpenScene(host, points: 42, opponentPoints: 35, isOver: true);

    [PictureScene("arena-lost")]
    static void Lost(Host host) => OpenScene(host, points: 20, opponentPoints: 35, isOver: true);

    [PictureScene("arena-before-level")]
    static void BeforeLevel(Host host) => BeginScene(host, points: 34, opponentPoints: 27, UIBeforeLevel.OnShow);

    [PictureScene("arena-invites")]
    static void Invites(Host host) => BeginScene(host, points: null, opponentPoints: 0, UIBeforeLevel.OnShow);

    /// <summary>The notice at the start of a level that counts for the duel.</summary>
    [PictureScene("arena-level")]
    static void Level(Host host)
    {
        BeginScene(host, points: 25, opponentPoints: 17, RunningLevel.StartAttempt);
        var level = RunningLevel.Instance;
        // The notice appears some time after the attempt starts, so time runs on until its node
        // exists.
        new Driver(host).RunUntil(() => level.Node.Descendants<Node>().Any(static node => node.Name == "Notice"));
    }

    static void OpenScene(Host host, int? points = null, int opponentPoints = 0, bool isOver = false) => BeginScene(host, points, opponentPoints, () =>
    {
        // The duel then began a quarter of an hour ago.
        if (isOver) Arena.Data.StartTimeLeft += ArenaModel.TimeOneActivity;
        // Opened last, because Refresh reads from the model whether the duel is over and picks
        // buttons and texts by that.
        OnShow();
    });

    /// <param name="points">The player's points in the duel, or null if none is running.</param>
    internal static void BeginScene(Host host, int? points, int opponentPoints, Action open) => EventScenes.StartGame(host, ScheduleNode.ps_oneOnOne, () =>
    {
        Arena.BeginRound();
        // A score of 0 still starts a duel; only null leaves the player without one.
        if (points is { } own)
        {
            Arena.StartDuel();
            Arena.Data.SelfScore = own;
            Arena.Data.OtherScore = opponentPoints;
            Arena.Data.OtherName = "Momo";
            Arena.Data.OtherIcon = "4";
        }
        open();
    });
}

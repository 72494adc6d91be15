/*
 * Sets up rounds at stage 2 and opens a view on each. Every scene goes through PrepareRace, which
 * begins the round, adds stars and rivals if there are any, and only then runs the action that
 * opens the view. ShowRace passes an action that can end the stage first.
 */
namespace Tumbletray.Game;

public sealed partial class UIRaceCarView
{
    [PictureScene("race-car")]
    static void Picture(Host host) => ShowRace(host, stars: 7, rivalStars: [6, 5, 3, 1]);

    /// <summary>
    /// No racer has a star yet, so the page shows its tip about the first star.
    /// </summary>
    [PictureScene("car-begins")]
    static void Beginning(Host host) => ShowRace(host, stars: 0, rivalStars: [0, 0, 0, 0]);

    [PictureScene("car-won")]
    static void Won(Host host) => ShowRace(host, stars: 7, rivalStars: [6, 5, 3, 1], isOver: true);

    [PictureScene("car-lost")]
    static void Lost(Host host) => ShowRace(host, stars: 3, rivalStars: [6, 5, 3, 1], isOver: true);

    /// <summary>
    /// Without rivals the stage isn't started, so the page finds fewer than two racers and opens
    /// with its searching group.
    /// </summary>
    [PictureScene("car-search")]
    static void Searching(Host host) => PrepareRace(host, stars: 0, rivalStars: [], static () => OnShow());

    [PictureScene("car-before-level")]
    static void BeforeLevel(Host host) => PrepareRace(host, stars: 4, rivalStars: [6, 5, 3, 1], UIBeforeLevel.OnShow);

    [PictureScene("car-invites")]
    static void InvitationBeforeLevel(Host host) => PrepareRace(host, stars: 0, rivalStars: [], UIBeforeLevel.OnShow);

    static void ShowRace(Host host, int stars, int[] rivalStars, bool isOver = false) => PrepareRace(host, stars, rivalStars, () =>
    {
        if (isOver)
        {
            // The page soon closes by itself. The result then appears in front of the hall.
            EventScenes.OpenHallWithPartlyBuiltHome();
            Race.EndStage();
        }
        OnShow();
    });

    /// <summary>
    /// Takes at most four rivals: each gets its id from the same index in names, and a fifth would
    /// be out of range.
    /// </summary>
    static void PrepareRace(Host host, int stars, int[] rivalStars, Action show) =>
        EventScenes.StartGame(host, ScheduleNode.ps_3stageTime, () =>
        {
            string[] names = ["Momo", "Aiko", "Jonas", "Valentina"];
            Race.BeginRound();
            Race.Data.Stage = 2;
            if (rivalStars.Length > 0)
            {
                // The first start lets the player enter the stage, which resets the time and the stars. The second one adds the rivals.
                Race.StartWith([]);
                Race.Data.CurStageEndTime = GameTime.Seconds + 760;
                Race.Data.Stars = stars;
                Race.StartWith([.. rivalStars.Select((score, i) => new RoomPlayer
                {
                    UserId = names[i], Name = names[i], Icon = $"{i * 3 + 4}", Score = score,
                })]);
            }
            show();
        });
}

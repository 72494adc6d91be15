namespace Tumbletray.Game;

/// <summary>Pictures of the abyssal treasure in the middle of a round.</summary>
static class AbyssScenes
{
    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static DiveModel Dive => DiveModel.Instance;

    static readonly ScheduleNode[] nodes = [ScheduleNode.ps_4chests, ScheduleNode.ps_4chestsMain, ScheduleNode.ps_abyssalTreasure_giftPack];

    /// <summary>Starts the event for a player who has already finished some dives.</summary>
    internal static void Begin(Host host, Action next) => EventScenes.StartGame(host, nodes, () =>
    {
        TutorialModel.Instance.SkipAll();
        Activity.BeginRound();
        Dive.Data.SilverTickets = 3;
        Dive.Data.GoldTickets = 1;
        Dive.Data.PointScore = 264;
        Activity.Data.TotalScore = 412;
        Activity.Hub.Album.Add([2001, 2002, 2003, 2005, 2006, 2008, 2012]);
        var tasks = Activity.Hub.Tasks;
        tasks.AddProgress(EventTask.WinLevels, 17);
        tasks.AddProgress(EventTask.UseBoosters, 5);
        tasks.AddProgress(EventTask.StartDives, 3);
        tasks.AddProgress(EventTask.ClearObjects, 340);
        Activity.Hub.Leaderboard.SaveRows([.. Enumerable.Range(0, 1000).Select(static index => Rival(index))]);
        next();
    });

    static RankData Rival(int index)
    {
        // From 9,420 points for the first place, with smaller and smaller steps down
        int score = 9420 * 80 / (index + 80);
        var rival = SampleRivals.Create(index, score);
        return new()
        {
            UID = rival.UserId, Name = rival.Name, Icon = rival.Icon, Score = rival.Score, Frame = rival.Frame,
            TeamName = rival.TeamName, TeamID = "1", Logo = $"ui_gh_gicon_{index % 16 + 1}", League = index % 5 + 1,
        };
    }

    /// <summary>Starts a dive and plays it down to a level.</summary>
    internal static void DiveTo(Host host, int type, int level, Action next) => Begin(host, () =>
    {
        Dive.StartDive(type);
        while (Dive.Data.CurLevel < level)
        {
            int box = Enumerable.Range(0, DiveModel.BoxCount).First(Dive.CanOpen);
            if (!Dive.Data.IsFirst) Dive.SecordOpenBox(box);
            else if (!Dive.TryOpenBox(box)) PayOctopus();
        }
        next();
    });

    /// <summary>Opens a box again and again until the octopus is in it. The dive stays on its level.</summary>
    internal static void MeetOctopus(int box)
    {
        while (Dive.TryOpenBox(box))
        {
            Dive.Data.CurLevel--;
            Dive.Data.PropsLevel.RemoveAt(Dive.Data.PropsLevel.Count - 1);
        }
    }

    static void PayOctopus()
    {
        UserModel.Instance.AddCurrency(Dive.Price, ItemType.Coin, ChangeReason.GM);
        Dive.PayOctopus();
    }

    [PictureScene("abyss")]
    static void Deep(Host host) => DiveTo(host, DiveModel.Gold, level: 7, static () => UIDiveView.OnShow());

    [PictureScene("abyss-shallow")]
    static void Shallow(Host host) => DiveTo(host, DiveModel.Silver, level: 1, static () => UIDiveView.OnShow());

    [PictureScene("abyss-won")]
    static void Won(Host host) => OpenBox(host, DiveModel.Silver, level: 5, isSafe: true);

    [PictureScene("abyss-caught")]
    static void Caught(Host host) => OpenBox(host, DiveModel.Gold, level: 11, isSafe: false);

    [PictureScene("abyss-second")]
    static void SecondBoxAfterOctopus(Host host) => DiveTo(host, DiveModel.Silver, level: 4, static () =>
    {
        MeetOctopus(box: 3);
        PayOctopus();
        UIDiveView.OnShow();
    });

    [PictureScene("abyss-tasks")]
    static void Tasks(Host host) => Begin(host, static () => UIContestTasks<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-album")]
    static void Album(Host host) => Begin(host, static () => UIContestAlbum<AbyssalActivityModel>.OnShow(set: 1));

    [PictureScene("abyss-exchange")]
    static void Exchange(Host host) => Begin(host, static () => UIContestExchange<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-packs")]
    static void Packs(Host host) => Begin(host, static () => UIContestPacks<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-ranks")]
    static void Ranks(Host host) => Begin(host, static () => UIContestLeaderboard<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-hall")]
    static void Hall(Host host) => Begin(host, HallScenes.OpenQuietHall);

    /// <summary>
    /// Plays the opening of a box on this level. If the box is safe, its reward has already been collected, so the dive is one level further.
    /// </summary>
    static void OpenBox(Host host, int type, int level, bool isSafe) => DiveTo(host, type, isSafe ? level + 1 : level, () =>
    {
        if (!isSafe) MeetOctopus(box: 0);
        UIDiveView.OnShow();
        var view = UIManager.Instance.GetView<UIDiveView>()!;
        int box = isSafe ? Dive.Data.PropsCurinfos.First(static box => box.Value is not null).Key : 0;
        view.PlayOpening(view.Boxes[box], level, isSafe);
    });
}

namespace Tumbletray.Game;

/// <summary>Pictures of the abyssal treasure in the middle of a round.</summary>
static class AbyssScenes
{
    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static AbyssaTreasureModel Run => AbyssaTreasureModel.Instance;

    static readonly KXCOPSNode[] nodes = [KXCOPSNode.ps_4chests, KXCOPSNode.ps_4chestsMain, KXCOPSNode.ps_abyssalTreasure_giftPack];

    /// <summary>Starts the event for a player who has already finished some dives.</summary>
    internal static void Begin(Host host, Action then) => EventScenes.Begin(host, nodes, () =>
    {
        GuideModel.Instance.SkipGuide();
        Activity.BeginRound();
        (Run.Data.NorTickets, Run.Data.HighTickets, Run.Data.PointScore, Activity.Data.TotalScore) = (3, 1, 264, 412);
        Activity.Harbour.Album.Add([2001, 2002, 2003, 2005, 2006, 2008, 2012]);
        var tasks = Activity.Harbour.Tasks;
        tasks.Count(VaultType.CrossLevel, 17);
        tasks.Count(VaultType.PropUsed, 5);
        tasks.Count(VaultType.AbyssalAct, 3);
        tasks.Count(VaultType.ClearGoods, 340);
        Activity.Harbour.Board.Show([.. Enumerable.Range(0, 1000).Select(static place => Rival(place))]);
        then();
    });

    static RankData Rival(int place)
    {
        var rival = EventScenes.Rival(place, 9420 * 80 / (place + 80));
        return new()
        {
            UID = rival.UserId, Name = rival.UseName, Icon = rival.Icon, Score = rival.AcititySorce, HeadFrame = rival.HeadFram,
            TeamName = rival.TeamName, TeamID = "1", Logo = $"ui_gh_gicon_{place % 16 + 1}", LogoFrameLv = place % 5 + 1,
        };
    }

    /// <summary>Starts a dive and plays it down to a level.</summary>
    internal static void Dive(Host host, int type, int level, Action then) => Begin(host, () =>
    {
        Run.OnStartAcitity(type);
        for (int tries = 0; Run.Data.CurLevel < level && tries < 200; tries++)
        {
            int box = Enumerable.Range(0, AbyssaTreasureModel.Boxes).First(Run.CanOpen);
            if (!Run.Data.IsFirst) Run.SecordOpenBox(box);
            else if (!Run.TryOpenBox(box)) Free();
        }
        then();
    });

    /// <summary>Opens this box again and again until the octopus is in it.</summary>
    internal static void Meet(int box)
    {
        while (Run.TryOpenBox(box))
        {
            Run.Data.CurLevel--;
            Run.Data.PropsLevel.RemoveAt(Run.Data.PropsLevel.Count - 1);
        }
    }

    static void Free()
    {
        UserModel.Instance.OnAddCurrency(Run.Price, RewardType.RewardType_Coin, ResChangeType.GM);
        Run.OnResurgence();
    }

    [PictureScene("abyss")]
    static void Deep(Host host) => Dive(host, AbyssaTreasureModel.Gold, 7, static () => UIAbyssalTreasureView.OnShow());

    [PictureScene("abyss-shallow")]
    static void Shallow(Host host) => Dive(host, AbyssaTreasureModel.Silver, 1, static () => UIAbyssalTreasureView.OnShow());

    [PictureScene("abyss-won")]
    static void Won(Host host) => Touch(host, AbyssaTreasureModel.Silver, 5, isSafe: true);

    [PictureScene("abyss-caught")]
    static void Caught(Host host) => Touch(host, AbyssaTreasureModel.Gold, 11, isSafe: false);

    [PictureScene("abyss-second")]
    static void Second(Host host) => Dive(host, AbyssaTreasureModel.Silver, 4, static () =>
    {
        Meet(3);
        Free();
        UIAbyssalTreasureView.OnShow();
    });

    [PictureScene("abyss-tasks")]
    static void Tasks(Host host) => Begin(host, static () => UIContestTasks<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-album")]
    static void Album(Host host) => Begin(host, static () => UIContestAlbum<AbyssalActivityModel>.OnShow(1));

    [PictureScene("abyss-exchange")]
    static void Exchange(Host host) => Begin(host, static () => UIContestExchange<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-packs")]
    static void Packs(Host host) => Begin(host, static () => UIContestPacks<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-ranks")]
    static void Ranks(Host host) => Begin(host, static () => UIContestBoard<AbyssalActivityModel>.OnShow());

    [PictureScene("abyss-hall")]
    static void Hall(Host host) => Begin(host, HallScenes.Quiet);

    static void Touch(Host host, int type, int level, bool isSafe) => Dive(host, type, isSafe ? level + 1 : level, () =>
    {
        if (!isSafe) Meet(0);
        UIAbyssalTreasureView.OnShow();
        var view = UIManager.Instance.GetUIPanle<UIAbyssalTreasureView>()!;
        int box = isSafe ? Run.Data.PropsCurinfos.First(static box => box.Value is not null).Key : 0;
        view.Tell(view.Boxes[box], level, isSafe);
    });
}

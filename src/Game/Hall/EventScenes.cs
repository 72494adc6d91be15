using System.Globalization;

namespace Tumbletray.Game;

/// <summary>For picture scenes: a game in which one event or some have begun yesterday and last two more days, and nothing else happens.</summary>
static class EventScenes
{
    static readonly string[] names =
    [
        "Momo", "Valentina", "Jonas", "Aiko", "Captain Bean", "Noor", "Felix", "Ingrid", "Tomás", "Lily",
        "Grandpa Joe", "Yuki", "Amara", "Otis", "Sofia", "Ravi", "Hanna", "Pip", "Leon", "Zoé",
    ];

    static readonly string[] teams = ["Moonlight Club", "The Teapots", "Cosy Corner", "Night Owls", "Biscuit Fans"];

    public static void Begin(Host host, KXCOPSNode node, Action then) => Begin(host, [node], then);

    /// <summary>The same with the hall behind it, as the player sees pop-ups.</summary>
    public static void BeginAtHome(Host host, KXCOPSNode node, Action then) => Begin(host, node, () =>
    {
        StandAtHome();
        then();
    });

    /// <summary>For what opens when a page has closed.</summary>
    public static void StandAtHome()
    {
        HomeModel.Instance.Data.CurHomeProcess = 10;
        UIHallView.OnShow();
    }

    /// <summary>The hall, in which whatever pops up is closed again.</summary>
    public static void ShowHall()
    {
        UIHallView.OnShow();
        GameController.Instance.After(1, static () =>
        {
            HallHome.Instance!.ClearAsyncQueue();
            UIManager.Instance.CloseAll(UILayer.Dialog);
        });
    }

    /// <summary>The hall, and before it what the player sees before a level.</summary>
    public static void PrepareLevel()
    {
        StandAtHome();
        UILevelEnterPro.OnShow();
    }

    public static void Begin(Host host, KXCOPSNode[] nodes, Action then)
    {
        GameStart.Skip(host);
        GuideModel.Instance.SkipGuide();
        List<ScheduleConfigDB> entries = [.. KXOPSMgr.Instance.Entries.Where(entry => entry.Node == "" || nodes.Any(node => entry.Node == node.ToString()))];
        foreach (var entry in entries.Where(static entry => entry.Node != ""))
        {
            (entry.Every, entry.Lasts, entry.Level) = ("14d", "3d", 0);
            entry.From = VanteoSdkManager.Instance.GetNowDateTime().AddDays(-1).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        }
        KXOPSMgr.Instance.Use(entries);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        UserModel.Instance.SetLevel(40, then);
    }

    /// <summary>The player is in the middle of all that has begun.</summary>
    public static void TakePart()
    {
        foreach (var one in Features.Who<IHallEvent>().Where(static one => VanteoSdkManager.Instance.IsExsitGet(one.Node)))
        {
            one.Meet();
            one.Pretend();
        }
    }

    public static string NameOf(int number) => names[number * 7 % names.Length];

    /// <summary>Somebody to race against; neighbours look different.</summary>
    public static AcictyInfo Rival(int number, int score) => new()
    {
        UserId = $"rival{number}", UseName = NameOf(number), Icon = $"{number * 5 % 11 + 2}", HeadFram = number % 7 == 2 ? 1 : 0,
        AcititySorce = score, SendTime = number + 1,
        TeamName = number % 4 == 3 ? "" : teams[number * 3 % teams.Length],
    };

    /// <summary>Lets days pass until the schedule brings something.</summary>
    public static void Await(int atMost, Func<bool> isThere)
    {
        for (int day = 0; day < atMost && !isThere(); day++)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            VanteoSdkManager.Instance.BackHomeAndInitData();
        }
    }
}

namespace Tumbletray.Game;

/// <summary>Picture scenes of the hall, full of buttons or with one of its tutorials.</summary>
static class HallScenes
{
    /// <summary>The number of steps that are built in a home which is neither empty nor complete.</summary>
    internal const int BuiltSteps = 10;

    /// <summary>A level at which nothing opens in the hall by itself.</summary>
    const int QuietLevel = Consts.FirstStarLevel - 1;

    [PictureScene("hall-events")]
    static void ManyEvents(Host host) => Show(host, left: 8, right: 7);

    [PictureScene("hall-one-event")]
    static void OneEvent(Host host) => Show(host, left: 0, right: 1);

    [PictureScene("hall-too-many")]
    static void TooMany(Host host) => Show(host, left: 6, right: 13);

    [PictureScene("hall-lesson")]
    static void LevelTutorial(Host host) => ShowTutorial(host, level: 4);

    [PictureScene("hall-chest-lesson")]
    static void ChestTutorial(Host host) => ShowTutorial(host, level: 13);

    [PictureScene("hall-home-lesson")]
    static void HomeTutorial(Host host)
    {
        StartWithoutEvents(host);
        UserModel.Instance.AddCurrency(1, ItemType.Star, ChangeReason.GM);
        UserModel.Instance.SetLevel(13, () => UIHallView.OnShow());
    }

    [PictureScene("hall-name-lesson")]
    static void NameTutorial(Host host) => ShowTutorial(host, level: 26);

    static void ShowTutorial(Host host, int level)
    {
        StartWithoutEvents(host);
        UserModel.Instance.SetLevel(level, () => UIHallView.OnShow());
    }

    /// <summary>Starts a game without any events or offers.</summary>
    internal static void StartWithoutEvents(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        ScheduleTable.Instance.SetEntries([]);
    }

    /// <summary>Opens the hall without any pop-ups.</summary>
    internal static void OpenQuietHall()
    {
        TutorialModel.Instance.SkipAll();
        UserModel.Instance.SetLevel(QuietLevel, () => UIHallView.OnShow());
    }

    /// <summary>Opens the hall as it usually looks behind a pop-up.</summary>
    internal static void StartInHall(Host host)
    {
        StartWithoutEvents(host);
        HomeModel.Instance.Data.BuiltSteps = BuiltSteps;
        OpenQuietHall();
    }

    /// <summary>Opens the hall behind the scene's pop-up, unless the scene has already opened a page behind it.</summary>
    internal static void OpenHallBehindPopUp(Host host)
    {
        UIPanel[] open = [.. host.Screen.Descendants<UIPanel>().Where(static view => view.IsOpen)];
        bool hasPopUp = open.Any(static view => view.UILayer == UILayer.Dialog);
        bool hasPage = open.Any(static view => view is UIPage || view.UILayer is not (UILayer.Dialog or UILayer.Effect or UILayer.Tips));
        if (!hasPopUp || hasPage) return;
        TutorialModel.Instance.SkipAll();
        if (HomeModel.Instance.Data.BuiltSteps == 0) HomeModel.Instance.Data.BuiltSteps = BuiltSteps;
        // A new player would start with the first level instead of the hall.
        if (UserModel.Instance.CurLevel == 1) UserModel.Instance.SetLevel(QuietLevel);
        UIHallView.OnShow();
    }

    /// <summary>Shows the hall with this many buttons at its edges.</summary>
    static void Show(Host host, int left, int right)
    {
        StartWithoutEvents(host);
        SampleFeature[] samples = [.. SampleButtons.Create(left, right).Select(static button => new SampleFeature(button))];
        GameController.Instance.Models = [.. GameController.Instance.Models, .. samples.Select(static sample => new Func<IModel>(() => sample))];
        HomeModel.Instance.Data.BuiltSteps = BuiltSteps;
        OpenQuietHall();
    }

    /// <summary>Sample buttons of all kinds.</summary>
    static class SampleButtons
    {
        static readonly string[] offers = ["calendar", "piggybank", "luckywheel", "gift", "video", "charm_spring", "noads", "alarmfriend"];
        static readonly string[] events =
        [
            "king", "stonemonkey", "airbasket_red", "treasuremap", "seed_3", "cup_gold", "penguin",
            "shield", "vaultdoor", "gloves", "salamander", "octopus", "puppy",
        ];

        public static HallButtonInfo[] Create(int left, int right) =>
        [
            .. Enumerable.Range(0, left).Select(static i => Button(HallSide.Left, i, offers[i % offers.Length])),
            .. Enumerable.Range(0, right).Select(static i => Button(HallSide.Right, i, events[i % events.Length])),
        ];

        static HallButtonInfo Button(HallSide side, int position, string picture) => new(side, position * 10, picture, () => UIToast.OnShow(picture))
        {
            IsShown = static () => true,
            SecondsLeft = () => position switch { 0 => 93_000, 1 => 7_400, 2 => 754, 4 => 0, _ => 200_000 * position },
            CallToAction = position == 3 ? static () => I18N.GetText(TextId.Start) : null,
            Progress = position % 3 == 0 ? () => (position + 2, 10) : null,
            Badge = position == 5 ? static () => "#3" : null,
            PendingCount = position % 4 == 1 ? () => position : null,
            IsGlowing = position == 1 ? static () => true : null,
        };
    }

    sealed class SampleFeature(HallButtonInfo button) : IModel, IHallButton
    {
        public HallButtonInfo HallButton => button;

        public void Init() { }
    }
}

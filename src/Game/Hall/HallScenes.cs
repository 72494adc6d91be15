namespace Tumbletray.Game;

/// <summary>Picture scenes of the hall, full of buttons or with one of its tutorials.</summary>
static class HallScenes
{
    [PictureScene("hall-events")]
    static void Full(Host host) => Show(host, 8, 7);

    [PictureScene("hall-one-event")]
    static void One(Host host) => Show(host, 0, 1);

    [PictureScene("hall-too-many")]
    static void TooMany(Host host) => Show(host, 6, 13);

    [PictureScene("hall-lesson")]
    static void Lesson(Host host) => Teach(host, 4);

    [PictureScene("hall-chest-lesson")]
    static void ChestLesson(Host host) => Teach(host, 13);

    [PictureScene("hall-home-lesson")]
    static void HomeLesson(Host host)
    {
        Begin(host);
        UserModel.Instance.OnAddCurrency(1, RewardType.RewardType_Star, ResChangeType.GM);
        UserModel.Instance.SetLevel(13, () => UIHallView.OnShow());
    }

    [PictureScene("hall-name-lesson")]
    static void NameLesson(Host host) => Teach(host, 26);

    static void Teach(Host host, int level)
    {
        Begin(host);
        UserModel.Instance.SetLevel(level, () => UIHallView.OnShow());
    }

    /// <summary>Starts a game without any events or offers.</summary>
    internal static void Begin(Host host)
    {
        GameStart.Skip(host);
        KXOPSMgr.Instance.Use([]);
    }

    /// <summary>Opens the hall without any pop-ups.</summary>
    internal static void Quiet()
    {
        GuideModel.Instance.SkipGuide();
        UserModel.Instance.SetLevel(Consts.ContinueLevel - 1, () => UIHallView.OnShow());
    }

    /// <summary>Opens the hall as it usually looks behind a pop-up.</summary>
    internal static void Stand(Host host)
    {
        Begin(host);
        HomeModel.Instance.Data.CurHomeProcess = 10;
        Quiet();
    }

    /// <summary>Opens the hall behind a pop-up, if the scene has shown that without a background.</summary>
    internal static void StandBehind(Host host)
    {
        UIPanel[] open = [.. host.Screen.GetBelow<UIPanel>().Where(static view => view.IsAcitive())];
        bool hasPopUp = open.Any(static view => view.UILayer == UILayer.Dialog);
        bool hasPlace = open.Any(static view => view is UIPage || view.UILayer is not (UILayer.Dialog or UILayer.Effect or UILayer.Tips));
        if (!hasPopUp || hasPlace) return;
        GuideModel.Instance.SkipGuide();
        if (HomeModel.Instance.Data.CurHomeProcess == 0) HomeModel.Instance.Data.CurHomeProcess = 10;
        if (UserModel.Instance.CurLevel == 1) UserModel.Instance.SetLevel(Consts.ContinueLevel - 1);
        UIHallView.OnShow();
    }

    static void Show(Host host, int left, int right)
    {
        Begin(host);
        var fair = new Fair(left, right);
        GameController.Instance.Models = [.. GameController.Instance.Models, .. fair.Stalls.Select(stall => (Func<IModel>)(() => stall))];
        HomeModel.Instance.Data.CurHomeProcess = 10;
        Quiet();
    }

    /// <summary>Sample buttons of all kinds.</summary>
    sealed class Fair
    {
        static readonly string[] offers = ["calendar", "piggybank", "luckywheel", "gift", "video", "charm_spring", "noads", "alarmfriend"];
        static readonly string[] events =
        [
            "king", "stonemonkey", "airbasket_red", "treasuremap", "seed_3", "cup_gold", "penguin",
            "shield", "vaultdoor", "gloves", "salamander", "octopus", "puppy",
        ];

        public Fair(int left, int right) => Stalls =
        [
            .. Enumerable.Range(0, left).Select(static i => new Stall(Button(HallSide.Left, i, offers[i % offers.Length]))),
            .. Enumerable.Range(0, right).Select(static i => new Stall(Button(HallSide.Right, i, events[i % events.Length]))),
        ];

        public List<Stall> Stalls { get; }

        static HallButton Button(HallSide side, int place, string thing) => new(side, place * 10, thing, () => UITipView.OnShow(thing))
        {
            IsShown = static () => true,
            SecondsLeft = () => place switch { 0 => 93_000, 1 => 7_400, 2 => 754, 4 => 0, _ => 200_000 * place },
            Call = place == 3 ? static () => I18N.GetText("ID32") : null,
            Progress = place % 3 == 0 ? () => (place + 2, 10) : null,
            Badge = place == 5 ? static () => "#3" : null,
            Waiting = place % 4 == 1 ? () => place : null,
            IsReady = place == 1 ? static () => true : null,
        };
    }

    sealed class Stall(HallButton button) : IModel, IHallButton
    {
        public HallButton HallButton => button;

        public void Init() { }
    }
}

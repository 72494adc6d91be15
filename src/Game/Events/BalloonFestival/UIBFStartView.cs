/*
 * Two pop-ups frame the balloon race: one invites the player and shows the stages, the other
 * reports a loss. Both hold the caller's continuation in _call and pass it along, so that what
 * follows waits until the player is through with the race. The start view hands it to
 * UIBalloonFestivalView when the race begins, or runs it in OnExit when the player just closes.
 * The fail view leads back to the start view with the same continuation while the event is still
 * open. Each place that uses _call empties it first, which keeps it from running twice.
 */
namespace Tumbletray.Game;

/// <summary>Invites to a race: three stages, each higher and worth more.</summary>
public sealed class UIBFStartView : UIEffectPanel
{
    readonly RectNode stages;
    readonly TextButton start;
    readonly RectNode gift;
    /// <summary>
    /// The continuation still owed to the caller; null once it has been handed on or run, or if
    /// none was given.
    /// </summary>
    Action? _call;

    static BalloonFestivalModel Race => BalloonFestivalModel.Instance;

    protected override bool EntersAgain => true;

    /// <param name="call">When the player has left the race's views.</param>
    public static void OnShow(Action? call = null) => UIManager.Instance.Show<UIBFStartView>(view => view._call = call);

    public UIBFStartView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID1085", OnCloseClick)
        {
            Stage = new("clouds", 980, isFree: true), Size = new(980, 1480),
            Content =
            [
                stages = new RectNode("stages") { Anchor = Anchor.Top, Offset = new(0, -450) },
                new TimeFinshedAni(static () => Race.SecondsLeft) { Anchor = Anchor.Bottom, Offset = new(0, 294) },
                start = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID32", OnStartClick) { Anchor = Anchor.Bottom, Size = new(560, 190), Offset = new(0, 124) },
                gift = new UIAwardLay(new(1008, BalloonFestivalModel.StartGift), 150) { Anchor = Anchor.BottomRight, Offset = new(-70, 134) },
            ],
        },
    ];

    /// <summary>
    /// Stage items read the model only in their constructor, so they are all built anew here;
    /// changing LevelStage alone would leave the old picture standing.
    /// </summary>
    protected override void Refresh()
    {
        gift.Active = !Race.Data.IsDaiyReward;
        start.Interactable = Race.SecondsLeft > 0;
        stages.Children = [.. BalloonFestivalController.Instance.GetBalloonFestivalConfigDBs().Select(static (row, i) => new UIBFStartItem(row, i))];
    }

    /// <summary>
    /// The continuation changes hands here: taken out of the field before Close, it is no longer
    /// there for OnExit to run while the race is only beginning. It then travels into
    /// UIBalloonFestivalView through the lambda, or runs at once if OnClickStart returns false.
    /// </summary>
    void OnStartClick()
    {
        var call = _call;
        _call = null;
        Close();
        if (!Race.OnClickStart(() => UIBalloonFestivalView.OnShow(call))) call?.Invoke();
    }

    /// <summary>However it is closed, what comes next comes.</summary>
    protected override void OnExit()
    {
        var call = _call;
        _call = null;
        call?.Invoke();
    }

    /// <summary>A stage as a balloon, the later the higher.</summary>
    sealed class UIBFStartItem : RectNode
    {
        /// <summary>
        /// The index i sets place and picture, the row's ID sets the state. With LevelStage 2, ID 1
        /// is done and bears a tick, ID 2 glows and is larger without a badge, and ID 3 is paler
        /// with a lock.
        /// </summary>
        public UIBFStartItem(BalloonFestivalConfigDB row, int i)
        {
            int now = Race.Data.LevelStage;
            bool isNow = row.ID == now, isDone = row.ID < now;
            // The second stage is the centre: indices 0, 1 and 2 land at (-288, -130), (0, 0) and
            // (288, 130). A fourth row would go on up to the right and, by i % 3, wear the first
            // basket again.
            Offset = new((i - 1) * 288, (i - 1) * 130);
            Children =
            [
                new Image(Bits.Glow) { Size = new(560), Tint = new(1, 0.95f, 0.6f), Active = isNow }.Repeat(Reactions.Beat),
                new Image { Sprite = Things.LargePortrait(((string[])["airbasket_blue", "airbasket_purple", "airbasket_red"])[i % 3]), Size = new(isNow ? 330 : 260), Offset = new(0, 70), Alpha = row.ID > now ? 0.75f : 1 },
                new Image(isNow ? Skins.OwnRow : Skins.Row)
                {
                    Offset = new(0, -176), Size = new(270, 200),
                    Children =
                    [
                        new Stack
                        {
                            Offset = new(0, 44), Gap = 4,
                            Children = [new Image { Sprite = Things.Portrait("coin"), Size = new(76) }, new Label($"{row.PropNum.FirstOrDefault()}", Lettering.OnScene with { Size = 52 })],
                        },
                        new TextI18N("ID840", Lettering.Reading with { Size = 42 }, row.PassLv) { Offset = new(0, -36), Size = new(240, 60), Wrap = false },
                    ],
                },
                new Image { Sprite = Things.Portrait(isDone ? "tick" : "lock"), Size = new(110), Offset = new(90, 120), Active = !isNow },
            ];
        }
    }

    [PictureScene("balloon-start")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_balloonFestival, static () =>
    {
        Race.StartAcivity();
        // The middle stage, so that the picture has a done, a present and a locked balloon at
        // once. It is set before OnShow because the items read it as they are built.
        Race.Data.LevelStage = 2;
        OnShow();
    });
}

/// <summary>Somebody was quicker. It says so kindly and leads back to the start.</summary>
public sealed class UIBFFailView : UIEffectPanel
{
    Action? _call;

    protected override bool EntersAgain => true;

    public static void OnShow(Action? call) => UIManager.Instance.Show<UIBFFailView>(view => view._call = call);

    public UIBFFailView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID1085", OnCloseClick)
        {
            Stage = new("race", 560, isFree: true), Size = new(900, 1140),
            Content =
            [
                new Image { Sprite = Things.LargePortrait("airbasket_red"), Anchor = Anchor.Top, Size = new(500), Offset = new(0, -230) }
                    .Repeat(static balloon => new Sequence().Append(balloon.TurnTo(7, 1.2f, Ease.InOutSine).From(-7).Loop(2, back: true))),
                new TextI18N("ID32620", Lettering.Reading with { Size = 52 }) { Anchor = Anchor.Bottom, Size = new(760, 200), Offset = new(0, 330) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 120) },
            ],
        },
    ];

    protected override void Refresh() => SoundManager.Instance.PlaySound("3stage_fail1.mp3");

    /// <summary>
    /// Both the button and the closing of the pop-up use OnCloseClick, so the choice of what
    /// follows sits here. The start view takes over the continuation if the icon is shown and time
    /// is left; otherwise it runs directly, and the caller isn't left waiting.
    /// </summary>
    protected override void OnExit()
    {
        var call = _call;
        _call = null;
        if (BalloonFestivalModel.Instance.IsShowIcon() && BalloonFestivalModel.Instance.SecondsLeft > 0) UIBFStartView.OnShow(call);
        else call?.Invoke();
    }

    [PictureScene("balloon-fail")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        OnShow(null);
    }
}

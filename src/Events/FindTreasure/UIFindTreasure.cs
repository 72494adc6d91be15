/*
 * Lets the player join the treasure search and later shows the ranking and settles the round. Both
 * pop-ups read the event's state from FindTreasureModel and hand their taps to it. The hall button
 * opens UIFindTreasureStart until the player has joined, then UIFindTreasure until the round is
 * settled. Joining happens in OnStartTapped, which leads on to a level; settling happens when the
 * ranking is closed after the event's end.
 */
namespace Tumbletray.Game;

/// <summary>Explains the treasure search and lets the player join.</summary>
public sealed partial class UIFindTreasureStart : UIPopUp
{
    internal const string MagnifierHunt = "ID32630";

    /// <summary>The text ID of the event's rules, in one sentence.</summary>
    internal const string FindTheMostMagnifiers = "ID32631";

    readonly TextButton start;
    readonly TextI18N explanation;

    static FindTreasureModel Search => FindTreasureModel.Instance;

    /// <summary>The remaining seconds for joining or, if the player has joined, for collecting.</summary>
    static long SecondsLeft => Search.HasJoined ? Search.OwnSecondsLeft : Search.SecondsLeft;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIFindTreasureStart>(onClosed: onClosed);

    public UIFindTreasureStart()
    {
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(MagnifierHunt, OnCloseClick)
            {
                Size = new(920, 1256),
                Scene = new("beach", groundDistance: 490) { Figures = [PopUpScene.Figure("chest_gold", 410, -70), PopUpScene.Figure("magnifier", 300, 170)] },
                Content =
                [
                    explanation = new TextI18N("", TextStyles.OnPanel with { Size = 46 }) { Anchor = Anchor.Bottom, Offset = new(0, 444), Size = new(780, 210) },
                    new CountdownClock(static () => SecondsLeft) { Anchor = Anchor.Bottom, Offset = new(0, 266) },
                    start = new TextButton(TextId.Start, OnStartTapped)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 170),
                    },
                ],
            },
        ];
        // The time can run out while the pop-up is open, so its text and button are renewed each
        // second.
        this.EachSecond(Refresh);
    }

    protected override void Refresh()
    {
        // True once the player's half hour is over but the event isn't. SecondsLeft is below 1
        // then, so the button reads Continue but can't be tapped. When the event has ended too, it
        // can be tapped again and just closes the pop-up.
        bool isWaitingForResult = Search.IsWaitOver();
        start.Interactable = !isWaitingForResult;
        bool isOver = SecondsLeft < 1;
        explanation.SetText(isOver ? TextId.EventIsOver : FindTheMostMagnifiers);
        start.Text.SetText(isOver ? TextId.Continue : TextId.Start);
    }

    void OnStartTapped()
    {
        // Changes nothing if the player has joined already or the event is over, so a second tap
        // doesn't restart the half hour. Joining with 600 seconds of the event left gives an
        // OwnSecondsLeft of 600, not 1800.
        Search.ChangeStartStatus();
        bool isCollecting = Search.OwnSecondsLeft > 0;
        Close();
        if (isCollecting) UIBeforeLevel.OnShow();
    }
}

/// <summary>The ranking of the treasure search, with the five best players.</summary>
public sealed partial class UIFindTreasure : UIPopUp
{
    const int MaxRows = 5;

    readonly RectNode rows, chest, help;
    readonly TextButton bottomButton;

    static FindTreasureModel Search => FindTreasureModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIFindTreasure>(onClosed: onClosed);

    public UIFindTreasure()
    {
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(UIFindTreasureStart.MagnifierHunt, OnCloseClick)
            {
                Scene = new("beach", groundDistance: 360),
                Content =
                [
                    chest = new GameButton(Things.LargeSpriteOf("chest_gold"), ShowPrize)
                    {
                        Anchor = Anchor.Top, Offset = new(0, -124), Size = new(320),
                    },
                    new CountdownClock(static () => Search.CountdownSeconds)
                    {
                        Anchor = Anchor.TopLeft, Offset = new(140, -10), Scale = new(0.9f),
                    },
                    help = new HelpButton(ShowHelp) { Anchor = Anchor.TopLeft, Offset = new(90, -130) },
                    rows = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -398), Vertical = true, Gap = 14 },
                    bottomButton = new TextButton(TextId.Continue, OnCloseClick)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 86), Size = new(560, 170),
                    },
                ],
            },
        ];
        // Renews the label alone; the rows change in Refresh. The label offers the prize once the
        // event is over, if the player is first and hasn't received it.
        this.EachSecond(() => bottomButton.Text.SetText(Search.GetSelfCanGetAward() ? TextId.ClaimShort : TextId.Continue));
    }

    void ShowHelp() => RewardTooltip.OnShow(help, [], I18N.GetText(UIFindTreasureStart.FindTheMostMagnifiers));

    /// <summary>Shows the prize for the best player.</summary>
    void ShowPrize() => RewardTooltip.OnShow(chest, FindTreasureController.Instance.GetRewardById(0)?.PropsClass ?? []);

    protected override void Refresh()
    {
        rows.Children = [.. Search.Ranking.Take(MaxRows).Select(static (player, i) =>
        {
            var row = new PlayerRow("magnifier") { Size = new(880, PlayerRow.RowHeight) };
            // Places count from 1, the index from 0. A player who isn't in the ranking has the
            // place int.MaxValue, which matches no row.
            bool isOwn = i + 1 == Search.GetSelfRank();
            var rankData = isOwn ? LeaderBoardService.CreateOwnRow() : new() { Name = player.Name, Icon = player.DisplayHead };
            row.Show(i + 1, rankData, isOwn, player.CupNum);
            return row;
        })];
        // Has to follow the new rows, because the panel's height is derived from theirs.
        PopUp!.Size = new(980, 780 + rows.Area.Height);
    }

    /// <summary>Settles the treasure search if it is over.</summary>
    public override void OnCloseClick()
    {
        // The panel and the bottom button both lead here, so a finished round is settled either
        // way. SettleRound calls Close directly if no prize is due, and otherwise passes it to the
        // reward box.
        bool isResultDue = Search.IsOverEnterActivity();
        if (isResultDue) Search.SettleRound(Close);
        else Close();
    }
}

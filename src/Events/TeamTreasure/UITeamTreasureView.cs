namespace Tumbletray.Game;

/// <summary>
/// The page of the team treasure: a camp in the jungle with the three chests that the team's points open, and below it the members. After
/// the end, it shows what the best three have won.
/// </summary>
public sealed partial class UITeamTreasureView : TeamPage
{
    const float CountUpSeconds = 1;

    internal const string TeamTreasure = "ID30315";

    const string WinALevelFirst = "ID963", NoPointsYet = "ID32702";

    static readonly (Vector2 Position, float Size)[] chestLayout = [(new(-382, -850), 236), (new(0, -700), 430), (new(324, -500), 226)];

    static readonly (string SceneName, string Picture, string TextId)[] help =
    [
        ("jungle", "treasuremap", "ID960"), // Win levels with your team and open the chests!
        ("jungle", "chest_gold", "ID32704"), // Everybody who helps can open the team’s chests!
        ("jungle", "heart_infinite", "ID32705"), // The best three win unlimited lives!
    ];

    readonly RectNode totalScore;
    readonly ProgressBar totalBar;
    readonly TeamChest[] chests;
    readonly MemberList members;
    readonly PlayButton playButton;

    static TeamTreasureModel Treasure => TeamTreasureModel.Instance;

    static TeamTreasureModel.TreasureBoxes Boxes => Treasure.Boxes;

    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UITeamTreasureView>(view => view.IsRoundOver = isRoundOver, onClosed);

    public UITeamTreasureView()
        : base("teamtreasure", 0x2F9A6A, titleId: TeamTreasure, static () => Treasure.RoundSecondsLeft, help, Treasure.TeamRoom, Treasure.Result) => Content =
        [
            .. chests = [.. chestLayout.Select((chest, i) => new TeamChest(i, chest.Size, () => OnBoxTapped(i)) { Offset = chest.Position })],
            new FootShadow(300) { Offset = new(350, -1020) },
            new Image(Things.LargeSpriteOf("scout")) { Anchor = Anchor.Top, Size = new(330), Offset = new(348, -866) }.Hop(40, 0.26f, pause: 0.5f),
            totalScore = new RectNode("score")
            {
                Anchor = Anchor.Top, Offset = new(0, -1092), MirrorsForRtl = true,
                Children =
                [
                    totalBar = new ProgressBar { Size = new(760, 70), Offset = new(40, 0) },
                    new Image(Things.SpriteOf("team")) { Size = new(150), Offset = new(-380, 6) },
                ],
            },
            members = new MemberList(Treasure.TeamRoom, "treasuremap")
            {
                Inset = new(40, 1150, 40, 230), PrizeOf = TeamTreasureModel.GetRankAward, NoPrizeDivider = static () => new(NoPointsYet, 0x7381B5),
            },
            playButton = new PlayButton(this, () => OffersLevel, () => OpenableBox >= 0 ? () => OnBoxTapped(OpenableBox) : ClaimPrizes)
            {
                Anchor = Anchor.Bottom, Size = new(520, 160), Offset = new(0, 110),
            },
        ];

    /// <summary>The first chest that the player can open; -1 if there is none.</summary>
    int OpenableBox => Array.FindIndex(chests, static chest => chest.CanOpen);

    protected override void RequestScores()
    {
        members.Load();
        // The scores that the chests need depend on the team's level.
        Boxes.LoadTeamLevel(this, Show);
    }

    /// <summary>Opens the chests that are ready, because the player can't come back to this page once the result is settled.</summary>
    protected override void OnResultKnown()
    {
        for (int box = 0; box < chests.Length; box++)
        {
            if (Boxes.Open(box) is { } rewards) RewardRise.Show(chests[box], rewards);
        }
        base.OnResultKnown();
    }

    protected override void Show()
    {
        var data = Treasure.Data;
        int seenScore = Math.Min(data.BeforeScore, data.TeamTotal);
        totalScore.Active = Boxes.IsTeamLevelKnown;
        totalBar.Show(Math.Min(seenScore, Boxes.MaxScore), Boxes.MaxScore);
        if (data.TeamTotal > seenScore && Boxes.IsTeamLevelKnown)
        {
            // The bar grows from the total that the player saw last.
            totalBar.Show(Math.Min(data.TeamTotal, Boxes.MaxScore), Boxes.MaxScore, CountUpSeconds);
            data.BeforeScore = data.TeamTotal;
            Treasure.SaveData();
        }
        // The first closed chest or, if all are open, the last one.
        int currentBox = Enumerable.Range(0, chests.Length).FirstOrDefault(static box => !Boxes.IsOpened(box), chests.Length - 1);
        for (int box = 0; box < chests.Length; box++)
        {
            chests[box].Show(Boxes.IsTeamLevelKnown ? Boxes.RequiredScores[box] : null, Boxes.IsOpened(box), Boxes.CanOpen(box));
            // Opened chests are slightly pale once the team is busy with a later one.
            chests[box].Alpha = Boxes.IsOpened(box) && box < currentBox ? 0.9f : 1;
        }
        playButton.UpdateText();
    }

    /// <summary>Opens a chest that is ready. For any other chest, shows what it contains or what is missing.</summary>
    void OnBoxTapped(int box)
    {
        if (Boxes.Open(box) is { } rewards) RewardRise.Show(chests[box], rewards);
        else if (Boxes.IsReached(box) && !Boxes.IsOpened(box) && Treasure.Data.SelfScore < 1)
            UIToast.OnShow(I18N.GetText(WinALevelFirst));
        else if (!Boxes.IsOpened(box)) RewardTooltip.OnShow(chests[box], Boxes.RewardsOf(box));
        Show();
    }
}

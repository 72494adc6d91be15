namespace Tumbletray.Game;

/// <summary>The invitation to the great voyage.</summary>
public sealed partial class UINaviResu : UIEventStart
{
    internal const string GreatVoyage = "ID32670", FindAnchors = "ID32671";

    const string JoinTheNextVoyage = "ID683";

    static NaviResuModel Voyage => NaviResuModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UINaviResu>(onClosed: onClosed);

    public UINaviResu() : base(GreatVoyage, new("beach", groundDistance: 540) { Figures = [PopUpScene.Figure("sailboat", size: 430)] })
    {
        PictureHeight = 670;
        Sentence.SetText(FindAnchors);
    }

    protected override long SecondsLeft => Voyage.SecondsLeft;

    protected override string StartTextId => GuildClient.Instance.IsGuildMember() ? TextId.Start : TextId.JoinATeam;

    protected override void OnAccepted(Action next)
    {
        bool isInTeam = GuildClient.Instance.IsGuildMember();
        if (isInTeam && !Voyage.Data.isLeaveGuide)
        {
            // Lets the player join.
            Voyage.ChangeStartStatus();
            UINaviRank.OnShow(next);
            return;
        }
        // Players who have left a team during the voyage can't continue it, not even in another team.
        if (isInTeam) UIToast.OnShow(I18N.GetText(JoinTheNextVoyage));
        else UIHallView.Instance?.Jump(HallTab.Team);
        next();
    }
}

/// <summary>
/// The page of the great voyage: three chests on islands, and below them the ranking of the team. A line separates the members who haven't
/// found an anchor yet.
/// </summary>
public sealed partial class UINaviRank : TesterOnlyPage
{
    const string WinALevelFirst = "ID963";

    static readonly float[] chestSizes = [230, 300, 250];

    readonly TeamChest[] chests;
    readonly ProgressBar total;
    readonly RankList<PlayerRow> ranking;

    static NaviResuModel Voyage => NaviResuModel.Instance;

    static List<NaviResuDB> ChestRows => NaviResuController.Instance.GetConfigData();

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UINaviRank>(onClosed: onClosed);

    public UINaviRank()
        : base(Voyage, "voyage", colour: 0x1F7FB8, titleId: UINaviResu.GreatVoyage, textId: UINaviResu.FindAnchors, picture: "sailboat") => Content =
    [
        new Image(Things.LargeSpriteOf("sailboat")) { Anchor = Anchor.Top, Pivot = new(0.5f, 0.1f), Size = new(400), Offset = VoyageBay.ShipPosition }
            .Repeat(static ship => new Sequence().Append(ship.TurnTo(3, 2, Ease.InOutSine).From(-3).Loop(2, pingPong: true))),
        .. chests = [.. chestSizes.Select((size, i) => new TeamChest(i, size, () => OpenChest(i))
        {
            Offset = VoyageBay.ChestPosition(i) + new Vector2(0, size * 0.42f),
        })],
        total = new ProgressBar { Anchor = Anchor.Top, Size = new(760, 70), Offset = new(40, -1092) },
        new Image(Things.SpriteOf("anchor")) { Anchor = Anchor.Top, Size = new(140), Offset = new(-380, -1086) },
        ranking = new RankList<PlayerRow>(static () => new("anchor"), ShowRow)
        {
            LineAbove = static i => !Voyage.IsOver && IsFirstWithoutScore(i) ? new(WinALevelFirst, 0x7381B5) : null,
        },
    ];

    static bool IsFirstWithoutScore(int i) => Voyage.Ranking[i].Score == 0 && (i == 0 || Voyage.Ranking[i - 1].Score > 0);

    static void ShowRow(PlayerRow row, int i)
    {
        var member = Voyage.Ranking[i];
        row.Show(i + 1, new() { Name = member.Name, Icon = member.Icon }, isOwn: i == Voyage.OwnIndex, member.Score);
    }

    protected override void Refresh()
    {
        base.Refresh();
        ranking.Inset = new(40, 1134, 40, FooterHeight - 24);
        ranking.Show(Voyage.Ranking.Count, Voyage.OwnIndex);
        int goal = ChestRows[^1].ModelNum;
        total.Show(Math.Min(Voyage.Data.curContri, goal), goal);
        for (int i = 0; i < chests.Length; i++) chests[i].Show(ChestRows[i].ModelNum, Voyage.HasOpened(i + 1), Voyage.CanOpen(i + 1));
        PlayButton.UpdateText();
    }

    /// <summary>The index of the first chest that the player can open; -1 if there is none.</summary>
    int OpenableChestIndex => Array.FindIndex(chests, static chest => chest.CanOpen);

    protected override Action? ClaimRewards => !IsOver && OpenableChestIndex >= 0 ? () => OpenChest(OpenableChestIndex) : base.ClaimRewards;

    /// <summary>
    /// Opens a chest that is ready. For any other closed chest, shows its contents or, if the team has reached it without the player's
    /// help, that the player has to win a level first.
    /// </summary>
    /// <param name="chestIndex">The chest, from 0. The model counts from 1.</param>
    void OpenChest(int chestIndex)
    {
        if (Voyage.OpenChest(chestIndex + 1) is { } rewards)
            UIRewardBoxView.OnShow(rewards, Refresh, UIRewardBoxView.ChestNumberOf(TeamChest.PictureNames[chestIndex]));
        else if (Voyage.HasOpened(chestIndex + 1)) return;
        else if (Voyage.IsReached(chestIndex + 1) && !IsOver) UIToast.OnShow(I18N.GetText(WinALevelFirst));
        else RewardTooltip.OnShow(chests[chestIndex], ChestRows[chestIndex].PropsClass);
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The page of the battle, with five banners on a hill at sunset. The more points a team has, the higher its banner hangs. The player's
/// team is in the middle, and the worst of its five rivals has no banner. The shields along the fence show the faces of the team's best
/// members. Below is a list of all teams or, on the second tab, of the team's members. After the end, the page grants the player's prizes.
/// </summary>
public sealed partial class UITeamBattleView : TeamPage
{
    const float ListTop = 1274;

    internal const string TeamBattle = "ID30314";

    /// <summary>The text "{0} wins!"</summary>
    const string SomebodyWins = "ID36140";

    const string NoPointsYet = "ID32702";

    /// <summary>The indices of the tabs.</summary>
    const int TeamsTab = 0, MembersTab = 1;

    static readonly string[] bannerPictures = ["banner_green", "banner_orange", "banner_blue", "banner_red", "banner_purple"];

    static readonly (string SceneName, string Picture, string TextId)[] help =
    [
        ("camp", "team", "ID32700"), // Ten members, and your team can join the battle!
        ("camp", "shield", "ID1000"), // Win levels and take your team to the top!
        ("camp", "coins", "ID32701"), // The best teams win coins, and so do the top three of each team!
    ];

    readonly Banner[] banners;
    readonly PlayerPicture[] faces;
    readonly Label[] points;
    readonly RankList<PrizeRow> teams;
    readonly MemberList members;
    readonly PanelTabs tabs;
    readonly Spinner spinner;
    readonly PlayButton playButton;

    static TeamBattleModel Battle => TeamBattleModel.Instance;

    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UITeamBattleView>(view => view.IsRoundOver = isRoundOver, onClosed);

    public UITeamBattleView() : base("teambattle", 0xD8304A, TeamBattle, static () => Battle.RoundSecondsLeft, help, Battle.TeamRoom, Battle.Result)
    {
        Content =
        [
            .. banners = [.. bannerPictures.Select(static (picture, i) => new Banner(picture, i))],
            new FootShadow(280) { Offset = new(-158, -916) }, new FootShadow(280) { Offset = new(178, -916) },
            CreateDrummer(-168, delay: 0), CreateDrummer(168, delay: 0.3f),
            .. faces = [.. Enumerable.Range(0, BattleField.ShieldCount).Select(CreateFace)],
            .. points = [.. Enumerable.Range(0, BattleField.ShieldCount).Select(CreatePoints)],
            new RectNode("tabs")
            {
                Anchor = Anchor.Top, Offset = new(0, -1260), Size = new(1000, 116),
                // The picture "team" shows two people, so it stands for the members.
                Children = [tabs = new PanelTabs([CreateTab("shield"), CreateTab("team")], _ => ShowTab())],
            },
            teams = new RankList<PrizeRow>(NewRow, FillTeam) { Inset = new(40, ListTop, 40, 230) },
            members = new MemberList(Battle.TeamRoom, "shield")
            {
                Inset = new(40, ListTop, 40, 230),
                // GetTeamAward is for a member's place within the team, GetBattleAward for a team's place.
                PrizeOf = static place => ToList(TeamBattleModel.GetTeamAward(place)),
                NoPrizeDivider = static () => new(NoPointsYet, 0x7381B5),
            },
            spinner = new Spinner { Anchor = Anchor.Bottom, Offset = new(0, 560) },
            playButton = new PlayButton(this, () => OffersLevel, () => ClaimPrizes)
            {
                Anchor = Anchor.Bottom, Size = new(520, 160), Offset = new(0, 110),
            },
        ];

        static PlayerPicture CreateFace(int shield) => new() { Anchor = Anchor.Top, Size = new(92), Offset = new(BattleField.ShieldX(shield), -1008) };

        static Label CreatePoints(int shield) =>
            new("", TextStyles.OnScene with { Size = 46 }) { Anchor = Anchor.Top, Offset = new(BattleField.ShieldX(shield), -1080) };

        static PrizeRow NewRow() => new(new PlayerRow(scorePicture: "shield") { Tapped = static team => team.Open() });

        static RectNode CreateTab(string picture) =>
            new(picture) { Anchor = Anchor.Fill, Children = [new Image(Things.SpriteOf(picture)) { Size = new(96), Offset = new(0, 6) }] };
    }

    static Image CreateDrummer(float x, float delay) =>
        new Image(Things.LargeSpriteOf("drummer")) { Anchor = Anchor.Top, Size = new(264), Offset = new(x, -806) }
            .Repeat(drummer => new Sequence()
                .Wait(delay).Append(drummer.OffsetToY(-786, 0.14f, Ease.OutQuad)).Append(drummer.OffsetToY(-806, 0.14f, Ease.InQuad))
                .Append(drummer.ScaleTo(new Vector3(1.05f, 0.94f, 1), 0.06f)).Append(drummer.ScaleTo(1, 0.12f)).Wait(0.4f - delay));

    protected override void Refresh()
    {
        ShowTab();
        base.Refresh();
        playButton.UpdateText();
    }

    /// <summary>Asks for the teams and the members. <see cref="Show"/> is called when a list arrives.</summary>
    protected override void RequestScores()
    {
        // The best members are on the shields even if their list isn't open.
        Battle.TeamRoom.LoadMembers(static _ => { });
        Battle.TeamRoom.LoadTeams(static _ => { });
    }

    protected override void OnResultKnown()
    {
        base.OnResultKnown();
        playButton.UpdateText();
        SoundManager.Instance.PlaySound(GrantedRewards is { Count: > 0 } ? "win.mp3" : "3stage_fail1.mp3");
    }

    void ShowTab()
    {
        teams.Active = tabs.Chosen == TeamsTab;
        members.Active = tabs.Chosen == MembersTab;
        if (members.Active) members.Load();
    }

    protected override void Show()
    {
        spinner.Active = Battle.TeamRoom.Teams.Count == 0;
        teams.Show(Battle.TeamRoom.Teams.Count, ownIndex: Battle.TeamRoom.PlaceOfTeam - 1);
        ShowTitle();
        ShowBanners();
        ShowBestMembers();
    }

    /// <summary>Shows the event's name or, after the end, the winning team.</summary>
    void ShowTitle()
    {
        var winner = IsRoundOver && Battle.TeamRoom.Teams is [{ Score: > 0 } best, ..] ? best : null;
        var title = Title.Children.OfType<TextI18N>().First();
        // A team's name could contain characters that look like mark-up.
        title.IsPlainText = winner is not null;
        if (winner is not null) title.SetText(SomebodyWins, winner.Name);
        else title.SetText(TeamBattle);
    }

    void ShowBanners()
    {
        var room = Battle.TeamRoom;
        long highestScore = Math.Max(room.Teams.Select(static team => team.Score).DefaultIfEmpty().Max(), 1);
        // The player's banner is in the middle. The better another team is, the nearer its banner hangs.
        int ownIndex = Math.Max(room.PlaceOfTeam - 1, 0);
        int[] rivalIndices = [.. Enumerable.Range(0, Math.Max(room.Teams.Count, banners.Length)).Where(index => index != ownIndex)];
        int[] teamIndices = [rivalIndices[2], rivalIndices[0], ownIndex, rivalIndices[1], rivalIndices[3]];
        for (int i = 0; i < banners.Length; i++)
        {
            var team = room.Teams.ElementAtOrDefault(teamIndices[i]);
            banners[i].Show(team?.Icon, (float)(team?.Score ?? 0) / highestScore, isFirst: teamIndices[i] == 0 && team?.Score > 0);
        }
    }

    /// <summary>Shows the best members with their points on the shields at the fence.</summary>
    void ShowBestMembers()
    {
        var teamMembers = Battle.TeamRoom.Members;
        for (int i = 0; i < faces.Length; i++)
        {
            var member = i < teamMembers.Count ? teamMembers[i] : null;
            faces[i].Active = member is not null;
            points[i].Text = member is null ? "" : I18N.FormatNumber(member.Score);
            if (member is not null) faces[i].Show(PlayerLook.Of(TeamRows.ToRankData(member)), isMarked: TeamRows.IsOwn(member));
        }
    }

    void FillTeam(PrizeRow row, int i)
    {
        var team = Battle.TeamRoom.Teams[i];
        var reward = team.Score > 0 ? TeamBattleModel.GetBattleAward(i + 1) : null;
        row.Show(i + 1, TeamRows.ToRankData(team), team.Gid == Battle.Data.TeamId, ToList(reward));
    }

    static IReadOnlyList<ItemAmount> ToList(ItemAmount? reward) => reward is null ? [] : [reward];

    /// <summary>A banner with a team's logo.</summary>
    sealed class Banner : RectNode
    {
        readonly int slot;
        readonly Image logoImage, crown;

        /// <param name="slot">The position in the row of banners, from 0.</param>
        public Banner(string picture, int slot)
        {
            this.slot = slot;
            Anchor = Anchor.Top;
            Offset = BattleField.BannerAt(slot, height: 0).Position;
            float size = BattleField.BannerAt(slot, height: 0).Size;
            Children =
            [
                new Image(Things.LargeSpriteOf(picture)) { Size = new(size) },
                logoImage = new Image { Size = new(size * 0.46f), Offset = new(0, size * 0.02f) },
                crown = new Image(Things.SpriteOf("crown")) { Size = new(size * 0.44f), Offset = new(0, size * 0.46f), Active = false }.Sway(6, 1.2f),
            ];
        }

        /// <param name="height">How high the banner hangs, from 0 to 1.</param>
        public void Show(string? logo, float height, bool isFirst)
        {
            Active = logo is not null;
            if (logo is null) return;
            AssetLoader.Instance.LoadCommonIcon(logoImage, logo, isLarge: slot == BattleField.OwnSlot);
            crown.Active = isFirst;
            this.OffsetToY(BattleField.BannerAt(slot, height).Position.Y, 0.8f, Ease.OutBack);
        }
    }
}

namespace Tumbletray.Game;

/// <summary>The page of the ticket battle: an evening market with a stall for each of the three places.</summary>
public sealed partial class UITicketBattle : UIPage
{
    /// <summary>The height of the counter on which the announcer stands. It has room for the tabs and the button.</summary>
    const float CounterHeight = 404;

    /// <summary>The indices of the tabs.</summary>
    const int TeamsTab = 0, MembersTab = 1;

    const string TicketBattle = "ID32708";

    readonly Sign[] signs;
    readonly PanelTabs tabs;

    static TradeUnionWarfareModel Battle => TradeUnionWarfareModel.Instance;

    public static void OnShow() => UIManager.Instance.Show<UITicketBattle>();

    public UITicketBattle() : base("ticketbattle", 0xE8582A, TicketBattle, static () => Battle.SecondsLeft)
    {
        Scenery.Foreground = [Scenery.FillWith(AmbientParticles.Confetti), CreateGarland(), Scenery.Ledge(0xA82A48, CounterHeight)];
        Content =
        [
            .. signs = [new(place: 1), new(place: 2), new(place: 3)],
            new Image { Sprite = Things.LargeSpriteOf("announcer"), Anchor = Anchor.Bottom, Size = new(464), Offset = new(0, CounterHeight + 198) },
            new RectNode
            {
                Anchor = Anchor.Bottom, Offset = new(0, 284), Size = new(900, 116),
                Children = [tabs = new PanelTabs([TextId.Teams, TextId.Members], _ => ShowSigns())],
            },
            new PlayButton(this, static () => Battle.SecondsLeft > 0) { Anchor = Anchor.Bottom, Size = new(520, 160), Offset = new(0, 116) },
        ];
    }

    protected override void Refresh() => ShowSigns();

    /// <summary>Shows the teams or, on the second tab, the members of the player's team.</summary>
    void ShowSigns()
    {
        var tables = TradeUnionWarfarController.Instance;
        var teams = Battle.GetRankTeamDData();
        var members = Battle.GetRankTeamInDDatas();
        for (int i = 0; i < signs.Length; i++)
        {
            if (tabs.Chosen == TeamsTab && teams.ElementAtOrDefault(i) is { } team)
            {
                var rewards = tables.GetTradeUnionWarfarOutConfigDB(team.Rank)?.PropsClass;
                signs[i].Show(team.TeamData?.Name, team.TeamData?.Logo, team.TicketsCount, rewards);
            }
            else if (tabs.Chosen == MembersTab && members.ElementAtOrDefault(i) is { } member)
            {
                string? name = member.User?.Name;
                if (string.IsNullOrEmpty(name)) name = $"#{member.Rank}";
                var rewards = tables.GetTradeUnionWarfarInConfigDB(member.Rank)?.PropsClass;
                signs[i].Show(name, logo: null, member.TicketsCount, rewards);
            }
            else signs[i].Active = false;
        }
    }

    /// <summary>Creates a garland of tickets across the page.</summary>
    static RectNode CreateGarland()
    {
        return new() { Anchor = Anchor.Top, Children = [.. Enumerable.Range(-23, 47).Select(CreateTicket)] };

        static RectNode CreateTicket(int i)
        {
            const float tiltInPicture = 14;
            // One unit of x is 560 units on the screen, so the slope is measured over 56 of them.
            float x = i / 6f;
            float slope = MathF.Atan2(HeightAt(x + 0.05f) - HeightAt(x - 0.05f), 56) * 180 / MathF.PI;
            return new Image
            {
                Sprite = Things.SpriteOf(i % 2 == 0 ? "ticket_gold" : "ticket_silver"), Size = new(124),
                Offset = new(x * 560, HeightAt(x)), Angles = new(0, 0, slope - tiltInPicture),
            }.Sway(degrees: 3, seconds: 1.6f);
        }

        // The garland hangs in arcs from pole to pole. A narrow window shows only one of them.
        static float HeightAt(float x) => -470 + 96 * MathF.Pow(MathF.IEEERemainder(x, 2.4f), 2);
    }

    /// <summary>The sign below a stall's awning, with the name of a team or member, the tickets and the reward.</summary>
    sealed class Sign : RectNode
    {
        readonly TeamLogo teamLogo;
        readonly Label name, tickets;
        readonly Stack reward;

        public Sign(int place)
        {
            Anchor = Anchor.Top;
            // The market's middle is 1150 units below the upper edge of the page.
            Offset = Market.SignPosition(place) - new Vector2(0, 1150);
            Scale = new(place == 1 ? 1.12f : 1);
            Children =
            [
                new Image(Market.Ticket) { Size = new(340, 234), Offset = new(0, -40) },
                teamLogo = new TeamLogo { Size = new(110), Offset = new(-116, 0) },
                name = new Label("", TextStyles.OnPanel with { Size = 36, Fill = 0x7A2C3C })
                {
                    IsPlainText = true, Size = new(200, 50), Offset = new(46, 30), Wrap = false, SmallestSize = 28,
                },
                new Image { Sprite = Things.SpriteOf("ticket_gold"), Size = new(78), Offset = new(-22, -25) },
                tickets = new Label("", TextStyles.OnOrange with { Size = 50 }) { Size = new(120, 60), Offset = new(86, -24), Wrap = false },
                new Image { Sprite = Things.SpriteOf(PlayerPicture.Badges[place - 1]), Size = new(110), Offset = new(-160, 66) },
                reward = new Stack { Offset = new(0, -107), Gap = 18 },
            ];
        }

        /// <param name="logo">The team's logo; empty for the usual one, null to hide it.</param>
        public void Show(string? ownerName, string? logo, int ticketCount, IReadOnlyList<ItemAmount>? rewards)
        {
            Active = true;
            teamLogo.Active = logo is not null;
            teamLogo.Show(string.IsNullOrEmpty(logo) ? "ui_gh_gicon_1" : logo, league: 1);
            name.Text = ownerName ?? "";
            tickets.Text = $"{ticketCount}";
            reward.Children = [];
            if (rewards is not [var first, ..]) return;
            var icon = new Image { Size = new(60), KeepsAspectRatio = true };
            AssetLoader.Instance.LoadRewardIcon(icon, first.ItemId);
            reward.Children = [icon, new Label(RewardCell.FormatAmount(first), TextStyles.OnOrange with { Size = 44 })];
        }
    }
}

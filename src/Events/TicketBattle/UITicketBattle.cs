namespace Tumbletray.Game;

/// <summary>A market in the evening: there are three places, so each is a stall and not a row.</summary>
public sealed class UITicketBattle : UIPage
{
    readonly Sign[] signs;
    readonly PanelTabs tabs;

    static TradeUnionWarfareModel Battle => TradeUnionWarfareModel.Instance;

    public static void OnShow() => UIManager.Instance.Show<UITicketBattle>();

    public UITicketBattle() : base("ticketbattle", 0xE8582A, "ID32708", static () => Battle.SecondsLeft) => Content =
    [
        Garland(),
        .. signs = [new(1), new(2), new(3)],
        Scenery.Ledge(0xA82A48, 260),
        new Image { Sprite = Things.LargePortrait("announcer"), Anchor = Anchor.Bottom, Size = new(640), Offset = new(0, 520) },
        new RectNode { Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(900, 130), Children = [tabs = new PanelTabs(["ID30273", "ID30274"], _ => Fill())] },
    ];

    protected override void Refresh() => Fill();

    /// <summary>The teams, or the members of the own one.</summary>
    void Fill()
    {
        var tables = TradeUnionWarfarController.Instance;
        var teams = Battle.GetRankTeamDData();
        var members = Battle.GetRankTeamInDDatas();
        for (int i = 0; i < signs.Length; i++)
        {
            if (tabs.Chosen == 0 && teams.ElementAtOrDefault(i) is { } team) signs[i].Show(team.TeamData?.Name, team.TeamData?.Logo, team.TicketsCount, tables.GetTradeUnionWarfarOutConfigDB(team.Rank)?.PropsClass);
            else if (tabs.Chosen == 1 && members.ElementAtOrDefault(i) is { } member) signs[i].Show(member.User?.Name is { Length: > 0 } named ? named : $"#{member.Rank}", null, member.TicketsCount, tables.GetTradeUnionWarfarInConfigDB(member.Rank)?.PropsClass);
            else signs[i].Active = false;
        }
    }

    /// <summary>A long strip of tickets across the page.</summary>
    static RectNode Garland() => new()
    {
        Anchor = Anchor.Top,
        Children =
        [
            .. Enumerable.Range(-7, 15).Select(static i =>
            {
                float along = i / 6f;
                return new Image { Sprite = Things.Portrait(i % 2 == 0 ? "ticket_gold" : "ticket_silver"), Size = new(124), Offset = new(along * 560, -470 + 96 * along * along), Angles = new(0, 0, along * 26 - 14) }.Sway(3, 1.6f);
            }),
        ],
    };

    /// <summary>Hangs below the stall's cloth.</summary>
    sealed class Sign : RectNode
    {
        readonly TeamCom team;
        readonly Label name, tickets;
        readonly RectNode prize;

        public Sign(int place)
        {
            (Anchor, Offset, Scale) = (Anchor.Top, Market.SignOf(place) + new Vector2(0, -1150), new(place == 1 ? 1.12f : 1));
            Children =
            [
                new Image(Market.Ticket) { Size = new(340, 150) },
                team = new TeamCom { Size = new(110), Offset = new(-116, 0) },
                name = new Label("", Lettering.Reading with { Size = 36, Fill = 0x7A2C3C }) { Plain = true, Size = new(200, 50), Offset = new(46, 30), Wrap = false, SmallestSize = 28 },
                new Image { Sprite = Things.Portrait("ticket_gold"), Size = new(84), Offset = new(-8, -26) },
                tickets = new Label("", Lettering.OnOrange with { Size = 54 }) { Size = new(140, 60), Offset = new(82, -24) },
                new Image { Sprite = Things.Portrait(FrameCom.Badges[place - 1]), Size = new(110), Offset = new(-160, 66) },
                prize = new RectNode("prize") { Offset = place == 1 ? new(236, 0) : new(0, -140) },
            ];
        }

        public void Show(string? who, string? logo, int count, IReadOnlyList<PropsClass>? rewards)
        {
            Active = true;
            team.Active = logo is not null;
            team.Show(string.IsNullOrEmpty(logo) ? "ui_gh_gicon_1" : logo, 1);
            (name.Text, tickets.Text) = (who ?? "", $"{count}");
            prize.Children = rewards is [var first, ..] ? [new UIAwardLay(first, 130)] : [];
        }
    }

    [PictureScene("tickets")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        Battle.OntestData();
        OnShow();
    }
}

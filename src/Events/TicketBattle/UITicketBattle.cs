namespace Tumbletray.Game;

/// <summary>A market in the evening: there are three places, so each is a stall and not a row.</summary>
public sealed class UITicketBattle : UIPage
{
    public UITicketBattle() : base("ticketbattle", 0xE8582A, "ID30314", EventSample.SecondsLeft)
    {
        Title.Children = [EventSample.Title("Ticket Battle", Accent)];
        Content =
        [
            Garland(),
            .. TicketBattleSample.Teams.Select(static (team, i) => Sign(i + 1, team.Name, team.Badge, team.Frame, team.Tickets)),
            Scenery.Ledge(0xA82A48, 260),
            new Image { Sprite = Things.LargePortrait("announcer"), Anchor = Anchor.Bottom, Size = new(640), Offset = new(0, 520) },
            new RectNode { Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(900, 130), Children = [new PanelTabs(["ID30273", "ID30274"], static _ => { })] },
        ];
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
    static RectNode Sign(int place, string name, string badge, int frame, int tickets)
    {
        TeamCom team;
        var sign = new RectNode
        {
            Anchor = Anchor.Top, Offset = Market.SignOf(place) + new Vector2(0, -1150), Scale = new(place == 1 ? 1.12f : 1),
            Children =
            [
                new Image(Market.Ticket) { Size = new(340, 150) },
                team = new TeamCom { Size = new(110), Offset = new(-116, 0) },
                new Label(name, Lettering.Reading with { Size = 34, Fill = 0x7A2C3C }) { Plain = true, Size = new(200, 50), Offset = new(46, 30), Wrap = false, SmallestSize = 24 },
                new Image { Sprite = Things.Portrait("ticket_gold"), Size = new(84), Offset = new(-8, -26) },
                new Label($"{tickets}", Lettering.OnOrange with { Size = 54 }) { Size = new(140, 60), Offset = new(82, -24) },
                new Image { Sprite = Things.Portrait(FrameCom.Badges[place - 1]), Size = new(110), Offset = new(-160, 66) },
            ],
        };
        team.Show(badge, frame);
        return sign;
    }

    [PictureScene("tickets")]
    static void Picture(Host host) => EventScenes.Show<UITicketBattle>(host);
}

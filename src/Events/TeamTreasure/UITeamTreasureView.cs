namespace Tumbletray.Game;

/// <summary>
/// A camp in the jungle where a whole team's points open three chests: the first is open already, the second springs open now, the
/// third waits above the steps. Below are those who made it happen.
/// </summary>
public sealed class UITeamTreasureView : UIPage
{
    readonly RankList<MemberRow> list;
    readonly ProgressBar total;

    public UITeamTreasureView() : base("teamtreasure", 0x2F9A6A, "ID30315", EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        new Image(Bits.Glow) { Anchor = Anchor.Top, Tint = new(1, 0.93f, 0.55f, 0.9f), Size = new(760), Offset = new(20, -640) },
        new ShiningRays { Anchor = Anchor.Top, Offset = new(0, -690), Scale = new(1.5f) },
        new Image(Things.LargePortrait("chest_open_purple")) { Anchor = Anchor.Top, Size = new(430), Offset = new(0, -700) },
        new FootShadow(300) { Offset = new(350, -1020) },
        new Image(Things.LargePortrait("scout")) { Anchor = Anchor.Top, Size = new(330), Offset = new(348, -866) }.Hop(40, 0.26f, pause: 0.5f),
        Mark("250", -378, -980, isDone: true), Mark("600", 0, -896, isDone: false), Mark("1200", 324, -606, isDone: false),
        total = new ProgressBar { Anchor = Anchor.Top, Size = new(760, 70), Offset = new(40, -1092) },
        new Image(Things.Portrait("team")) { Anchor = Anchor.Top, Size = new(150), Offset = new(-380, -1086) },
        list = new RankList<MemberRow>(static () => new(), static (row, i) => row.Show(i)) { Inset = new(40, 1150, 40, 296) },
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID704", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 150) },
    ];

    /// <summary>The best three win lives without end for some hours.</summary>
    sealed class MemberRow : RectNode
    {
        static readonly string[] hours = ["2h", "1h", "30m"];

        readonly PlayerRow row;
        readonly Image heart;
        readonly Label time;

        public MemberRow()
        {
            row = Add(new PlayerRow("treasuremap") { Anchor = Anchor.Fill, Size = default });
            row.End.Insert(0, heart = new Image(Things.Portrait("heart_infinite")) { Size = new(80) });
            row.End.Insert(1, time = new Label("", Lettering.Reading with { Size = 40 }));
        }

        public void Show(int i)
        {
            row.Show(i + 1, TeamTreasureSample.Member(i), isOwn: i == TeamTreasureSample.Own);
            heart.Active = time.Active = i < hours.Length;
            if (time.Active) time.Text = hours[i];
        }
    }

    /// <summary>After so many points a chest opens.</summary>
    static Image Mark(string points, float x, float y, bool isDone) => new(Skins.Pill)
    {
        Anchor = Anchor.Top, Size = new(150, 66), Offset = new(x, y), Alpha = isDone ? 0.9f : 1,
        Children = [new Label(points, Lettering.OnBlue with { Size = 42 }) { Offset = new(isDone ? -14 : 0, 3) }, new Image(Things.Portrait("tick")) { Size = new(60), Offset = new(56, 8), Active = isDone }],
    };

    protected override void OnEnter()
    {
        base.OnEnter();
        total.Show(TeamTreasureSample.Points, 1200);
        list.Show(TeamTreasureSample.Members, TeamTreasureSample.Own);
    }

    [PictureScene("team-treasure")]
    static void Picture(Host host) => EventScenes.Show<UITeamTreasureView>(host);
}

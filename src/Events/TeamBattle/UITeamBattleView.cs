namespace Tumbletray.Game;

/// <summary>
/// Five banners on a hill at sunset: the more points, the higher a team's flies. Ten friends hold their shields along the fence, each
/// with the points that he or she has brought, and below hang the five teams.
/// </summary>
public sealed class UITeamBattleView : UIPage
{
    /// <summary>The five banners from the left: whose they are, by place, and the middle of their cloth.</summary>
    static readonly (int Place, float X, float Y, float Size)[] banners = [(2, -432, 614, 96), (3, -259, 658, 96), (0, 0, 522, 146), (1, 259, 575, 96), (4, 432, 683, 96)];

    static readonly int[] prizes = [4000, 3000, 2000, 1000, 500];

    public UITeamBattleView() : base("teambattle", 0xD8304A, "ID30314", EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        .. banners.Select(Sign),
        Crown(),
        new FootShadow(280) { Offset = new(-158, -916) }, new FootShadow(280) { Offset = new(178, -916) }, Drummer(-168, 0), Drummer(168, 0.3f),
        .. TeamBattleSample.Friends.SelectMany(Friend),
        .. Enumerable.Range(0, 5).Select(Point),
        new Stack
        {
            Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -1154), Vertical = true, Gap = 11, Children = [.. Enumerable.Range(0, 5).Select(Row)],
        },
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(520, 160), Offset = new(0, 100) },
    ];

    static RectNode Sign((int Place, float X, float Y, float Size) banner)
    {
        var sign = new Image { Anchor = Anchor.Top, Size = new(banner.Size), Offset = new(banner.X, -banner.Y) };
        ResLoadMgr.Instance.LoadCommonIcon(sign, TeamBattleSample.Team(banner.Place).Logo!, banner.Size > 120);
        return sign;
    }

    /// <summary>It has just come down on the first team's banner.</summary>
    static Image Crown() => new Image(Things.Portrait("crown")) { Anchor = Anchor.Top, Size = new(138), Offset = new(0, -384) }.Sway(6, 1.2f);

    static Image Drummer(float x, float later) => new Image(Things.LargePortrait("drummer")) { Anchor = Anchor.Top, Size = new(264), Offset = new(x, -806) }.Repeat(drummer => new Sequence()
        .Wait(later).Append(drummer.OffsetToY(-786, 0.14f, Ease.OutQuad)).Append(drummer.OffsetToY(-806, 0.14f, Ease.InQuad))
        .Append(drummer.ScaleTo(new Vector3(1.05f, 0.94f, 1), 0.06f)).Append(drummer.ScaleTo(1, 0.12f)).Wait(0.4f - later));

    /// <summary>A face on a shield, and the points on the hem below.</summary>
    static IEnumerable<Node> Friend((string Face, int Points) friend, int i)
    {
        float x = -481 + i * 107;
        bool isOwn = i == TeamBattleSample.Own;
        var face = new FrameCom { Anchor = Anchor.Top, Size = new(isOwn ? 112 : 84), Offset = new(x, isOwn ? -996 : -1008) };
        face.Show(new(friend.Face, 0, 0, 0), isMarked: isOwn);
        yield return face;
        yield return new Label($"{friend.Points}", Lettering.Reading with { Size = 38, Weight = TextWeight.Black, Fill = 0x6A2410 }) { Anchor = Anchor.Top, Offset = new(x, -1105) };
    }

    /// <summary>What a friend has just won flies up to the banner and grows on its way.</summary>
    static Image Point(int i)
    {
        float way = (i + 1) / 5f;
        var at = new Vector2(float.Lerp(-53, 0, way) - 26 * MathF.Sin(way * MathF.Tau), float.Lerp(-980, -640, way));
        return new(Things.Portrait("shield")) { Anchor = Anchor.Top, Size = new(40 + 54 * way), Offset = at, Alpha = 0.45f + 0.55f * way, Angles = new(0, 0, 24 - 30 * way) };
    }

    static PlayerRow Row(int place)
    {
        var row = new PlayerRow("shield")
        {
            Size = new(1000, 146),
            Below = new Stack { Gap = 18, Children = [new Image(Things.Portrait("coin")) { Size = new(50) }, new Label($"{prizes[place]}", Lettering.Reading with { Size = 38 })] },
        };
        row.Show(place + 1, TeamBattleSample.Team(place), isOwn: place == 0);
        return row;
    }

    [PictureScene("team-battle")]
    static void Picture(Host host) => EventScenes.Show<UITeamBattleView>(host);
}

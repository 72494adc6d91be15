namespace Tumbletray.Game;

/// <summary>The three best, players or teams, on marble columns. A touch opens who stands there.</summary>
public sealed class Podium : RectNode
{
    public const float High = 690;

    /// <summary>In the order of places: where each column stands and how far it has sunk.</summary>
    static readonly (float X, float Sunk, float Face)[] spots = [(0, 0, 220), (-330, 60, 180), (330, 100, 180)];

    readonly Place[] places;

    /// <param name="isNow">How things stand today: teams say how many they are, and two little stars look on.</param>
    public Podium(bool isNow = false)
    {
        Size = new(1000, High);
        Clips = true;
        places = [.. spots.Select((spot, i) => new Place(i, spot.Face, isNow) { Anchor = Anchor.Bottom, Offset = new(spot.X, HeightOf(i)) })];
        Children = [.. isNow ? (Node[])[Friend(-440, 12), Friend(420, -14)] : [], .. places];
    }

    static float HeightOf(int place) => 204 - spots[place].Sunk;

    static Image Friend(float x, float angle) =>
        new Image { Sprite = Things.Portrait("star_friend"), Size = new(116), Offset = new(x, 236), Angles = new(0, 0, angle) }.Repeat(star => new Sequence()
            .Append(star.OffsetToY(262, 1.1f, Ease.InOutSine)).Append(star.OffsetToY(236, 1.1f, Ease.InOutSine)));

    /// <summary>The columns come up, the winner's last.</summary>
    public void Rise()
    {
        for (int i = 0; i < places.Length; i++) places[i].OffsetToY(HeightOf(i), 0.45f, Ease.OutBack).From(HeightOf(i) - 420).Delay((places.Length - 1 - i) * 0.12f);
    }

    /// <param name="best">The first stands in the middle; fewer than three leave columns empty.</param>
    public void Show(IReadOnlyList<RankData> best)
    {
        for (int i = 0; i < places.Length; i++) places[i].Show(best.ElementAtOrDefault(i));
    }

    sealed class Place : ButtonAnimation
    {
        readonly RectNode somebody;
        readonly FrameCom face;
        readonly TeamCom team;
        readonly NameCom name;
        readonly Label score, detail;
        readonly Stack below;
        readonly TeamCom sign;
        readonly Image mark;
        readonly bool hasMembers;
        RankData? who;

        public Place(int place, float size, bool hasMembers)
        {
            this.hasMembers = hasMembers;
            (Size, Clicked) = (new(320, 500), Open);
            float top = 168 + size / 2;
            Children =
            [
                new Image { Sprite = Things.LargePortrait("column"), Size = new(420), Offset = new(0, -60) },
                somebody = new RectNode("somebody")
                {
                    Children =
                    [
                        new Image { Sprite = Things.LargePortrait("laurel"), Size = new(size * 1.62f), Offset = new(0, top + 4), Active = place == 0 },
                        face = new FrameCom { Size = new(size), Offset = new(0, top) },
                        team = new TeamCom { Size = new(size), Offset = new(0, top) },
                        new Image { Sprite = Things.Portrait(PlayerRow.Cups[place]), Size = new(96), Offset = new(-size / 2, top - size / 2 + 26) },
                        name = new NameCom { LetterSize = 42, Everyday = Lettering.OnScene, Size = new(310, 60), Offset = new(0, 62) },
                        score = new Label("", Lettering.OnScene with { Size = 54, Fill = 0xFFE27A }) { Offset = new(0, -8) },
                        below = new Stack
                        {
                            Offset = new(0, -76), Gap = 8,
                            Children =
                            [
                                sign = new TeamCom { Size = new(56) },
                                mark = new Image { Size = new(56) },
                                detail = new Label("", Lettering.OnScene with { Size = 36 }) { Plain = true, Wrap = false, Ellipsis = true, SmallestSize = 30 },
                            ],
                        },
                    ],
                },
            ];
        }

        public void Show(RankData? row)
        {
            who = row;
            somebody.Active = Interactable = row is not null;
            Tint = Colour.White;
            if (row is null) return;
            (face.Active, team.Active) = (!row.IsTeam, row.IsTeam);
            var look = PlayerLook.Of(row);
            if (row.IsTeam) team.Show(row);
            else face.Show(look, isMarked: row.UID == QZRankManager.Instance.AdJustId);
            name.Show(row.Name ?? "", look.Front);
            score.Text = $"{row.Level}";
            ShowBelow(row);
        }

        /// <summary>A player's team with its sign or the medal that it wears, or how many a team are.</summary>
        void ShowBelow(RankData row)
        {
            const float widest = 236;
            detail.Text = !row.IsTeam ? row.TeamName ?? "" : hasMembers && row.Capacity > 0 ? $"{row.Capacity}/{PlayerRow.MostMembers}" : "";
            below.Active = detail.Text != "";
            if (!below.Active) return;
            string? thing = row.IsTeam ? "team" : TeamCom.MedalOf(row.TeamNew);
            (sign.Active, mark.Active) = (thing is null, thing is not null);
            if (thing is null) sign.Show(row.Logo, row.LogoFrameLv);
            else mark.Sprite = Things.Portrait(thing);
            detail.Size = Vector2.Zero;
            if (detail.Width > widest) detail.Size = new(widest, 46);
        }

        void Open() => who?.Open();
    }
}

namespace Tumbletray.Game;

/// <summary>The three best players or teams on marble steps with their names. A tap opens the profile or the team.</summary>
public sealed class Podium : RectNode
{
    public const float High = 720;

    static readonly float[] faces = [270, 216, 216];

    static readonly Sprite ledge = new Skin
    {
        Top = 0xFFFFFF, Bottom = 0xC6D0F2, Rim = 0xFFC93C, Radius = 22, RimWidth = 7, LipHeight = 10, Shine = 0.6f,
    }.ToSprite("podium ledge");

    readonly Place[] places;

    /// <param name="isNow">Whether this shows the present ranking. Teams then have their number of members below the name.</param>
    /// <param name="written">Returns the score as text; by default the levels won in the month.</param>
    public Podium(bool isNow = false, Func<RankData, string>? written = null)
    {
        (Size, Mirrors) = (new(1080, High), false);
        written ??= static row => I18N.Amount(row.Level);
        places = [.. faces.Select((size, i) => new Place(i, size, isNow, written, row => row.Open(StaysHere)) { Offset = Rostrum.EdgeOf(i) })];
        Children =
        [
            new RectNode { Size = new(1080, High), Clips = true, Children = [new Image(Rostrum.Picture)] },
            new Image(ledge) { Anchor = Anchor.Bottom, Size = new(1070, 58) },
            Friend(-1), Friend(1), .. places.Reverse(),
        ];
    }

    /// <summary>Whether a tap on the player's own picture does nothing. Otherwise it leads to the player's page in the hall.</summary>
    public bool StaysHere { get; init; }

    /// <summary>Creates a little star that watches from a column.</summary>
    static Image Friend(int side)
    {
        var at = Rostrum.OnColumn(side) + new Vector2(0, 46);
        return new Image { Sprite = Things.Portrait("star_friend"), Size = new(124), Offset = at, Angles = new(0, 0, side * -10) }
            .Repeat(star => new Sequence()
                .Append(star.OffsetToY(at.Y + 14, 0.5f, Ease.OutQuad))
                .Append(star.OffsetToY(at.Y, 0.42f, Ease.InQuad))
                .Append(star.ScaleTo(new Vector3(1.08f, 0.92f, 1), 0.1f))
                .Append(star.ScaleTo(1, 0.2f))
                .Wait(1.2f + side * 0.3f));
    }

    /// <summary>Plays the animation in which the three appear on their steps, the winner last.</summary>
    public void Rise()
    {
        for (int i = 0; i < places.Length; i++) places[i].Appear((places.Length - 1 - i) * 0.16f);
    }

    /// <param name="best">The best, starting with the winner. If there are fewer than three, steps stay empty.</param>
    public void Show(IReadOnlyList<RankData> best)
    {
        for (int i = 0; i < places.Length; i++) places[i].Show(best.ElementAtOrDefault(i));
    }

    /// <summary>A place on the podium. Its position is the middle of the step's upper edge.</summary>
    sealed class Place : ButtonAnimation
    {
        const float Wide = 320;

        readonly RectNode somebody, figure;
        readonly FrameCom face;
        readonly TeamCom team;
        readonly NameCom name;
        readonly Label score, detail;
        readonly Stack below;
        readonly TeamCom sign;
        readonly Image mark;
        readonly bool hasMembers;
        readonly Func<RankData, string> written;
        RankData? who;

        public Place(int place, float size, bool hasMembers, Func<RankData, string> written, Action<RankData> open)
        {
            (this.hasMembers, this.written) = (hasMembers, written);
            (Size, Clicked) = (new(Wide, 500), () =>
            {
                if (who is not null) open(who);
            });
            var stand = Rostrum.StandOn(place) - Rostrum.EdgeOf(place);
            Children =
            [
                somebody = new RectNode("somebody")
                {
                    Children =
                    [
                        figure = new RectNode
                        {
                            Offset = stand - new Vector2(0, 10),
                            Children =
                            [
                                new Image(Bits.Glow) { Size = new(size * 1.3f, 90), Tint = new(0.1f, 0, 0.2f, 0.7f), Offset = new(0, 6) },
                                new Image
                                {
                                    Sprite = Things.LargePortrait("laurel"), Size = new(size * 1.56f), Offset = new(0, size / 2 + 4), Active = place == 0,
                                },
                                face = new FrameCom { Size = new(size), Offset = new(0, size / 2) },
                                team = new TeamCom { Size = new(size), Offset = new(0, size / 2) },
                                new Image { Sprite = Things.Portrait(PlayerRow.Cups[place]), Size = new(116), Offset = new(-size / 2 + 4, 44) },
                            ],
                        },
                        name = new NameCom { LetterSize = 50, Everyday = Lettering.OnScene, Size = new(Wide - 56, 64), Offset = new(0, -92) },
                        score = new Label("", Lettering.OnScene with { Size = 60, Fill = 0xFFE27A }) { Plain = true, Offset = new(0, -150) },
                        below = new Stack
                        {
                            Offset = new(0, -214), Gap = 12,
                            Children =
                            [
                                sign = new TeamCom { Size = new(48) },
                                mark = new Image { Size = new(48) },
                                detail = new Label("", Lettering.OnScene with { Size = 34 }) { Plain = true, Ellipsis = true, SmallestSize = 28 },
                            ],
                        },
                    ],
                },
            ];
        }

        public void Appear(float delay) => figure.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(delay);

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
            score.Text = written(row);
            ShowBelow(row);
        }

        /// <summary>Shows the team of a player, with the team's sign or medal. For a team, shows the number of members.</summary>
        void ShowBelow(RankData row)
        {
            const float widest = 212;
            detail.Text = !row.IsTeam ? row.TeamName ?? ""
                : hasMembers && row.Capacity > 0 ? $"{row.Capacity}/{PlayerRow.MostMembers}"
                : "";
            below.Active = detail.Text != "";
            if (!below.Active) return;
            string? thing = row.IsTeam ? "team" : TeamCom.MedalOf(row.TeamNew);
            (sign.Active, mark.Active) = (thing is null, thing is not null);
            if (thing is null) sign.Show(row.Logo, row.LogoFrameLv);
            else mark.Sprite = Things.Portrait(thing);
            detail.Size = Vector2.Zero;
            if (detail.Width > widest) detail.Size = new(widest, 68);
        }
    }
}

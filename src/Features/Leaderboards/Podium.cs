using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The three best players or teams on marble steps with their names. A tap opens the profile or the team.</summary>
public sealed class Podium : RectNode
{
    public const float PodiumHeight = 720;

    static readonly float[] faceSizes = [270, 216, 216];

    static readonly Sprite ledge = new Skin
    {
        Top = 0xFFFFFF, Bottom = 0xC6D0F2, Rim = 0xFFC93C, Radius = 22, RimWidth = 7, LipHeight = 10, Shine = 0.6f,
    }.ToSprite("podium ledge");

    readonly PodiumStep[] steps;

    /// <param name="showsMemberCount">Whether teams have their number of members below the name.</param>
    /// <param name="formatScore">Returns the score as text; by default the levels won in the month.</param>
    public Podium(bool showsMemberCount = false, Func<RankData, string>? formatScore = null)
    {
        Size = new(1080, PodiumHeight);
        MirrorsForRtl = false;
        formatScore ??= static row => I18N.FormatNumber(row.Level);
        steps = new PodiumStep[faceSizes.Length];
        for (int index = 0; index < steps.Length; index++)
        {
            steps[index] = new PodiumStep(index, showsMemberCount, formatScore, row => row.Open(IgnoresTapOnOwnPicture))
            {
                Offset = WinnersPodium.EdgePosition(index),
            };
        }
        Children =
        [
            new RectNode { Size = new(1080, PodiumHeight), ClipsContent = true, Children = [new Image(WinnersPodium.Picture)] },
            new Image(ledge) { Anchor = Anchor.Bottom, Size = new(1070, 58) },
            // The winner is drawn last, in front of the others.
            CreateStar(side: -1), CreateStar(side: 1), .. steps.Reverse(),
        ];
    }

    /// <summary>Whether a tap on the player's own picture does nothing. Otherwise it leads to the player's page in the hall.</summary>
    public bool IgnoresTapOnOwnPicture { get; init; }

    /// <summary>Creates a little star that watches from a column.</summary>
    /// <param name="side">-1 for the left column, 1 for the right one.</param>
    static Image CreateStar(int side)
    {
        var position = WinnersPodium.ColumnPosition(side) + new Vector2(0, 46);
        return new Image { Sprite = Things.SpriteOf("star_friend"), Size = new(124), Offset = position, Angles = new(0, 0, side * -10) }
            .Repeat(star => new Sequence()
                .Append(star.OffsetToY(position.Y + 14, 0.5f, Ease.OutQuad))
                .Append(star.OffsetToY(position.Y, 0.42f, Ease.InQuad))
                .Append(star.ScaleTo(new Vector3(1.08f, 0.92f, 1), 0.1f))
                .Append(star.ScaleTo(1, 0.2f))
                .Wait(1.2f + side * 0.3f));
    }

    /// <summary>Plays the animation in which the three appear on their steps, the winner last.</summary>
    public void PlayEntrance()
    {
        for (int i = 0; i < steps.Length; i++) steps[i].Appear((steps.Length - 1 - i) * 0.16f);
    }

    /// <param name="best">The best, starting with the winner. If there are fewer than three, steps stay empty.</param>
    public void Show(IReadOnlyList<RankData> best)
    {
        for (int i = 0; i < steps.Length; i++) steps[i].Show(best.ElementAtOrDefault(i));
    }

    /// <summary>A place on the podium. Its position is the middle of the step's upper edge.</summary>
    sealed class PodiumStep : GameButton
    {
        const float StepWidth = 320;

        readonly RectNode content, figure;
        readonly PlayerPicture face;
        readonly TeamLogo largeTeamLogo;
        readonly NameLabel name;
        readonly Label score, detailText;
        readonly Stack detailRow;
        readonly TeamLogo smallTeamLogo;
        readonly Image medal;
        readonly bool showsMemberCount;
        readonly Func<RankData, string> formatScore;
        RankData? shownRow;

        public PodiumStep(int index, bool showsMemberCount, Func<RankData, string> formatScore, Action<RankData> open)
        {
            this.showsMemberCount = showsMemberCount;
            this.formatScore = formatScore;
            Size = new(StepWidth, 500);
            Tapped = () =>
            {
                if (shownRow is not null) open(shownRow);
            };
            float size = faceSizes[index];
            var figureOffset = WinnersPodium.PlayerPosition(index) - WinnersPodium.EdgePosition(index);
            Children =
            [
                content = new RectNode("player or team")
                {
                    Children =
                    [
                        figure = new RectNode
                        {
                            Offset = figureOffset - new Vector2(0, 10),
                            Children =
                            [
                                new Image(EffectSprites.Glow) { Size = new(size * 1.3f, 90), Tint = new(0.1f, 0, 0.2f, 0.7f), Offset = new(0, 6) },
                                new Image
                                {
                                    Sprite = Things.LargeSpriteOf("laurel"), Size = new(size * 1.56f), Offset = new(0, size / 2 + 4), Active = index == 0,
                                },
                                face = new PlayerPicture { Size = new(size), Offset = new(0, size / 2) },
                                largeTeamLogo = new TeamLogo { Size = new(size), Offset = new(0, size / 2) },
                                new Image { Sprite = Things.SpriteOf(PlayerRow.Cups[index]), Size = new(116), Offset = new(-size / 2 + 4, 44) },
                            ],
                        },
                        name = new NameLabel { LetterSize = 50, PlainStyle = TextStyles.OnScene, Size = new(StepWidth - 56, 64), Offset = new(0, -92) },
                        score = new Label("", TextStyles.OnScene with { Size = 60, Fill = 0xFFE27A }) { IsPlainText = true, Offset = new(0, -150) },
                        detailRow = new Stack
                        {
                            Offset = new(0, -214), Gap = 12,
                            Children =
                            [
                                smallTeamLogo = new TeamLogo { Size = new(48) },
                                medal = new Image { Size = new(48) },
                                detailText = new Label("", TextStyles.OnScene with { Size = 34 }) { IsPlainText = true, Ellipsis = true, SmallestSize = 28 },
                            ],
                        },
                    ],
                },
            ];
        }

        public void Appear(float delay) => figure.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(delay);

        public void Show(RankData? row)
        {
            shownRow = row;
            content.Active = row is not null;
            Interactable = row is not null;
            // An empty step keeps its colour, unlike a disabled button.
            Tint = Colour.White;
            if (row is null) return;
            face.Active = !row.IsTeam;
            largeTeamLogo.Active = row.IsTeam;
            var look = PlayerLook.Of(row);
            if (row.IsTeam) largeTeamLogo.Show(row);
            else face.Show(look, isMarked: row.UID == PlayerData.Id);
            name.Show(row.Name ?? "", look.NameStyle);
            score.Text = formatScore(row);
            ShowDetails(row);
        }

        /// <summary>Shows the team of a player, with the team's logo or medal. For a team, shows the number of members.</summary>
        void ShowDetails(RankData row)
        {
            const float maxWidth = 212;
            detailText.Text = row.IsTeam ? MemberCountOf(row) : row.TeamName ?? "";
            detailRow.Active = detailText.Text != "";
            if (!detailRow.Active) return;
            string? iconName = row.IsTeam ? "team" : TeamLogo.MedalOf(row.TeamID);
            smallTeamLogo.Active = iconName is null;
            medal.Active = iconName is not null;
            if (iconName is null) smallTeamLogo.Show(row.Logo, row.League);
            else medal.Sprite = Things.SpriteOf(iconName);
            // Let the label be as wide as its text, up to a limit. Two lines are usually narrower than that.
            detailText.Size = Vector2.Zero;
            if (detailText.Width <= maxWidth) return;
            detailText.Size = new(maxWidth, 68);
            detailText.Size = new(MathF.Ceiling(detailText.Layout.Size.X), 68);
        }

        string MemberCountOf(RankData team) => showsMemberCount && team.Capacity > 0 ? $"{team.Capacity}/{SharedRules.MaxTeamMembers}" : "";
    }
}

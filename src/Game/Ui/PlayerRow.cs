using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// A player or a team in a ranking: place, picture, name and score. The player's own row is golden. Anything else that a ranking shows goes
/// into <see cref="End"/>, at the right.
/// </summary>
public sealed class PlayerRow : RectNode
{
    public const float RowHeight = 164;

    /// <summary>The distance of the name from the row's left edge.</summary>
    const float NameX = 290;

    public static readonly IReadOnlyList<string> Cups = ["cup_gold", "cup_silver", "cup_bronze"];

    readonly GameButton card;
    readonly Image cup, detailIcon;
    readonly Button? cupButton;
    Image? crown;
    readonly Label place, detail, score;
    readonly NameLabel name;
    readonly PlayerPicture face;
    readonly TeamLogo team;
    RankData data = new();

    static readonly TextStyle
        numberStyle = TextStyles.OnPanel with { Weight = TextWeight.Black, Size = 54 },
        longNumberStyle = numberStyle with { Size = 36 };

    /// <param name="scorePicture">The icon of what the score counts.</param>
    public PlayerRow(string scorePicture = "star")
    {
        Size = new(0, RowHeight);
        MirrorsForRtl = true;
        card = Add(new GameButton(Skins.Row, () => Tapped?.Invoke(data)) { Anchor = Anchor.Fill, Touchable = false });
        card.Children =
        [
            cup = new Image { Anchor = Anchor.Left, Size = new(112), Offset = new(78, 4) },
            place = new Label("", numberStyle) { IsCounter = true, Anchor = Anchor.Left, Size = new(110, 80), Offset = new(78, 2) },
            face = new PlayerPicture { Anchor = Anchor.Left, Offset = new(206, 3) },
            team = new TeamLogo { Anchor = Anchor.Left, Offset = new(206, 3) },
            name = new NameLabel { Align = TextAlign.Left },
            detailIcon = new Image { Anchor = Anchor.Left, Size = new(40), Offset = new(NameX + 20, -34) },
            detail = new Label("", TextStyles.OnPanel with { Size = 32, Fill = 0x7381B5 })
            {
                IsPlainText = true, Align = TextAlign.Left, VerticalAlign = VerticalAlign.Top, Wrap = false, Ellipsis = true,
            },
            End = new Stack
            {
                Anchor = Anchor.Right, Pivot = new(1, 0.5f), Offset = new(-36, 4), Gap = 12,
                Children =
                [
                    new Image { Sprite = Things.SpriteOf(scorePicture), Size = new(84) },
                    score = new Label("", numberStyle with { Size = 50 }) { IsCounter = true },
                ],
            },
        ];
    }

    /// <summary>Called when the row is tapped. Without it the row doesn't react.</summary>
    public Action<RankData>? Tapped
    {
        get;
        init
        {
            field = value;
            card.Touchable = value is not null;
        }
    }

    /// <summary>Called when the cup of one of the top three is tapped.</summary>
    public Action CupTapped
    {
        init => Add(cupButton = new Button { Anchor = Anchor.Left, Size = new(140, RowHeight), Offset = new(74, 0), Tapped = value });
    }

    public Stack End { get; }

    /// <summary>Whether this is the team's leader, who wears a crown.</summary>
    public bool IsLeader
    {
        set
        {
            if (value) crown ??= card.Add(CreateCrown());
            crown?.Active = value;
        }
    }

    static Image CreateCrown() => new()
    {
        Sprite = Things.SpriteOf("crown"), Anchor = Anchor.Left, Size = new(76), Offset = new(256, 54), Angles = new(0, 0, -16),
    };

    /// <summary>The room that the name leaves free at the row's end, in units.</summary>
    public float EndWidth { get; set; } = 300;

    /// <summary>Formats a score that is more than a number.</summary>
    public Func<long, string>? FormatScore
    {
        get;
        init
        {
            field = value;
            score.IsPlainText = true;
            score.Style = numberStyle with { Size = 40 };
        }
    }

    /// <summary>Stands below the name, instead of the player's team.</summary>
    public Stack? BelowName
    {
        get;
        init
        {
            field = Add(value!);
            value!.Anchor = Anchor.Left;
            value.Pivot = new(0, 0.5f);
            value.Offset = new(NameX, -40);
        }
    }

    /// <param name="rank">The place, from 1; 0 means that there is none yet.</param>
    /// <param name="points">A score to show instead of the one in <paramref name="data"/>.</param>
    public void Show(int rank, RankData data, bool isOwn = false, long? points = null)
    {
        this.data = data;
        card.Sprite = isOwn ? Skins.GoldRow : Skins.Row;
        cup.Active = rank >= 1 && rank <= Cups.Count;
        cupButton?.Active = cup.Active;
        if (cup.Active) cup.Sprite = Things.SpriteOf(Cups[rank - 1]);
        place.Text = cup.Active ? "" : rank switch { < 1 => "–", > SharedRules.LeaderboardRows => $"{SharedRules.LeaderboardRows}+", _ => $"{rank}" };
        place.Style = rank > 999 ? longNumberStyle : numberStyle;
        face.Active = !data.IsTeam;
        team.Active = data.IsTeam;
        var look = PlayerLook.Of(data);
        if (data.IsTeam) team.Show(data);
        else face.Show(look);
        name.Show(data.Name ?? "", look.NameStyle);
        detail.Text = BelowName is null ? DetailOf(data) : "";
        // An icon stands before the number of members, and before a player's team the medal that it won last month.
        string? detailPicture = null;
        if (detail.Text != "") detailPicture = data.IsTeam ? "team" : TeamLogo.MedalOf(teamId: data.TeamNew);
        detailIcon.Active = detailPicture is not null;
        if (detailPicture is not null) detailIcon.Sprite = Things.SpriteOf(detailPicture);
        detail.Inset = new(detailIcon.Active ? NameX + 54 : NameX, 94, EndWidth, 18);
        bool isNameOnly = detail.Text == "" && BelowName is null;
        // Centre a name that has nothing below it.
        name.Inset = isNameOnly ? new(NameX, 10, EndWidth, 16) : new(NameX, 20, EndWidth, 74);
        name.VerticalAlign = isNameOnly ? VerticalAlign.Middle : VerticalAlign.Bottom;
        long shownScore = points ?? data.Score;
        score.Text = FormatScore?.Invoke(shownScore) ?? I18N.FormatNumber(shownScore);
    }

    /// <summary>Returns the text below the name: the player's team, or the number of a team's members.</summary>
    static string DetailOf(RankData data)
    {
        if (!data.IsTeam) return data.TeamName ?? "";
        // In rankings, Capacity is the current number of members.
        int memberCount = data.Capacity;
        return memberCount > 0 ? $"{memberCount}/{SharedRules.MaxTeamMembers}" : "";
    }
}

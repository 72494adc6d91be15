namespace Tumbletray.Game;

/// <summary>
/// A player or a team in a ranking: place, picture, name and score. The player's own row is golden. Anything else that a ranking shows goes
/// into <see cref="End"/>, at the right.
/// </summary>
public sealed class PlayerRow : RectNode
{
    public const float High = 164;

    internal const int MostMembers = 50;

    const float NameAt = 290;

    public static readonly IReadOnlyList<string> Cups = ["cup_gold", "cup_silver", "cup_bronze"];

    readonly ButtonAnimation card;
    readonly Image cup, mark;
    readonly Button? cupButton;
    Image? crown;
    readonly Label place, detail, score;
    readonly NameCom name;
    readonly FrameCom face;
    readonly TeamCom team;
    RankData who = new();

    static readonly TextStyle
        numbers = Lettering.Reading with { Weight = TextWeight.Black, Size = 54 },
        longNumbers = numbers with { Size = 36 };

    /// <param name="thing">The icon of what the score counts.</param>
    public PlayerRow(string thing = "star")
    {
        (Size, Mirrors) = (new(0, High), true);
        card = Add(new ButtonAnimation(Skins.Row, () => Touched?.Invoke(who)) { Anchor = Anchor.Fill, Touchable = false });
        card.Children =
        [
            cup = new Image { Anchor = Anchor.Left, Size = new(112), Offset = new(78, 4) },
            place = new Label("", numbers) { Ticking = true, Anchor = Anchor.Left, Size = new(110, 80), Offset = new(78, 2) },
            face = new FrameCom { Anchor = Anchor.Left, Offset = new(206, 3) },
            team = new TeamCom { Anchor = Anchor.Left, Offset = new(206, 3) },
            name = new NameCom { Align = TextAlign.Left },
            mark = new Image { Anchor = Anchor.Left, Size = new(40), Offset = new(NameAt + 20, -34) },
            detail = new Label("", Lettering.Reading with { Size = 32, Fill = 0x7381B5 })
            {
                Plain = true, Align = TextAlign.Left, Place = TextPlace.Top, Wrap = false, Ellipsis = true,
            },
            End = new Stack
            {
                Anchor = Anchor.Right, Pivot = new(1, 0.5f), Offset = new(-36, 4), Gap = 12,
                Children =
                [
                    new Image { Sprite = Things.Portrait(thing), Size = new(84) },
                    score = new Label("", numbers with { Size = 50 }) { Ticking = true },
                ],
            },
        ];
    }

    /// <summary>Called when the row is tapped. Without it the row doesn't react.</summary>
    public Action<RankData>? Touched
    {
        get;
        init => card.Touchable = (field = value) is not null;
    }

    /// <summary>Called when the cup of one of the top three is tapped.</summary>
    public Action CupTouched
    {
        init => Add(cupButton = new Button { Anchor = Anchor.Left, Size = new(140, High), Offset = new(74, 0), Clicked = value });
    }

    public Stack End { get; }

    /// <summary>Whether this is the team's leader, who wears a crown.</summary>
    public bool Leads
    {
        set
        {
            if (value) crown ??= card.Add(Crown());
            crown?.Active = value;
        }
    }

    static Image Crown() => new()
    {
        Sprite = Things.Portrait("crown"), Anchor = Anchor.Left, Size = new(76), Offset = new(256, 54), Angles = new(0, 0, -16),
    };

    /// <summary>The room that the name leaves free at the row's end, in units.</summary>
    public float EndRoom { get; set; } = 300;

    /// <summary>Formats a score that is more than a number.</summary>
    public Func<long, string>? Written
    {
        get;
        init => (field, score.Plain, score.Style) = (value, true, numbers with { Size = 40 });
    }

    /// <summary>Stands below the name, instead of the player's team.</summary>
    public Stack? Below
    {
        get;
        init
        {
            field = Add(value!);
            (value!.Anchor, value.Pivot, value.Offset) = (Anchor.Left, new(0, 0.5f), new(NameAt, -40));
        }
    }

    /// <param name="rank">The place, from 1; 0 means that there is none yet.</param>
    /// <param name="points">A score to show instead of the one in <paramref name="who"/>.</param>
    public void Show(int rank, RankData who, bool isOwn = false, long? points = null)
    {
        this.who = who;
        card.Sprite = isOwn ? Skins.OwnRow : Skins.Row;
        cup.Active = rank >= 1 && rank <= Cups.Count;
        cupButton?.Active = cup.Active;
        if (cup.Active) cup.Sprite = Things.Portrait(Cups[rank - 1]);
        place.Text = cup.Active ? "" : rank switch { < 1 => "–", > 1000 => "1000+", _ => $"{rank}" };
        place.Style = rank > 999 ? longNumbers : numbers;
        (face.Active, team.Active) = (!who.IsTeam, who.IsTeam);
        var look = PlayerLook.Of(who);
        if (who.IsTeam) team.Show(who);
        else face.Show(look);
        name.Show(who.Name ?? "", look.Front);
        detail.Text = Below is not null ? ""
            : !who.IsTeam ? who.TeamName ?? ""
            : who.Capacity > 0 ? $"{who.Capacity}/{MostMembers}"
            : "";
        string? thing = detail.Text == "" ? null : who.IsTeam ? "team" : TeamCom.MedalOf(who.TeamNew);
        mark.Active = thing is not null;
        if (thing is not null) mark.Sprite = Things.Portrait(thing);
        detail.Inset = new(mark.Active ? NameAt + 54 : NameAt, 94, EndRoom, 18);
        bool isAlone = detail.Text == "" && Below is null;
        // Centre a name that has nothing below it.
        name.Inset = isAlone ? new(NameAt, 10, EndRoom, 16) : new(NameAt, 20, EndRoom, 74);
        name.Place = isAlone ? TextPlace.Middle : TextPlace.Bottom;
        score.Text = Written?.Invoke(points ?? who.Score) ?? I18N.Amount(points ?? who.Score);
    }
}

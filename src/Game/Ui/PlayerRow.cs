namespace Tumbletray.Game;

/// <summary>
/// A player or a team in a ranking: place, picture, name, score. The own row is golden. What else a ranking shows goes into
/// <see cref="End"/>, at the right.
/// </summary>
public sealed class PlayerRow : RectNode
{
    public const float High = 164;

    readonly Image card, cup, scoreIcon;
    readonly Label place, name, detail, score;
    readonly FrameCom face;
    readonly Image team, teamFrame;

    static readonly TextStyle numbers = Lettering.Reading with { Weight = TextWeight.Black, Size = 54 };

    /// <param name="thing">What the score counts.</param>
    public PlayerRow(string thing = "star")
    {
        Size = new(0, High);
        Children =
        [
            card = new Image { Anchor = Anchor.Fill },
            cup = new Image { Anchor = Anchor.Left, Size = new(112), Offset = new(78, 4) },
            place = new Label("", numbers) { Ticking = true, Anchor = Anchor.Left, Size = new(110, 80), Offset = new(78, 2), SmallestSize = 28, Wrap = false },
            face = new FrameCom { Anchor = Anchor.Left, Offset = new(206, 3) },
            team = new Image { Anchor = Anchor.Left, Offset = new(206, 3), Size = new(92), Children = [teamFrame = new Image { Inset = new(-16) }] },
            name = new Label { Plain = true, Align = TextAlign.Start, Place = TextPlace.Bottom, Inset = new(290, 20, 300, 74), SmallestSize = 28, Wrap = false, Ellipsis = true },
            detail = new Label("", Lettering.Reading with { Size = 32, Fill = 0x7381B5 })
            {
                Plain = true, Align = TextAlign.Start, Place = TextPlace.Top, Inset = new(290, 94, 300, 18), Wrap = false, Ellipsis = true,
            },
            End = new Stack
            {
                Anchor = Anchor.Right, Pivot = new(1, 0.5f), Offset = new(-36, 4), Gap = 12,
                Children = [scoreIcon = new Image { Sprite = Things.Portrait(thing), Size = new(84) }, score = new Label("", numbers with { Size = 50 }) { Ticking = true }],
            },
        ];
    }

    public Stack End { get; }

    /// <param name="rank">1 is the first.</param>
    public void Show(int rank, RankData who, bool isOwn = false)
    {
        card.Sprite = isOwn ? Skins.OwnRow : Skins.Row;
        cup.Active = rank is >= 1 and <= 3;
        if (cup.Active) cup.Sprite = Things.Portrait(rank switch { 1 => "cup_gold", 2 => "cup_silver", _ => "cup_bronze" });
        place.Text = cup.Active || rank < 1 ? "" : $"{rank}";
        bool isTeam = who.Logo is { Length: > 0 };
        (face.Active, team.Active) = (!isTeam, isTeam);
        if (isTeam)
        {
            ResLoadMgr.Instance.LoadCommonIcon(team, who.Logo!);
            ResLoadMgr.Instance.LoadTeamFrameLvIcon(teamFrame, who.LogoFrameLv);
        }
        else
        {
            face.SetIcon(who.Icon ?? "1");
            face.SetFrameShow(who.HeadFrame);
            face.SetBadgeStatus(who.UserBadge);
        }
        name.Style = NamePlates.Of(who.NameFront) with { Size = 46 };
        name.Text = (isTeam ? who.TeamName ?? who.Name : who.Name) ?? "";
        detail.Text = isTeam ? "" : who.TeamName ?? "";
        // A name without anything below it stands in the middle.
        name.Inset = detail.Text == "" ? new(290, 10, 300, 16) : new(290, 20, 300, 74);
        name.Place = detail.Text == "" ? TextPlace.Middle : TextPlace.Bottom;
        score.Text = $"{who.Score}";
    }
}

/// <summary>How a player's name is written: plainly, or as the season pass and the anglers' club earn it.</summary>
public static class NamePlates
{
    static readonly TextStyle
        plain = Lettering.Reading with { Weight = TextWeight.Black },
        festive = Lettering.Over(0x9A3D0B) with { Fill = 0xFFF3A6, FillBelow = 0xFFB21E },
        angler = Lettering.Over(0x0C4A78) with { Fill = 0xD9FFF6, FillBelow = 0x4FD6E8 };

    public static TextStyle Of(int front) => front switch { 1 => festive, 2 => angler, _ => plain };
}

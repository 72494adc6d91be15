namespace Tumbletray.Game;

/// <summary>
/// A player or a team in a ranking: place, picture, name, score. The own row is golden. What else a ranking shows goes into
/// <see cref="End"/>, at the right.
/// </summary>
public sealed class PlayerRow : RectNode
{
    public const float High = 164;

    readonly Image card, cup, scoreIcon;
    readonly Label place, detail, score;
    readonly NameCom name;
    readonly FrameCom face;
    readonly TeamCom team;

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
            team = new TeamCom { Anchor = Anchor.Left, Offset = new(206, 3) },
            name = new NameCom { Align = TextAlign.Start },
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
        bool isTeam = who.Icon is null;
        (face.Active, team.Active) = (!isTeam, isTeam);
        if (isTeam) team.Show(who.Logo!, who.LogoFrameLv);
        else face.Show(PlayerLook.Of(who));
        name.Show((isTeam ? who.TeamName ?? who.Name : who.Name) ?? "", who.NameFront);
        detail.Text = isTeam ? "" : who.TeamName ?? "";
        // A name without anything below it stands in the middle.
        name.Inset = detail.Text == "" ? new(290, 10, 300, 16) : new(290, 20, 300, 74);
        name.Place = detail.Text == "" ? TextPlace.Middle : TextPlace.Bottom;
        score.Text = $"{who.Score}";
    }
}

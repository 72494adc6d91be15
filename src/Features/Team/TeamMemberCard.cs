using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// A card with a member of a team: the place among the members by level, the face, the name, the level and the number of lives given.
/// </summary>
sealed class LaborStarItem : RectNode // alias TeamMemberCard
{
    public const int Columns = 3;

    public const float CardHeight = 384;

    /// <summary>The width for the two numbers below the face.</summary>
    const float FactsWidth = 256;

    static readonly TextStyle numberStyle = TextStyles.OnPanel with { Size = 44, Weight = TextWeight.Black };

    readonly GameButton card;
    readonly PlayerPicture face;
    readonly NameLabel name;
    readonly Image leaderCrown;
    readonly Button cup;

    /// <summary>The place, the level and the number of lives that the member has given.</summary>
    readonly Label place, level, helpCount;
    readonly Stack facts;
    Profile player = new();

    public LaborStarItem(Action<Profile> tapped)
    {
        Children =
        [
            card = new GameButton(Skins.Row, () => tapped(player)) { Anchor = Anchor.Fill },
            cup = new GameButton { Tapped = RankRows.OpenMasters, Anchor = Anchor.TopLeft, Size = new(116), Offset = new(54, -52) },
        ];
        card.Children =
        [
            place = new Label("", numberStyle) { IsCounter = true, Anchor = Anchor.TopLeft, Size = new(90, 70), Offset = new(50, -48) },
            face = new PlayerPicture { Anchor = Anchor.Top, Size = new(204), Offset = new(14, -128) },
            leaderCrown = new Image { Sprite = Things.SpriteOf("crown"), Anchor = Anchor.Top, Size = new(104), Offset = new(78, -36), Angles = new(0, 0, -16) },
            name = new NameLabel { LetterSize = 42, Anchor = Anchor.TopStretch, Size = new(-30, 58), Offset = new(0, -262) },
            facts = new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 56), Gap = 18, Children = [CreateFact("flag_green", out level), CreateFact("heart", out helpCount)],
            },
        ];

        static Stack CreateFact(string iconName, out Label number) => new()
        {
            Gap = 12,
            Children = [new Image { Sprite = Things.SpriteOf(iconName), Size = new(44) }, number = new Label("", numberStyle with { Size = 36 })],
        };
    }

    /// <param name="index">The position among the members, from 0. The first three have a cup instead of a number.</param>
    public void Init(int index, Profile player, bool isTeamLeader)
    {
        this.player = player;
        var row = UITeamInfoView.ToRow(player);
        var look = PlayerLook.Of(row);
        card.Sprite = player.UserId == PlayerData.Id ? Skins.GoldRow : Skins.Row;
        cup.Active = index < PlayerRow.Cups.Count;
        place.Text = cup.Active ? "" : $"{index + 1}";
        if (cup.Active) cup.Sprite = Things.SpriteOf(PlayerRow.Cups[index]);
        face.Show(look);
        name.Show(row.Name ?? "", look.NameStyle);
        level.Text = I18N.FormatNumber(row.Level);
        helpCount.Text = I18N.FormatNumber(player.Help);
        leaderCrown.Active = isTeamLeader;
        facts.Scale = new(MathF.Min(1, FactsWidth / facts.Area.Width));
    }
}

/*
 * Invites the player to the star cup and shows its ranking. Accepting the invitation joins the
 * round in StarCupModel and then opens the ranking page, which receives the callback. The ranking
 * page keeps no scores of its own: at each refresh it passes the model's player count and own
 * index to the list, and each row looks up its player by index. Rows are therefore only as current
 * as their last Show.
 */
namespace Tumbletray.Game;

/// <summary>The invitation to the star cup.</summary>
public sealed partial class UIStarCupStart : UIEventStart
{
    internal const string StarCup = "ID32672", EarnStars = "ID32673";

    static StarCupModel Cup => StarCupModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIStarCupStart>(onClosed: onClosed);

    public UIStarCupStart() : base(titleId: StarCup, new("stars", groundDistance: 540) { Figures = [PopUpScene.Figure("cup_silver", 430)] })
    {
        PictureHeight = 670;
        Sentence.SetText(EarnStars);
    }

    protected override long SecondsLeft => Cup.SecondsLeft;

    /// <summary>
    /// The round is joined before the ranking opens, so StarCupModel already treats the player as
    /// joined when that page first reads it.
    /// </summary>
    protected override void OnAccepted(Action next)
    {
        Cup.ChangeStartStatus(); // the player joins the round
        UIStarCup.OnShow(next);
    }
}

/// <summary>The page with the ranking by stars, below the cup. The chest in a row shows the rewards for its rank.</summary>
public sealed partial class UIStarCup : TesterOnlyPage
{
    readonly RankList<Row> rows;

    static StarCupModel Cup => StarCupModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIStarCup>(onClosed: onClosed);

    public UIStarCup() : base(Cup, "starcup", 0x5C6CF2, titleId: UIStarCupStart.StarCup, textId: UIStarCupStart.EarnStars, picture: "cup_silver") => Content =
    [
        new RectNode
        {
            // CupPosition is where the cup's foot stands, so the twinkling is centred 190 higher,
            // around the body of the cup.
            Anchor = Anchor.Top, Offset = StarTerrace.CupPosition + new Vector2(0, 190),
            Components = [new Particles(AmbientParticles.Twinkle with { EmitterSize = new(300, 300), Rate = 5, Burst = 8 })],
        },
        // The pivot is the cup's foot.
        new Image(Things.LargeSpriteOf("cup_silver"))
        {
            Anchor = Anchor.Top, Pivot = new(0.5f, 0.07f), Size = new(450), Offset = StarTerrace.CupPosition,
        }.Repeat(Reactions.SlowPulse),
        rows = new RankList<Row>(static () => new(), static (row, i) => row.Show(i)),
    ];

    protected override void Refresh()
    {
        base.Refresh();
        // The list begins below the cup. It ends above the footer, which is higher while it shows rewards.
        rows.Inset = new(40, 1124, 40, FooterHeight);
        rows.Show(Cup.Ranking.Count, Cup.OwnIndex);
    }

    /// <summary>
    /// A row can be given another index later, so Show sets everything that depends on the rank,
    /// including whether the chest is visible.
    /// </summary>
    sealed class Row : RectNode
    {
        static readonly string[] bestChests = ["chest_gold", "chest_purple", "chest_red"];

        readonly PlayerRow playerRow;
        readonly GameButton chest;
        readonly Image chestPicture;
        /// <summary>
        /// Counts from 1 and is 0 until the first Show. The chest's tap handler reads it.
        /// </summary>
        int rank;

        public Row()
        {
            Size = new(0, PlayerRow.RowHeight);
            Children =
            [
                playerRow = new PlayerRow { Inset = default },
                chest = new GameButton { Anchor = Anchor.Right, Size = new(130), Offset = new(-290, 4), Children = [chestPicture = new Image()] },
            ];
            // The handler is set once but reads the field at the tap, so it follows the rank that
            // was shown last.
            chest.Tapped = () => RewardTooltip.OnShow(chest, StarCupModel.RewardsOf(rank));
        }

        /// <summary>
        /// The index counts from 0 and must lie within the ranking. Index 3 becomes rank 4, and
        /// RewardsOf turns that back into table index 3.
        /// </summary>
        public void Show(int index)
        {
            var player = Cup.Ranking[index];
            rank = index + 1;
            playerRow.Show(rank, new() { Name = player.Name, Icon = player.Icon }, isOwn: index == Cup.OwnIndex, player.Score);
            // A rank beyond the reward table gets an empty list, which hides its chest.
            chest.Active = StarCupModel.RewardsOf(rank).Count > 0;
            // Indexes 0 to 2 get their own chest at size 146. From index 3 on, a silver one at 96
            // is used, which also keeps the array lookup in range.
            bool isBest = index < bestChests.Length;
            chestPicture.Sprite = Things.SpriteOf(isBest ? bestChests[index] : "chest_silver");
            chestPicture.Size = new(isBest ? 146 : 96);
        }
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The upper part of the pop-ups in which the player can give a level up. It shows either everything that this costs
/// (<see cref="IStake"/>) or, right after failing, what the player gets for going on.
/// </summary>
sealed class LevelFailedOut : RectNode // alias GiveUpPanel
{
    /// <summary>How far to the side of its picture a short number stands.</summary>
    const float ShortNumberX = 72;

    public LevelFailedOut() => ClipsContent = true;

    /// <summary>Replaces the content, for example with a page from <see cref="CreatePage"/>.</summary>
    public void ShowPage(RectNode page)
    {
        DestroyChildren();
        Add(page);
    }

    public void ShowLosses()
    {
        var losses = Losses();
        if (losses.Count == 0)
        {
            // Nothing is at stake, so there is only the question.
            const string leaveLevel = "ID30252";
            var picture = UserModel.Instance.HasUnlimitedLives
                ? CreateLoss(new("heart_infinite", Amount: ""))
                : new Image { Sprite = Things.SpriteOf("biscuit"), Size = new(310), Offset = new(0, 20) };
            ShowPage(CreatePage(picture, leaveLevel));
            return;
        }
        var row = losses.Count > 4 ? ArrangeLosses(losses, width: 700, maxScale: 0.62f, rows: 2) : ArrangeLosses(losses, width: 700);
        ShowPage(CreatePage(row, TextIdForLosses()));
    }

    static string TextIdForLosses()
    {
        const string onlyLife = "ID1060", finds = "ID680", onlyStreak = "ID1056", progress = "ID1055";
        int otherLossCount = LossesBesidesLife().Count;
        if (otherLossCount == 0) return onlyLife;
        if (HasFinds) return finds;
        bool hasStreak = WinningStreakModel.Instance.CurrentStakes().Any();
        return otherLossCount == 1 && hasStreak ? onlyStreak : progress;
    }

    static bool HasFinds => RunningLevel.Instance.TapHandler.FindsAtStake().Any();

    /// <summary>What the player would lose: the life and <see cref="LossesBesidesLife"/>.</summary>
    public static IReadOnlyList<Stake> Losses() =>
        [.. GameController.Instance.HasLevelCostLife ? [new Stake("heart", "-1")] : Array.Empty<Stake>(), .. LossesBesidesLife()];

    /// <summary>What features have at stake, and the finds of this level.</summary>
    public static IReadOnlyList<Stake> LossesBesidesLife() =>
    [
        .. Participants.Collect("level", static (IStake feature) => feature.CurrentStakes()),
        .. RunningLevel.Instance.TapHandler.FindsAtStake().Select(static kind => new Stake(kind.Name, $"-{kind.Count}")),
    ];

    /// <summary>Creates a picture with a sentence below it.</summary>
    public static RectNode CreatePage(RectNode picture, string textId, params object[] args)
    {
        picture.Offset += new Vector2(0, 56);
        return new RectNode("page")
        {
            Anchor = Anchor.Fill,
            Children =
            [
                picture,
                new TextI18N(textId, TextStyles.OnPanel with { Size = 52 }, args)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 62), Size = new(700, 124),
                },
            ],
        };
    }

    /// <summary>Creates a picture of something that the player loses, with the amount.</summary>
    static RectNode CreateLoss(Stake loss, float numberX = ShortNumberX) => new()
    {
        Size = new(280),
        Children =
        [
            new Image { Sprite = Things.SpriteOf(loss.Picture), Size = new(280) }.Repeat(Reactions.Beat),
            new Label(loss.Amount, TextStyles.OnScene with { Size = 130 }) { Offset = new(numberX, -98), Size = new(300, 160), Wrap = false, SmallestSize = 80 },
        ],
    };

    /// <summary>Arranges losses in one or more rows, as large as the width allows.</summary>
    public static RectNode ArrangeLosses(IReadOnlyList<Stake> losses, float width, float maxScale = 1, int rows = 1)
    {
        const float gap = 30, cellWidth = 280 + gap;
        // Beside its picture, a long number would run into its neighbour.
        float numberX = losses.All(static loss => loss.Amount.Length < 3) ? ShortNumberX : 0;
        int perRow = Math.Max((losses.Count + rows - 1) / rows, 1);
        return new Stack
        {
            Vertical = true, Gap = gap, Scale = new(MathF.Min(maxScale, width / (cellWidth * perRow))),
            Children = [.. losses.Chunk(perRow).Select(row => new Stack { Gap = gap, Children = [.. row.Select(loss => CreateLoss(loss, numberX))] })],
        };
    }
}

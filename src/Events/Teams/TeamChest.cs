namespace Tumbletray.Game;

/// <summary>
/// One of the <see cref="TeamBoxes"/>, drawn as a chest with the score that it needs. It is anchored to the top edge, like the scenery
/// behind it.
/// </summary>
sealed class TeamChest : GameButton
{
    internal static readonly string[] PictureNames = ["chest_blue", "chest_purple", "chest_gold"];

    /// <summary>The size of a chest for which <see cref="ShiningRays"/> have the right size without scaling.</summary>
    internal const float SizeForRays = 290;

    readonly TreasureChest chest;
    readonly RectNode rays;
    readonly Label requiredScore;
    readonly Image tick;

    /// <param name="index">The position in the row of chests, from 0.</param>
    public TeamChest(int index, float size, Action onTapped)
    {
        Anchor = Anchor.Top;
        Size = new(size);
        Tapped = onTapped;
        Children =
        [
            rays = new ShiningRays { Scale = new(size / SizeForRays) },
            chest = new TreasureChest(PictureNames[index]) { Size = new(size) },
            new Image(Skins.Pill)
            {
                Size = new(150, 66), Offset = new(0, -size * 0.48f),
                Children =
                [
                    requiredScore = new Label("", TextStyles.OnBlue with { Size = 42 }) { Inset = new(10, 0, 10, 6), Wrap = false, SmallestSize = 32 },
                    tick = new Image(Things.SpriteOf("tick")) { Size = new(66), Offset = new(84, 8) },
                ],
            },
        ];
    }

    /// <summary>Whether the player can open the chest now.</summary>
    public bool CanOpen => rays.Active;

    /// <param name="score">The score that the chest needs; null while unknown.</param>
    public void Show(int? score, bool isOpened, bool canOpen)
    {
        if (isOpened) chest.Open();
        else chest.Close();
        rays.Active = canOpen;
        tick.Active = isOpened;
        requiredScore.Text = score is { } known ? I18N.FormatNumber(known) : "--";
    }
}

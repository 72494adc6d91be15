namespace Tumbletray.Game;

/// <summary>
/// One of the three chests that a team opens together, with the score that it needs. It is anchored to the top edge, like the scenery
/// behind it.
/// </summary>
sealed class TeamChest : ButtonAnimation
{
    internal static readonly string[] Looks = ["chest_blue", "chest_purple", "chest_gold"];

    readonly TreasureChest chest;
    readonly RectNode light;
    readonly Label limit;
    readonly Image tick;

    public TeamChest(int number, float size, Action clicked)
    {
        (Anchor, Size, Clicked) = (Anchor.Top, new(size), clicked);
        Children =
        [
            light = new ShiningRays { Scale = new(size / 290) },
            chest = new TreasureChest(Looks[number]) { Size = new(size) },
            new Image(Skins.Pill)
            {
                Size = new(150, 66), Offset = new(0, -size * 0.48f),
                Children =
                [
                    limit = new Label("", Lettering.OnBlue with { Size = 42 }) { Inset = new(10, 0, 10, 6), Wrap = false, SmallestSize = 32 },
                    tick = new Image(Things.Portrait("tick")) { Size = new(66), Offset = new(84, 8) },
                ],
            },
        ];
    }

    /// <summary>Whether the player can open the chest now.</summary>
    public bool IsWaiting => light.Active;

    /// <param name="limit">The score that the chest needs; null while unknown.</param>
    public void Show(int? limit, bool isTaken, bool isWaiting)
    {
        if (isTaken) chest.Open();
        else chest.Close();
        (light.Active, tick.Active, this.limit.Text) = (isWaiting, isTaken, limit is { } known ? I18N.Amount(known) : "--");
    }
}

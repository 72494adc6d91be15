namespace Tumbletray.Game;

/// <summary>What an event shows on its crossing: who lives there, what one falls into, what leapers wear and what the pot holds.</summary>
public sealed record CrossingLook(CrossingPlan Plan, LeapWear Wear, string Splash, Colour Light, string Keeper, string Board, string Pot, int Coins, Colour Dark);

/// <summary>
/// A hundred racers leap from place to place: the way up to the pot, who is there already, who is in the air and who falls.
/// </summary>
public abstract class CrossingPage : UIPage
{
    readonly CrossingLook look;

    protected CrossingPage(string place, Colour colour, string titleId, CrossingLook look, Func<long> secondsLeft, Action help) : base(place, colour, titleId, secondsLeft, help)
    {
        this.look = look;
        Scenery.Landscape = look.Plan.Landscape;
    }

    protected IEnumerable<RectNode> Prize()
    {
        var top = look.Plan.Top(look.Plan.Stones.Length - 1);
        yield return new Image(Bits.Glow) { Tint = new(1, 0.9f, 0.5f, 0.9f), Size = new(700), Offset = top + new Vector2(0, 130) };
        yield return new Image { Sprite = Things.LargePortrait(look.Pot), Size = new(320), Offset = top + new Vector2(0, 136) };
        yield return new Label($"{look.Coins:N0}", Lettering.Golden with { Size = 88 }) { Offset = top + new Vector2(0, -16) };
    }

    /// <summary>Steps that lie ahead bear their number.</summary>
    /// <param name="isTaken">Racers stand on the first of them, so it has it in front.</param>
    protected IEnumerable<RectNode> Numbers(int first, bool isTaken = true) => from stone in Enumerable.Range(1, look.Plan.Stones.Length - 2)
        let size = look.Plan.SizeOf(stone)
        select new Label($"{first + stone}", Lettering.Over(look.Dark) with { Size = 150 * size }) { Offset = look.Plan.Top(stone) - new Vector2(0, isTaken && stone == 1 ? 128 * size : 0), Scale = new(1, 0.72f, 1) };

    /// <summary>Racers on a stone, those behind first.</summary>
    protected IEnumerable<RectNode> Crowd(int stone, Leap leap, params Vector2[] spots)
    {
        float size = look.Plan.SizeOf(stone);
        return spots.Select((spot, i) => new Leaper(EventSample.Face(i * 5 + stone * 3 + 3, isFramed: i == 2), look.Wear, i + stone, 148 * size, leap) { Offset = look.Plan.Top(stone) + spot * size });
    }

    /// <summary>All who take part but the player, in ten rows from the back to the front.</summary>
    protected IEnumerable<RectNode> Everybody(float back, float front)
    {
        for (int i = 0; i < 99; i++)
        {
            int row = i / 10, column = i % 10;
            float y = float.Lerp(back, front, row / 9f), size = Crossing.SizeAt(y), x = (column - 4.5f + (row & 1) * 0.5f - 0.25f) * 108 * MathF.Sqrt(size);
            yield return new Leaper(EventSample.Face(i * 7, isFramed: i % 17 == 5), look.Wear, i * 3 + row, 102 * size, i * 5 % 7 < 2 ? Leap.Cheers : Leap.Stands) { Offset = new(x, y + i * 29 % 17) };
        }
    }

    /// <summary>Somebody else in the air.</summary>
    protected RectNode Flying(PlayerLook who, int hat, float x, float y, float lean) => new Leaper(who, look.Wear, hat, 150, Leap.Flies, lean) { Offset = new(x, y) };

    protected IEnumerable<RectNode> Fallen(PlayerLook who, int hat, float x, float y, float lean) =>
    [
        new Image(Bits.Glow) { Tint = look.Light, Size = new(400, 230), Offset = new(x, y + 10) },
        new Leaper(who, look.Wear, hat, 150, Leap.Falls, lean) { Offset = new(x, y + 10) },
        new Image { Sprite = Things.LargePortrait(look.Splash), Size = new(260), Offset = new(x, y + 66) },
    ];

    /// <summary>The player, in the middle of the leap, with the way behind him.</summary>
    protected IEnumerable<RectNode> Own(Vector2 from, Vector2 at, float lean)
    {
        for (int i = 0; i < 9; i++)
        {
            float way = i / 9f;
            yield return new Image(Bits.Disc) { Tint = new(1, 0.97f, 0.7f, 0.15f + 0.7f * way), Size = new(14 + 26 * way), Offset = Vector2.Lerp(from, at, way) + new Vector2(lean * 6 * way * (1 - way), 60 * way) };
        }
        yield return new Image(Bits.Glow) { Tint = new(1, 0.95f, 0.6f, 0.8f), Size = new(520), Offset = at + new Vector2(0, 170) };
        yield return new Leaper(new("1", 0, 0, 0), look.Wear, 0, 240, Leap.Flies, lean, isOwn: true) { Offset = at };
    }

    protected IEnumerable<RectNode> Standing(Vector2 at) =>
        [new Image(Bits.Glow) { Tint = new(1, 0.95f, 0.6f, 0.8f), Size = new(480), Offset = at + new Vector2(0, 170) }, new Leaper(new("1", 0, 0, 0), look.Wear, 0, 240, isOwn: true) { Offset = at }];

    /// <summary>Whoever lives here counts who is left.</summary>
    protected IEnumerable<RectNode> Keeper(int left, Vector2 at) =>
    [
        new Image(Bits.Glow) { Tint = new(0.1f, 0.03f, 0.2f, 0.7f), Size = new(460, 200), Offset = at + new Vector2(0, -160) },
        new Image { Sprite = Things.LargePortrait(look.Keeper), Size = new(400), Offset = at },
        new Image { Sprite = Things.LargePortrait(look.Board), Size = new(330), Offset = at + new Vector2(0, -136) },
        new Label($"{left}/100", Lettering.Over(look.Dark) with { Size = 76 }) { Offset = at + new Vector2(0, -132), Size = new(264, 90), Wrap = false, SmallestSize = 40 },
        new Image { Sprite = Things.Portrait(look.Wear.Hats[1]), Size = new(104), Offset = at + new Vector2(-142, -68), Angles = new(0, 0, 16) },
    ];
}

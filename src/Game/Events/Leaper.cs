namespace Tumbletray.Game;

public enum Leap { Stands, Cheers, Flies, Falls }

/// <summary>What leapers wear in a place: boots, gloves and hats of several colours, by the names of their portraits.</summary>
public sealed record LeapWear(string Boot, string Hand, string[] Hats);

/// <summary>
/// A racer on a <see cref="Crossing"/>: his picture on feet of its own, with hands to wave and a hat against what he may fall into.
/// Its offset is where he stands; who is further away comes first among its neighbours.
/// </summary>
public sealed class Leaper : RectNode
{
    static readonly Colour shade = new(0.1f, 0.03f, 0.2f, 0.75f);

    /// <param name="number">Which of the hats.</param>
    /// <param name="size">Of his picture.</param>
    public Leaper(PlayerLook look, LeapWear wear, int number, float size, Leap leap = Leap.Stands, float lean = 0, bool isOwn = false)
    {
        bool isUp = leap != Leap.Stands, isOff = leap is Leap.Flies or Leap.Falls;
        var face = new FrameCom { Size = new(size), Offset = new(0, 0.68f * size) };
        face.Show(look, isMarked: isOwn);
        RectNode body = new()
        {
            Angles = new(0, 0, lean),
            Children =
            [
                Part(wear.Boot, isOff ? -0.3f : -0.19f, isOff ? 0.1f : 0.17f, 0.38f, isOff ? -34 : 0),
                Part(wear.Boot, isOff ? 0.26f : 0.19f, isOff ? 0.02f : 0.15f, 0.38f, isOff ? 22 : 0),
                new Block(isOwn ? 0x3A70E0 : 0xC4D4F0) { Size = new(0.77f * size), Offset = new(0, 0.68f * size) },
                face,
                Part(wear.Hats[number % wear.Hats.Length], 0.02f, 1.2f, 0.76f, number * 37 % 13 - 6),
                Part(wear.Hand, -0.5f, isUp ? 0.98f : 0.56f, 0.25f, isUp ? 24 : 150),
                Part(wear.Hand, 0.5f, isUp ? 1.04f : 0.56f, 0.25f, isUp ? -24 : -150),
            ],
        };
        if (leap == Leap.Cheers)
        {
            float high = (0.1f + number % 3 * 0.03f) * size, time = 0.24f + number * 7 % 5 * 0.02f;
            body.Repeat(hopping => new Sequence().Append(hopping.OffsetToY(high, time, Ease.OutQuad).From(0).Loop(2, back: true)));
        }
        Children = isOff ? [body] : [new Image(Bits.Glow) { Tint = shade, Size = new(1.5f * size, 0.62f * size), Offset = new(0.06f * size, 0.02f * size) }, body];

        Image Part(string thing, float x, float y, float part, float turn) =>
            new() { Sprite = Things.Portrait(thing), Size = new(part * size), Offset = new Vector2(x, y) * size, Angles = new(0, 0, turn) };
    }
}

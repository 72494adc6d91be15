namespace Tumbletray.Game;

/// <summary>
/// A tool, how it and the thing move while the step goes from 0 to 1, and what that sounds like. As a movement is a function of how
/// far the step is, a finger that rests holds it and one that hurries speeds it up.
/// </summary>
/// <param name="Frees">The thing comes out whole and joins the others in the bath.</param>
/// <param name="Froth">Gathers where the tool is at work.</param>
sealed record Way(string Tool, Action<RectNode, Image, float> Move, string Sound, bool Frees = false, string Froth = "")
{
    public static readonly Way
        Tweezers = new("tweezers", Pull, "Ear_bamao.mp3", Frees: true),
        Spoon = new("littlespoon", Dig, "Ear_wawugou1.mp3"),
        Brush = new("toothbrush", Scrub, "Ear_xiyachi.mp3", Froth: "foam"),
        Towel = new("towel", Scrub, "Ear_cashi.mp3"),
        Shower = new("showerhead", Blow, "Ear_chongxi.mp3", Froth: "drops"),
        Hairdryer = new("hairdryer", Blow, "Ear_buya2.mp3"),
        Fingers = new("hand", Press, "Ear_jidoudoudan.mp3");

    /// <summary>Three tugs, each stronger, and it is out.</summary>
    static void Pull(RectNode tool, Image thing, float t)
    {
        float tug = t < 0.8f ? MathF.Abs(MathF.Sin(t / 0.8f * 3 * MathF.PI)) * 60 * t : 260 * (t - 0.8f) / 0.2f;
        tool.Offset = thing.Offset = new Vector2(0.7f, -0.3f) * tug;
        thing.Scale = new(1 + tug / 500, 1 - tug / 900, 1);
        thing.Angles = new(0, 0, t < 0.8f ? 8 * MathF.Sin(t * 60) : 0);
    }

    /// <summary>To and fro from left to right; what it has passed is clean.</summary>
    static void Scrub(RectNode tool, Image thing, float t)
    {
        thing.FillFrom = FillFrom.Right;
        thing.Fill = 1 - t;
        tool.Offset = new((t - 0.5f) * thing.Width + 26 * MathF.Sin(t * 90), 20 * MathF.Cos(t * 90));
    }

    static void Dig(RectNode tool, Image thing, float t)
    {
        float peck = MathF.Abs(MathF.Sin(t * 4 * MathF.PI));
        tool.Offset = new Vector2(0.5f, -0.5f) * 70 * (1 - peck);
        thing.Scale = new(1 - MathF.Floor(t * 4) * 0.22f - 0.05f * peck);
    }

    static void Blow(RectNode tool, Image thing, float t)
    {
        tool.Offset = new(90 + 30 * MathF.Sin(t * 20), -90 + 20 * MathF.Cos(t * 20));
        (thing.Alpha, thing.Offset) = (1 - t * t, new(-40 * t, 60 * t));
    }

    /// <summary>It swells between two fingers until it bursts.</summary>
    static void Press(RectNode tool, Image thing, float t)
    {
        tool.Offset = new(40 - 20 * t, -30);
        thing.Scale = new(1 - 0.2f * t + 0.04f * MathF.Sin(t * 50), 1 + 0.5f * t, 1);
    }
}

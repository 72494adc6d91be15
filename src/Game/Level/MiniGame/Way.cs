namespace Tumbletray.Game;

/// <summary>
/// A tool, and how it and the treated object move while a step goes from 0 to 1. A movement depends only on that progress, so a resting
/// finger pauses it and a fast one speeds it up. While the player rubs, the tool follows the finger instead.
/// </summary>
sealed record Way(string Tool, Action<RectNode, Image, float> Move)
{
    /// <summary>Whether the object comes out whole and joins the others in the bath.</summary>
    public bool Frees { get; private init; }

    /// <summary>The picture of foam or spray around the tool; "" for none.</summary>
    public string Froth { get; private init; } = "";

    /// <summary>Whether the object appears and stays, instead of going away.</summary>
    public bool Brings { get; private init; }

    /// <summary>
    /// The number of crumbs that the object consists of; 0 if it is in one piece. The tool removes the crumbs that it reaches.
    /// </summary>
    public int Crumbs { get; private init; }

    public static readonly Way
        // Objects that come out whole
        Tweezers = new("tweezers", Pull) { Frees = true },
        Twist = new("tweezers", Unscrew) { Frees = true },
        Lure = new("cottonswab", Pull) { Frees = true },
        Pry = new("littlespoon", Pull) { Frees = true },
        Plunger = new("plunger", Suck) { Frees = true },
        Magnet = new("magnetrod", Attract) { Frees = true },
        Hook = new("crookstaff", Fish) { Frees = true },
        Perfume = new("spraybottle", Waft) { Frees = true, Froth = "bubblecloud" },

        // Soft or dirty things that are removed
        Spoon = new("littlespoon", Dig),
        Swab = new("cottonswab", Dab),
        Brush = new("toothbrush", Sweep) { Froth = "foam", Crumbs = 9 },
        LongBrush = new("toothbrush", Scrub) { Froth = "foam" },
        Comb = new("comb", Untangle),
        Unwind = new("tweezers", Scrub),
        Saw = new("littlesaw", Cut),
        Towel = new("towel", Scrub),
        Shower = new("showerhead", Blow) { Froth = "drops" },
        Hairdryer = new("hairdryer", Blow),
        Powder = new("powderpuff", Dab) { Froth = "bubblecloud" },
        Fingers = new("hand", Press),
        Rip = new("hand", TearOff),
        Part = new("hand", Open),

        // Things that are added
        Roller = new("taperoller", Spread) { Brings = true },
        Lipstick = new("lipstick", Spread) { Brings = true },
        Knock = new("hand", Grow) { Brings = true },
        Shut = new("hand", Close) { Brings = true };

    /// <summary>Three tugs, each stronger than the last, pull the object out.</summary>
    static void Pull(RectNode tool, Image thing, float t)
    {
        float tug = t < 0.8f ? MathF.Abs(MathF.Sin(t / 0.8f * 3 * MathF.PI)) * 60 * t : 260 * (t - 0.8f) / 0.2f;
        tool.Offset = thing.Offset = new Vector2(0.7f, -0.3f) * tug;
        thing.Scale = new(1 + tug / 500, 1 - tug / 900, 1);
        thing.Angles = new(0, 0, t < 0.8f ? 8 * MathF.Sin(t * 60) : 0);
    }

    /// <summary>The object turns and rises like a screw.</summary>
    static void Unscrew(RectNode tool, Image thing, float t)
    {
        thing.Scale = new(0.3f + 0.7f * MathF.Abs(MathF.Cos(t * 5 * MathF.PI)), 1, 1);
        thing.Offset = new(0, 130 * t * t);
        tool.Offset = new(10, 20 + 130 * t * t);
        tool.Angles = new(0, 0, 22 * MathF.Sin(t * 10 * MathF.PI));
    }

    /// <summary>The plunger is pressed on three times. Then the object pops out with it.</summary>
    static void Suck(RectNode tool, Image thing, float t)
    {
        float pump = t < 0.75f ? MathF.Abs(MathF.Sin(t / 0.75f * 3 * MathF.PI)) : 0, free = MathF.Max(t - 0.75f, 0) * 4;
        tool.Offset = new Vector2(50, -50) * (1 - pump) + new Vector2(170, -120) * free;
        thing.Offset = new Vector2(170, -120) * free;
        thing.Scale = new(1 - 0.2f * pump + 0.25f * t, 1 + 0.16f * pump + 0.1f * t, 1);
    }

    /// <summary>The object trembles, slides, and sticks to the magnet.</summary>
    static void Attract(RectNode tool, Image thing, float t)
    {
        Vector2 held = new(150, -110);
        tool.Offset = held * (1 - 0.25f * MathF.Sin(t * MathF.PI));
        thing.Offset = new Vector2(7 * MathF.Sin(t * 90), 5 * MathF.Cos(t * 70)) * (1 - t) + tool.Offset * t * t * t;
        thing.Angles = new(0, 0, 30 * t * t);
    }

    /// <summary>The object swings on the hook and is heaved out.</summary>
    static void Fish(RectNode tool, Image thing, float t)
    {
        float heave = t * t * 170, swing = 16 * MathF.Sin(t * 26) * (1 - t * 0.5f);
        tool.Offset = thing.Offset = new(heave * 0.5f, heave + 12 * MathF.Sin(t * 40));
        thing.Angles = new(0, 0, swing);
    }

    /// <summary>A nice smell wakes the insect that sleeps there, and it flutters up.</summary>
    static void Waft(RectNode tool, Image thing, float t)
    {
        float puff = MathF.Abs(MathF.Sin(t * 3 * MathF.PI)), up = MathF.Max(t - 0.45f, 0) / 0.55f;
        tool.Offset = new(100 - 16 * puff, -100 + 12 * puff);
        thing.Offset = new(50 * MathF.Sin(up * 9) * up, 170 * up);
        thing.Scale = new(1 - 0.35f * MathF.Abs(MathF.Sin(up * 22)), 1, 1);
    }

    /// <summary>Rounds the progress, so that large pictures are redrawn less often. The tool hides their jerky edge.</summary>
    static float Jerky(float t) => MathF.Floor(t * 24) / 24;

    /// <summary>The tool scrubs to and fro while it moves from left to right. Everything behind it is clean.</summary>
    static void Scrub(RectNode tool, Image thing, float t)
    {
        (thing.FillFrom, thing.Fill, thing.FillSoftness) = (FillFrom.Right, 1 - Jerky(t), 110);
        tool.Offset = new((t - 0.5f) * thing.Width + 26 * MathF.Sin(t * 90), 20 * MathF.Cos(t * 90));
    }

    /// <summary>Removes crumb after crumb, always the one nearest to the tool.</summary>
    static void Sweep(RectNode tool, Image thing, float t)
    {
        int left = (int)MathF.Ceiling(thing.Children.Count * (1 - t));
        while (true)
        {
            var crumbs = thing.Children.OfType<Image>().Where(static crumb => crumb.Active).ToList();
            if (crumbs.Count <= left) break;
            crumbs.MinBy(crumb => Vector2.DistanceSquared(crumb.Offset, tool.Offset))!.Active = false;
        }
        tool.Offset = new Vector2(MathF.Cos(t * 14), MathF.Sin(t * 14)) * thing.Width * 0.3f + new Vector2(22 * MathF.Sin(t * 110), 0);
    }

    static void Dig(RectNode tool, Image thing, float t)
    {
        float peck = MathF.Abs(MathF.Sin(t * 4 * MathF.PI));
        tool.Offset = new Vector2(0.5f, -0.5f) * 70 * (1 - peck);
        thing.Scale = new(1 - MathF.Floor(t * 4) * 0.22f - 0.05f * peck);
    }

    /// <summary>Each dab takes a little away.</summary>
    static void Dab(RectNode tool, Image thing, float t)
    {
        float touch = MathF.Abs(MathF.Sin(t * 5 * MathF.PI));
        tool.Offset = new Vector2(60, -60) * (1 - touch) + new Vector2(MathF.Sin(t * 12), MathF.Cos(t * 17)) * thing.Width * 0.2f;
        (thing.Alpha, thing.Scale) = (1 - t * t, new(1 - 0.3f * t + 0.05f * touch));
    }

    /// <summary>The comb goes from top to bottom, and the knots get smaller.</summary>
    static void Untangle(RectNode tool, Image thing, float t)
    {
        thing.Scale = new(1 - 0.7f * t, 1 - 0.75f * t, 1);
        thing.Angles = new(0, 0, 5 * MathF.Sin(t * 50) * (1 - t));
        tool.Offset = new(30 * MathF.Sin(t * 30), thing.Height * (0.5f - t) - 40 * MathF.Abs(MathF.Sin(t * 40)));
    }

    /// <summary>The object drops when the saw is through.</summary>
    static void Cut(RectNode tool, Image thing, float t)
    {
        float drop = MathF.Max(t - 0.85f, 0) / 0.15f;
        tool.Offset = new(70 * MathF.Sin(t * 80), thing.Height * (0.42f - 0.1f * t));
        thing.Angles = new(0, 0, 3 * MathF.Sin(t * 160) * (1 - drop) - 40 * drop);
        (thing.Offset, thing.Alpha) = (new(0, -260 * drop * drop), 1 - drop * drop);
    }

    static void Blow(RectNode tool, Image thing, float t)
    {
        tool.Offset = new(90 + 30 * MathF.Sin(t * 20), -90 + 20 * MathF.Cos(t * 20));
        (thing.Alpha, thing.Offset) = (1 - t * t, new(-40 * t, 60 * t));
    }

    /// <summary>The object swells between two fingers until it bursts.</summary>
    static void Press(RectNode tool, Image thing, float t)
    {
        tool.Offset = Vector2.Zero;
        thing.Scale = new(1 - 0.3f * t + 0.04f * MathF.Sin(t * 50), 1 + 0.45f * t, 1);
    }

    /// <summary>The object comes out of the tool, from left to right.</summary>
    static void Spread(RectNode tool, Image thing, float t)
    {
        (thing.Fill, thing.FillSoftness) = (t < 1 ? Jerky(t) : 1, 110);
        tool.Offset = new((t - 0.5f) * thing.Width, 14 * MathF.Sin(t * 60));
    }

    /// <summary>A careful little pull, and then off in one go.</summary>
    static void TearOff(RectNode tool, Image thing, float t)
    {
        float rip = t < 0.6f ? 0.06f * MathF.Sin(t / 0.6f * MathF.PI) : (t - 0.6f) / 0.4f;
        rip *= rip;
        tool.Offset = new Vector2(thing.Width * 0.4f, 0) + new Vector2(-260, 200) * rip;
        (thing.Offset, thing.Angles) = (new Vector2(-260, 200) * rip, new(0, 0, -50 * rip));
        thing.Scale = new(1 - 0.5f * rip, 1 + 0.2f * rip, 1);
    }

    /// <summary>The tool knocks, and the object grows by itself.</summary>
    static void Grow(RectNode tool, Image thing, float t)
    {
        float knock = MathF.Abs(MathF.Sin(MathF.Min(t, 0.4f) / 0.4f * 3 * MathF.PI)), come = Math.Clamp((t - 0.4f) / 0.45f, 0, 1), past = come * (1 - come);
        tool.Offset = new Vector2(50, -60) * (1 - knock);
        thing.Scale = new(come + past * 0.6f, come + past * 1.2f, 1);
    }

    /// <summary>The object is pulled up like a curtain.</summary>
    static void Open(RectNode tool, Image thing, float t)
    {
        float up = t * t * (3 - 2 * t);
        (thing.Scale, thing.Offset) = (new(1 + 0.06f * up, 1 - up, 1), new(0, thing.Height * 0.3f * up));
        tool.Offset = new(30, thing.Height * 0.4f * up);
    }

    /// <summary>The object falls like a curtain.</summary>
    static void Close(RectNode tool, Image thing, float t)
    {
        float down = t * t * (3 - 2 * t);
        (thing.Scale, thing.Offset) = (new(1, MathF.Max(down, 0.01f), 1), new(0, thing.Height * 0.3f * (1 - down)));
        tool.Offset = new(30, thing.Height * 0.4f * (1 - down));
    }
}

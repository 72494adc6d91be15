namespace Tumbletray.Game;

/// <summary>
/// A tool, and how it and the treated object move while a step goes from 0 to 1. A movement depends only on that progress, so a resting
/// finger pauses it and a fast one speeds it up. While the player rubs, the tool follows the finger instead.
/// </summary>
/// <param name="Move">Places the tool and the treated object as they are at a progress from 0 to 1.</param>
sealed record ToolMotion(string Tool, Action<RectNode, Image, float> Move)
{
    /// <summary>Whether the object comes out whole. It then sits in the tub with the patient and waves.</summary>
    public bool FreesObject { get; private init; }

    /// <summary>The picture of foam or spray around the tool; "" for none.</summary>
    public string Spray { get; private init; } = "";

    /// <summary>Whether the object appears and stays, instead of going away.</summary>
    public bool AddsObject { get; private init; }

    /// <summary>
    /// The number of crumbs that the object consists of; 0 if it is in one piece. The tool removes the crumbs that it reaches.
    /// </summary>
    public int CrumbCount { get; private init; }

    public static readonly ToolMotion
        // Objects that come out whole
        Tweezers = new("tweezers", Pull) { FreesObject = true },
        Twist = new("tweezers", Unscrew) { FreesObject = true },
        Lure = new("cottonswab", Pull) { FreesObject = true },
        Pry = new("littlespoon", Pull) { FreesObject = true },
        Plunger = new("plunger", Suck) { FreesObject = true },
        Magnet = new("magnetrod", Attract) { FreesObject = true },
        Hook = new("crookstaff", Fish) { FreesObject = true },
        Perfume = new("spraybottle", Waft) { FreesObject = true, Spray = "bubblecloud" },

        // Soft or dirty things that are removed
        Spoon = new("littlespoon", Dig),
        Swab = new("cottonswab", Dab),
        Brush = new("toothbrush", Sweep) { Spray = "foam", CrumbCount = 9 },
        LongBrush = new("toothbrush", Scrub) { Spray = "foam" },
        Comb = new("comb", Untangle),
        Unwind = new("tweezers", Scrub),
        Saw = new("littlesaw", Cut),
        Towel = new("towel", Scrub),
        Shower = new("showerhead", Blow) { Spray = "drops" },
        Hairdryer = new("hairdryer", Blow),
        Powder = new("powderpuff", Dab) { Spray = "bubblecloud" },
        Fingers = new("hand", Press),
        Rip = new("hand", TearOff),
        PullOpen = new("hand", Open),

        // Things that are added
        Roller = new("taperoller", Spread) { AddsObject = true },
        Lipstick = new("lipstick", Spread) { AddsObject = true },
        Knock = new("hand", Grow) { AddsObject = true },
        PullShut = new("hand", Close) { AddsObject = true };

    /// <summary>Three tugs, each stronger than the last, pull the object out.</summary>
    static void Pull(RectNode tool, Image target, float t)
    {
        float tug = t < 0.8f ? MathF.Abs(MathF.Sin(t / 0.8f * 3 * MathF.PI)) * 60 * t : 260 * (t - 0.8f) / 0.2f;
        tool.Offset = target.Offset = new Vector2(0.7f, -0.3f) * tug;
        target.Scale = new(1 + tug / 500, 1 - tug / 900, 1);
        target.Angles = new(0, 0, t < 0.8f ? 8 * MathF.Sin(t * 60) : 0);
    }

    /// <summary>The object turns and rises like a screw.</summary>
    static void Unscrew(RectNode tool, Image target, float t)
    {
        target.Scale = new(0.3f + 0.7f * MathF.Abs(MathF.Cos(t * 5 * MathF.PI)), 1, 1);
        target.Offset = new(0, 130 * t * t);
        tool.Offset = new(10, 20 + 130 * t * t);
        tool.Angles = new(0, 0, 22 * MathF.Sin(t * 10 * MathF.PI));
    }

    /// <summary>The plunger is pressed on three times. Then the object pops out with it.</summary>
    static void Suck(RectNode tool, Image target, float t)
    {
        float pump = t < 0.75f ? MathF.Abs(MathF.Sin(t / 0.75f * 3 * MathF.PI)) : 0, pulled = MathF.Max(t - 0.75f, 0) * 4;
        tool.Offset = new Vector2(50, -50) * (1 - pump) + new Vector2(170, -120) * pulled;
        target.Offset = new Vector2(170, -120) * pulled;
        target.Scale = new(1 - 0.2f * pump + 0.25f * t, 1 + 0.16f * pump + 0.1f * t, 1);
    }

    /// <summary>The object trembles, slides, and sticks to the magnet.</summary>
    static void Attract(RectNode tool, Image target, float t)
    {
        Vector2 magnetOffset = new(150, -110);
        tool.Offset = magnetOffset * (1 - 0.25f * MathF.Sin(t * MathF.PI));
        target.Offset = new Vector2(7 * MathF.Sin(t * 90), 5 * MathF.Cos(t * 70)) * (1 - t) + tool.Offset * t * t * t;
        target.Angles = new(0, 0, 30 * t * t);
    }

    /// <summary>The object swings on the hook and is heaved out.</summary>
    static void Fish(RectNode tool, Image target, float t)
    {
        float heave = t * t * 170, swing = 16 * MathF.Sin(t * 26) * (1 - t * 0.5f);
        tool.Offset = target.Offset = new(heave * 0.5f, heave + 12 * MathF.Sin(t * 40));
        target.Angles = new(0, 0, swing);
    }

    /// <summary>A nice smell wakes the insect that sleeps there, and it flutters up.</summary>
    static void Waft(RectNode tool, Image target, float t)
    {
        float puff = MathF.Abs(MathF.Sin(t * 3 * MathF.PI)), up = MathF.Max(t - 0.45f, 0) / 0.55f;
        tool.Offset = new(100 - 16 * puff, -100 + 12 * puff);
        target.Offset = new(50 * MathF.Sin(up * 9) * up, 170 * up);
        target.Scale = new(1 - 0.35f * MathF.Abs(MathF.Sin(up * 22)), 1, 1);
    }

    /// <summary>Rounds the progress, so that large pictures are redrawn less often. The tool hides their jerky edge.</summary>
    static float InSteps(float t) => MathF.Floor(t * 24) / 24;

    /// <summary>The tool scrubs to and fro while it moves from left to right. Everything behind it is clean.</summary>
    static void Scrub(RectNode tool, Image target, float t)
    {
        target.FillFrom = FillFrom.Right;
        target.Fill = 1 - InSteps(t);
        target.FillFadeLength = 110;
        tool.Offset = new((t - 0.5f) * target.Width + 26 * MathF.Sin(t * 90), 20 * MathF.Cos(t * 90));
    }

    /// <summary>Removes crumb after crumb, always the one nearest to the tool.</summary>
    static void Sweep(RectNode tool, Image target, float t)
    {
        int remaining = (int)MathF.Ceiling(target.Children.Count * (1 - t));
        while (true)
        {
            var crumbs = target.Children.OfType<Image>().Where(static crumb => crumb.Active).ToList();
            if (crumbs.Count <= remaining) break;
            crumbs.MinBy(crumb => Vector2.DistanceSquared(crumb.Offset, tool.Offset))!.Active = false;
        }
        tool.Offset = new Vector2(MathF.Cos(t * 14), MathF.Sin(t * 14)) * target.Width * 0.3f + new Vector2(22 * MathF.Sin(t * 110), 0);
    }

    static void Dig(RectNode tool, Image target, float t)
    {
        float peck = MathF.Abs(MathF.Sin(t * 4 * MathF.PI));
        tool.Offset = new Vector2(0.5f, -0.5f) * 70 * (1 - peck);
        target.Scale = new(1 - MathF.Floor(t * 4) * 0.22f - 0.05f * peck);
    }

    /// <summary>Each dab takes a little away.</summary>
    static void Dab(RectNode tool, Image target, float t)
    {
        float touch = MathF.Abs(MathF.Sin(t * 5 * MathF.PI));
        tool.Offset = new Vector2(60, -60) * (1 - touch) + new Vector2(MathF.Sin(t * 12), MathF.Cos(t * 17)) * target.Width * 0.2f;
        target.Alpha = 1 - t * t;
        target.Scale = new(1 - 0.3f * t + 0.05f * touch);
    }

    /// <summary>The comb goes from top to bottom, and the knots get smaller.</summary>
    static void Untangle(RectNode tool, Image target, float t)
    {
        target.Scale = new(1 - 0.7f * t, 1 - 0.75f * t, 1);
        target.Angles = new(0, 0, 5 * MathF.Sin(t * 50) * (1 - t));
        tool.Offset = new(30 * MathF.Sin(t * 30), target.Height * (0.5f - t) - 40 * MathF.Abs(MathF.Sin(t * 40)));
    }

    /// <summary>The object drops when the saw is through.</summary>
    static void Cut(RectNode tool, Image target, float t)
    {
        float drop = MathF.Max(t - 0.85f, 0) / 0.15f;
        tool.Offset = new(70 * MathF.Sin(t * 80), target.Height * (0.42f - 0.1f * t));
        target.Angles = new(0, 0, 3 * MathF.Sin(t * 160) * (1 - drop) - 40 * drop);
        target.Offset = new(0, -260 * drop * drop);
        target.Alpha = 1 - drop * drop;
    }

    static void Blow(RectNode tool, Image target, float t)
    {
        tool.Offset = new(90 + 30 * MathF.Sin(t * 20), -90 + 20 * MathF.Cos(t * 20));
        target.Alpha = 1 - t * t;
        target.Offset = new(-40 * t, 60 * t);
    }

    /// <summary>The object swells between two fingers until it bursts.</summary>
    static void Press(RectNode tool, Image target, float t)
    {
        tool.Offset = Vector2.Zero;
        target.Scale = new(1 - 0.3f * t + 0.04f * MathF.Sin(t * 50), 1 + 0.45f * t, 1);
    }

    /// <summary>The object comes out of the tool, from left to right.</summary>
    static void Spread(RectNode tool, Image target, float t)
    {
        target.Fill = InSteps(t);
        target.FillFadeLength = 110;
        tool.Offset = new((t - 0.5f) * target.Width, 14 * MathF.Sin(t * 60));
    }

    /// <summary>A careful little pull, and then off in one go.</summary>
    static void TearOff(RectNode tool, Image target, float t)
    {
        float rip = t < 0.6f ? 0.06f * MathF.Sin(t / 0.6f * MathF.PI) : (t - 0.6f) / 0.4f;
        rip *= rip;
        tool.Offset = new Vector2(target.Width * 0.4f, 0) + new Vector2(-260, 200) * rip;
        target.Offset = new Vector2(-260, 200) * rip;
        target.Angles = new(0, 0, -50 * rip);
        target.Scale = new(1 - 0.5f * rip, 1 + 0.2f * rip, 1);
    }

    /// <summary>The tool knocks, and the object grows by itself.</summary>
    static void Grow(RectNode tool, Image target, float t)
    {
        float knock = MathF.Abs(MathF.Sin(MathF.Min(t, 0.4f) / 0.4f * 3 * MathF.PI));
        float growth = Math.Clamp((t - 0.4f) / 0.45f, 0, 1), overshoot = growth * (1 - growth);
        tool.Offset = new Vector2(50, -60) * (1 - knock);
        target.Scale = new(growth + overshoot * 0.6f, growth + overshoot * 1.2f, 1);
    }

    /// <summary>The object is pulled up like a curtain.</summary>
    static void Open(RectNode tool, Image target, float t)
    {
        float up = t * t * (3 - 2 * t);
        target.Scale = new(1 + 0.06f * up, 1 - up, 1);
        target.Offset = new(0, target.Height * 0.3f * up);
        tool.Offset = new(30, target.Height * 0.4f * up);
    }

    /// <summary>The object falls like a curtain.</summary>
    static void Close(RectNode tool, Image target, float t)
    {
        float down = t * t * (3 - 2 * t);
        target.Scale = new(1, MathF.Max(down, 0.01f), 1);
        target.Offset = new(0, target.Height * 0.3f * (1 - down));
        tool.Offset = new(30, target.Height * 0.4f * (1 - down));
    }
}

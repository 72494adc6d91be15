using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Biscuit, the ginger cat. It sits, and now and then it blinks, looks around or wags its tail.</summary>
public sealed class Biscuit : Node
{
    const uint Fur = 0xFF9A3C, Stripe = 0xE0701E, White = 0xFFF7EC, Pink = 0xFF9DB0;

    internal static readonly Dictionary<string, SceneryPiece> BodyParts = new()
    {
        ["catbody"] = new(Body, Radius: 0.36f, CentreHeight: 0.2f),
        ["cathead"] = new(Head, 0.32f, 0.12f),
        ["cateye"] = new(() => Parts.Eye().Scale(0.36f), 0.05f),
        ["cattail"] = new(Tail, 0.42f),
    };

    /// <summary>The animations. Each key is a time in seconds and the degrees, distance or factor reached then.</summary>
    static readonly Dictionary<string, Clip> clips = new()
    {
        ["blink"] = Blink(secondBlink: 0),
        ["blinktwice"] = Blink(secondBlink: 0.26f),
        ["wag"] = new Clip(2.4f).Turn("cattail", Vector3.UnitY, (0.3f, -22), (0.7f, 14), (1.1f, -22), (1.5f, 14), (1.9f, -10), (2.4f, 0)),
        ["look"] = new Clip(3).Turn("cathead", Vector3.UnitY, (0.4f, 32), (1.2f, 32), (1.8f, -24), (2.5f, -24), (3, 0))
            .Turn("cathead", Vector3.UnitZ, (0.4f, 6), (1.2f, 6), (1.8f, -5), (2.5f, -5), (3, 0)),
        ["cheer"] = new Clip(1.6f)
            .Move("catbody", Vector3.UnitY, (0.1f, -0.02f), (0.34f, 0.34f), (0.58f, 0), (0.68f, -0.02f), (0.9f, 0.24f), (1.12f, 0), (1.6f, 0))
            .Move("cattail", Vector3.UnitY, (0.1f, -0.02f), (0.34f, 0.34f), (0.58f, 0), (0.68f, -0.02f), (0.9f, 0.24f), (1.12f, 0), (1.6f, 0))
            // An axis of -0.5 makes the body thinner while it gets taller.
            .Scale("catbody", new(-0.5f, 1, -0.5f),
                (0.1f, 0.84f), (0.3f, 1.12f), (0.58f, 1), (0.66f, 0.86f), (0.86f, 1.1f), (1.12f, 1), (1.2f, 0.92f), (1.4f, 1))
            .Turn("cattail", Vector3.UnitY, (0.2f, -30), (0.5f, 20), (0.8f, -30), (1.1f, 20), (1.6f, 0))
            .Scale("cateye", Vector3.UnitY, (0.12f, 0.12f), (1.2f, 0.12f), (1.35f, 1))
            .Scale("othereye", Vector3.UnitY, (0.12f, 0.12f), (1.2f, 0.12f), (1.35f, 1)),
        ["purr"] = new Clip(1.6f).Scale("catbody", new(-0.5f, 1, -0.5f), (0.4f, 0.94f), (0.9f, 1.05f), (1.6f, 1))
            .Scale("cateye", Vector3.UnitY, (0.3f, 0.15f), (1.2f, 0.15f), (1.5f, 1))
            .Scale("othereye", Vector3.UnitY, (0.3f, 0.15f), (1.2f, 0.15f), (1.5f, 1)),
    };

    /// <summary>The clips that play by themselves. Blinking is the most frequent.</summary>
    static readonly string[] habits = ["blink", "wag", "blinktwice", "look", "blink", "wag", "blink", "purr"];

    readonly ClipPlayer clipPlayer = new(clips);

    public Biscuit()
    {
        var eye = Home.BodyPart("cateye", new(0.062f, 0.125f, 0.135f));
        var otherEye = Home.BodyPart("cateye", new(-0.062f, 0.125f, 0.135f));
        // Both eyes are the same model. The clips tell them apart by their names.
        otherEye.Name = "othereye";
        Children =
        [
            Home.BodyPart("catbody", Vector3.Zero, Home.BodyPart("cathead", new(0, 0.36f, 0.05f), eye, otherEye)),
            Home.BodyPart("cattail", new(0, 0.05f, -0.15f)),
        ];
        Components = [clipPlayer];
    }

    protected override void OnStart() => Run(PlayHabits());

    IEnumerator<Wait> PlayHabits()
    {
        for (int i = 0; ; i++)
        {
            // Pauses of 2.5 to 6.5 seconds, which seem random
            yield return 2.5f + i * 7 % 5;
            clipPlayer.Play(habits[i % habits.Length]);
            yield return Wait.Until(() => clipPlayer.CurrentClip is null);
        }
    }

    /// <param name="secondBlink">When a second blink starts, in seconds. 0 for a single blink.</param>
    static Clip Blink(float secondBlink)
    {
        (float, float)[] once = [(0.06f, 0.1f), (0.1f, 0.1f), (0.18f, 1)];
        var keys = secondBlink == 0 ? once : [.. once, (secondBlink, 1), (secondBlink + 0.06f, 0.1f), (secondBlink + 0.1f, 0.1f), (secondBlink + 0.18f, 1)];
        return new Clip(secondBlink + 0.18f).Scale("cateye", Vector3.UnitY, keys).Scale("othereye", Vector3.UnitY, keys);
    }

    /// <summary>The whole cat as one model without moving parts.</summary>
    internal static Clay Portrait() =>
        Body().Add(HeadWithEyes().Move(0, 0.36f, 0.05f)).Add(Tail().Move(0, 0.05f, -0.15f)).Move(-0.04f, -0.32f, 0).Scale(2.8f);

    /// <summary>The head as one model, for signs. The living cat has separate eyes, which can blink.</summary>
    internal static Clay HeadWithEyes() => Head().Add(Parts.Eye().Scale(0.36f).Move(0.062f, 0.125f, 0.135f).MirrorX());

    static Clay Body()
    {
        var leg = Rod(new(0.06f, 0.2f, 0.13f), new(0.065f, 0.04f, 0.17f), 0.045f, 0.045f, Fur)
            .Add(Ellipsoid(0.052f, 0.036f, 0.062f, White).Move(0.065f, 0.035f, 0.19f));
        return Ellipsoid(0.17f, 0.22f, 0.18f, Fur).Move(0, 0.2f, -0.02f).Paint(Stripe, p => p.Z < 0.06f && MathF.Sin(p.Y * 42) > 0.45f)
            .Blend(Ellipsoid(0.1f, 0.14f, 0.07f, White).Move(0, 0.22f, 0.12f), 0.03f)
            // The hind legs
            .Blend(Ellipsoid(0.1f, 0.11f, 0.13f, Fur).Move(0.13f, 0.1f, 0), 0.04f)
            .Blend(Ellipsoid(0.1f, 0.11f, 0.13f, Fur).Move(-0.13f, 0.1f, 0), 0.04f)
            .Add(leg.MirrorX())
            .Add(Ellipsoid(0.055f, 0.036f, 0.08f, White).Move(0.15f, 0.035f, 0.12f).MirrorX());
    }

    static Clay Head()
    {
        var ear = Rod(new(0.09f, 0.17f, 0), new(0.135f, 0.28f, -0.01f), 0.065f, 0.018f, Fur)
            .Add(Rod(new(0.093f, 0.18f, 0.035f), new(0.13f, 0.26f, 0.015f), 0.04f, 0.01f, Pink));
        return Ellipsoid(0.18f, 0.145f, 0.15f, Fur).Move(0, 0.12f, 0).Add(ear.MirrorX())
            .Paint(Stripe, p => p.Y > 0.18f && p.Z > 0 && MathF.Abs(p.X) < 0.08f && MathF.Cos(p.X * 84) > 0.2f)
            .Add(Ellipsoid(0.05f, 0.038f, 0.035f, White).Move(0.032f, 0.07f, 0.135f).MirrorX()) // muzzle
            .Add(Ellipsoid(0.018f, 0.014f, 0.014f, Pink).Move(0, 0.095f, 0.165f)) // nose
            .Add(Ellipsoid(0.035f, 0.022f, 0.012f, 0xFF8F6B).Turn(0, 42, 0).Move(0.112f, 0.075f, 0.108f).MirrorX()) // cheeks
            // The collar with its bell
            .Add(Ring(0.105f, 0.026f, 0x3F8BF0).Move(0, -0.015f, 0.01f))
            .Add(Ball(0.033f, 0xFFD23A).Move(0, -0.045f, 0.125f));
    }

    static Clay Tail() =>
        Tube(Fur, 0.045f, new(0, 0, 0), new(0.12f, -0.005f, -0.06f), new(0.23f, 0, -0.03f), new(0.3f, 0.02f, 0.06f), new(0.32f, 0.06f, 0.15f))
            .Paint(Stripe, p => MathF.Sin((p.X + p.Z) * 50) > 0.5f).Paint(White, p => p.Z > 0.1f);
}

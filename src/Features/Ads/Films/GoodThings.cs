/*
 * Builds the timeline of a film in which waiting actions add their duration to Time and the others
 * run alongside the next ones.
 */
namespace Tumbletray.Game;

/// <summary>A hiker waits for a seed to grow, until it suddenly does.</summary>
sealed class GoodThings() : Film("seedpath", titleId: "ID31604", floorHeight: -700)
{
    protected override void AddActions()
    {
        AddStone("step_spring", size: 1040);
        var seed = Enter("seed_1", 190, size: 300);
        var hiker = Enter("backpacker", -230, size: 460);
        Time = 0.3f;
        Time += ShowThought(hiker, "apple", 0.8f);
        Time += Hop(hiker, -40);
        Shake(seed, 0.3f);
        // The hiker already stands at -40, so these two hops are on the spot.
        Time += Hop(hiker, -40, hops: 2, height: 160);
        // The hiker falls asleep, and the moon passes.
        Time += Turn(hiker, 82, 0.45f, Ease.InQuad);
        PlaySound("land");
        var moon = Enter("moon", -700, size: 260, y: 900);
        Time += Fly(moon, 760, 900, height: 420, seconds: 1.1f, turn: -40);
        // Time doesn't advance here, so the seed starts to grow while the moon is still shrinking.
        Resize(moon, 0, 0.25f, Ease.InBack);

        ChangePicture(seed, "seed_2");
        PlaySound("build_plant");
        Time += Resize(seed, 1.35f, 0.22f);
        ChangePicture(seed, "seed_3");
        Time += Resize(seed, 2, 0.22f);
        Turn(hiker, 0, 0.2f);
        ChangePicture(seed, "seed_4");
        PlaySound("Slingshot2");
        AddParticles(ParticleEffects.Puff, 120, 60);
        // The growth, the slide to the middle and the hiker's flight start together. Only the
        // flight's duration is added, so the last shake begins when the hiker has landed.
        Resize(seed, 3.6f, 0.5f);
        Slide(seed, 0, 0.3f);
        Time += Fly(hiker, 40, 760, height: 300, seconds: 0.5f, turn: -360);
        Time += Shake(hiker, 0.4f);
    }
}

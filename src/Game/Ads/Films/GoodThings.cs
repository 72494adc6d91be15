/*
 * Plays a short scene as a timeline: actions start at the current Time, and adding a call's result
 * to Time makes the next action wait for it. Where the result is dropped, the following actions
 * overlap with it.
 */
namespace Tumbletray.Game;

/// <summary>A hiker waits for a seed to grow, until it suddenly does.</summary>
sealed class GoodThings() : Film("seedpath", "ID31604", floorHeight: -700)
{
    protected override void AddActions()
    {
        AddStone("step_spring", 1040);
        var seed = Enter("seed_1", 190, 300);
        var waiting = Enter("backpacker", -230, 460);
        Time = 0.3f;
        Time += ShowThought(waiting, "apple", 0.8f);
        Time += Hop(waiting, -40, 1);
        Shake(seed, 0.3f);
        Time += Hop(waiting, -40, 2, height: 160);
        Time += Turn(waiting, 82, 0.45f, Ease.InQuad);
        PlaySound("land");
        var moon = Enter("moon", -700, 260, 900);
        Time += Fly(moon, 760, 900, 420, 1.1f, -40);
        // Time doesn't advance here, so the moon shrinks away while the seed already begins to
        // change.
        Grow(moon, 0, 0.25f, Ease.InBack);

        ChangePicture(seed, "seed_2");
        PlaySound("build_plant");
        Time += Grow(seed, 1.35f, 0.22f);
        ChangePicture(seed, "seed_3");
        Time += Grow(seed, 2, 0.22f);
        Turn(waiting, 0, 0.2f);
        ChangePicture(seed, "seed_4");
        PlaySound("Slingshot2");
        AddParticles(ParticleEffects.Puff, 120, 60);
        // Growth, slide and the hiker's flight start together; only the flight advances Time, so
        // the final shake comes after it.
        Grow(seed, 3.6f, 0.5f);
        Slide(seed, 0, 0.3f);
        Time += Fly(waiting, 40, 760, 300, 0.5f, -360);
        Time += Shake(waiting, 0.4f);
    }
}

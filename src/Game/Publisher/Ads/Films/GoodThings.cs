/*
 * Plays one chain of steps along Now, in which the seed goes through four pictures and bare calls
 * overlap with the next step that moves Now on.
 */
namespace Tumbletray.Game;

/// <summary>A hiker waits for a seed to grow, until it suddenly does.</summary>
sealed class GoodThings() : Film("seedpath", "ID31604", floor: -700)
{
    protected override void Play()
    {
        Meadow("step_spring", 1040);
        var seed = Enter("seed_1", 190, 300);
        var waiting = Enter("backpacker", -230, 460);
        Now = 0.3f;
        Now += Think(waiting, "apple", 0.8f);
        Now += Hop(waiting, -40, 1);
        Shake(seed, 0.3f);
        Now += Hop(waiting, -40, 2, height: 160);
        Now += Turn(waiting, 82, 0.45f, Ease.InQuad);
        Sound("land");
        var moon = Enter("moon", -700, 260, 900);
        Now += Fly(moon, 760, 900, 420, 1.1f, -40);
        // Not added to Now, so the seed begins to change while the moon is still shrinking away.
        Grow(moon, 0, 0.25f, Ease.InBack);

        Change(seed, "seed_2");
        Sound("build_plant");
        Now += Grow(seed, 1.35f, 0.22f);
        Change(seed, "seed_3");
        Now += Grow(seed, 2, 0.22f);
        Turn(waiting, 0, 0.2f);
        Change(seed, "seed_4");
        Sound("Slingshot2");
        Burst(Bursts.Puff, 120, 60);
        // Starts together with the flight below and lasts 0.5 s like it, so the seed has its full
        // size when the hiker begins to shake.
        Grow(seed, 3.6f, 0.5f);
        Slide(seed, 0, 0.3f);
        Now += Fly(waiting, 40, 760, 300, 0.5f, -360);
        Now += Shake(waiting, 0.4f);
    }
}

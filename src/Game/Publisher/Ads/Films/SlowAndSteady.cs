/*
 * Runs the race along Now with fixed targets and lengths, so the snail wins only because its
 * slides end at 330, beyond the flag at 300, before the rocket comes back down.
 */
namespace Tumbletray.Game;

/// <summary>A race in which a snail beats a rocket and a car.</summary>
sealed class SlowAndSteady() : Film("dogpath", "ID31606", floor: -660)
{
    protected override void Play()
    {
        var goal = Enter("flag_race", 300, 430);
        var rocket = Enter("rocket", -150, 430, 310);
        var car = Enter("car", -230, 430, 50);
        var snail = Enter("snail", -330, 330, -190);
        snail.Faces(toLeft: true);
        car.Faces(toLeft: true);
        Now = 0.3f;
        for (int i = 0; i < 3; i++)
        {
            Sound("tick");
            // Goes to 1.12, 1 and 1.12, so the flag stays enlarged after the last tick; each
            // change takes half of its 0.3 s beat.
            Grow(goal, i % 2 == 0 ? 1.12f : 1, 0.15f);
            Now += 0.3f;
        }
        Sound("PropRocketShot");
        Burst(Bursts.Puff, -150, 310);
        Rise(rocket, 2200, 0.8f, Ease.InQuad);
        Shake(car, 0.4f);
        // Half of the rocket's 0.8 s climb, so the car rears up while the rocket is still leaving.
        Now += 0.4f;
        // The car rears up and breaks down.
        Sound("Slingshot2");
        Burst(Bursts.Puff, -380, 90);
        Now += Turn(car, 26, 0.2f);
        Now += Turn(car, -9, 0.3f, Ease.OutBounce);
        Sound("fangzhi");
        Smoke();

        Now += Slide(snail, -120, 0.7f);
        Smoke();
        Now += 0.1f;
        Now += Slide(snail, 130, 0.7f);
        Smoke();
        Now += 0.1f;
        Now += Slide(snail, 330, 0.6f);
        Sound("CollectGoal");
        Shake(goal, 0.5f);
        Turn(rocket, 176, 0.01f);
        // The climb ended at 2200. From 1600 the Rise to 300 below goes downwards, which makes it
        // a fall.
        Call(() => rocket.Offset = new(60, 1600));
        Now += Rise(rocket, 300, 0.45f, Ease.InQuad);
        Sound("fangzhi");
        Burst(Bursts.Puff, 60, 0);
        Now += Shake(rocket, 0.4f);

        void Smoke() => Burst(Bursts.Puff, -130, 250);
    }
}

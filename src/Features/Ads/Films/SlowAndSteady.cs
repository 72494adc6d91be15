/*
 * Lines up the racers, counts down, and then lets the rocket, the car and the snail act on one
 * timeline, where Time is the start of the next action.
 */
namespace Tumbletray.Game;

/// <summary>A race in which a snail beats a rocket and a car.</summary>
sealed class SlowAndSteady() : Film("dogpath", titleId: "ID31606", floorHeight: -660)
{
    protected override void AddActions()
    {
        var goal = Enter("flag_race", 300, size: 430);
        var rocket = Enter("rocket", -150, size: 430, y: 310);
        var car = Enter("car", -230, size: 430, y: 50);
        var snail = Enter("snail", -330, size: 330, y: -190);
        snail.SetMirrored(isMirrored: true);
        car.SetMirrored(isMirrored: true);
        Time = 0.3f;
        // The countdown to the start
        for (int i = 0; i < 3; i++)
        {
            PlaySound("tick");
            // For i = 0, 1, 2 the scale is 1.12, 1, 1.12, so the flag is still enlarged when the
            // race starts.
            Resize(goal, i % 2 == 0 ? 1.12f : 1, 0.15f);
            Time += 0.3f;
        }
        PlaySound("PropRocketShot");
        AddParticles(ParticleEffects.Puff, -150, 310);
        // The climb lasts 0.8 seconds but Time advances by 0.4, so the car rears up while the
        // rocket is still rising.
        MoveToHeight(rocket, 2200, 0.8f, Ease.InQuad);
        Shake(car, 0.4f);
        Time += 0.4f;
        // The car rears up and breaks down.
        PlaySound("Slingshot2");
        AddParticles(ParticleEffects.Puff, -380, 90);
        Time += Turn(car, 26, 0.2f);
        Time += Turn(car, -9, 0.3f, Ease.OutBounce);
        PlaySound(ThudSound);
        Smoke();

        Time += Slide(snail, -120, 0.7f);
        Smoke();
        Time += 0.1f;
        Time += Slide(snail, 130, 0.7f);
        Smoke();
        Time += 0.1f;
        Time += Slide(snail, 330, 0.6f);
        PlaySound("CollectGoal");
        Shake(goal, 0.5f);
        // The rocket comes down again, head first.
        Turn(rocket, 176, 0.01f);
        // Call delays the move until the film gets here. Set directly, the offset would change
        // while the timeline is being built, before the rocket has even started.
        Call(() => rocket.Offset = new(60, 1600));
        Time += MoveToHeight(rocket, 300, 0.45f, Ease.InQuad);
        PlaySound(ThudSound);
        AddParticles(ParticleEffects.Puff, 60, 0);
        Time += Shake(rocket, 0.4f);

        // Uses the value of Time at each call, so the puffs are spread over the snail's run.
        void Smoke() => AddParticles(ParticleEffects.Puff, -130, 250);
    }
}

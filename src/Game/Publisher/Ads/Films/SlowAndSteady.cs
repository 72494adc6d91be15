namespace Tumbletray.Game;

/// <summary>A race that the fastest lose.</summary>
sealed class SlowAndSteady() : Film("dogpath", "ID31606", floor: -660)
{
    protected override void Play()
    {
        var goal = Enter("flag_race", 300, 430);
        var rocket = Enter("rocket", -150, 430, 310);
        var car = Enter("car", -230, 430, 50);
        var snail = Enter("snail", -330, 330, -190);
        snail.Faces(toLeft: true);
        Now = 0.3f;
        for (int i = 0; i < 3; i++)
        {
            Sound("tick");
            Grow(goal, i % 2 == 0 ? 1.12f : 1, 0.15f);
            Now += 0.3f;
        }
        Sound("PropRocketShot");
        Burst(Bursts.Puff, -150, 310);
        Rise(rocket, 2200, 0.8f, Ease.InQuad);
        Shake(car, 0.4f);
        Now += 0.4f;
        Sound("Slingshot2");
        Burst(Bursts.Puff, -80, 70);
        Turn(car, 10, 0.1f);
        Slide(car, -Away, 0.9f, Ease.InQuad);
        Now += 0.5f;

        Now += Slide(snail, -120, 0.7f);
        Now += 0.1f;
        Now += Slide(snail, 130, 0.7f);
        Now += 0.1f;
        Now += Slide(snail, 330, 0.6f);
        Sound("CollectGoal");
        Shake(goal, 0.5f);
        Turn(rocket, 176, 0.01f);
        Call(() => rocket.Offset = new(-260, 1600));
        Now += Rise(rocket, 300, 0.45f, Ease.InQuad);
        Sound("fangzhi");
        Burst(Bursts.Puff, -260, 0);
        Now += Shake(rocket, 0.4f);
    }
}

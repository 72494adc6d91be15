/*
 * Times the seesaw by Now as separate pieces: no call here ties the plank to its riders, so its
 * angle, their landing heights and the launch must be changed together.
 */
namespace Tumbletray.Game;

/// <summary>Two penguins and a bear on a seesaw.</summary>
sealed class HoldOnToYourHats() : Film("glacier", "ID31605", floor: -560)
{
    protected override void Play()
    {
        // At this tilt the left end is low and the right one high: green lands at 190 + 90 = 280,
        // but the bear at 30 + 90 = 120, because the plank tips under him.
        const float tilt = 13, low = 30, high = 190;
        Landscape = GlacierCrossing.Plan.Shore;
        Enter("drum", -45, 230, -20);
        var plank = Plank(-45, 820, 190);
        plank.Angles = new(0, 0, tilt);
        var small = Enter("penguin_purple", -330, 300, low + 80);
        var green = Enter("penguin_green", 740, 380);
        var bear = Enter("bear", Away, 620);
        Now = 0.5f;
        Now += Think(small, "airballoon", 0.8f);
        Now += Hop(green, 370, 2);
        Now += Hop(green, 240, 1, high + 90, 260);
        Now += Shake(small, 0.3f);

        // The green penguin is too light, so the bear has to jump.
        Now += Hop(green, 400, 1, height: 200);
        Now += Hop(bear, 560, 4, height: 60);
        Now += Hop(bear, 220, 1, low + 90, 420);
        // Doesn't move Now, so the plank swings over just as the small penguin takes off.
        Turn(plank, -tilt, 0.12f, Ease.OutQuad);
        Sound("fangzhi");
        Sound("Slingshot2");
        Now += Fly(small, -260, 1900, 300, 0.6f, 720);
        Now += 0.35f;
        var balloon = Enter("airballoon", -240, 620, 1500);
        Hold(balloon, small, 0, 20);
        // Goes through Call so that the penguin is upright and smaller only from here on, not from
        // the start.
        Call(() => (small.Angles, small.Scale) = (default, new(0.6f)));
        Now += Rise(balloon, 420, 1, Ease.OutQuad);
    }
}

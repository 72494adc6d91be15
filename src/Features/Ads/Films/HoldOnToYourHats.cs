namespace Tumbletray.Game;

/// <summary>Two penguins and a bear on a seesaw.</summary>
sealed class HoldOnToYourHats() : Film("glacier", titleId: "ID31605", floorHeight: -560)
{
    protected override void AddActions()
    {
        // The angle of the seesaw, and the heights at which actors stand on its two ends
        const float tilt = 13, low = 110, high = 280;
        Landscape = GlacierCrossing.Plan.Shore;
        Enter("drum", -45, size: 230, y: -20);
        var plank = AddPlank(-45, width: 820, y: 190);
        plank.Angles = new(0, 0, tilt);
        var small = Enter("penguin_purple", -330, size: 300, y: low);
        var green = Enter("penguin_green", 740, size: 380);
        var bear = Enter("bear", OffScreen, size: 620);
        Time = 0.5f;
        Time += ShowThought(small, "airballoon", 0.8f);
        Time += Hop(green, 370, hops: 2);
        Time += Hop(green, 240, y: high, height: 260);
        Time += Shake(small, 0.3f);

        // The green penguin is too light, so the bear has to jump.
        Time += Hop(green, 400, height: 200);
        Time += Hop(bear, 560, hops: 4, height: 60);
        Time += Hop(bear, 220, y: low + 10, height: 420);
        Turn(plank, -tilt, 0.12f, Ease.OutQuad);
        PlaySound(ThudSound);
        PlaySound("Slingshot2");
        Time += Fly(small, -260, 1900, height: 300, seconds: 0.6f, turn: 720);
        Time += 0.35f;
        var balloon = Enter("airballoon", -240, size: 620, y: 1500);
        Attach(balloon, attached: small, x: 0, y: 20);
        Call(() =>
        {
            small.Angles = default;
            small.Scale = new(0.6f);
        });
        Time += MoveToHeight(balloon, 420, 1, Ease.OutQuad);
    }
}

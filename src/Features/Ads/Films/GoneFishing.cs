namespace Tumbletray.Game;

/// <summary>
/// The cat wants a fish. Its first two catches are junk that lands on its head like a hat, and the third is larger than the cat.
/// </summary>
sealed class GoneFishing() : Film("fishing", titleId: "ID31601", floorHeight: -380)
{
    /// <summary>The height of the water, relative to the floor, which is the top of the pier.</summary>
    const float WaterY = -330;

    protected override void AddActions()
    {
        // In a wide window, the pier must reach the left edge.
        const float plankWidth = 990;
        for (float x = -55; x > -OffScreen; x -= plankWidth)
        {
            AddPost(x - 345, depth: -WaterY);
            AddPost(x + 385, depth: -WaterY);
            AddPlank(x, plankWidth);
        }
        var heron = Enter("heron", 340, size: 470);
        var cat = Enter("biscuit", -270, size: 390);
        Time = 0.4f;
        Time += ShowThought(cat, "fish_goldfish", 0.9f);
        Catch("junk_soggyslipper", 290);
        Catch("junk_oldkettle", 420);
        Shake(heron);
        Time += 0.45f;

        // The third catch is a giant fish, and the cat ends up on top of it.
        var fish = Enter("fish_giantcatfish", 60, size: 820, y: WaterY - 600);
        PlaySound("fishPush");
        AddParticles(ParticleEffects.Splash, 60, WaterY);
        Time += Fly(fish, -210, -150, height: 760, seconds: 0.75f, turn: -6);
        PlaySound(ThudSound);
        Attach(fish, cat, -30, 520);
        Shake(fish, 0.4f);
        Time += Hop(heron, 380, height: 190);
        Time += 0.25f;

        // Lets a piece of junk fly out of the water and land on the cat's head, at the given height.
        void Catch(string thing, float headHeight)
        {
            var junk = Enter(thing, 60, size: 250, y: WaterY - 200);
            PlaySound("fishBreak");
            AddParticles(ParticleEffects.Splash, 60, WaterY);
            Time += Fly(junk, -270, headHeight, height: 420, seconds: 0.55f, turn: 360);
            Attach(cat, junk, 0, headHeight);
            PlaySound("HitIn01");
            Time += Shake(cat, 0.25f);
        }
    }
}

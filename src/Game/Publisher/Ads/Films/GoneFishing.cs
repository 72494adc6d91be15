namespace Tumbletray.Game;

/// <summary>
/// The cat wants a fish. Its first two catches are junk that lands on its head like a hat, and the third is larger than the cat.
/// </summary>
sealed class GoneFishing() : Film("fishing", "ID31601", floor: -380)
{
    const float Water = -330;

    protected override void Play()
    {
        // In a wide window, the pier must reach the left edge.
        for (float x = -55; x > -Away; x -= 990)
        {
            Post(x - 345, 330);
            Post(x + 385, 330);
            Plank(x, 990);
        }
        var heron = Enter("heron", 340, 470);
        var cat = Enter("biscuit", -270, 390);
        Now = 0.4f;
        Now += Think(cat, "fish_goldfish", 0.9f);
        Catch("junk_soggyslipper", 290);
        Catch("junk_oldkettle", 420);
        Shake(heron);
        Now += 0.45f;

        // The third catch is a giant fish, and the cat ends up on top of it.
        var fish = Enter("fish_giantcatfish", 60, 820, Water - 600);
        Sound("fishPush");
        Burst(Bursts.Splash, 60, Water);
        Now += Fly(fish, -210, -150, 760, 0.75f, -6);
        Sound("fangzhi");
        Hold(fish, cat, -30, 520);
        Shake(fish, 0.4f);
        Now += Hop(heron, 380, 1, height: 190);
        Now += 0.25f;

        void Catch(string thing, float onto)
        {
            var find = Enter(thing, 60, 250, Water - 200);
            Sound("fishBreak");
            Burst(Bursts.Splash, 60, Water);
            Now += Fly(find, -270, onto, 420, 0.55f, 360);
            Hold(cat, find, 0, onto);
            Sound("HitIn01");
            Now += Shake(cat, 0.25f);
        }
    }
}

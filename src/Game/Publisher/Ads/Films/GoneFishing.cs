namespace Tumbletray.Game;

/// <summary>The cat wants a fish. What it gets is a hat, and another one.</summary>
sealed class GoneFishing() : Film("fishing", "ID31601", floor: -330)
{
    const float Water = -420;

    protected override void Play()
    {
        var heron = Enter("heron", 350, 480);
        var cat = Enter("biscuit", -270, 400);
        Now = 0.3f;
        Now += Think(cat, "fish_goldfish", 0.9f);
        Catch("junk_soggyslipper", 300);
        Catch("junk_oldkettle", 440);
        Shake(heron);
        Now += 0.4f;

        // The third one is no hat.
        var fish = Enter("fish_giantcatfish", 0, 900, Water - 700);
        Burst(Bursts.Popper, 0, Water);
        Sound("fishPush");
        Now += Fly(fish, -240, -60, 900, 0.75f, -8);
        Sound("fangzhi");
        Hold(fish, cat, 0, 560);
        Shake(fish, 0.4f);
        Now += Hop(heron, 420, 1);
        Now += 0.2f;

        void Catch(string thing, float onto)
        {
            var find = Enter(thing, 60, 260, Water);
            Sound("fishBreak");
            Burst(Bursts.Puff, 60, Water);
            Now += Fly(find, -270, onto, 420, 0.55f, 360);
            Hold(cat, find, 0, onto);
            Sound("HitIn01");
            Now += Shake(cat, 0.25f);
        }
    }
}

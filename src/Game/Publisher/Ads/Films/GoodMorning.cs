/*
 * Lays the scene out along the time cursor Now: a step whose result is added to Now is over before
 * the next begins, while a bare call runs alongside what follows.
 */
namespace Tumbletray.Game;

/// <summary>A burglar expects gold in the vault and finds an alarm clock.</summary>
sealed class GoodMorning() : Film("heist", "ID31603", floor: -640)
{
    protected override void Play()
    {
        var vault = Enter("vaultdoor", 215, 760);
        vault.Body.Offset = new(0, -66);
        var burglar = Enter("burglar", -720, 430);
        Now = 0.2f;
        Now += Hop(burglar, -420, 2, height: 40);
        Now += 0.25f;
        Now += Hop(burglar, -290, 1, height: 40);
        Now += Think(burglar, "goldbars", 0.8f);
        Now += Hop(burglar, -130, 2, height: 40);
        Turn(burglar, -10, 0.3f);
        // The turn takes 0.3 s without moving Now, so this wait lets it finish before the vault
        // opens.
        Now += 0.35f;

        Change(vault, "vault_open");
        Sound("DoorMove");
        Now += Shake(vault, 0.4f);
        var clock = Enter("alarmfriend", 250, 300, 200);
        Now += 0.25f;
        Sound("levelTime");
        Grow(clock, 1.5f, 0.4f);
        Now += Fly(clock, 170, 0, 260, 0.4f);
        Shake(clock, 1.2f);
        Turn(burglar, 0, 0.1f);
        Now += Hop(burglar, -200, 1, height: 640);
        Sound("Slingshot2");
        Face(burglar, toLeft: true);
        Slide(burglar, -Away, 0.9f, Ease.InQuad);
        // Half of the 0.9 s slide, so the clock hops after the burglar while he is still on his
        // way out.
        Now += 0.45f;
        Now += Hop(clock, 60, 1);
    }
}

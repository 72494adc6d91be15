/*
 * Schedules the film's actions along Time: adding a returned duration makes the next action wait,
 * while a dropped result lets it overlap.
 */
namespace Tumbletray.Game;

/// <summary>A burglar expects gold in the vault and finds an alarm clock.</summary>
sealed class GoodMorning() : Film("heist", titleId: "ID31603", floorHeight: -640)
{
    protected override void AddActions()
    {
        var vault = Enter("vaultdoor", 215, size: 760);
        // The door's picture has a wider margin at the bottom than others.
        vault.Body.Offset = new(0, -66);
        var burglar = Enter("burglar", -720, size: 430);
        Time = 0.2f;
        Time += Hop(burglar, -420, hops: 2, height: 40);
        Time += 0.25f;
        Time += Hop(burglar, -290, height: 40);
        Time += ShowThought(burglar, "goldbars", 0.8f);
        Time += Hop(burglar, -130, hops: 2, height: 40);
        // The turn takes 0.3 of the 0.35 seconds added below, so the burglar is still for a moment
        // before the vault opens.
        Turn(burglar, -10, 0.3f);
        Time += 0.35f;

        ChangePicture(vault, "vault_open");
        PlaySound("DoorMove");
        Time += Shake(vault, 0.4f);
        var clock = Enter("alarmfriend", 250, size: 300, y: 200);
        Time += 0.25f;
        PlaySound("levelTime");
        Resize(clock, 1.5f, 0.4f);
        Time += Fly(clock, 170, 0, height: 260, seconds: 0.4f);
        // Not added to Time, so the clock keeps shaking while the burglar jumps.
        Shake(clock, 1.2f);
        Turn(burglar, 0, 0.1f);
        Time += Hop(burglar, -200, height: 640);
        PlaySound("Slingshot2");
        SetMirrored(burglar, isMirrored: true);
        // Time moves on by only half of these 0.9 seconds, so the clock's last hop begins while
        // the burglar is still leaving.
        Slide(burglar, -OffScreen, 0.9f, Ease.InQuad);
        Time += 0.45f;
        Time += Hop(clock, 60);
    }
}

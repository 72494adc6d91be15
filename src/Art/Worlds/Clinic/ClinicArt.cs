namespace Tumbletray.Art;

/// <summary>The large pictures of the toy clinic.</summary>
public static class ClinicArt
{
    public const float CloseUpSize = 1500;

    static readonly Dictionary<string, Clay> recipes = ClayModels.Collect(CloseUps.Recipes, Mouths.Recipes, ClinicRooms.Recipes);

    /// <summary>The eyes that look about in a close-up.</summary>
    public static readonly Sprite Pupil = Sprite.Painted("pupil", new(120), static p =>
    {
        float far = p.Length(), light = (p - new Vector2(-16, 20)).Length(), small = (p - new Vector2(18, -20)).Length();
        var ink = Colour.Mix(0x2A2030, 0x5A4468, Math.Clamp(-p.Y / 70, 0, 1));
        return Colour.Mix(ink, Colour.White, Math.Clamp(17 - light, 0, 1) + 0.7f * Math.Clamp(7 - small, 0, 1)).Fade(Math.Clamp(58 - far, 0, 1));
    });

    /// <summary>The edge of the tub behind which patients sit, as wide as a close-up; beside itself it goes on.</summary>
    public static Sprite Tub => ClinicRooms.TubView;

    /// <summary>Its upper edge is in the middle; some of them one below the other fill a screen.</summary>
    public static Sprite Foam => ClinicRooms.FoamView;

    public static bool Has(string name) => recipes.ContainsKey(name);

    /// <summary>Seen straight from the front; show it in the size that is asked for.</summary>
    public static Sprite CloseUp(string name, float size = CloseUpSize) => Things.Portrait(name, static name => recipes[name], size, Vector3.Zero);
}

namespace Tumbletray.Art;

/// <summary>The large pictures of the clinic mini-game.</summary>
public static class ClinicArt
{
    /// <summary>The width and height of a close-up, in units.</summary>
    public const float CloseUpSize = 1500;

    static readonly Dictionary<string, Clay> recipes = ClayModels.Collect(CloseUps.Recipes, Mouths.Recipes, ClinicRooms.Recipes);

    /// <summary>The pupils in a close-up, which look around.</summary>
    public static readonly Sprite Pupil = Sprite.Painted("pupil", new(120), static p =>
    {
        float toCentre = p.Length();
        float toLargeHighlight = (p - new Vector2(-16, 20)).Length();
        float toSmallHighlight = (p - new Vector2(18, -20)).Length();
        float highlight = Math.Clamp(17 - toLargeHighlight, 0, 1) + 0.7f * Math.Clamp(7 - toSmallHighlight, 0, 1);
        var ink = Colour.Mix(0x2A2030, 0x5A4468, Math.Clamp(-p.Y / 70, 0, 1));
        return Colour.Mix(ink, Colour.White, highlight).Fade(Math.Clamp(58 - toCentre, 0, 1));
    });

    /// <summary>The edge of the tub behind which patients sit. It is as wide as a close-up and can be repeated sideways.</summary>
    public static Sprite Tub => ClinicRooms.TubView;

    /// <summary>
    /// A wall of foam, whose upper edge is in the middle of the picture. Several pictures below each other fill a screen.
    /// </summary>
    public static Sprite Foam => ClinicRooms.FoamView;

    public static bool HasCloseUp(string name) => recipes.ContainsKey(name);

    /// <summary>A patient, seen straight from the front. Show the picture in the size for which it was requested.</summary>
    public static Sprite CloseUp(string name, float size = CloseUpSize) => Things.SpriteOf(name, static name => recipes[name], size, Vector3.Zero);
}

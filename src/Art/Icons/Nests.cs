using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>A nest for painted eggs, and the shells that are left of them.</summary>
static class Nests
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["nest"] = Nest,
        ["shell_red"] = () => Shell(0xFF5C6E, 0xFFE86A),
        ["shell_blue"] = () => Shell(0x4C9CFF, 0xFFFFFF),
        ["shell_yellow"] = () => Shell(0xFFC93C, 0xFF6FA8),
        ["shell_green"] = () => Shell(0x55C96A, 0xFFF3A0),
        ["shell_purple"] = () => Shell(0xA66BF5, 0x9FF0E4),
        ["shell_pink"] = () => Shell(0xFF9AC8, 0x7C6BF0),
    };

    /// <summary>The lower half of an eggshell, with a jagged edge.</summary>
    static Clay Shell(uint shell, uint paint)
    {
        // The edge is slanted, so its distance is smaller than the difference in height.
        return Tokens.PaintedEgg(shell, paint)
            .Intersect(Solid(shell, static p => p.Y - EdgeHeight(p), distanceScale: 0.6f))
            .Cut(Ellipsoid(0.58f, 0.6f, 0.58f, 0xFFF2D8).Move(0, -0.06f, 0), 0.01f);

        // Nine teeth go around the shell. Adding 1 keeps the angle positive.
        static float EdgeHeight(Vector3 p) => 0.2f * MathF.Abs((Parts.Angle(p) / MathF.Tau + 1) * 9 % 1 - 0.5f);
    }

    static Clay Nest()
    {
        var nest = Ring(0.72f, 0.2f, 0xD9A050).Stretch(1, 0.8f, 1)
            .Add(Cylinder(0.7f, 0.08f, 0.06f, 0xB07C34).Move(0, -0.12f, 0));
        uint[] colours = [0xF6CB74, 0xE8B456, 0xC48A3C];
        for (int i = 0; i < 26; i++)
        {
            var straw = Rod(new(-0.26f, 0, 0), new(0.26f, 0.05f, 0), 0.035f, 0.02f, colours[i % 3]);
            // The remainders vary the angles and positions, so that the straws look untidy.
            nest = nest.Add(straw
                .Turn(0, i * 5 % 3 * 14 - 14, i * 7 % 5 * 8 - 16)
                .Move(0, 0.06f + 0.07f * (i % 3 - 1), 0.78f + 0.06f * (i % 2))
                .Turn(0, i * 360f / 26, 0));
        }
        return nest.Scale(0.96f);
    }
}

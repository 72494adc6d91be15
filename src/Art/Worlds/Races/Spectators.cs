/*
 * Builds a clay stand of three stepped benches and seats five spectators on each, a shirt-coloured
 * ball with a painted head for each one.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

static class Spectators
{
    /// <summary>Three rows of spectators who look towards the viewer.</summary>
    public static Clay Stand(uint benchColour, uint middleBenchColour = 0xFFFFFF)
    {
        uint[] shirts = [0xFFC92E, 0x2F8BFF, 0xFF5FA2, 0x2FB85A, 0xFF7A2E, 0x8A5CF0], skins = [0xFFD0A8, 0xB06C40, 0xF5C79E, 0x80502F];
        // Half height and centre both grow by 0.12 per row, so all undersides stay at -0.62 while
        // the tops rise by 0.24, as the spectators' y does.
        var stand = Repeat(3, row =>
            Box(0.86f, 0.12f + row * 0.12f, 0.17f, 0.02f, row == 1 ? middleBenchColour : benchColour).Move(0, -0.5f + row * 0.12f, 0.34f - row * 0.32f));
        for (int i = 0; i < 15; i++)
        {
            int row = i / 5;
            float x = (i % 5 - 2) * 0.34f + row % 2 * 0.08f - 0.04f;
            float y = -0.26f + row * 0.24f + i * 7 % 3 * 0.03f;
            float z = 0.34f - row * 0.32f;
            // Painted before it is moved, because the tests measure from the head's centre.
            var head = Ball(0.115f, skins[i * 3 % 4]).Paint(0x4A3040, static p => IsHair(p) || IsEye(p));
            stand = stand.Add(Ball(0.11f, shirts[i * 5 % 6]).Move(x, y, z)).Add(head.Move(x, y + 0.17f, z));
        }
        return stand;

        static bool IsHair(Vector3 p) => p.Y > 0.035f && p.Z < 0.07f;
        // Abs mirrors one eye to both sides.
        static bool IsEye(Vector3 p) => new Vector2(MathF.Abs(p.X) - 0.04f, p.Y - 0.005f).Length() < 0.016f && p.Z > 0;
    }
}

using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Frames around the pictures of players and teams. They are always seen straight from the front.</summary>
static class Frames
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["frame_bronze"] = () => Frame(0xE09A62, 0xB0643A, 0xFFE480),
        ["frame_silver"] = () => Frame(0xDCE6F4, 0x98A8C4, 0x5CA8FF),
        ["frame_gold"] = () => Frame(0xFFC62E, 0xE88A0C, 0xFF4B6B),
        ["frame_ruby"] = () => Frame(0xF5476E, 0xB4173F, 0xFFD23E),
        ["frame_diamond"] = () => Frame(0x86E4FF, 0x4A9CF0, 0xC48CFF).Add(Parts.Star(0xFFC62E).Scale(0.2f).Move(0, 0.8f, 0.2f)),
        ["frame_white"] = () => Frame(0xFFFFFF, 0xC4D4F0),
        ["frame_blue"] = () => Frame(0x6FB0FF, 0x3A70E0),
        ["frame_festive"] = () => Frame(0xFFC62E, 0xE88A0C, 0x5CD67A).Add(Parts.Star(0xFFF0A0).Scale(0.24f).Move(0, 0.8f, 0.2f)),
    };

    /// <summary>A rounded square with an inner edge. If a colour for gems is given, there is one at each corner.</summary>
    static Clay Frame(uint light, uint dark, uint? gems = null)
    {
        var frame = Box(0.9f, 0.9f, 0.42f, 0.32f, light).Stretch(1, 1, 0.36f).Cut(Box(0.72f, 0.72f, 0.5f, 0.2f, dark), 0.05f)
            // Dark inner edge, a square with rounded corners
            .Paint(dark, p => Vector2.Max(new Vector2(MathF.Abs(p.X), MathF.Abs(p.Y)) - new Vector2(0.52f), Vector2.Zero).Length() < 0.225f);
        return gems is { } rgb ? frame.Add(Ball(0.11f, rgb).Move(0.73f, 0.12f, 0.73f).RepeatAround(4).Turn(90, 0, 0)) : frame;
    }
}

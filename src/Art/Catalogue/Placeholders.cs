namespace Tumbletray.Art;

/// <summary>Placeholders for missing sprites, models and layouts. They are bright pink, so that nobody overlooks them.</summary>
public static class Placeholders
{
    public static readonly Sprite Sprite = new Skin { Top = 0xFF7BE0, Bottom = 0xFF2FC0, Rim = 0x9E0070 }.ToSprite("missing");

    public static ClayModel Model => model.Value;

    static readonly Lazy<ClayModel> model = new(() => ClayMesher.Bake(Clay.Placeholder));

    public static RectNode Layout() => new Image(Sprite) { Size = new(160, 160) };
}

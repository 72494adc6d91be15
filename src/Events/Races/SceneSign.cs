namespace Tumbletray.Game;

/// <summary>A sentence that can be read over any landscape.</summary>
sealed class SceneSign : Image
{
    public SceneSign(string textId, float wide = 640) : base(Skins.Bubble)
    {
        Size = new(wide, 120);
        Children = [new TextI18N(textId, Lettering.Reading with { Size = 46 }) { Inset = new(36, 10, 36, 16), SmallestSize = 32 }];
    }
}

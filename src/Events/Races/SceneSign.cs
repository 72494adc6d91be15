namespace Tumbletray.Game;

/// <summary>A short text on a bubble, readable in front of any scenery.</summary>
sealed class SceneSign : Image
{
    public SceneSign(string textId) : base(Skins.Bubble)
    {
        Size = new(640, 120);
        Children = [Words = new TextI18N(textId, Lettering.Reading with { Size = 46 }) { Inset = new(36, 10, 36, 16), SmallestSize = 32 }];
    }

    public TextI18N Words { get; }
}

namespace Tumbletray.Engine;

/// <summary>
/// Marks a static method that brings a fresh <see cref="Host"/> to a moment worth looking at; the picture tool finds it
/// by this name. Write it next to the view it shows: <c>[PictureScene("shop")] static void Picture(Host host)</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PictureSceneAttribute(string name) : Attribute
{
    public string Name => name;
}

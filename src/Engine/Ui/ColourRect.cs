namespace Tumbletray.Engine;

/// <summary>A rectangle of one colour that fills its parent by default: for darkening, plain backgrounds and lines.</summary>
public class ColourRect : RectNode
{
    readonly Colour colour;

    public ColourRect(Colour colour)
    {
        this.colour = colour;
        Anchor = Anchor.Fill;
    }

    internal override bool FillsWideWindow => true;

    protected internal override void OnDraw(Painter painter) => painter.Fill(Area, colour);
}

namespace Tumbletray.Engine;

/// <summary>A plain area of one colour that fills its parent unless told otherwise: darkness, masks, lines.</summary>
public class Block : RectNode
{
    public static readonly Channel ColourChannel = Channel.Of<Block>(
        block => new(block.Colour.R, block.Colour.G, block.Colour.B, block.Colour.A), (block, v) => block.Colour = new(v.X, v.Y, v.Z, v.W));

    public Block(Colour colour) => (Colour, Anchor) = (colour, Anchor.Fill);

    public Colour Colour { get; set; }

    protected internal override void OnDraw(Painter painter) => painter.Fill(Area, Colour);
}

/*
 * Draws a small screen with a FramePainter and compares the colours of the collected quads, to
 * check that a node that throws in OnDraw takes nothing from the nodes before and after it.
 */
namespace Tumbletray.Engine.Tests;

public sealed class PainterTests : IDisposable
{
    readonly Host host = new(new());

    public void Dispose() => host.Dispose();

    [Fact]
    public void NodeThatFailsToDrawHidesNoOthersAndIsLoggedOnce()
    {
        List<LogLine> log = [];
        Log.Target = new(usesConsole: false);
        Log.Target.LineWritten += log.Add;
        var broken = new Broken { Size = new(100), Children = [new ColourRect(Colour.White) { Size = new(50) }] };
        host.Screen.Children = [new ColourRect(Colour.Black) { Size = new(100) }, broken, new ColourRect(Colour.Black) { Size = new(100) }];
        var painter = new FramePainter();
        for (int frame = 0; frame < 3; frame++)
        {
            painter.Collect(host.Screen);
            // One white quad lies between the two black ones, where a mended Broken and its child
            // give three. The order shows that the last rectangle is still drawn after the
            // exception.
            Assert.Equal([Colour.Black.Packed, Colour.White.Packed, Colour.Black.Packed], painter.Layers.Values[0].Select(static quad => quad.Colour));
        }
        // Three frames have failed by now, but a single line may be in the log.
        Assert.Contains(nameof(Broken), Assert.Single(log).Text);

        // The node appears again as soon as it can be drawn.
        broken.IsMended = true;
        painter.Collect(host.Screen);
        // The two black rectangles give 2 quads, both fills of Broken 2 and its child 1.
        Assert.Equal(5, painter.Layers.Values[0].Count);
    }

    /// <summary>Throws after it has drawn a part of its picture.</summary>
    sealed class Broken : RectNode
    {
        public bool IsMended { get; set; }

        protected internal override void OnDraw(Painter painter)
        {
            painter.Fill(Area, Colour.White);
            if (!IsMended) throw new InvalidOperationException("broken");
            painter.Fill(Area, Colour.White);
        }
    }
}

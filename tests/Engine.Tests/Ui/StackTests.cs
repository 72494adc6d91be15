/*
 * Lays out a Stack on the screen of a Host and checks its size and the positions of its children,
 * which are measured from centre to centre with y pointing up.
 */
namespace Tumbletray.Engine.Tests;

public sealed class StackTests : IDisposable
{
    readonly Host host = new(new());

    public void Dispose() => host.Dispose();

    static RectNode Box(float width, float height) => new() { Size = new(width, height) };

    [Fact]
    public void StackFitsItsChildrenAndFollowsTheirChanges()
    {
        var text = new Label("Go", new());
        RectNode first = Box(100, 50), hidden = Box(500, 500);
        var row = host.Screen.Add(new Stack { Gap = 10, Padding = new(5), Children = [first, hidden, text] });
        hidden.Active = false;
        float textWidth = text.Width;
        Assert.InRange(textWidth, 20, 100);
        Assert.Equal(100 + 10 + textWidth + 10, row.Width, 0.1f);
        // The left edge lies at -row.Width / 2. Padding of 5 and half of the 100 wide box lead to
        // its centre.
        Assert.Equal(-row.Width / 2 + 5 + 50, first.Position.X, 0.1f);
        text.Text = "Go on and on";
        Assert.True(text.Width > 2 * textWidth);
        Assert.Equal(row.Width / 2 - 5 - text.Width / 2, text.Position.X, 0.1f);
        first.Size = new(200, 80);
        Assert.Equal(90, row.Height, 0.1f);
    }

    /// <summary>
    /// Three boxes of 50 with two gaps of 10 are 170 high, so the first centre is at 85 - 25 = 60.
    /// Grid cells are as wide as the widest child: 3 * 100 + 20 = 320, so column 0 is at -160 + 50
    /// = -110.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 0, 0, 60)]
    [InlineData(true, 0, 2, 0, -60)]
    [InlineData(false, 3, 1, 0, 30)]
    [InlineData(false, 3, 3, -110, -30)]
    public void VerticalStacksGrowDownwardAndGridsWrap(bool vertical, int columns, int index, float x, float y)
    {
        var stack = host.Screen.Add(new Stack
        {
            Vertical = vertical, Columns = columns, Gap = 10, Children = [Box(100, 50), Box(60, 50), Box(100, 50), Box(100, 50)],
        });
        if (vertical) stack.Children[3].Destroy();
        Assert.Equal(new Vector3(x, y, 0), stack.Children[index].Position);
    }
}

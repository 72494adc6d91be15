namespace Tumbletray.Engine.Tests;

public class ScreenFitTests
{
    [Theory]
    [InlineData(540, 1080, 0, 0, 540, 1080, 2160)]    // exactly 1 : 2
    [InlineData(1920, 1080, 690, 0, 540, 1080, 2160)] // wide: free space at the sides
    [InlineData(900, 2000, 0, 0, 900, 2000, 2400)]    // tall: the screen gets higher
    [InlineData(900, 3000, 0, 450, 900, 2100, 2520)]  // taller than 21 : 9: free space above and below
    public void ScreenIs1080WideAndAsHighAsTheWindowAllows(int windowWidth, int windowHeight, int left, int bottom, int width, int height, float units)
    {
        var fit = ScreenFit.ForWindow(windowWidth, windowHeight);
        Assert.Equal(new(left, bottom, width, height, windowWidth, windowHeight), fit);
        Assert.Equal(units, fit.UnitsHigh, 0.5f);
        Assert.Equal(new(-540, units / 2), fit.ToScreen(new(left, bottom + height)));
    }

    [Fact]
    public void WindowWithoutSizeStillHasAScreen() => Assert.True(ScreenFit.ForWindow(0, 0).PixelsPerUnit > 0);
}

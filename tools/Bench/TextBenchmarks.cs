/*
 * Times laying out and painting 100 titles, four for each of 25 levels, in Latin, Chinese and
 * Arabic script. The painting benchmark creates its layouts in a field initialiser, so only
 * DrawPicture is timed.
 */
namespace Tumbletray.Tools;

static class SampleTitles
{
    /// <summary>
    /// "Next level" has no number and occurs 25 times, so there are 76 different texts.
    /// </summary>
    public static readonly string[] All =
    [
        .. Enumerable.Range(1, 25).SelectMany(level =>
            (string[])[$"Level {level}", "Next level", $"第{level}关完成！", $"اكتمل المستوى {level}"]),
    ];

    public static TextLayout CreateLayout(string title) =>
        new(title, TextStyles.OnGreen, new() { Width = 400, Height = 90, Align = TextAlign.Centre, SmallestSize = 20 });
}

class TextLayoutBenchmark() : Benchmark("text: laying out 100 titles", 30)
{
    public override void Run()
    {
        foreach (string title in SampleTitles.All) SampleTitles.CreateLayout(title);
    }
}

class TextPaintBenchmark() : Benchmark("text: painting 100 titles", 30)
{
    readonly TextLayout[] layouts = [.. SampleTitles.All.Select(SampleTitles.CreateLayout)];

    public override void Run()
    {
        foreach (var layout in layouts) layout.DrawPicture(0.75f);
    }
}

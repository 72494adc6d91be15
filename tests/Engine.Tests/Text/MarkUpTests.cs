/*
 * Checks how markup in a string becomes visible text with one format for each character, and that
 * plain text skips this step altogether.
 */
namespace Tumbletray.Engine.Tests;

public class MarkUpTests
{
    /// <summary>
    /// The last argument describes each visible character: r is red, h half-transparent red, B bold, 9 size 90 and . unchanged.
    /// </summary>
    [Theory]
    [InlineData("a<color=#FF0000>b</color>c", "abc", ".r.")]
    [InlineData("<color=#FF0000>a<color=#FF000080>b</color>c", "abc", "rhr")]
    [InlineData("<size=90>a</size><b>b</b>", "ab", "9B")]
    [InlineData("<b>a<color=#FF0000>b</b>c</color>d", "abcd", "B?r.")]
    [InlineData("one\\ntwo", "one\ntwo", ".......")]
    [InlineData("I <3 you > me", "I <3 you > me", ".............")]
    [InlineData("<color=#XY0000><size=0><u></b>", "<color=#XY0000><size=0><u>", "..........................")]
    public void KnownTagsChangeTheStyleAndOthersStayText(string source, string text, string formats)
    {
        var marked = MarkedText.Parse(source);
        Assert.Equal(text, marked.Text);
        // Each tuple holds colour, size and boldness, where null and 0 mean that the style's own
        // value stays. In the fourth row, b is both bold and red, which no letter stands for, so
        // it gives '?'.
        Assert.Equal(formats, string.Concat(marked.Formats.Select(static format => format switch
        {
            (null, 0, false) => '.',
            (null, 0, true) => 'B',
            (null, 90, false) => '9',
            ({ R: 1, G: 0, A: 1 }, 0, false) => 'r',
            ({ R: 1, G: 0, A: > 0.49f and < 0.51f }, 0, false) => 'h',
            _ => '?',
        })));
    }

    [Fact]
    public void TagsTypedByPlayersAreShownAsText()
    {
        const string typed = "<size=900>big</size> \\n";
        var layout = new TextLayout(typed, new() { Size = 20 }, new() { IsPlainText = true });
        Assert.Equal(typed, layout.Text);
        // A height of 20 to 30 is a single line at size 20, so neither the size tag nor the \n
        // took effect.
        Assert.InRange(layout.Size.Y, 20, 30);
    }
}

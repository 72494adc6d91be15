using System.Globalization;
using System.Text;

namespace Tumbletray.Engine;

/// <summary>How a part of a text differs from its style. A size of 0 is that of the style.</summary>
readonly record struct CharacterFormat(Colour? Colour, float Size, bool Bold);

/// <summary>
/// A text without its mark-up, and the format of each character. Mark-up is &lt;color=#RRGGBB&gt; (or #RRGGBBAA), &lt;size=N&gt; and
/// &lt;b&gt;, each with its closing tag, and the two characters \n for a line break. Everything else is text. Tags may overlap and needn't
/// be closed.
/// </summary>
readonly record struct MarkedText(string Text, CharacterFormat[] Formats)
{
    public static MarkedText Plain(string text) => new(WithoutControls(text), new CharacterFormat[text.Length]);

    public static MarkedText Parse(string source)
    {
        if (source.AsSpan().IndexOfAny('<', '\\') < 0) return Plain(source);
        var text = new StringBuilder(source.Length);
        var formats = new List<CharacterFormat>(source.Length);
        var colours = new Stack<Colour>();
        var sizes = new Stack<float>();
        int boldDepth = 0;
        var format = default(CharacterFormat);
        for (int i = 0; i < source.Length; i++)
        {
            char c = source[i];
            int tagEnd = c == '<' ? source.IndexOf('>', i) : -1;
            if (tagEnd > 0 && TryApplyTag(source.AsSpan(i + 1, tagEnd - i - 1)))
            {
                format = new(colours.TryPeek(out var colour) ? colour : null, sizes.TryPeek(out float size) ? size : 0, boldDepth > 0);
                i = tagEnd;
                continue;
            }
            if (c == '\\' && i + 1 < source.Length && source[i + 1] == 'n')
            {
                c = '\n';
                i++;
            }
            text.Append(c);
            formats.Add(format);
        }
        return new(WithoutControls(text.ToString()), [.. formats]);

        bool TryApplyTag(ReadOnlySpan<char> tag)
        {
            switch (tag)
            {
                case "b": boldDepth++; return true;
                case "/b": boldDepth = Math.Max(boldDepth - 1, 0); return true;
                case "/color": colours.TryPop(out _); return true;
                case "/size": sizes.TryPop(out _); return true;
            }
            if (tag.StartsWith("color=") && TryParseColour(tag[6..], out var colour))
            {
                colours.Push(colour);
                return true;
            }
            if (tag.StartsWith("size=") && float.TryParse(tag[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out float size)
                && size is > 0 and < 10000)
            {
                sizes.Push(size);
                return true;
            }
            return false;
        }
    }

    /// <summary>Returns the text with a part of it replaced. The new part gets the format of the character before it.</summary>
    public MarkedText Replace(int from, int to, string replacement)
    {
        var format = Formats.Length == 0 ? default : Formats[Math.Clamp(from - 1, 0, Formats.Length - 1)];
        return new(
            string.Concat(Text.AsSpan(0, from), replacement, Text.AsSpan(to)),
            [.. Formats[..from], .. Enumerable.Repeat(format, replacement.Length), .. Formats[to..]]);
    }

    /// <summary>Replaces tabs by spaces and other control characters by invisible ones. All characters keep their positions.</summary>
    static string WithoutControls(string text)
    {
        // All control characters except \n, which lies between the two ranges.
        if (!text.AsSpan().ContainsAnyInRange('\0', '\t') && !text.AsSpan().ContainsAnyInRange('\v', '\x1f')) return text;
        return string.Create(text.Length, text, static (result, text) =>
        {
            for (int i = 0; i < result.Length; i++) result[i] = text[i] switch { '\t' => ' ', '\n' => '\n', < ' ' => '\u200b', var c => c };
        });
    }

    static bool TryParseColour(ReadOnlySpan<char> text, out Colour colour)
    {
        colour = default;
        if (text.Length is not (7 or 9) || text[0] != '#' || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, null, out uint value)) return false;
        bool hasAlpha = text.Length == 9;
        Colour opaque = (int)(hasAlpha ? value >> 8 : value);
        colour = hasAlpha ? opaque.Fade((value & 255) / 255f) : opaque;
        return true;
    }
}

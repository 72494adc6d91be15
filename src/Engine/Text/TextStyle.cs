namespace Tumbletray.Engine;

/// <summary>The thickness of letters, with the numbers that fonts use for it.</summary>
public enum TextWeight { Medium = 500, Bold = 700, Black = 900 }

/// <summary>
/// The look of letters. Widths and distances are fractions of the letter size, so a style looks the same at every size. Styles are compared
/// by value, so they can be part of a cache's key.
/// </summary>
public sealed record TextStyle
{
    /// <summary>The font size in interface units. Capitals are 0.71 of it high.</summary>
    public float Size { get; init; } = 48;

    public TextWeight Weight { get; init; } = TextWeight.Black;

    public Colour Fill { get; init; } = Colour.White;

    /// <summary>The colour at the baseline, for a vertical gradient that begins with <see cref="Fill"/> at the top.</summary>
    public Colour? FillBottom { get; init; }

    public Colour Outline { get; init; } = Colour.Clear;

    public float OutlineWidth { get; init; } = 0.08f;

    public Colour Shadow { get; init; } = Colour.Clear;

    public float ShadowDrop { get; init; } = 0.05f;

    public float ShadowBlur { get; init; }

    /// <summary>How far the letters grow on every side, which also rounds their corners.</summary>
    public float Expansion { get; init; }

    public float LetterSpacing { get; init; }

    /// <summary>The distance between lines as a multiple of the usual one.</summary>
    public float LineSpacing { get; init; } = 1;

    internal float VisibleOutlineWidth => Outline.A > 0 ? OutlineWidth : 0;
}

/// <summary>
/// Start is the side where reading begins: right in languages such as Arabic and Persian, otherwise left. In a mirrored layout, left and
/// right are swapped.
/// </summary>
public enum TextAlign { Start, Left, Centre, Right }

public enum VerticalAlign { Top, Middle, Bottom }

/// <summary>The room for a text, and how the text uses it. Without a width or height it takes what it needs.</summary>
public sealed record TextFrame
{
    public static readonly TextFrame Unlimited = new();

    public float Width { get; init; } = float.PositiveInfinity;

    public float Height { get; init; } = float.PositiveInfinity;

    public TextAlign Align { get; init; }

    public VerticalAlign VerticalAlign { get; init; } = VerticalAlign.Middle;

    /// <summary>Whether long lines are broken where the language allows it.</summary>
    public bool Wrap { get; init; } = true;

    /// <summary>The font size to which a text may shrink until it fits; 0 keeps its size.</summary>
    public float SmallestSize { get; init; }

    /// <summary>Whether text that still doesn't fit is cut and ends in three dots.</summary>
    public bool Ellipsis { get; init; }

    /// <summary>The tag of the interface's language, such as "de", "ar", "ja", "zh-Hans" or "zh-Hant".</summary>
    public string Language { get; init; } = "en";

    /// <summary>Whether the text is shown as it is, without mark-up. Set this for everything that players have typed.</summary>
    public bool IsPlainText { get; init; }
}

namespace Tumbletray.Engine;

/// <summary>The values are those of fonts.</summary>
public enum TextWeight { Medium = 500, Bold = 700, Black = 900 }

/// <summary>
/// How letters look. Widths and distances are parts of the letter size, so a style looks alike at every size.
/// Equal styles are equal values: a style can be part of a cache's key.
/// </summary>
public sealed record TextStyle
{
    /// <summary>Height of the letters' body in interface units; capitals are 0.71 of it.</summary>
    public float Size { get; init; } = 48;

    public TextWeight Weight { get; init; } = TextWeight.Black;

    public Colour Fill { get; init; } = Colour.White;

    /// <summary>Colour at the foot of the letters, for a vertical gradient that begins with <see cref="Fill"/>.</summary>
    public Colour? FillBelow { get; init; }

    public Colour Outline { get; init; } = Colour.Clear;

    public float OutlineWidth { get; init; } = 0.08f;

    public Colour Shadow { get; init; } = Colour.Clear;

    public float ShadowDrop { get; init; } = 0.05f;

    public float ShadowBlur { get; init; }

    /// <summary>How far the letters grow on every side; their corners become round.</summary>
    public float Swelling { get; init; }

    public float LetterSpacing { get; init; }

    /// <summary>Distance of the lines; 1 is the usual one.</summary>
    public float LineSpacing { get; init; } = 1;

    internal float Rim => Outline.A > 0 ? OutlineWidth : 0;
}

/// <summary>Start is the side where reading begins: right in Arabic and Persian, else left. Where all is mirrored, left and right change places.</summary>
public enum TextAlign { Start, Left, Centre, Right }

public enum TextPlace { Top, Middle, Bottom }

/// <summary>The room that a text gets and how it behaves there. Without a width or height it takes what it needs.</summary>
public sealed record TextFrame
{
    public static readonly TextFrame Free = new();

    public float Width { get; init; } = float.PositiveInfinity;

    public float Height { get; init; } = float.PositiveInfinity;

    public TextAlign Align { get; init; }

    public TextPlace Place { get; init; } = TextPlace.Middle;

    /// <summary>Long lines are broken where the language allows it.</summary>
    public bool Wrap { get; init; } = true;

    /// <summary>A text that is too large gets smaller until it fits, but never below this size. 0 keeps the size.</summary>
    public float SmallestSize { get; init; }

    /// <summary>What still does not fit is cut and ends in three dots.</summary>
    public bool Ellipsis { get; init; }

    /// <summary>Tag of the interface's language, such as "de", "ar", "ja", "zh-Hans" or "zh-Hant".</summary>
    public string Language { get; init; } = "en";

    /// <summary>Nothing in the text is mark-up. Set this for everything that players have typed.</summary>
    public bool Plain { get; init; }
}

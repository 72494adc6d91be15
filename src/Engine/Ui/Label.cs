namespace Tumbletray.Engine;

/// <summary>
/// Shows text in its rectangle. Along an axis without a size it takes the room that it needs. Text that players have typed belongs in a
/// <see cref="IsPlainText"/> label, because mark-up in it could change the look of the screen.
/// </summary>
public class Label : RectNode, ITinted
{
    string text = "";
    TextStyle style = new();
    TextAlign align = TextAlign.Centre;
    VerticalAlign verticalAlign = VerticalAlign.Middle;
    bool wrap = true, plain, ellipsis;
    float smallestSize;
    Vector2 frameSize;
    TextLayout? layout;

    public Label() { }

    public Label(string text, TextStyle style)
    {
        Text = text;
        Style = style;
    }

    public string Text
    {
        get => text;
        set => Change(ref text, value);
    }

    public TextStyle Style
    {
        get => style;
        set => Change(ref style, value);
    }

    public TextAlign Align
    {
        get => align;
        set => Change(ref align, value);
    }

    public VerticalAlign VerticalAlign
    {
        get => verticalAlign;
        set => Change(ref verticalAlign, value);
    }

    public bool Wrap
    {
        get => wrap;
        set => Change(ref wrap, value);
    }

    /// <summary>Whether the text is shown as it is, without mark-up.</summary>
    public bool IsPlainText
    {
        get => plain;
        set => Change(ref plain, value);
    }

    /// <summary>Whether text that doesn't fit ends in three dots.</summary>
    public bool Ellipsis
    {
        get => ellipsis;
        set => Change(ref ellipsis, value);
    }

    /// <summary>The font size to which the text may shrink until it fits; 0 keeps its size.</summary>
    public float SmallestSize
    {
        get => smallestSize;
        set => Change(ref smallestSize, value);
    }

    /// <summary>Whether the text is a number that may change in every frame. It then has one line and no mark-up.</summary>
    public bool IsCounter { get; set; }

    /// <summary>The number of visible characters, for text that appears letter by letter.</summary>
    public int VisibleCharacters { get; set; } = int.MaxValue;

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The text as it is laid out. Positions in it are relative to <see cref="TextCorner"/>.</summary>
    public TextLayout Layout
    {
        get
        {
            // Reading the area measures the label if necessary, which sets frameSize.
            _ = Area;
            return GetLayout(frameSize);
        }
    }

    /// <summary>The upper left corner of the text's frame, in the label's units.</summary>
    public Vector2 TextCorner => new(Area.Min.X, Area.Max.Y);

    /// <summary>Makes the text appear letter by letter.</summary>
    public Tween RevealLetters(float secondsEach = 0.03f)
    {
        int length = Layout.Text.Length;
        VisibleCharacters = 0;
        return this.TweenNumber(0, length, length * secondsEach, count => VisibleCharacters = (int)count).Finally(() => VisibleCharacters = int.MaxValue);
    }

    protected override Vector2 Measure(Vector2 given)
    {
        frameSize = given;
        if (given is { X: > 0, Y: > 0 }) return given;
        var needed = GetLayout(given).Size;
        return new(given.X > 0 ? given.X : needed.X, given.Y > 0 ? given.Y : needed.Y);
    }

    /// <summary>The alignment as it looks on the screen, after mirroring.</summary>
    TextAlign VisualAlign => align switch
    {
        TextAlign.Left when IsMirrored => TextAlign.Right,
        TextAlign.Right when IsMirrored => TextAlign.Left,
        _ => align,
    };

    /// <summary>The alignment of a counter: <see cref="TextAlign.Right"/> instead of <see cref="TextAlign.Start"/> in right-to-left languages.</summary>
    TextAlign CounterAlign => VisualAlign == TextAlign.Start && TextLanguage.FromTag(Host.Current.Language).IsRightToLeft ? TextAlign.Right : VisualAlign;

    TextLayout GetLayout(Vector2 size)
    {
        string language = Host.Current.Language;
        float width = size.X > 0 ? size.X : float.PositiveInfinity, height = size.Y > 0 ? size.Y : float.PositiveInfinity;
        // Only what can change without a setter is compared here. The setters discard the layout.
        if (layout?.Frame is { } frame && frame.Width == width && frame.Height == height && frame.Align == VisualAlign && frame.Language == language)
            return layout;
        return layout = new(text, style, new()
        {
            Width = width, Height = height, Align = VisualAlign, VerticalAlign = verticalAlign, Wrap = wrap, IsPlainText = plain,
            Ellipsis = ellipsis, SmallestSize = smallestSize, Language = language,
        });
    }

    protected internal override void OnDraw(Painter painter)
    {
        // A number may be followed by an Arabic unit. Its letters join and read from right to left, so they can't be drawn one by one.
        if (IsCounter && Bidi.IsLeftToRight(text)) NumberSprites.ForStyle(style).Draw(painter, text, Area, CounterAlign, Tint);
        else if (text.Length > 0) Layout.Draw(painter, TextCorner, Tint, VisibleCharacters);
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        layout = null;
        InvalidateSize();
    }
}

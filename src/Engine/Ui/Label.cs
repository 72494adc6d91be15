namespace Tumbletray.Engine;

/// <summary>
/// Shows text in its rectangle. Along an axis without size it takes the room it needs. What players have typed goes into
/// a <see cref="Plain"/> label, or their text could change the look of the screen.
/// </summary>
public class Label : RectNode, ITinted
{
    string text = "";
    TextStyle style = new();
    TextAlign align = TextAlign.Centre;
    TextPlace place = TextPlace.Middle;
    bool wrap = true, plain, ellipsis;
    float smallestSize;
    Vector2 framed;
    TextLayout? layout;

    public Label() { }

    public Label(string text, TextStyle style) => (Text, Style) = (text, style);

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

    public TextPlace Place
    {
        get => place;
        set => Change(ref place, value);
    }

    public bool Wrap
    {
        get => wrap;
        set => Change(ref wrap, value);
    }

    /// <summary>Nothing in the text is mark-up.</summary>
    public bool Plain
    {
        get => plain;
        set => Change(ref plain, value);
    }

    /// <summary>What doesn't fit ends in three dots.</summary>
    public bool Ellipsis
    {
        get => ellipsis;
        set => Change(ref ellipsis, value);
    }

    /// <summary>Letters get smaller until the text fits, but not below this size; 0 keeps them.</summary>
    public float SmallestSize
    {
        get => smallestSize;
        set => Change(ref smallestSize, value);
    }

    /// <summary>For a number that may change with every frame. It stands on one line, without mark-up.</summary>
    public bool Ticking { get; set; }

    /// <summary>How many characters are to be seen, for texts that write themselves.</summary>
    public int Shown { get; set; } = int.MaxValue;

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The text set in its frame; places in it are measured from <see cref="Corner"/>.</summary>
    public TextLayout Layout
    {
        get
        {
            _ = Area;
            return Set(framed);
        }
    }

    /// <summary>The upper left corner of the text's frame, in own units.</summary>
    public Vector2 Corner => new(Area.Min.X, Area.Max.Y);

    /// <summary>Lets the text write itself.</summary>
    public Tween Write(float secondsEach = 0.03f)
    {
        int length = Layout.Text.Length;
        Shown = 0;
        return this.Count(0, length, length * secondsEach, count => Shown = (int)count).Finally(() => Shown = int.MaxValue);
    }

    protected override Vector2 Measure(Vector2 given)
    {
        framed = given;
        if (given is { X: > 0, Y: > 0 }) return given;
        var needed = Set(given).Size;
        return new(given.X > 0 ? given.X : needed.X, given.Y > 0 ? given.Y : needed.Y);
    }

    /// <summary>The side on which it is seen to begin.</summary>
    TextAlign Side => !IsMirrored ? align : align switch { TextAlign.Left => TextAlign.Right, TextAlign.Right => TextAlign.Left, _ => align };

    /// <summary>Numbers on one line know no <see cref="TextAlign.Start"/>.</summary>
    TextAlign TickingSide => Side == TextAlign.Start && Tongue.Of(Host.Current.Language).RightToLeft ? TextAlign.Right : Side;

    TextLayout Set(Vector2 room)
    {
        string language = Host.Current.Language;
        var (width, height) = (room.X > 0 ? room.X : float.PositiveInfinity, room.Y > 0 ? room.Y : float.PositiveInfinity);
        if (layout is null || layout.Frame.Language != language || layout.Frame.Width != width || layout.Frame.Height != height || layout.Frame.Align != Side)
            layout = new(text, style, new()
            {
                Width = width, Height = height, Align = Side, Place = place, Wrap = wrap, Plain = plain,
                Ellipsis = ellipsis, SmallestSize = smallestSize, Language = language,
            });
        return layout;
    }

    protected internal override void OnDraw(Painter painter)
    {
        // Behind a number there may be a unit in Arabic, whose letters join and read from right to left.
        if (Ticking && Bidi.IsPlain(text)) LetterSet.Of(style).Draw(painter, text, Area, TickingSide, Tint);
        else if (text.Length > 0) Layout.Draw(painter, Corner, Tint, Shown);
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        layout = null;
        Resized();
    }
}

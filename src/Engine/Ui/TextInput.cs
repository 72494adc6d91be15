using System.Globalization;

namespace Tumbletray.Engine;

/// <summary>A text field with one line. A tap places the caret, and typed text goes there until something else is touched.</summary>
public sealed class TextInput : Image, IPressable, ITyped
{
    readonly Label label, hint;
    readonly RectNode view;
    string text = "", composed = "";
    int caret, mark, composedCaret;
    double blink;

    public TextInput(Sprite skin, TextStyle style, string placeholder = "") : base(skin)
    {
        (Touchable, Mirrors) = (true, false);
        Children =
        [
            view = new RectNode("text")
            {
                Inset = new(28, 12), Clips = true,
                Children =
                [
                    hint = new Label(placeholder, style) { Inset = default, Align = TextAlign.Start, Ellipsis = true, Alpha = 0.45f },
                    label = new Label("", style) { Inset = default, Align = TextAlign.Start, Plain = true, Wrap = false },
                ],
            },
        ];
    }

    public string Text
    {
        get => text;
        set
        {
            text = value;
            caret = mark = Math.Min(caret, value.Length);
            Compose("", 0);
        }
    }

    public string Placeholder
    {
        get => hint.Text;
        set => hint.Text = value;
    }

    /// <summary>The greatest length of the text. Some characters count more than once, but none is cut in two.</summary>
    public int Limit { get; init; } = 100;

    /// <summary>Whether a character is accepted; null accepts all.</summary>
    public Func<char, bool>? Accepts { get; init; }

    public bool HasFocus => Host.Current.Input.Focus == this;

    public event Action<string>? Changed;

    /// <summary>Raised when Enter is pressed.</summary>
    public event Action<string>? Submitted;

    public event Action? Left;

    /// <summary>Raised when a character was typed that isn't accepted.</summary>
    public event Action? Refused;

    public void Focus()
    {
        caret = mark = Text.Length;
        Host.Current.Input.Focus = this;
    }

    void IPressable.OnPress(Touch touch)
    {
        Host.Current.Input.Focus = this;
        if (composed.Length > 0) return;
        caret = mark = label.Layout.PositionAt(label.FromScreen(touch.Position) - label.Corner);
        blink = 0;
    }

    void IPressable.OnRelease(Touch touch, bool isClick) { }

    void ITyped.OnFocusLost()
    {
        Compose("", 0);
        Left?.Invoke();
    }

    void ITyped.OnComposing(string signs, int at)
    {
        if (signs.Length > 0 && caret != mark) Remove(caret);
        Compose(signs, at);
    }

    void Compose(string signs, int at)
    {
        (composed, composedCaret) = (signs, at);
        label.Text = text.Insert(caret, signs);
        hint.Active = label.Text.Length == 0;
        blink = 0;
    }

    Area ITyped.Caret
    {
        get
        {
            var place = PlaceOf(caret + composedCaret);
            return new(ToScreen(place.Min), ToScreen(place.Max));
        }
    }

    void ITyped.OnTyped(string typed)
    {
        Compose("", 0);
        string accepted = Accepts is null ? typed : string.Concat(typed.Where(Accepts));
        if (accepted.Length < typed.Length) Refused?.Invoke();
        if (accepted.Length == 0) return;
        var (from, to) = (Math.Min(caret, mark), Math.Max(caret, mark));
        string rest = Text.Remove(from, to - from);
        accepted = Fitting(accepted, Limit - rest.Length);
        Edit(rest.Insert(from, accepted), from + accepted.Length);
    }

    void ITyped.OnKey(Key key, bool shift, bool control)
    {
        if (composed.Length > 0) return;
        var input = Host.Current.Input;
        var layout = label.Layout;
        switch (key)
        {
            case Key.Left or Key.Right: Go(layout.Step(caret, key == Key.Right ^ layout.IsRightToLeft ? 1 : -1), shift); break;
            case Key.Home: Go(0, shift); break;
            case Key.End: Go(Text.Length, shift); break;
            case Key.Backspace: Remove(layout.Step(caret, -1)); break;
            case Key.Delete: Remove(layout.Step(caret, 1)); break;
            case Key.Enter: Submitted?.Invoke(Text); break;
            case Key.Escape: input.Focus = null; break;
            case Key.A when control: (mark, caret) = (0, Text.Length); break;
            case Key.C or Key.X when control && caret != mark:
                input.Clipboard = Text[Math.Min(caret, mark)..Math.Max(caret, mark)];
                if (key == Key.X) Remove(caret);
                break;
            case Key.V when control: ((ITyped)this).OnTyped(input.Clipboard.ReplaceLineEndings(" ")); break;
        }
        blink = 0;
    }

    static string Fitting(string text, int room)
    {
        int length = 0;
        while (length < text.Length && StringInfo.GetNextTextElementLength(text, length) is var next && length + next <= room) length += next;
        return text[..length];
    }

    void Go(int position, bool select)
    {
        caret = position;
        if (!select) mark = caret;
    }

    /// <summary>Removes the selected text or, if there is none, everything from the caret to a position.</summary>
    void Remove(int upTo)
    {
        int other = caret != mark ? mark : upTo, from = Math.Min(caret, other);
        Edit(Text.Remove(from, Math.Max(caret, other) - from), from);
    }

    void Edit(string text, int position)
    {
        bool changed = text != Text;
        Text = text;
        caret = mark = position;
        if (changed) Changed?.Invoke(text);
    }

    protected override void OnDisabled()
    {
        if (HasFocus) Host.Current.Input.Focus = null;
    }

    protected override void OnUpdate()
    {
        if (!HasFocus) return;
        blink += Host.Current.Clock.RealDelta;
        // A long line is shifted so that the caret stays visible.
        float at = label.Layout.CaretAt(caret + composedCaret).Min.X;
        float room = view.Width, overhang = MathF.Max(label.Layout.Size.X - room, 0);
        float shift = Math.Clamp(-label.Offset.X, at - room + 10, at - 10);
        label.Offset = new(-Math.Clamp(shift, 0, overhang), 0);
    }

    protected internal override void OnDraw(Painter painter)
    {
        base.OnDraw(painter);
        if (!HasFocus) return;
        if (caret != mark) painter.Fill(Between(caret, mark), new(0.4f, 0.65f, 1, 0.4f));
        if (composed.Length > 0)
        {
            var signs = Between(caret, caret + composed.Length);
            painter.Fill(new(signs.Min, new(signs.Max.X, signs.Min.Y + 4)), label.Style.Fill);
        }
        var at = PlaceOf(caret + composedCaret);
        if (blink % 1 < 0.55) painter.Fill(new(at.Min - new Vector2(2, 0), at.Max + new Vector2(2, 0)), label.Style.Fill);
    }

    Area Between(int one, int other)
    {
        var (a, b) = (PlaceOf(one), PlaceOf(other));
        return new(Vector2.Min(a.Min, b.Min), Vector2.Max(a.Max, b.Max));
    }

    Area PlaceOf(int position)
    {
        var place = label.Layout.CaretAt(position);
        var origin = FromWorld(label.ToWorld(new(label.Corner, 0)));
        return new(place.Min + new Vector2(origin.X, origin.Y), place.Max + new Vector2(origin.X, origin.Y));
    }
}

using System.Globalization;

namespace Tumbletray.Engine;

/// <summary>A text field with one line. A tap places the caret, and typed text goes there until something else is touched.</summary>
public sealed class TextInput : Image, IPressable, ITextTarget
{
    /// <summary>The space between the field's edge and its text.</summary>
    static readonly Inset padding = new(28, 12);

    readonly Label label, hint;
    readonly RectNode frame;
    string text = "";

    /// <summary>The caret, and the other end of the selection, before or after it. Nothing is selected if they are equal.</summary>
    int caret, selectionAnchor;

    /// <summary>Text at the caret that an input method is still composing, for example in Chinese, and the caret's position in it.</summary>
    string composing = "";
    int composingCaret;
    double blinkSeconds;

    public TextInput(Sprite skin, TextStyle style, string placeholder = "") : base(skin)
    {
        Touchable = true;
        // Positions in a text always count from the left.
        MirrorsForRtl = false;
        Children =
        [
            frame = new RectNode("text")
            {
                Inset = padding, ClipsContent = true,
                Children =
                [
                    hint = new Label(placeholder, style) { Inset = default, Align = TextAlign.Start, Ellipsis = true, Alpha = 0.45f },
                    label = new Label("", style) { Inset = default, Align = TextAlign.Start, IsPlainText = true, Wrap = false },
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
            caret = selectionAnchor = Math.Min(caret, value.Length);
            // This also shows the new text.
            StopComposing();
        }
    }

    public string Placeholder
    {
        get => hint.Text;
        set => hint.Text = value;
    }

    /// <summary>The maximum length of the text in UTF-16 units. A character that takes several, such as an emoji, is never cut in two.</summary>
    public int MaxLength { get; init; } = 100;

    /// <summary>Whether a character is accepted; null accepts all.</summary>
    public Func<char, bool>? Accepts { get; init; }

    public bool HasFocus => Host.Current.Input.Focus == this;

    public event Action<string>? Changed;

    /// <summary>Raised when Enter is pressed.</summary>
    public event Action<string>? Submitted;

    public event Action? FocusLost;

    /// <summary>Raised when a character was typed that isn't accepted.</summary>
    public event Action? CharacterRefused;

    public void Focus()
    {
        caret = selectionAnchor = Text.Length;
        Host.Current.Input.Focus = this;
    }

    void IPressable.OnPress(Touch touch)
    {
        Host.Current.Input.Focus = this;
        if (composing.Length > 0) return;
        caret = selectionAnchor = label.Layout.PositionAt(label.FromScreen(touch.Position) - label.TextCorner);
        blinkSeconds = 0;
    }

    void IPressable.OnRelease(Touch touch, bool isTap) { }

    void ITextTarget.OnFocusLost()
    {
        StopComposing();
        // Shows the beginning again. A shorter text that replaces this one would otherwise be out of sight.
        label.Offset = default;
        FocusLost?.Invoke();
    }

    void ITextTarget.OnComposing(string composedText, int caretInText)
    {
        if (composedText.Length > 0 && caret != selectionAnchor) RemoveSelection();
        Compose(composedText, caretInText);
    }

    void StopComposing() => Compose("", caretInText: 0);

    /// <summary>Shows the text with the part that is being composed.</summary>
    void Compose(string composedText, int caretInText)
    {
        composing = composedText;
        composingCaret = caretInText;
        label.Text = text.Insert(caret, composedText);
        hint.Active = label.Text.Length == 0;
        blinkSeconds = 0;
    }

    Area ITextTarget.Caret
    {
        get
        {
            var area = CaretAreaAt(caret + composingCaret);
            return new(ToScreen(area.Min), ToScreen(area.Max));
        }
    }

    void ITextTarget.OnTyped(string typed)
    {
        StopComposing();
        string accepted = Accepts is null ? typed : string.Concat(typed.Where(Accepts));
        if (accepted.Length < typed.Length) CharacterRefused?.Invoke();
        if (accepted.Length == 0) return;
        int from = Math.Min(caret, selectionAnchor), to = Math.Max(caret, selectionAnchor);
        string rest = Text.Remove(from, to - from);
        accepted = Shorten(accepted, MaxLength - rest.Length);
        Edit(rest.Insert(from, accepted), from + accepted.Length);
    }

    void ITextTarget.OnKey(Key key, bool shift, bool control)
    {
        if (composing.Length > 0) return;
        var input = Host.Current.Input;
        var layout = label.Layout;
        switch (key)
        {
            case Key.Left: MoveCaret(layout.CaretBeside(caret, direction: -1), shift); break;
            case Key.Right: MoveCaret(layout.CaretBeside(caret, direction: 1), shift); break;
            case Key.Home: MoveCaret(0, shift); break;
            case Key.End: MoveCaret(Text.Length, shift); break;
            case Key.Backspace: RemoveSelectionOrUpTo(layout.NextCaret(caret, direction: -1)); break;
            case Key.Delete: RemoveSelectionOrUpTo(layout.NextCaret(caret, direction: 1)); break;
            case Key.Enter: Submitted?.Invoke(Text); break;
            case Key.Escape: input.Focus = null; break;
            case Key.A when control:
                selectionAnchor = 0;
                caret = Text.Length;
                break;
            case Key.C or Key.X when control && caret != selectionAnchor:
                input.Clipboard = Text[Math.Min(caret, selectionAnchor)..Math.Max(caret, selectionAnchor)];
                if (key == Key.X) RemoveSelection();
                break;
            case Key.V when control: ((ITextTarget)this).OnTyped(input.Clipboard.ReplaceLineEndings(" ")); break;
        }
        blinkSeconds = 0;
    }

    static string Shorten(string text, int maxLength)
    {
        int length = 0;
        while (length < text.Length)
        {
            int next = length + StringInfo.GetNextTextElementLength(text, length);
            if (next > maxLength) break;
            length = next;
        }
        return text[..length];
    }

    void MoveCaret(int position, bool select)
    {
        caret = position;
        if (!select) selectionAnchor = caret;
    }

    void RemoveSelection() => RemoveUpTo(selectionAnchor);

    /// <summary>Removes the selected text or, if there is none, everything from the caret to a position.</summary>
    void RemoveSelectionOrUpTo(int position) => RemoveUpTo(caret != selectionAnchor ? selectionAnchor : position);

    void RemoveUpTo(int position)
    {
        int from = Math.Min(caret, position), to = Math.Max(caret, position);
        Edit(Text.Remove(from, to - from), from);
    }

    void Edit(string text, int position)
    {
        bool changed = text != Text;
        Text = text;
        caret = selectionAnchor = position;
        if (changed) Changed?.Invoke(text);
    }

    protected override void OnDisabled()
    {
        if (HasFocus) Host.Current.Input.Focus = null;
    }

    protected override void OnUpdate()
    {
        if (!HasFocus) return;
        blinkSeconds += Host.Current.Clock.RealDelta;
        // A long line scrolls so that the caret stays visible.
        const float margin = 10;
        var layout = label.Layout;
        float caretX = layout.CaretAt(caret + composingCaret).Min.X, overhang = MathF.Max(layout.Size.X - frame.Width, 0);
        float scroll = Math.Clamp(label.Offset.X, margin - caretX, frame.Width - margin - caretX);
        // In languages that read from right to left, text is aligned to the right, so what doesn't fit is on the left.
        label.Offset = new(layout.IsLanguageRightToLeft ? Math.Clamp(scroll, 0, overhang) : Math.Clamp(scroll, -overhang, 0), 0);
    }

    protected internal override void OnDraw(Painter painter)
    {
        base.OnDraw(painter);
        if (!HasFocus) return;
        foreach (var selected in VisibleAreasOf(Math.Min(caret, selectionAnchor), Math.Max(caret, selectionAnchor)))
            painter.Fill(selected, new(0.4f, 0.65f, 1, 0.4f));
        foreach (var underlined in VisibleAreasOf(caret, caret + composing.Length))
            painter.Fill(new(underlined.Min, new(underlined.Max.X, underlined.Min.Y + 4)), label.Style.Fill);
        if (blinkSeconds % 1 >= 0.55) return;
        var caretArea = CaretAreaAt(caret + composingCaret);
        painter.Fill(new(caretArea.Min - new Vector2(2, 0), caretArea.Max + new Vector2(2, 0)), label.Style.Fill);
    }

    /// <summary>Returns where some characters are, as far as the field shows them.</summary>
    IEnumerable<Area> VisibleAreasOf(int start, int end) => label.Layout.AreasOf(start, end)
        .Select(area => FromLayout(area).Intersect(Area.Shrink(padding))).Where(static area => !area.IsEmpty);

    Area CaretAreaAt(int position) => FromLayout(label.Layout.CaretAt(position));

    Area FromLayout(in Area area)
    {
        var origin = FromWorld(label.ToWorld(new(label.TextCorner, 0))).AsVector2();
        return new(area.Min + origin, area.Max + origin);
    }
}

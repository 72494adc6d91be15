namespace Tumbletray.Game;

/// <summary>
/// A label in the player's language: <c>new TextI18N(TextId.Claim, TextStyles.OnGreen)</c>. Values for {0}, {1} and so on follow the style:
/// <c>new TextI18N(TextId.Level, TextStyles.OnPanel, 3)</c>. Set <see cref="Args"/> to change them. If the label has a size, long text shrinks
/// to fit.
/// </summary>
public class TextI18N : Label
{
    /// <summary>
    /// The smallest size that is readable on a desktop. If a text doesn't fit in this size, give it a second line or more room.
    /// </summary>
    const float SmallestReadableSize = 32;

    /// <summary>The smallest size on tabs. These have room for one short line only, so their text may be a little smaller.</summary>
    const float SmallestSizeOnTabs = 28;

    LinkedListNode<Action>? listener;

    public TextI18N(string keyId, TextStyle style, params object[] args)
    {
        KeyId = keyId;
        Args = args;
        Style = style;
        SmallestSize = MathF.Max(style.Size / 2, SmallestReadableSize);
    }

    /// <summary>The id of the text. With an empty id the label is empty.</summary>
    public string KeyId { get; private set; }

    public object[] Args
    {
        get;
        set
        {
            field = value;
            TranslateText();
        }
    }

    public void SetText(string keyId, params object[] args)
    {
        KeyId = keyId;
        Args = args;
    }

    /// <summary>
    /// Gives the labels of several tabs the same font size, so that the longest of them fits into <paramref name="width"/>. Repeat this
    /// when the language changes.
    /// </summary>
    public static void MatchSizes(TextI18N[] labels, float largestSize, float width)
    {
        float widest = labels.Max(label => new Label(I18N.GetText(label.KeyId), label.Style with { Size = largestSize }) { Wrap = false }.UnstretchedSize.X);
        float size = Math.Clamp(largestSize * width / MathF.Max(widest, 1), SmallestSizeOnTabs, largestSize);
        foreach (var label in labels) label.Style = label.Style with { Size = size };
    }

    void TranslateText() => Text = Args.Length == 0 ? I18N.GetText(KeyId) : I18N.Format(KeyId, Args);

    protected override void OnEnabled()
    {
        listener = I18N.ListenLanguageChanged(TranslateText);
        TranslateText();
    }

    protected override void OnDisabled() => I18N.UnlistenLanguageChanged(listener!);

    [Obsolete("Use SetText")] public void SetKeyId(string keyId, params object[] args) => SetText(keyId, args);
}

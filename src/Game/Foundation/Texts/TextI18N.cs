namespace Tumbletray.Game;

/// <summary>
/// A label in the player's language: <c>new TextI18N("ID1214", Lettering.OnGreen)</c>. Values for the text's places {0},
/// {1} follow: <c>new TextI18N("ID20201", Lettering.Reading, 3)</c>; new ones are set as <see cref="Args"/>. In a rectangle
/// with a size, long words get smaller, so that every language fits.
/// </summary>
public class TextI18N : Label
{
    /// <summary>Smaller letters can't be read on a desktop: give the text a second line or more room instead.</summary>
    const float Readable = 32;

    LinkedListNode<Action>? listener;

    public TextI18N(string keyId, TextStyle style, params object[] args) =>
        (KeyId, Args, Style, SmallestSize) = (keyId, args, style, MathF.Max(style.Size / 2, Readable));

    /// <summary>The text's id; without one the label is empty.</summary>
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

    public void SetKeyId(string keyId, params object[] args) => (KeyId, Args) = (keyId, args);

    /// <summary>The longest of some words side by side makes all of them smaller, so that they look alike. It needs to be done in each language.</summary>
    public static void Match(TextI18N[] words, float largest, float room)
    {
        float widest = words.Max(word => new Label(I18N.GetText(word.KeyId), word.Style with { Size = largest }) { Wrap = false }.OwnSize.X);
        foreach (var word in words) word.Style = word.Style with { Size = Math.Clamp(largest * room / MathF.Max(widest, 1), 28, largest) };
    }

    void TranslateText() => Text = Args.Length == 0 ? I18N.GetText(KeyId) : I18N.Format(KeyId, Args);

    protected override void OnEnabled()
    {
        listener = I18N.ListenLanguageChanged(TranslateText);
        TranslateText();
    }

    protected override void OnDisabled() => I18N.UnlistenLanguageChanged(listener!);
}

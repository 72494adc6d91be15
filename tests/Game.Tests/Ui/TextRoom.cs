namespace Tumbletray.Game.Tests;

/// <summary>
/// Checks that all visible texts have enough room in every language: none is cut off, broken inside a word, too small to read or
/// overlapping another one. Texts are only measured, which takes milliseconds.
/// </summary>
static class TextRoom
{
    const float Readable = 28, Touch = 12;

    public static IEnumerable<string> FindFaults()
    {
        // Views are designed in English, so what overlaps there is intended.
        HashSet<(Label, RectNode)> meant = [];
        foreach (var language in (LanguageType[])[LanguageType.En, .. Enum.GetValues<LanguageType>().Where(static language => language > 0)])
        {
            I18N.Language = language;
            var words = Host.Current.Screen.GetBelow<Label>()
                .Where(static label => label is { IsVisible: true, Plain: false, IsCounter: false, Text.Length: > 0 } && label.GetAbove<UIPanel>() is not null)
                .Select(static label => (Label: label, Ink: InkOf(label))).ToArray();
            for (int i = 0; i < words.Length; i++)
            {
                var (label, ink) = words[i];
                if (!HasRoom(label)) yield return $"{language}: no room for \"{label.Text}\" in {label}";
                if (label.Parent!.GetAbove<Image>() is { Sprite: not null } card && IsWiderThan(SeenOf(card, card.Area), ink))
                {
                    if (language == LanguageType.En) meant.Add((label, card));
                    else if (!meant.Contains((label, card))) yield return $"{language}: \"{label.Text}\" is wider than what it stands on in {label}";
                }
                foreach (var (other, otherInk) in words.Skip(i + 1))
                {
                    var common = ink.Intersect(otherInk);
                    if (common.Width < Touch || common.Height < Touch || !AreTogether(label, other)) continue;
                    if (language == LanguageType.En) meant.Add((label, other));
                    else if (!meant.Contains((label, other))) yield return $"{language}: \"{label.Text}\" runs into \"{other.Text}\" in {label}";
                }
            }
        }
    }

    static bool HasRoom(Label label)
    {
        var layout = label.Layout;
        bool isOneLine = layout.Size.X <= label.Width && layout.Size.Y < 1.5f * layout.LetterSize;
        return (layout.Fits || label.Ellipsis || isOneLine) && layout.LetterSize >= MathF.Min(Readable, label.Style.Size);
    }

    /// <summary>Whether a text on a card is wider than the card. Texts above or below the card may be wider.</summary>
    static bool IsWiderThan(Area card, Area ink) =>
        ink.Min.Y > card.Min.Y - Touch && ink.Max.Y < card.Max.Y + Touch && (ink.Min.X < card.Min.X - Touch || ink.Max.X > card.Max.X + Touch);

    /// <summary>Whether two labels are in the same view, panel and scroll view. Only such labels must not overlap.</summary>
    static bool AreTogether(Label one, Label other) =>
        one.GetAbove<UIPanel>() == other.GetAbove<UIPanel>()
        && one.GetAbove<PopUpPanel>() == other.GetAbove<PopUpPanel>()
        && one.GetAbove<ScrollView>() == other.GetAbove<ScrollView>();

    static Area InkOf(Label label)
    {
        var ink = label.Layout.InkBounds;
        if (label.IsMirrored) ink = new(ink.Min with { X = label.Width - ink.Max.X }, ink.Max with { X = label.Width - ink.Min.X });
        return SeenOf(label, new(label.TextCorner + ink.Min, label.TextCorner + ink.Max));
    }

    static Area SeenOf(RectNode node, Area area)
    {
        var (one, other) = (node.ToScreen(area.Min), node.ToScreen(area.Max));
        return new(Vector2.Min(one, other), Vector2.Max(one, other));
    }
}

namespace Tumbletray.Game.Tests;

/// <summary>
/// Checks that all visible texts have enough room in every language: none is cut off, broken inside a word, too small to read or
/// overlapping another one. Texts are only measured, which takes milliseconds.
/// </summary>
static class TextRoom
{
    const float SmallestReadableSize = 28, Tolerance = 12;

    public static IEnumerable<string> FindFaults()
    {
        // Views are designed in English, so what overlaps there is intended.
        HashSet<(Label, RectNode)> intended = [];
        foreach (var language in (LanguageType[])[LanguageType.En, .. Enum.GetValues<LanguageType>().Where(static language => language > 0)])
        {
            I18N.Language = language;
            var labels = Host.Current.Screen.Descendants<Label>()
                .Where(static label => label is { IsVisible: true, IsPlainText: false, IsCounter: false, Text.Length: > 0 } && label.AncestorOrSelf<UIPanel>() is not null)
                .Select(static label => (Label: label, Ink: InkOf(label))).ToArray();
            for (int i = 0; i < labels.Length; i++)
            {
                var (label, ink) = labels[i];
                if (!HasRoom(label)) yield return $"{language}: no room for \"{label.Text}\" in {label}";
                if (label.Parent!.AncestorOrSelf<Image>() is { Sprite: not null } card && IsWiderThan(ScreenAreaOf(card, card.Area), ink))
                {
                    if (language == LanguageType.En) intended.Add((label, card));
                    else if (!intended.Contains((label, card))) yield return $"{language}: \"{label.Text}\" is wider than what it stands on in {label}";
                }
                foreach (var (other, otherInk) in labels.Skip(i + 1))
                {
                    var common = ink.Intersect(otherInk);
                    if (common.Width < Tolerance || common.Height < Tolerance || !AreTogether(label, other)) continue;
                    if (language == LanguageType.En) intended.Add((label, other));
                    else if (!intended.Contains((label, other))) yield return $"{language}: \"{label.Text}\" runs into \"{other.Text}\" in {label}";
                }
            }
        }
    }

    static bool HasRoom(Label label)
    {
        var layout = label.Layout;
        bool isOneLine = layout.Size.X <= label.Width && layout.Size.Y < 1.5f * layout.LetterSize;
        return (layout.Fits || label.Ellipsis || isOneLine) && layout.LetterSize >= MathF.Min(SmallestReadableSize, label.Style.Size);
    }

    /// <summary>Whether a text on a card is wider than the card. Texts above or below the card may be wider.</summary>
    static bool IsWiderThan(Area card, Area ink) =>
        ink.Min.Y > card.Min.Y - Tolerance && ink.Max.Y < card.Max.Y + Tolerance && (ink.Min.X < card.Min.X - Tolerance || ink.Max.X > card.Max.X + Tolerance);

    /// <summary>Whether two labels are in the same view, panel and scroll view. Only such labels must not overlap.</summary>
    static bool AreTogether(Label first, Label second) =>
        first.AncestorOrSelf<UIPanel>() == second.AncestorOrSelf<UIPanel>()
        && first.AncestorOrSelf<PopUpPanel>() == second.AncestorOrSelf<PopUpPanel>()
        && first.AncestorOrSelf<ScrollView>() == second.AncestorOrSelf<ScrollView>();

    static Area InkOf(Label label)
    {
        var ink = label.Layout.InkBounds;
        if (label.IsMirrored) ink = new(ink.Min with { X = label.Width - ink.Max.X }, ink.Max with { X = label.Width - ink.Min.X });
        return ScreenAreaOf(label, new(label.TextCorner + ink.Min, label.TextCorner + ink.Max));
    }

    static Area ScreenAreaOf(RectNode node, Area area)
    {
        Vector2 corner = node.ToScreen(area.Min), oppositeCorner = node.ToScreen(area.Max);
        return new(Vector2.Min(corner, oppositeCorner), Vector2.Max(corner, oppositeCorner));
    }
}

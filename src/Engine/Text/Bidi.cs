using System.Globalization;

namespace Tumbletray.Engine;

/// <summary>
/// Finds the reading direction of each character in a paragraph that may mix scripts. It uses the Unicode bidirectional algorithm with
/// direction marks and isolates; the older embeddings and overrides have no effect. Each character gets a nesting level: odd levels read
/// from right to left, even ones from left to right.
/// </summary>
static class Bidi
{
    /// <summary>The kinds of characters, named as in the Unicode standard.</summary>
    enum Kind : byte
    {
        LeftToRight, RightToLeft, ArabicLetter, EuropeanNumber, ArabicNumber, EuropeanSeparator, EuropeanTerminator, CommonSeparator,
        NonspacingMark, BoundaryNeutral, WhiteSpace, OtherNeutral,
        LeftToRightIsolate, RightToLeftIsolate, FirstStrongIsolate, PopDirectionalIsolate,
    }

    /// <summary>Isolates at this level or above aren't resolved, which limits the recursion.</summary>
    const int LevelLimit = 125;

    const string Openers = "([{", Closers = ")]}";

    /// <summary>Whether a text reads from left to right throughout, so that this class isn't needed.</summary>
    public static bool IsLeftToRight(ReadOnlySpan<char> text) =>
        !text.ContainsAnyInRange('\u0590', '\u08ff') && !text.ContainsAnyInRange('\ufb1d', '\ufefc') // Hebrew, Arabic and their neighbours
        && !text.ContainsAnyInRange('\ud802', '\ud83b') // high surrogates of rare scripts
        && !text.ContainsAny('\u200f', '\u2067', '\u2068'); // marks that change the direction

    /// <summary>Whether the first letter with a direction reads from right to left; null if there is none.</summary>
    public static bool? StartsRightToLeft(ReadOnlySpan<char> text)
    {
        int depth = 0;
        for (int i = 0; i < text.Length; i++)
        {
            var kind = KindOf(text, i);
            if (BeginsIsolate(kind)) depth++;
            else if (kind == Kind.PopDirectionalIsolate) depth = Math.Max(depth - 1, 0);
            else if (depth == 0 && kind is Kind.LeftToRight or Kind.RightToLeft or Kind.ArabicLetter) return kind != Kind.LeftToRight;
        }
        return null;
    }

    /// <summary>Writes the level of each character of a paragraph to <paramref name="levels"/>.</summary>
    public static void Resolve(ReadOnlySpan<char> text, bool rightToLeft, Span<byte> levels)
    {
        var kinds = new Kind[text.Length];
        for (int i = 0; i < text.Length; i++) kinds[i] = KindOf(text, i);
        ResolveIsolate(text, kinds, start: 0, text.Length, level: (byte)(rightToLeft ? 1 : 0), levels);
    }

    /// <summary>
    /// Resolves a whole paragraph, or an isolate in it: a part between two marks, such as a name, that is laid out on its own.
    /// </summary>
    static void ResolveIsolate(ReadOnlySpan<char> text, Kind[] kinds, int start, int end, byte level, Span<byte> levels)
    {
        // The content of inner isolates is resolved separately. Out here, only the two marks around it count, as neutral characters.
        var positions = new List<int>(end - start);
        for (int i = start; i < end; i++)
        {
            positions.Add(i);
            if (!BeginsIsolate(kinds[i])) continue;
            int opening = i, depth = 1;
            // Moves on to the mark that ends this isolate.
            for (i++; i < end; i++)
            {
                if (BeginsIsolate(kinds[i])) depth++;
                else if (kinds[i] == Kind.PopDirectionalIsolate && --depth == 0) break;
            }
            bool isRightToLeft = kinds[opening] == Kind.RightToLeftIsolate
                || kinds[opening] == Kind.FirstStrongIsolate && StartsRightToLeft(text[(opening + 1)..i]) == true;
            // The next higher odd level, or the next higher even one.
            int innerLevel = isRightToLeft ? (level + 1) | 1 : (level + 2) & ~1;
            if (innerLevel < LevelLimit) ResolveIsolate(text, kinds, opening + 1, i, (byte)innerLevel, levels);
            kinds[opening] = Kind.OtherNeutral;
            if (i < end) positions.Add(i);
        }

        var outerKinds = new Kind[positions.Count];
        char[] characters = new char[positions.Count];
        for (int i = 0; i < outerKinds.Length; i++)
        {
            outerKinds[i] = kinds[positions[i]] == Kind.PopDirectionalIsolate ? Kind.OtherNeutral : kinds[positions[i]];
            characters[i] = text[positions[i]];
        }
        var baseDirection = (level & 1) == 1 ? Kind.RightToLeft : Kind.LeftToRight;
        ResolveNumbers(outerKinds, baseDirection);
        ResolveBrackets(outerKinds, baseDirection, characters);
        ResolveNeutrals(outerKinds, baseDirection);
        for (int i = 0; i < outerKinds.Length; i++) levels[positions[i]] = (byte)(level + LevelsAbove(outerKinds[i], baseDirection));
    }

    /// <summary>Rules I1 and I2: text in the other direction, and numbers, get a higher level than the text around them.</summary>
    static int LevelsAbove(Kind kind, Kind baseDirection)
    {
        if (kind == baseDirection) return 0;
        // Numbers in left-to-right text need an even level too, because they are never reversed.
        return baseDirection == Kind.RightToLeft || kind == Kind.RightToLeft ? 1 : 2;
    }

    /// <summary>Rules W1 to W7: a number includes the signs around it and takes the direction of the letters before it.</summary>
    static void ResolveNumbers(Kind[] kinds, Kind baseDirection)
    {
        // Accents belong to the character before them, and digits after Arabic letters are Arabic numbers.
        Kind previous = baseDirection, lastLetter = baseDirection;
        for (int i = 0; i < kinds.Length; i++)
        {
            ref var kind = ref kinds[i];
            if (kind is Kind.NonspacingMark or Kind.BoundaryNeutral) kind = previous;
            previous = kind;
            if (kind == Kind.EuropeanNumber && lastLetter == Kind.ArabicLetter) kind = Kind.ArabicNumber;
            if (kind is Kind.LeftToRight or Kind.RightToLeft or Kind.ArabicLetter) lastLetter = kind;
        }
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.ArabicLetter) kinds[i] = Kind.RightToLeft;
            if (i == 0 || i + 1 == kinds.Length || kinds[i - 1] != kinds[i + 1]) continue;
            // A single separator between two digits is part of the number, as in 1.5. Plus and minus join only European digits.
            bool joinsDigits = kinds[i - 1] switch
            {
                Kind.EuropeanNumber => kinds[i] is Kind.CommonSeparator or Kind.EuropeanSeparator,
                Kind.ArabicNumber => kinds[i] == Kind.CommonSeparator,
                _ => false,
            };
            if (joinsDigits) kinds[i] = kinds[i - 1];
        }
        // Signs such as % and $ are part of a number beside them.
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.EuropeanTerminator)
            {
                int end = i;
                while (end < kinds.Length && kinds[end] == Kind.EuropeanTerminator) end++;
                bool isBesideNumber = i > 0 && kinds[i - 1] == Kind.EuropeanNumber || end < kinds.Length && kinds[end] == Kind.EuropeanNumber;
                Array.Fill(kinds, isBesideNumber ? Kind.EuropeanNumber : Kind.OtherNeutral, i, end - i);
            }
            if (kinds[i] is Kind.EuropeanSeparator or Kind.CommonSeparator) kinds[i] = Kind.OtherNeutral;
        }
        // Numbers after left-to-right letters get the kind of these letters.
        lastLetter = baseDirection;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.LeftToRight or Kind.RightToLeft) lastLetter = kinds[i];
            else if (kinds[i] == Kind.EuropeanNumber && lastLetter == Kind.LeftToRight) kinds[i] = Kind.LeftToRight;
        }
    }

    /// <summary>Rule N0: both brackets of a pair get the same direction.</summary>
    static void ResolveBrackets(Kind[] kinds, Kind baseDirection, char[] characters)
    {
        var open = new Stack<int>();
        var pairs = new List<(int Opener, int Closer)>();
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.OtherNeutral) continue;
            char c = characters[i];
            if (Openers.Contains(c)) open.Push(i);
            int bracket = Closers.IndexOf(c);
            if (bracket < 0 || !open.Any(o => characters[o] == Openers[bracket])) continue;
            int opener;
            do opener = open.Pop(); while (characters[opener] != Openers[bracket]);
            pairs.Add((opener, i));
        }
        pairs.Sort();
        foreach (var (opener, closer) in pairs)
        {
            bool hasSame = false, hasOpposite = false;
            for (int i = opener + 1; i < closer; i++)
            {
                if (Direction(kinds[i]) is not { } inside) continue;
                if (inside == baseDirection) hasSame = true;
                else hasOpposite = true;
            }
            if (!hasSame && !hasOpposite) continue;
            var direction = baseDirection;
            if (!hasSame)
            {
                // All of the content has the opposite direction. The brackets join it only if the text before them has it too.
                int i = opener - 1;
                while (i >= 0 && Direction(kinds[i]) is null) i--;
                if (i >= 0) direction = Direction(kinds[i])!.Value;
            }
            kinds[opener] = kinds[closer] = direction;
        }
    }

    /// <summary>
    /// Rules N1 and N2: signs between two letters of the same direction take that direction; all others follow the paragraph.
    /// </summary>
    static void ResolveNeutrals(Kind[] kinds, Kind baseDirection)
    {
        for (int i = 0; i < kinds.Length; i++)
        {
            if (Direction(kinds[i]) is not null) continue;
            int end = i;
            while (end < kinds.Length && Direction(kinds[end]) is null) end++;
            var before = i > 0 ? Direction(kinds[i - 1])!.Value : baseDirection;
            var after = end < kinds.Length ? Direction(kinds[end])!.Value : baseDirection;
            Array.Fill(kinds, before == after ? before : baseDirection, i, end - i);
            i = end - 1;
        }
    }

    static bool BeginsIsolate(Kind kind) => kind is Kind.LeftToRightIsolate or Kind.RightToLeftIsolate or Kind.FirstStrongIsolate;

    /// <summary>
    /// Returns the direction of a letter or number; null for neutral characters. Numbers count as right to left, because those in
    /// left-to-right text already have the kind of its letters.
    /// </summary>
    static Kind? Direction(Kind kind) => kind switch
    {
        Kind.LeftToRight => Kind.LeftToRight,
        Kind.RightToLeft or Kind.EuropeanNumber or Kind.ArabicNumber => Kind.RightToLeft,
        _ => null,
    };

    static Kind KindOf(ReadOnlySpan<char> text, int i)
    {
        char c = text[i];
        switch (c)
        {
            case >= '0' and <= '9' or >= '\u06f0' and <= '\u06f9' or >= '\uff10' and <= '\uff19': return Kind.EuropeanNumber;
            case >= '\u0660' and <= '\u0669' or '\u066b' or '\u066c' or '\u06dd' or (>= '\u0600' and <= '\u0605'): return Kind.ArabicNumber;
            case '+' or '-' or '\u2212': return Kind.EuropeanSeparator;
            case '#' or '%' or '\u066a' or '\u00b0' or '\u00b1' or (>= '\u2030' and <= '\u2034'): return Kind.EuropeanTerminator;
            case ',' or '.' or '/' or ':' or '\u00a0' or '\u202f' or '\u060c': return Kind.CommonSeparator;
            case '\u200e': return Kind.LeftToRight;
            case '\u200f': return Kind.RightToLeft;
            case '\u061c': return Kind.ArabicLetter;
            case '\u2066': return Kind.LeftToRightIsolate;
            case '\u2067': return Kind.RightToLeftIsolate;
            case '\u2068': return Kind.FirstStrongIsolate;
            case '\u2069': return Kind.PopDirectionalIsolate;
        }
        if (char.IsLowSurrogate(c) && i > 0 && char.IsHighSurrogate(text[i - 1])) return KindOf(text, i - 1);
        int character = char.IsHighSurrogate(c) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]) ? char.ConvertToUtf32(c, text[i + 1]) : c;
        var category = CharUnicodeInfo.GetUnicodeCategory(character);
        switch (category)
        {
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark: return Kind.NonspacingMark;
            case UnicodeCategory.Format: return Kind.BoundaryNeutral;
            case UnicodeCategory.CurrencySymbol: return Kind.EuropeanTerminator;
            case UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.Control:
                return Kind.WhiteSpace;
        }
        // Arabic, Syriac and Thaana
        if (character is >= 0x600 and < 0x7c0 or >= 0x860 and < 0x900 or >= 0xfb50 and < 0xfe00 or >= 0xfe70 and < 0xfeff
            or >= 0x1ec70 and < 0x1ef00) return Kind.ArabicLetter;
        // Hebrew, N'Ko and other scripts from right to left
        if (character is >= 0x590 and < 0x860 or >= 0xfb1d and < 0xfb50 or >= 0x10800 and < 0x11000 or >= 0x1e800 and < 0x1f000)
            return Kind.RightToLeft;
        return category <= UnicodeCategory.OtherNumber ? Kind.LeftToRight : Kind.OtherNeutral; // the enum begins with letters, marks and numbers
    }
}

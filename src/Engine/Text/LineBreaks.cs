using System.Globalization;

namespace Tumbletray.Engine;

/// <summary>Whether a line may break before a character.</summary>
enum LineBreak : byte
{
    /// <summary>Never, because the character belongs to the one before.</summary>
    Never,
    /// <summary>Only if a single word is longer than the line.</summary>
    InWord,
    /// <summary>Only if the line has no good break after its first quarter, or if the text wouldn't fit otherwise.</summary>
    Fair,
    Good
}

/// <summary>
/// Finds the places where a line may break: after spaces and hyphens, between Chinese and Japanese characters (but not before a closing
/// sign or after an opening one), between Thai syllables, and at zero-width spaces, with which a translator can mark word borders. In
/// Japanese the best place is the beginning of a phrase, after a punctuation mark or where a Chinese or katakana character follows a
/// hiragana one. Katakana words stay whole, and a number stays with the word that it counts.
/// </summary>
static class LineBreaks
{
    /// <summary>The characters that can't begin a line, and those that can't end one.</summary>
    const string
        NotFirst = "!?:;,.)]}»%…‥·、。，．・：；？！゛゜ヽヾゝゞ々ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ"
            + "」』】〕〉》）］｝”’〟％℃¢°ๆฯ،؛؟٪۔",
        NotLast = "([{«¿¡「『【〔〈《（［｛“‘〝$€£¥＄￥#";

    const char NoBreakSpace = '\u00a0', NarrowNoBreakSpace = '\u202f', WordJoiner = '\u2060', WideSpace = '\u3000',
        ZeroWidthSpace = '\u200b', ZeroWidthJoiner = '\u200d';

    public static void Find(ReadOnlySpan<char> text, TextLanguage language, Span<LineBreak> breaks)
    {
        for (int i = 1; i < text.Length; i++) breaks[i] = BreakBefore(text, i, language);
        for (int i = 0; i < text.Length; i++)
            if (IsThai(text[i])) i = FindThaiBreaks(text, i, breaks);
    }

    static LineBreak BreakBefore(ReadOnlySpan<char> text, int i, TextLanguage language)
    {
        char before = text[i - 1], after = text[i];
        if (IsAttached(after) || before == ZeroWidthJoiner || IsThaiLeadingVowel(before)) return LineBreak.Never;
        if (before == ZeroWidthSpace) return LineBreak.Good;
        if (IsNonBreaking(before) || IsNonBreaking(after)) return LineBreak.InWord;
        if (after is ' ' or WideSpace or ZeroWidthSpace) return LineBreak.InWord;
        if (NotFirst.Contains(after)) return LineBreak.InWord;
        if (before is ' ' or WideSpace) return i > 1 && NotLast.Contains(text[i - 2]) ? LineBreak.InWord : LineBreak.Good;
        if (NotLast.Contains(before)) return LineBreak.InWord;
        if (before is '-' or '–' or '—') return i > 1 && char.IsLetter(text[i - 2]) && char.IsLetter(after) ? LineBreak.Good : LineBreak.InWord;
        // Korean has spaces between its words, as most languages do.
        if (language.Han == HanStyle.Korean || !IsCjk(before) && !IsCjk(after)) return LineBreak.InWord;
        if (char.IsAsciiDigit(before) || IsKatakana(before) && IsKatakana(after)) return LineBreak.InWord;
        // After a bracket, a hiragana is usually a particle, which belongs to the word inside.
        bool beginsPhrase = IsHiragana(after) ? "、。！？!?：…".Contains(before) : IsHiragana(before) || char.IsPunctuation(before);
        return language.Han != HanStyle.Japanese || beginsPhrase ? LineBreak.Good : LineBreak.Fair;
    }

    static bool IsNonBreaking(char c) => c is NoBreakSpace or NarrowNoBreakSpace or WordJoiner;

    /// <summary>Whether a character forms one letter with the character before it.</summary>
    static bool IsAttached(char c) => char.IsLowSurrogate(c) || c is ZeroWidthJoiner or 'ะ' or 'า' or 'ำ' or 'ๅ'
        || c >= 0x300 && CharUnicodeInfo.GetUnicodeCategory(c)
            is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    /// <summary>Whether a character is Chinese, Japanese or Korean, including punctuation and full-width signs.</summary>
    static bool IsCjk(char c) => c is >= '\u2e80' and <= '\ua4cf' or >= '\uac00' and <= '\ud7a3' or >= '\uf900' and <= '\ufaff'
        or >= '\uff00' and <= '\uffef' or >= '\ud840' and <= '\ud8ff';

    static bool IsHiragana(char c) => c is >= '\u3041' and <= '\u309f';

    static bool IsKatakana(char c) => c is >= '\u30a1' and <= '\u30fe' and not '・';

    // Thai

    /// <summary>The consonants that can begin a cluster, and those that can follow in it.</summary>
    const string FirstInCluster = "กขคตทปผพศสซหอ", SecondInCluster = "รลวงญนมย";

    static bool IsThai(char c) => c is >= '\u0e01' and <= '\u0e4e';

    static bool IsConsonant(char c) => c is >= 'ก' and <= 'ฮ';

    /// <summary>Whether a character is a vowel that is written before its consonant.</summary>
    static bool IsThaiLeadingVowel(char c) => c is >= 'เ' and <= 'ไ';

    /// <summary>
    /// Finds the breaks in a Thai text, which has no spaces between words, and returns where it ends. A syllable certainly begins with a
    /// leading vowel, or with a consonant (or two) that carries a vowel or tone sign, if the letters before have a vowel of their own. The
    /// consonant after a short vowel sign still belongs to it.
    /// </summary>
    static int FindThaiBreaks(ReadOnlySpan<char> text, int start, Span<LineBreak> breaks)
    {
        int end = start;
        while (end < text.Length && IsThai(text[end])) end++;
        var letters = text[start..end];
        bool hasVowel = false;
        for (int i = 0, syllableStart = 0; i < letters.Length; i++)
        {
            char c = letters[i];
            // After a leading vowel, the second consonant of a cluster still belongs to the same syllable.
            bool endsCluster = i == syllableStart + 2 && IsThaiLeadingVowel(letters[syllableStart]) && IsCluster(letters, i - 1);
            bool isAttached = i > 0 && (letters[i - 1] is 'ั' or '็' || endsCluster);
            if (hasVowel && !isAttached && BeginsSyllable(letters, i) && breaks[start + i] == LineBreak.InWord && !NotFirst.Contains(c))
            {
                breaks[start + i] = LineBreak.Fair;
                syllableStart = i;
                hasVowel = false;
            }
            // อ is a consonant at the beginning of a syllable, and a vowel after another consonant.
            hasVowel |= !IsConsonant(c) || c == 'อ' && i > syllableStart;
        }
        return end;
    }

    static bool BeginsSyllable(ReadOnlySpan<char> letters, int i) =>
        IsThaiLeadingVowel(letters[i])
        || IsConsonant(letters[i]) && (CarriesVowelOrTone(letters, i) || IsCluster(letters, i) && CarriesVowelOrTone(letters, i + 1));

    static bool IsCluster(ReadOnlySpan<char> letters, int i) =>
        i + 1 < letters.Length && FirstInCluster.Contains(letters[i]) && SecondInCluster.Contains(letters[i + 1]);

    static bool CarriesVowelOrTone(ReadOnlySpan<char> letters, int i)
    {
        if (i + 1 >= letters.Length) return false;
        char next = letters[i + 1];
        // อ is a vowel here, unless it carries one itself.
        return next is >= 'ะ' and <= 'ฺ' or 'ๅ' or >= '็' and <= '๋'
            || next == 'อ' && !(i + 2 < letters.Length && letters[i + 2] is >= 'ะ' and <= 'ฺ');
    }
}

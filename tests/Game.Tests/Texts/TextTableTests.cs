/*
 * Checks the language table from three sides: the layout of its lines, the translations in its
 * rows, and the text ids that the C# sources under src mention. The file is read once as raw
 * lines, and tests that need rows parse these lines again. FaultsOf judges one translation; the
 * table test runs it on each row and language, and a theory feeds it broken samples to show that
 * it finds them. The table and source tests gather their faults in an array and assert that it is
 * empty, so a single run names them all.
 */
using System.Text.RegularExpressions;

namespace Tumbletray.Game.Tests;

/// <summary>Checks the translations in the table of texts, and that the table has all texts that the code uses.</summary>
public partial class TextTableTests
{
    static readonly LanguageType[] Languages = [.. Enum.GetValues<LanguageType>().Where(language => language != LanguageType.Unknown)];

    /// <summary>Languages with other scripts. They use Latin letters only in the words below.</summary>
    static readonly LanguageType[] OtherScripts =
    [
        LanguageType.ZhChs, LanguageType.Tc, LanguageType.Kor, LanguageType.Jp,
        LanguageType.Rus, LanguageType.Farsi, LanguageType.Thai, LanguageType.Arb,
    ];

    /// <summary>
    /// Compared with whole matches of LatinWords and by exact case, so "Kg" would be reported.
    /// Single letters need no entry, because a word there has at least two.
    /// </summary>
    static readonly string[] WordsOfAllLanguages = ["OK", "kg"];

    internal static readonly string Repository = Path.GetFullPath(Path.Combine(TableTests.Content, ".."));

    static readonly string[] Lines =
        File.ReadAllLines(Path.Combine(TableTests.Content, "Assets/Res/Config/JsonCnf/LanguageConfig.json"));

    /// <summary>
    /// Parses the lines anew at each access, so a test that changed a row would not affect another.
    /// </summary>
    static List<LanguageConfigDB> Table => JsonUtil.FormatJson<List<LanguageConfigDB>>(string.Join('\n', Lines));

    /// <summary>Git merges this table by keeping the lines of both sides, so each text must be a complete line of its own.</summary>
    [Fact]
    public void TextsHaveTheirOwnLinesAndAFixedLastOne()
    {
        string[] faults =
            [.. Lines[1..^2].Index().Where(line => !TextLine().IsMatch(line.Item)).Select(line => $"line {line.Index + 2}: {line.Item}")];
        Assert.True(faults.Length == 0, "LanguageConfig.json, no text or without its comma:\n" + string.Join('\n', faults));
        // The last text can't end with a comma, so the pattern above doesn't fit it. With a fixed
        // id there, new texts go before it and their lines all end with a comma.
        Assert.StartsWith("{\"KeyString\": \"ID99999\"", Lines[^2], StringComparison.Ordinal);
    }

    [Fact]
    public void EveryTextIsTranslatedIntoAllLanguages()
    {
        var mistakes =
            from row in Table
            from language in Languages
            from fault in FaultsOf(row.En, row[language], language)
            select $"{row.KeyString} {language}: {fault}: {row[language]}";
        var duplicates = Table.CountBy(row => row.KeyString).Where(id => id.Value > 1).Select(id => $"{id.Key} stands twice");
        string[] faults = [.. mistakes, .. duplicates];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Each sample must yield exactly the one fault named. "Ask your team" has three words, enough
    /// to count as left in English, while for Russian the single word "Coins" is enough.
    /// </summary>
    [Theory]
    [InlineData("Win {0} levels", "", LanguageType.Gm, "empty")]
    [InlineData("Win {0} levels", "Gewinne Level", LanguageType.Gm, "other places or marks")]
    [InlineData("One\\ntwo", "Eins zwei", LanguageType.Gm, "other places or marks")]
    [InlineData("Ask your team", "Ask your team", LanguageType.French, "English")]
    [InlineData("Coins", "Coins", LanguageType.Rus, "English")]
    public void MistakeInATranslationIsFound(string english, string text, LanguageType language, string fault) =>
        Assert.Equal([fault], FaultsOf(english, text, language));

    /// <summary>
    /// An empty text yields that fault alone, since it would lack the placeholders too. Otherwise
    /// both remaining faults can come up for the same text.
    /// </summary>
    static IEnumerable<string> FaultsOf(string english, string text, LanguageType language)
    {
        if (string.IsNullOrWhiteSpace(text))
        {
            yield return "empty";
            yield break;
        }
        // The placeholders are sorted, so a translation may put {1} before {0}, but it may not
        // drop, add or double one.
        if (!PlaceholdersIn(english).SequenceEqual(PlaceholdersIn(text)))
            yield return "other places or marks";
        // Short texts may be the same in both languages, such as "Level {0}" in German.
        bool isLeftEnglish = OtherScripts.Contains(language)
            ? LatinWords().Matches(Placeholders().Replace(text, " ")).Any(word => !WordsOfAllLanguages.Contains(word.Value))
            : language != LanguageType.En && text == english && LatinWords().Count(english) > 2;
        if (isLeftEnglish) yield return "English";
    }

    /// <summary>
    /// Besides {0} to {9}, this takes in tags in angle brackets and the two characters backslash
    /// and n. A real line break doesn't match.
    /// </summary>
    static IEnumerable<string> PlaceholdersIn(string text) => Placeholders().Matches(text).Select(placeholder => placeholder.Value).Order();

    [Fact]
    public void EveryTextThatCodeShowsIsInTheTable()
    {
        var known = Table.Select(row => row.KeyString).ToHashSet();
        // Goes by quoted ids in the source text, whether or not that code runs. Distinct works on
        // pairs of id and file, so an id missing from the table is listed once for each file that
        // has it.
        string[] missing = Directory.EnumerateFiles(Path.Combine(Repository, "src"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => TextIds().Matches(File.ReadAllText(file)).Select(id => (Id: id.Groups[1].Value, File: Path.GetFileName(file))))
            .Distinct().Where(use => !known.Contains(use.Id)).Select(use => $"{use.Id} ({use.File})").ToArray();
        Assert.True(missing.Length == 0, "LanguageConfig.json lacks " + string.Join(", ", missing));
    }

    /// <summary>Rows of a table in code have the English text in a comment after the id.</summary>
    [Fact]
    public void CommentsAfterTextIdsAreTheEnglishTexts()
    {
        // Throws if an id stands twice in the table, so duplicates make this test fail as well.
        var english = Table.ToDictionary(row => row.KeyString, row => row.En);
        string[] outdated = Directory.EnumerateFiles(Path.Combine(Repository, "src"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => CommentsAfterIds().Matches(File.ReadAllText(file)).Select(row => (row.Groups, File: Path.GetFileName(file))))
            .Where(row => english.GetValueOrDefault(row.Groups[1].Value) != row.Groups[2].Value)
            .Select(row => $"{row.Groups[1]} // {english.GetValueOrDefault(row.Groups[1].Value)} ({row.File})").ToArray();
        Assert.True(outdated.Length == 0, "These comments should be:\n" + string.Join('\n', outdated));
    }

    [GeneratedRegex(@"\{\d\}|\\n|<[^>]+>")]
    private static partial Regex Placeholders();

    [GeneratedRegex("[A-Za-z]{2,}")]
    private static partial Regex LatinWords();

    [GeneratedRegex("""^\{"KeyString": "ID\d+", .*\},$""")]
    private static partial Regex TextLine();

    [GeneratedRegex("\"(ID[0-9]+)\"")]
    private static partial Regex TextIds();

    /// <summary>
    /// Between the id's closing quote and the comment there may be only closing brackets, commas
    /// and semicolons. An id followed by further arguments is therefore not compared.
    /// </summary>
    [GeneratedRegex("\"(ID[0-9]+)\"[\\])},;]* // (.+)")]
    private static partial Regex CommentsAfterIds();
}

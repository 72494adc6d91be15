/*
 * Checks how I18N finds texts, switches languages and writes numbers and times, and which language
 * a first start picks. The language is static state, so tests that depend on it set it after
 * StartUp, or set the machine's culture before the game is created. Labels on the screen follow
 * the language by themselves, and the tests read their texts back.
 */
using System.Globalization;

namespace Tumbletray.Game.Tests;

public class LanguageTests
{
    [Fact]
    public void ChoosingALanguageUpdatesEveryLabelAtOnce()
    {
        using var game = new TestGame();
        game.StartUp();
        I18N.Language = LanguageType.En;
        TextI18N play, hidden;
        var screen = Host.Current.Screen;
        screen.Add(play = new(TextId.Play, new()));
        // An inactive label is included because it has to show the current language once it
        // becomes active.
        screen.Add(hidden = new(TextId.Level, new(), 12) { Active = false });
        var hour = screen.Add(new RewardCell(new(ItemId.UnlimitedLives, 3600))).Descendants<Label>().Single();
        Assert.Equal("Play", play.Text);
        Assert.Equal("Level 12", hidden.Text);
        Assert.Equal("1h", hour.Text);

        // A listener that throws must not keep the labels from being updated; its exception is
        // only logged.
        I18N.ListenLanguageChanged(() => throw new InvalidOperationException("broken"));
        I18N.Language = LanguageType.Gm;
        I18N.Language = LanguageType.Gm;
        Assert.Equal("Spielen", play.Text);
        Assert.Equal("de", Host.Current.Language);
        // German was set twice but only one problem was logged, so setting the same language again
        // doesn't notify the listeners.
        Assert.Single(game.LoggedProblems);

        I18N.Language = LanguageType.Rus;
        hidden.Active = true;
        Assert.Equal("Уровень 12", hidden.Text);
        Assert.Equal("1ч", hour.Text);
        // New arguments are put into the text of the current language.
        hidden.Args = [13];
        Assert.Equal("Уровень 13", hidden.Text);
        play.SetText(TextId.Continue);
        Assert.Equal("Продолжить", play.Text);
    }

    [Fact]
    public void TextsAreFoundByIdOrByTheirChineseText()
    {
        using var game = new TestGame();
        game.StartUp();
        Assert.Equal("Shop", I18N.GetText("ID30009", LanguageType.En));
        Assert.Equal("Boutique", I18N.GetText("商店", LanguageType.French));
        // An unknown ID gives the fallback text, in which a written backslash and n become a real
        // line break.
        Assert.Equal("two\nlines", I18N.GetText("ID0", "two\\nlines"));
        // Without arguments the placeholder stays in the text.
        Assert.Equal("Level {0}", I18N.Format("ID30007"));
        Assert.Single(game.LoggedProblems);
    }

    [Theory]
    [InlineData(LanguageType.En, "1d 4h", "2h ago", "1.5min")]
    [InlineData(LanguageType.Gm, "1T 4h", "vor 2h", "1.5Min")]
    [InlineData(LanguageType.Jp, "1日 4時間", "2時間前", "1.5分間")]
    [InlineData(LanguageType.Arb, "1ي 4س", "قبل 2س", "1.5 د")]
    public void TimesAreWrittenInThePlayersLanguage(LanguageType language, string left, string ago, string minutes)
    {
        using var game = new TestGame();
        game.StartUp();
        I18N.Language = language;
        // 100800 seconds are 86400 for one day plus 14400 for four hours.
        Assert.Equal(left, Utility.TimeDayHourStr(100800));
        Assert.Equal(ago, Utility.TimeTeamDayHourStr(7200));
        Assert.Equal(minutes, Utility.TimeStrMin(90));
    }

    /// <summary>The translated texts show how amounts are written in each language.</summary>
    [Fact]
    public void AmountsAreFormattedAsInTheTranslatedTexts()
    {
        using var game = new TestGame();
        game.StartUp();
        foreach (var language in Enum.GetValues<LanguageType>().Where(I18N.CanDisplay))
        {
            I18N.Language = language;
            Assert.Contains(I18N.FormatNumber(10_000), I18N.GetText("ID20630"));
            // The second character of 1000 is its group separator and that of 1.5 its decimal
            // separator, as in "1,000" and "1.5". They must differ.
            Assert.NotEqual(I18N.FormatNumber(1000)[1], I18N.FormatNumber(1.5f, "0.0")[1]);
        }
        Assert.Equal("0", I18N.FormatNumber(0));
        Assert.Equal("999", I18N.FormatNumber(999));
    }

    [Theory]
    [InlineData("fr-CA", LanguageType.French, "CA")]
    [InlineData("zh-CN", LanguageType.ZhChs, "CN")]
    [InlineData("zh-HK", LanguageType.Tc, "HK")]
    [InlineData("zh-Hant-TW", LanguageType.Tc, "TW")]
    [InlineData("ar-SA", LanguageType.Arb, "SA")]
    [InlineData("sv-SE", LanguageType.En, "SE")]
    [InlineData("id", LanguageType.Bahasa, "city")]
    [InlineData("", LanguageType.En, "city")]
    public void FirstStartUsesTheMachinesLanguage(string culture, LanguageType language, string region)
    {
        var before = CultureInfo.CurrentUICulture;
        // The culture has to be set before the game starts, because the language is chosen during
        // start-up.
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(culture);
        try
        {
            using var game = new TestGame();
            game.StartUp();
            Assert.Equal(language, I18N.Language);
            // Cultures without a country, such as "id", give "city" as the region. An unsupported
            // language such as Swedish falls back to English but keeps its region, SE.
            Assert.Equal(region, LanguageController.Instance.GetRegion());
        }
        finally
        {
            // Restored even after a failed check, so that code running later in this context
            // doesn't inherit the culture.
            CultureInfo.CurrentUICulture = before;
        }
    }
}

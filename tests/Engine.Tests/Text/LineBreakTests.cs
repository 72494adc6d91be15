/*
 * Checks where text may wrap in several languages. The marked string is both input and
 * expectation: the marks are removed, the bare text is analysed, and the marks are rebuilt from
 * the result.
 */
using System.Text;

namespace Tumbletray.Engine.Tests;

public class LineBreakTests
{
    /// <summary>In the data, | marks a good line break and ~ a fair one, which is used only if there is no better place.</summary>
    [Theory]
    [InlineData("en", "A |well-|known |3-4 |(no) |10\u00a0000 |-5")]
    [InlineData("fr", "Bravo ! |« Oui » : |50 %")]
    [InlineData("zh-Hans", "点|击|“三|个”|物|品，|还|剩 |3:42！")]
    [InlineData("ja", "同~じ~も~の~を|3つ|タップ~し~て|消~し~ま~しょ~う。|「残~り」")]
    [InlineData("ja", "毎~日~の|チーム~報~酬~10000枚")]
    [InlineData("ja", "「も~ど~す」~で、|も~う|一~度")]
    [InlineData("ko", "같은 |물건 |세 |개를")]
    [InlineData("th", "แตะ~ของ~ที่~เหมือน~กัน~สาม~ชิ้น~เพื่อ~เก็บ~ออก~จาก~ถาด |ต่อ~สู้")]
    [InlineData("th", "เหลือ\u200b|เว~ลา")]
    public void LineBreaksFollowTheRulesOfEachLanguage(string language, string marked)
    {
        string text = marked.Replace("|", "").Replace("~", "");
        var breaks = new LineBreak[text.Length];
        LineBreaks.Find(text, TextLanguage.FromTag(language), breaks);

        var found = new StringBuilder();
        // An entry describes the place before its character, so the mark is appended first. In
        // "Bravo ! |« Oui »", breaks[8] is Good and belongs to the «.
        for (int i = 0; i < text.Length; i++)
            found.Append(breaks[i] switch { LineBreak.Good => "|", LineBreak.Fair => "~", _ => "" }).Append(text[i]);
        Assert.Equal(marked, found.ToString());
    }
}

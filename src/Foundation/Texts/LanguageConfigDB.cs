/*
 * Holds one row of the table of texts and picks the column for a language. LanguageController
 * loads the rows and indexes them by KeyString and by ZhChs, and I18N reads a text from the row it
 * finds through the indexer.
 */
namespace Tumbletray.Game;

/// <summary>
/// One text in all languages. The columns are named like the members of <see cref="LanguageType"/>. The characters \n stand for a line
/// break, {0} and {1} for values.
/// </summary>
public class LanguageConfigDB
{
    /// <summary>The text's id, such as "ID1214".</summary>
    public string KeyString { get; set; } = "";
    /// <summary>
    /// Serves as a second key, so it must not be null. If several rows share this text,
    /// LanguageController finds the first one by it.
    /// </summary>
    public string ZhChs { get; set; } = "";
    public string Tc { get; set; } = "";
    public string En { get; set; } = "";
    public string Kor { get; set; } = "";
    public string Jp { get; set; } = "";
    public string Gm { get; set; } = "";
    public string Rus { get; set; } = "";
    public string French { get; set; } = "";
    public string Farsi { get; set; } = "";
    public string Thai { get; set; } = "";
    public string Spanish { get; set; } = "";
    public string Bahasa { get; set; } = "";
    public string Ptg { get; set; } = "";
    public string Arb { get; set; } = "";
    public string Vtm { get; set; } = "";
    public string Itln { get; set; } = "";
    public string Duth { get; set; } = "";
    public string Tkh { get; set; } = "";
    public string Plh { get; set; } = "";

    /// <summary>
    /// An empty column is returned as it is, not replaced by English. A new language needs a
    /// column, a case here and a tag in I18N at the index of its enum value. Without the case, its
    /// players would get English with no error.
    /// </summary>
    public string this[LanguageType language] => language switch
    {
        LanguageType.ZhChs => ZhChs,
        LanguageType.Tc => Tc,
        LanguageType.Kor => Kor,
        LanguageType.Jp => Jp,
        LanguageType.Gm => Gm,
        LanguageType.Rus => Rus,
        LanguageType.French => French,
        LanguageType.Farsi => Farsi,
        LanguageType.Thai => Thai,
        LanguageType.Spanish => Spanish,
        LanguageType.Bahasa => Bahasa,
        LanguageType.Ptg => Ptg,
        LanguageType.Arb => Arb,
        LanguageType.Vtm => Vtm,
        LanguageType.Itln => Itln,
        LanguageType.Duth => Duth,
        LanguageType.Tkh => Tkh,
        LanguageType.Plh => Plh,
        _ => En,
    };
}

namespace Tumbletray.Game;

/// <summary>
/// The game's languages. Each name is also a column in the table of texts. The values are saved. Among the short names, Gm is German, Jp
/// Japanese, Ptg Portuguese, Vtm Vietnamese, Duth Dutch, Tkh Turkish and Plh Polish.
/// </summary>
public enum LanguageType
{
    /// <summary>Not yet determined.</summary>
    Unknown,

    /// <summary>Simplified Chinese.</summary>
    ZhChs,

    /// <summary>Traditional Chinese.</summary>
    Tc,
    En, Kor, Jp, Gm, Rus, French, Farsi, Thai, Spanish, Bahasa, Ptg, Arb, Vtm, Itln, Duth, Tkh, Plh,
}

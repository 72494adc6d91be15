/*
 * Gives names to keys of the table of texts, so that callers don't repeat the raw ids. A constant
 * does nothing by itself: callers pass it to I18N or to a TextI18N label, and LanguageController
 * looks for the row whose KeyString is exactly equal. An id without a row raises no error and logs
 * nothing, but yields the default text, which is empty unless the caller gives one. An id changed
 * here must therefore change in the table too.
 */
namespace Tumbletray.Game;

/// <summary>
/// The ids of texts that several features use, and of plain words for buttons and places. The names follow the English texts. Values such
/// as the level replace "{0}" in some of them.
/// </summary>
public static class TextId
{
    // Buttons

    public const string Continue = "ID54";
    public const string Play = "ID769";
    public const string PlayOn = "ID30221";
    public const string TryAgain = "ID30006";
    public const string GiveUp = "ID30220";
    public const string Start = "ID32";
    /// <summary>
    /// A TextI18N label that has a size shrinks long text only to half of the style's size or to
    /// 32, whichever is larger: 40 for a style of 80, but 32 for a style of 50.
    /// </summary>
    public const string Claim = "ID11";
    /// <summary>Shorter than <see cref="Claim"/> in Chinese and Thai.</summary>
    public const string ClaimShort = "ID195";
    public const string ClaimAll = "ID30206";
    public const string Join = "ID30213";
    /// <summary>
    /// Has a row separate from Join, so changing the translation of one leaves the other as it was.
    /// </summary>
    public const string JoinATeam = "ID427";
    public const string AskTeamForLives = "ID497";
    public const string Create = "ID30215";
    public const string Edit = "ID34951";
    public const string Change = "ID30208";
    public const string Leave = "ID30214";
    public const string Save = "ID30207";
    public const string Watch = "ID30205";
    public const string Exchange = "ID30216";
    public const string Buy = "ID30204";
    public const string Unlock = "ID30219";
    public const string Spin = "ID30217";
    public const string Build = "ID30218";
    public const string Yes = "ID30201";
    public const string No = "ID30202";
    public const string Ok = "ID30003";
    public const string Cancel = "ID30004";
    public const string Help = "ID34906";
    public const string HowItWorks = "ID30225";
    public const string TapToContinue = "ID30222";

    // Places

    public const string Home = "ID30014";
    public const string Shop = "ID30009";
    public const string Profile = "ID30244";
    public const string Mailbox = "ID30238";
    public const string Settings = "ID30008";
    /// <summary>
    /// The word for a setting, unlike LanguageName, which names one particular language. To list
    /// several languages by their own names, pass LanguageName to the overload of I18N.GetText that
    /// takes a language.
    /// </summary>
    public const string Language = "ID30012";
    public const string YourName = "ID30241";
    public const string About = "ID32200";
    public const string Account = "ID34900";
    public const string DailyTasks = "ID30301";
    public const string Team = "ID420";
    public const string MyTeam = "ID523";
    public const string Teams = "ID30273";
    public const string Members = "ID30274";
    public const string TeamGifts = "ID31814";
    public const string Ranks = "ID30015";
    public const string WorldRanking = "ID33003";
    public const string TheMasters = "ID1086";
    public const string FindATeam = "ID433";
    public const string SeasonPass = "ID1087";
    public const string GoldenPass = "ID31802";
    public const string HomeMakeover = "ID30319";

    // Events

    public const string FishingContest = "ID30313";
    public const string WeeklyCup = "ID30311";
    public const string WinnersVault = "ID1251";
    public const string GoldenVault = "ID1297";

    // Labels

    public const string Level = "ID30007";
    public const string Hard = "ID30017";
    public const string SuperHard = "ID30018";
    public const string Streak = "ID69";
    public const string Wins = "ID840";
    public const string WinsToFinishLine = "ID906";
    public const string Rank = "ID1172";
    /// <summary>
    /// If a text contains {0}, pass its value along with the id. Without values, TextI18N doesn't
    /// format the text and {0} stays visible. With too few, I18N.Format logs an error and returns
    /// the text unformatted.
    /// </summary>
    public const string UnlocksAtLevel = "ID849";
    public const string PercentOff = "ID986";
    public const string SpecialOffer = "ID1098";
    public const string Packs = "ID31800";
    public const string BestValue = "ID20101";
    public const string NoMoreAds = "ID20013";
    public const string Free = "ID6";
    public const string FreeGift = "ID30227";
    public const string New = "ID30224";
    public const string Complete = "ID67";
    public const string Claimed = "ID196";
    public const string Max = "ID1197";
    public const string Full = "ID469";
    public const string Ended = "ID646";
    public const string AllGone = "ID1343";
    public const string NewLevelsAreComing = "ID880";
    public const string Sound = "ID30231";
    public const string Music = "ID30232";
    public const string ScreenShake = "ID30233";
    public const string DoYouLikeTheGame = "ID31607";
    /// <summary>The name of the text's language in that language, such as "Deutsch".</summary>
    public const string LanguageName = "ID99999";

    // Results

    public const string Congratulations = "ID1091";
    public const string WellDone = "ID1097";
    public const string EventIsOver = "ID524";
    public const string RaceIsOver = "ID33816";
    public const string SomebodyWasFaster = "ID32620";
    public const string LookingForRivals = "ID32624";
    public const string LivesAreFull = "ID562";
    public const string MoreLives = "ID30263";
    public const string NoLivesFromTeam = "ID1167";

    // Problems

    public const string Loading = "ID1003";
    /// <summary>
    /// Before the table has loaded, I18N.GetText finds no row and returns the caller's default. An
    /// enabled TextI18N label catches up by itself, because loading the table notifies its
    /// listener, but a plain string that was read too early stays as it is.
    /// </summary>
    public const string NoConnection = "ID718";
    public const string TeamsAreUnreachable = "ID33300";
    /// <summary>For teams and rankings, if their services have ended.</summary>
    public const string RestartMayHelp = "ID34800";
    /// <summary>
    /// I18N.GetText turns the characters \n of a row into a line break before I18N.Format inserts
    /// values, so the same characters inside a value are left alone.
    /// </summary>
    public const string ThatDidNotWork = "ID33302";
    public const string NotRightNow = "ID764";
    public const string LettersAndDigitsOnly = "ID899";
    public const string WordIsForbidden = "ID62";
    public const string YouLeftTheTeam = "ID32703";
}

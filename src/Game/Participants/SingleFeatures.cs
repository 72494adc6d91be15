namespace Tumbletray.Game;

// What the core game asks of certain features, such as the shop or the season pass. It goes on without those that are missing. The interfaces
// that any feature can implement are in Interfaces.cs.

/// <summary>A feature where players get more of a currency, such as the shop for coins. See <see cref="CurrencyShops"/>.</summary>
public interface ICurrencyShop
{
    RewardType Currency { get; }

    /// <summary>The feature's view while it is open, otherwise null.</summary>
    UIPanel? OpenView { get; }

    void Open(ShopOccasion occasion);
}

/// <summary>What leads the player to an <see cref="ICurrencyShop"/>.</summary>
public enum ShopOccasion
{
    /// <summary>The player wants something that costs more than they have.</summary>
    TooLittle,

    /// <summary>The player has too little to start the level whose pop-up was just open, and returns to that pop-up.</summary>
    BeforeLevel,

    /// <summary>The player has tapped the currency's counter in the top bar.</summary>
    CounterTapped,
}

/// <summary>The feature that plays the schedule's videos and the advertisements between levels. Without it, there are none.</summary>
public interface IVideoPlayer
{
    /// <summary>Called when a view offers a video, which may therefore start soon.</summary>
    void Prepare();

    /// <param name="mustWatchToEnd">Whether the player only gets something by watching to the end. Otherwise the video can be closed at any
    /// time.</param>
    /// <param name="done">Called once, on a later frame, with whether the video counts as watched.</param>
    void Play(bool mustWatchToEnd, Action<bool> done);

    /// <summary>Closes the video that is being shown, if any, as if the player had done so.</summary>
    void Close();
}

/// <summary>
/// The feature that sells the golden pass. Until the end of the season, players who have it see no advertisements between levels and can
/// choose special looks. They can also have eight lives, and that stays for good.
/// </summary>
public interface IGoldenPass
{
    /// <summary>Whether the player has the golden pass. Elsewhere, ask <see cref="UserModel.HasGoldenPass"/>.</summary>
    bool IsOwned { get; }

    /// <summary>Whether the golden pass is for sale, and the player doesn't have it yet.</summary>
    bool IsOffered { get; }

    /// <summary>Shows the advantages and the price.</summary>
    void OpenOffer();

    /// <summary>
    /// Creates a row of 810 x 160 units with an offer for players who have failed in a level. Returns null if there is none at present.
    /// </summary>
    /// <param name="isOutOfTime">Whether the time was up. Otherwise the tray was full.</param>
    /// <param name="onBought">Call this after the purchase, and after everything that celebrates it. The level then goes on.</param>
    RectNode? CreateRevivalOffer(bool isOutOfTime, Action onBought);
}

/// <summary>The feature that counts the levels won in a row, for the flame on the level button.</summary>
public interface IWinCounter
{
    /// <summary>The number of levels won in a row; 0 while a level is played. Only testers and pictures set it.</summary>
    int WinsInARow { get; set; }

    /// <summary>The value of <see cref="WinsInARow"/> before the last level was started.</summary>
    int WinsBeforeLevel { get; }

    /// <summary>The highest number of levels that the player has ever won in a row.</summary>
    int MostWinsInARow { get; set; }
}

/// <summary>The feature that welcomes players back after a long absence.</summary>
public interface IWelcome
{
    /// <summary>
    /// Returns whether the visit to the hall that is just beginning welcomes the player back. Such a visit shows little else.
    /// </summary>
    bool IsDue();
}

/// <summary>The feature in which players choose their look: a picture, its frame and a style for the name.</summary>
public interface ILookEditor
{
    void Open(Action? onClosed = null);
}

/// <summary>The feature that knows last month's masters, who wear medals.</summary>
public interface IMonthlyRanking
{
    /// <summary>Whether the players among last month's masters are known.</summary>
    bool AreMastersKnown { get; }

    /// <summary>Returns the place of a player or a team among last month's masters; -1 for all others.</summary>
    int GetPlaceLastMonth(string? id, bool isTeam);

    /// <summary>Returns the number of levels that the player has won this month.</summary>
    int GetWinsThisMonth();

    /// <summary>Lets a tester change the player's level without changing the player's result of this month.</summary>
    void KeepResult(Action changeLevel);
}

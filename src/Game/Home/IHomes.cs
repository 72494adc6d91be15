namespace Tumbletray.Game;

/// <summary>
/// A series of homes that are built with stars, one after another, each with a chest at the end. The hall shows the current one.
/// </summary>
interface IHomes
{
    /// <summary>The homes that the hall shows.</summary>
    static IHomes Current => Participants.All<IHomes>().FirstOrDefault(static homes => homes.ReplacesPlayersHomes) ?? HomeModel.Instance;

    /// <summary>Whether the hall shows these homes instead of the player's own.</summary>
    bool ReplacesPlayersHomes => false;

    /// <summary>The number of the home that is being built, from 1 to <see cref="HomeModel.LastHome"/>.</summary>
    int CurrentNumber { get; }

    /// <summary>The number of steps built in that home.</summary>
    int BuiltSteps { get; }

    /// <summary>The number of steps that the home has; null while its table is loading.</summary>
    int? StepCount { get; }

    /// <summary>The price of the next step in stars; null if there is none or the table is loading.</summary>
    int? NextPrice { get; }

    /// <summary>Whether this is the last home, finished or not.</summary>
    bool IsLastHome { get; }

    /// <summary>Whether all steps are built. Also true while the home's table is loading.</summary>
    bool IsHomeBuilt();

    /// <summary>Whether the player can build something. For the player's own homes, moving on to the next home counts too.</summary>
    bool CanBuild();

    /// <summary>Whether the home is complete, but its chest is still closed.</summary>
    bool HasUnopenedChest { get; }

    string PictureOf(int number);

    /// <summary>Returns the text ID of a home's name; null while its table is loading.</summary>
    string? NameOf(int number);

    /// <summary>Loads the names and prices of the homes.</summary>
    void LoadTables(Action onLoaded);

    /// <summary>Loads a home by its number. The caller owns it.</summary>
    void Load(int number, Action<Home> onLoaded);

    /// <summary>Shows the next step and its price.</summary>
    void ShowNextStep();

    /// <summary>Opens the chest of a complete home, which works once.</summary>
    void OpenChest(Action? onClosed = null);

    /// <summary>Moves on to the next home if this one is complete and its chest is open.</summary>
    bool TryMoveToNextHome();
}

namespace Tumbletray.Game;

/// <summary>Homes that are built with stars, one after another, each with a chest at its end. One of them stands in the hall.</summary>
interface IHomes
{
    /// <summary>The player's own, unless a tester looks at the older areas.</summary>
    static IHomes InHall => AreaModel.Instance.IsInHall ? AreaModel.Instance : HomeModel.Instance;

    /// <summary>The one that is being built, from 1 to <see cref="HomeModel.LastHome"/>.</summary>
    int Number { get; }

    /// <summary>Steps built in it.</summary>
    int Built { get; }

    /// <summary>All steps that it has; null while it is on its way.</summary>
    int? Steps { get; }

    /// <summary>Stars for the next step; null when there is none or the home is on its way.</summary>
    int? NextPrice { get; }

    /// <summary>The last one, built or not.</summary>
    bool IsAreaFinishedArea();

    /// <summary>All steps are built. Who asks for a home that is on its way hears the same.</summary>
    bool IsProcessComplete();

    /// <summary>The player can build, or move on.</summary>
    bool IsCanShowRedDot();

    /// <summary>It is complete, and its chest still closed.</summary>
    bool HasBox { get; }

    string PictureOf(int number);

    /// <summary>Null while its table is on its way.</summary>
    string? NameOf(int number);

    /// <summary>What they are called and cost.</summary>
    void LoadTables(Action ready);

    /// <summary>Fetches one. It is the caller's, and comes as soon as it can.</summary>
    void Load(int number, Action<Home> come);

    /// <summary>Shows what comes next and what it costs.</summary>
    void OpenShop();

    /// <summary>Opens the chest of a complete home, once.</summary>
    void OpenBox(Action? closed = null);

    /// <summary>Moves on to the next one when this one is complete and its chest is open.</summary>
    bool NextArea();
}

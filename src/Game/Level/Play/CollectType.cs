namespace Tumbletray.Game;

/// <summary>
/// The kind of an object on the board. It decides what a tap on it does (<see cref="CollectMgr"/>). Kinds without a comment never occur.
/// </summary>
public enum CollectType
{
    /// <summary>The gift parcel, which offers a lightning storm for a video.</summary>
    CollectType_Lihe = -2,
    CollectType_MagnifyingGlass = -1,

    /// <summary>An ordinary object. It goes into the tray.</summary>
    CollectType_NONE = 0,

    /// <summary>A box, which opens when its keys have been cleared.</summary>
    CollectType_Box = 1,

    /// <summary>A key of a box. It goes into the tray like an ordinary object.</summary>
    CollectType_BoxContionalModel = 2,

    /// <summary>A crown of Crown Collection.</summary>
    CollectType_Collect = 3,
    CollectType_Star = 4,
    CollectType_Specie = 5,

    /// <summary>A magnifying glass of the treasure search. It also clears a set of other objects.</summary>
    CollectType_CollectMagnifyingGlass = 6,

    /// <summary>A gem of the jewel challenge.</summary>
    CollectType_Jewel = 7,

    /// <summary>An anchor of Great Voyage. It also clears a set of other objects.</summary>
    CollectType_GreatNavigation = 8,

    /// <summary>A small lightning, which strikes a set.</summary>
    CollectType_Flash = 9,

    /// <summary>A clock, which adds ten seconds.</summary>
    CollectType_Clock = 10,

    /// <summary>A star for the running makeover of a home.</summary>
    CollectType_HomeStar = 11,
    CollectType_None = 12,

    /// <summary>A key of the vault heist.</summary>
    CollectType_groupskey = 13,
}

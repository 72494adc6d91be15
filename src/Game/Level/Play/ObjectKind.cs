namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>Plain names for the kinds of objects on the board. The kind decides what a tap on an object does (<see cref="TapHandler"/>).</summary>
public static class ObjectKind
{
    /// <summary>An object that goes into the tray.</summary>
    public const CollectType Ordinary = CollectType.CollectType_NONE;

    /// <summary>A box, which opens when its keys have been cleared.</summary>
    public const CollectType Box = CollectType.CollectType_Box;

    /// <summary>A key of a box. It goes into the tray like an ordinary object.</summary>
    public const CollectType BoxKey = CollectType.CollectType_BoxContionalModel;

    /// <summary>The gift parcel, which offers a lightning storm for a video.</summary>
    public const CollectType GiftParcel = CollectType.CollectType_Lihe;

    /// <summary>A small lightning, which strikes a set.</summary>
    public const CollectType SmallLightning = CollectType.CollectType_Flash;

    /// <summary>A clock, which adds ten seconds.</summary>
    public const CollectType Clock = CollectType.CollectType_Clock;

    /// <summary>A star for the running makeover of a home.</summary>
    public const CollectType BuildStar = CollectType.CollectType_HomeStar;

    // Finds of events

    /// <summary>A crown of Crown Collection.</summary>
    public const CollectType Crown = CollectType.CollectType_Collect;

    /// <summary>A key of the vault heist.</summary>
    public const CollectType VaultKey = CollectType.CollectType_groupskey;

    /// <summary>A magnifying glass of the treasure search. It also clears a set of other objects.</summary>
    public const CollectType MagnifyingGlass = CollectType.CollectType_CollectMagnifyingGlass;

    /// <summary>An anchor of Great Voyage. It also clears a set of other objects.</summary>
    public const CollectType Anchor = CollectType.CollectType_GreatNavigation;

    /// <summary>A gem of the jewel challenge.</summary>
    public const CollectType Gem = CollectType.CollectType_Jewel;
}

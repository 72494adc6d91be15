/*
 * Gives each kind of board object a fixed number, so reordering members changes no value; the
 * level stores one in each MatchModel's Kind as it creates the object, taken from the model's
 * name, the box plan or a LevelFind.
 */
namespace Tumbletray.Game;

/// <summary>The kind of an object on the board. <see cref="ObjectKind"/> describes those that occur.</summary>
public enum CollectType
{
    [Obsolete("Use ObjectKind.GiftParcel")] CollectType_Lihe = -2,
    /// <summary>
    /// Not equal to CollectType_CollectMagnifyingGlass, which is 6, so a test for one misses the
    /// other.
    /// </summary>
    CollectType_MagnifyingGlass = -1,
    /// <summary>
    /// A CollectType that nothing has set holds this, since enums default to 0. CollectType_None,
    /// spelt alike but for case, is 12 and doesn't match it.
    /// </summary>
    [Obsolete("Use ObjectKind.Ordinary")] CollectType_NONE = 0,
    [Obsolete("Use ObjectKind.Box")] CollectType_Box = 1,
    [Obsolete("Use ObjectKind.BoxKey")] CollectType_BoxContionalModel = 2,
    [Obsolete("Use ObjectKind.Crown")] CollectType_Collect = 3,
    CollectType_Star = 4,
    CollectType_Specie = 5,
    [Obsolete("Use ObjectKind.MagnifyingGlass")] CollectType_CollectMagnifyingGlass = 6,
    [Obsolete("Use ObjectKind.Gem")] CollectType_Jewel = 7,
    [Obsolete("Use ObjectKind.Anchor")] CollectType_GreatNavigation = 8,
    [Obsolete("Use ObjectKind.SmallLightning")] CollectType_Flash = 9,
    [Obsolete("Use ObjectKind.Clock")] CollectType_Clock = 10,
    [Obsolete("Use ObjectKind.BuildStar")] CollectType_HomeStar = 11,
    CollectType_None = 12,
    [Obsolete("Use ObjectKind.VaultKey")] CollectType_groupskey = 13,
}

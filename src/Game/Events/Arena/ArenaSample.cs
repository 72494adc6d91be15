/*
 * Provides the fixed names, points, coins and time that the arena's page displays.
 */
namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class ArenaSample
{
    public const string TimeLeft = "08:21";

    public const int Coins = 600;

    public static readonly (string Name, string Face, int Points) Own = ("Player", "1", 34), Rival = ("Momo", "4", 27);
}

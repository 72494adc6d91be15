/*
 * Makes up a team member's ranking row, with a score that depends only on the place.
 */
namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class TeamTreasureSample
{
    public const int Points = 612, Members = 24, Own = 2;

    public static RankData Member(int place)
    {
        // Place 2 gets 96 - 22 + 1 = 75, since the integer division drops the remainder.
        var who = EventSample.Player(place, Own);
        (who.TeamName, who.Score) = (null, 96 - place * 11 + place * place / 3);
        return who;
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The result of an event with reward boxes for the whole team. It depends on the player's place within the team, and has to wait until the
/// contents of the boxes are known.
/// </summary>
abstract class MemberSettlement(TeamRoom room, TeamBoxes boxes) : Settlement
{
    /// <summary>The player's place within the team, from 1. If it is unknown, this is the last saved place or 0.</summary>
    public int Place => room.PlaceOrSaved(room.PlaceInTeam);

    protected sealed override void RequestScores(Action<RoomStatus> onAnswered) => boxes.Refresh(onAnswered);
}

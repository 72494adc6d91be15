namespace Tumbletray.Game;

/// <summary>
/// The result of an event with boxes for the whole team. It depends on the player's place within the team, and has to wait until the boxes
/// are known.
/// </summary>
abstract class MemberSettlement(TeamRoom room, TeamBoxes boxes) : Settlement
{
    public int Place => room.PlaceOrLast(room.PlaceInTeam);

    protected sealed override void RequestScores(Action<RoomStatus> onAnswered) => boxes.Refresh(onAnswered);
}

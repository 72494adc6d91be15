namespace Tumbletray.Game;

/// <summary>
/// The result of an event with boxes for the whole team. It depends on the player's place within the team, and has to wait until the boxes
/// are known.
/// </summary>
abstract class MembersResult(TeamRoom room, TeamBoxes boxes) : Settlement
{
    public int Place => room.OrLastPlace(room.PlaceInTeam);

    protected sealed override void Ask(Action<RoomNews> told) => boxes.Refresh(told);
}

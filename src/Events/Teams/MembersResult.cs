namespace Tumbletray.Game;

/// <summary>The end of an event with boxes for the whole team: the player's place among the members counts, and the boxes have to be known.</summary>
abstract class MembersResult(TeamRoom room, TeamBoxes boxes) : Settlement
{
    public int Place => room.OrLastPlace(room.PlaceInTeam);

    protected sealed override void Ask(Action<RoomNews> told) => boxes.Refresh(told);
}

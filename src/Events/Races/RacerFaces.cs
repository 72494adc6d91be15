namespace Tumbletray.Game;

/// <summary>Selects the faces of the racers in planes and cars.</summary>
static class RacerFaces
{
    /// <summary>The player's own face, for pages that open before there is a race.</summary>
    public static string Own => FaceOf(UserModel.Instance.UserIcon);

    /// <summary>Returns the number of the racer's avatar, or "1" if the racer has none that the game knows.</summary>
    public static string FaceOf(string? icon) => icon is not null && Utility.CheckHeadIconValidity(icon) ? icon : "1";
}

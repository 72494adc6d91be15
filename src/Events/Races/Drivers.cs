namespace Tumbletray.Game;

/// <summary>Whose face sits in a plane or a car.</summary>
static class Drivers
{
    /// <summary>The player's, before there is a race to look it up in.</summary>
    public static string Own => FaceOf(UserModel.Instance.UserIcon);

    public static string FaceOf(string? icon) => icon is not null && Utility.CheckHeadIconValidity(icon) ? icon : "1";
}

namespace Tumbletray.Sdk;

/// <summary>
/// The codes for the event callback (EVEN stands for "event"), and the answer codes to which the game reacts. Other answers of the service have
/// the codes of <see cref="Reply"/>. Requests that the SDK refuses without sending them have codes of their own.
/// </summary>
public static class GuildCode
{
    /// <summary>An operation failed because the user id is missing, or because the player has no team to connect to.</summary>
    public const int EVEN_USER_ID = 501;

    public const int EVEN_HTTP_ERROR = 502;
    public const int EVEN_EXCEPTION = 503;
    public const int EVEN_SOCKET_ERROR = 505;

    /// <summary>The player that was searched for is a friend already.</summary>
    public const int ISFRIEND = 8201;

    /// <summary>The player is now a member of the team. If the player has only applied, the code is a different one.</summary>
    public const int JOINED = 8001;

    public const int LEVEL_TOO_LOW = 305;
    public const int NO_SUCH_TEAM = 721;

    /// <summary>The team or room is full, or the team doesn't let players join directly.</summary>
    public const int FULL_OR_CLOSED = 810;

    /// <summary>The invitation to a squad is no longer valid, because the squad is full or the activity has ended.</summary>
    public const int INVITATION_IS_OVER = 858;
}

/// <summary>A player's role in the team. The numbers are part of the protocol. Among members, a lower number is a higher rank.</summary>
public enum PlayerRole
{
    NO_GUILD = 1,
    GUILD_MEMBER = 4,
    GUILD_MANAGER = 3,
    GUILD_PRESIDENT = 2,
}

/// <summary>How players join a team. The numbers are part of the protocol.</summary>
public enum GuildJoinModle
{
    /// <summary>Players join at once, and the team is recommended to them.</summary>
    Public = 1,

    /// <summary>Players apply, and the team decides.</summary>
    NeedApply = 2,

    /// <summary>Players join at once, but have to find the team by themselves.</summary>
    Private = 3,

    /// <summary>The same as <see cref="NeedApply"/>.</summary>
    SemiPublic = 4,
}

/// <summary>What to do with a message stored on the service.</summary>
public static class HandleMsgAction
{
    /// <summary>Marks a message as read, or collects a gift.</summary>
    public const int READED = 1;

    public const int AGREE = 2;
    public const int DISAGREE = 3;
    public const int DEL = 4;
}

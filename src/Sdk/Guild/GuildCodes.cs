namespace Tumbletray.Sdk;

/// <summary>What the event callback hears of, and the codes of answers that mean something to the game. Others are those of <see cref="Reply"/>.</summary>
public static class GuildCode
{
    /// <summary>An operation needed the user id and found none.</summary>
    public const int EVEN_USER_ID = 501;

    public const int EVEN_HTTP_ERROR = 502;
    public const int EVEN_EXCEPTION = 503;
    public const int EVEN_SOCKET_ERROR = 505;

    /// <summary>The player searched for is a friend already.</summary>
    public const int ISFRIEND = 8201;

    /// <summary>The player is in the team now; who has only applied gets another code.</summary>
    public const int JOINED = 8001;

    public const int LEVEL_TOO_LOW = 305;
    public const int NO_SUCH_TEAM = 721;

    /// <summary>There is no room, or only invited players come in.</summary>
    public const int FULL_OR_CLOSED = 810;

    /// <summary>The invitation into a small team leads nowhere any more.</summary>
    public const int INVITATION_IS_OVER = 858;
}

/// <summary>The numbers travel and don't follow the ranks.</summary>
public enum PlayerRole
{
    NO_GUILD = 1,
    GUILD_MEMBER = 4,
    GUILD_MANAGER = 3,
    GUILD_PRESIDENT = 2,
}

/// <summary>How players get into a team: at once with 1 and 3, by an application with 2 and 4.</summary>
public enum GuildJoinModle
{
    Public = 1,
    NeedApply = 2,
    Private = 3,
    SemiPublic = 4,
}

/// <summary>What is done with a message that waits on the service.</summary>
public static class HandleMsgAction
{
    public const int READED = 1;
    public const int AGREE = 2;
    public const int DISAGREE = 3;
    public const int DEL = 4;
}

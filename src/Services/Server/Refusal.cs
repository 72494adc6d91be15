using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>The codes with which the services refuse requests, and checks that refuse bad ones.</summary>
static class Refusal
{
    public const int BadRequest = 400;
    public const int NotAllowed = Reply.NotAllowed;
    public const int NotFound = Reply.NotFound;
    public const int Conflict = Reply.Conflict;

    public const int LevelTooLow = GuildCode.LEVEL_TOO_LOW;
    public const int NoSuchTeam = GuildCode.NO_SUCH_TEAM;
    public const int FullOrClosed = GuildCode.FULL_OR_CLOSED;
    public const int InvitationIsOver = GuildCode.INVITATION_IS_OVER;

    /// <summary>Returns a text from a game, or refuses it if it is too long.</summary>
    public static string LimitLength(string text, int maxLength) => text.Length <= maxLength ? text : throw new RefusalException(BadRequest);

    /// <summary>Returns an id from a game, or refuses it if it is empty or too long.</summary>
    public static string CheckId(string id) => id.Length is > 0 and <= 64 ? id : throw new RefusalException(BadRequest);
}

using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>Thrown to refuse a request. The game receives the code, and everything that the request has changed is rolled back.</summary>
sealed class Refusal(int code) : Exception($"Refused with {code}")
{
    public const int BadRequest = 400;
    public const int NotAllowed = Reply.NotAllowed;
    public const int NotFound = Reply.NotFound;
    public const int Conflict = Reply.Conflict;

    public const int LevelTooLow = GuildCode.LEVEL_TOO_LOW;
    public const int NoSuchTeam = GuildCode.NO_SUCH_TEAM;
    public const int FullOrClosed = GuildCode.FULL_OR_CLOSED;
    public const int InvitationIsOver = GuildCode.INVITATION_IS_OVER;

    public int Code => code;

    /// <summary>Returns a text from a game, or refuses it if it is too long.</summary>
    public static string LimitLength(string text, int maxLength) => text.Length <= maxLength ? text : throw new Refusal(BadRequest);

    /// <summary>Returns an id from a game, or refuses it if it is empty or too long.</summary>
    public static string CheckId(string id) => id.Length is > 0 and <= 64 ? id : throw new Refusal(BadRequest);
}

namespace Tumbletray.Services;

/// <summary>
/// A request that is not granted; the game sees the number as its code. What the request had changed until then is taken
/// back.
/// </summary>
sealed class Refusal(int code) : Exception($"Refused with {code}")
{
    public const int BadRequest = 400;
    public const int NotAllowed = 403;
    public const int Unknown = 404;

    /// <summary>Something stands against it, such as being in a team already.</summary>
    public const int Conflict = 409;

    public const int LevelTooLow = 305;
    public const int NoSuchTeam = 721;
    public const int FullOrClosed = 810;
    public const int InvitationIsOver = 858;

    public int Code => code;

    /// <summary>Texts from outside are kept only up to a sensible length.</summary>
    public static string IfLonger(string text, int most) => text.Length <= most ? text : throw new Refusal(BadRequest);

    /// <summary>An id that somebody else made up: not empty and not too long.</summary>
    public static string UnlessId(string id) => id.Length is > 0 and <= 64 ? id : throw new Refusal(BadRequest);
}

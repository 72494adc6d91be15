namespace Tumbletray.Sdk;

/// <summary>
/// The result of a request. If the body is null, the request failed and the code says why. The code can also be any HTTP status.
/// </summary>
public readonly record struct Reply(byte[]? Body, int Code, string Error = "")
{
    public const int Success = 200;

    /// <summary>Success, but the body is empty.</summary>
    public const int NoData = 2001;

    /// <summary>The service could not be reached or took too long.</summary>
    public const int NoAnswer = 4000;

    /// <summary>The owner of the request was destroyed.</summary>
    public const int OwnerDestroyed = -104;

    public const int NotAllowed = 403;

    /// <summary>The service doesn't know the requested player, team or other item.</summary>
    public const int NotFound = 404;

    /// <summary>The current state doesn't allow it, for example because the player is already in a team.</summary>
    public const int Conflict = 409;
}

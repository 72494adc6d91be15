namespace Tumbletray.Sdk;

/// <summary>How a request ended. Without a body it failed; the code says why, and may be any HTTP status.</summary>
public readonly record struct Reply(byte[]? Body, int Code, string Error = "")
{
    public const int Success = 200;

    /// <summary>Success without data: the body is there, but empty.</summary>
    public const int NoData = 2001;

    /// <summary>The service could not be reached or took too long.</summary>
    public const int NoAnswer = 4000;

    /// <summary>What the request belonged to is gone.</summary>
    public const int NoHost = -104;

    public const int NotAllowed = 403;

    /// <summary>The service doesn't know what was asked for.</summary>
    public const int NotFound = 404;

    /// <summary>Something stands against it, such as being in a team already.</summary>
    public const int Conflict = 409;
}

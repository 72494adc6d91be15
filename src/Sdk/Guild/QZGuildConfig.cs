namespace Tumbletray.Sdk;

/// <summary>What the game gives the guild SDK before anything else.</summary>
/// <param name="appkey">The application's key on the service; it travels with every request.</param>
/// <param name="isInland">Requests go to the mainland address.</param>
public sealed class QZGuildConfig(string appkey, bool isInland)
{
    public string Appkey { get; set; } = appkey;

    public bool IsInland { get; set; } = isInland;

    /// <summary>The service's addresses, without a slash at the end.</summary>
    public string HOST_RELEASE { get; init; } = "";

    /// <inheritdoc cref="HOST_RELEASE"/>
    public string HOST_RELEASE_INLAND { get; init; } = "";

    /// <summary>Where messages are kept; without a folder they live in memory and go with the game.</summary>
    public string? DataFolder { get; init; }
}

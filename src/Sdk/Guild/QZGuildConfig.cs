namespace Tumbletray.Sdk;

/// <summary>The configuration of the guild SDK. Set it before anything else.</summary>
/// <param name="appkey">The game's application key on the service. It is sent with every request.</param>
/// <param name="isInland">Whether requests go to <see cref="HOST_RELEASE_INLAND"/>, the address for the mainland.</param>
public sealed class QZGuildConfig(string appkey, bool isInland)
{
    public string Appkey { get; set; } = appkey;

    public bool IsInland { get; set; } = isInland;

    /// <summary>The address of the service, without a slash at the end.</summary>
    public string HOST_RELEASE { get; init; } = "";

    /// <inheritdoc cref="HOST_RELEASE"/>
    public string HOST_RELEASE_INLAND { get; init; } = "";

    /// <summary>The folder for stored messages. If it is null, messages are kept in memory only.</summary>
    public string? DataFolder { get; init; }
}

namespace Tumbletray.Sdk;

/// <summary>
/// The configuration of the guild SDK. Set it before anything else. The service has one address for the mainland and one for overseas; the
/// game only uses the latter.
/// </summary>
/// <param name="appKey">The game's application key on the service. It is sent with every request.</param>
/// <param name="isInland">Whether requests go to <see cref="HOST_RELEASE_INLAND"/> instead of <see cref="HOST_RELEASE"/>.</param>
public sealed class QZGuildConfig(string appKey, bool isInland)
{
    public string Appkey { get; set; } = appKey;

    public bool IsInland { get; set; } = isInland;

    /// <summary>The overseas address of the service, without a slash at the end.</summary>
    public string HOST_RELEASE { get; init; } = "";

    /// <summary>The mainland address of the service, without a slash at the end.</summary>
    public string HOST_RELEASE_INLAND { get; init; } = "";

    /// <summary>The folder for stored messages. If it is null, messages are kept in memory only.</summary>
    public string? DataFolder { get; init; }
}

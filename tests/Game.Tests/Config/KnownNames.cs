namespace Tumbletray.Game.Tests;

/// <summary>What tables may name beside each other. A set that is null lets every name pass.</summary>
internal sealed record KnownNames(IReadOnlySet<string> Texts)
{
    /// <summary>The pictures that the art draws.</summary>
    public IReadOnlySet<string>? Pictures { get; init; }

    /// <summary>The sounds that the art plays.</summary>
    public IReadOnlySet<string>? Sounds { get; init; }
}

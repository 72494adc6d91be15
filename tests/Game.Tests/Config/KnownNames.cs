namespace Tumbletray.Game.Tests;

/// <summary>What tables may name beside each other: texts, pictures that the art draws and sounds that it plays.</summary>
internal sealed record KnownNames(IReadOnlySet<string> Texts, IReadOnlySet<string> Pictures, IReadOnlySet<string> Sounds);

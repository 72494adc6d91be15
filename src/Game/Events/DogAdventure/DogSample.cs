namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class DogSample
{
    /// <summary>The level whose flagstone the puppy sits on.</summary>
    public const int Level = 4;
}

namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class AbyssSample
{
    public const int Level = 7, Levels = 12;

    /// <summary>What the octopus wants for letting go.</summary>
    public const int Price = 300;

    /// <summary>What the last levels brought, and all that is in the bag.</summary>
    public static readonly PropsClass[]
        Won = [new(2001, 2), new(1002, 1), new(2006, 1), new(1000, 350), new(2008, 1)],
        Bag = [new(1000, 450), new(2008, 1), new(2006, 1), new(1002, 1), new(2001, 2)];
}

namespace Tumbletray.Game;

/// <summary>Before a level of a race in which streaks count more: the player's place, and what this win will count.</summary>
sealed class StreakStrip : StripCard
{
    /// <param name="held">Levels won in a row.</param>
    public StreakStrip(string thing, int place, int held) : base(thing)
    {
        Add(new Label($"#{place}", Lettering.OnBlue with { Size = 120 }) { Offset = new(120, 66) });
        Add(new StreakLights(held) { Scale = new(0.62f), Offset = new(120, -74) });
    }

    /// <summary>For the page that tells what a loss costs.</summary>
    public static RectNode Loss(string thing, int held)
    {
        var lights = StreakLights.Losing(held);
        (lights.Offset, lights.Scale) = (new(0, -150), new(0.8f));
        return new("streak") { Children = [new Image(Things.LargePortrait(thing)) { Size = new(330), Offset = new(0, 70) }, lights] };
    }
}

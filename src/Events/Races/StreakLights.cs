namespace Tumbletray.Game;

/// <summary>A row of lights that shows how much the next win counts. Each win in a row lights the next one.</summary>
sealed class StreakLights : Stack
{
    const int LightCount = 5;

    readonly Image[] lights;
    readonly Image[] flames;
    readonly Label[] multipliers;
    readonly bool isShort;

    /// <summary>The index of the large light, which stands for the next win; -1 before the first update.</summary>
    int largeIndex = -1;

    /// <param name="isShort">Whether to show only the next win and the one after it.</param>
    public StreakLights(int winsInARow = 0, bool isShort = false)
    {
        this.isShort = isShort;
        Gap = 24;
        flames = [.. Enumerable.Range(0, LightCount).Select(static _ => new Image(Things.SpriteOf("flame")) { Size = new(104), Offset = new(-62, 12) })];
        multipliers = [.. Enumerable.Range(0, LightCount).Select(static wins => new Label(MultiplierOf(wins), TextStyles.OnBlue))];
        Children = lights = [.. Enumerable.Range(0, LightCount).Select(i => new Image { Children = [flames[i], multipliers[i]] })];
        ShowStreak(winsInARow);
    }

    /// <summary>Returns how much a win counts after a number of wins in a row, such as "x4".</summary>
    public static string MultiplierOf(int winsInARow) => $"x{Streak.Points(winsInARow)}";

    /// <param name="winsInARow">The number of levels won in a row.</param>
    public void ShowStreak(int winsInARow)
    {
        int next = Math.Clamp(winsInARow, 0, LightCount - 1);
        if (next == largeIndex) return;
        for (int i = 0; i < LightCount; i++)
        {
            bool isNext = i == next;
            var light = lights[i];
            var multiplier = multipliers[i];
            light.Sprite = isNext ? Skins.OrangeButton : Skins.Pill;
            light.Size = isNext ? new(232, 116) : new(128, 84);
            light.Alpha = i < next ? 0.75f : 1;
            light.Active = !isShort || isNext || i == next + 1;
            flames[i].Active = isNext;
            multiplier.Style = isNext ? TextStyles.OnOrange with { Size = 66 } : TextStyles.OnBlue with { Size = 44 };
            multiplier.Offset = new(isNext ? 34 : 0, 6);
        }
        if (largeIndex >= 0) lights[next].Pulse();
        largeIndex = next;
    }
}

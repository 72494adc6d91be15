namespace Tumbletray.Game;

/// <summary>A row of lights that shows how much the next win counts. Each win in a row lights the next one.</summary>
sealed class StreakLights : Stack
{
    const int Steps = 5;

    readonly Image[] pills;
    readonly Image[] flames;
    readonly Label[] numbers;
    readonly bool isShort;
    int lit = -1;

    /// <param name="isShort">Whether to show only the next win and the one after it.</param>
    public StreakLights(int held = 0, bool isShort = false)
    {
        this.isShort = isShort;
        Gap = 24;
        flames = [.. Enumerable.Range(0, Steps).Select(static _ => new Image(Things.Portrait("flame")) { Size = new(104), Offset = new(-62, 12) })];
        numbers = [.. Enumerable.Range(0, Steps).Select(static step => new Label(Of(step), Lettering.OnBlue))];
        Children = pills = [.. Enumerable.Range(0, Steps).Select(step => new Image { Children = [flames[step], numbers[step]] })];
        Light(held);
    }

    /// <summary>Returns how much a win counts after a number of wins in a row, such as "x4".</summary>
    public static string Of(int held) => $"x{Streak.Points(held)}";

    /// <param name="held">The number of levels won in a row.</param>
    public void Light(int held)
    {
        int now = Math.Clamp(held, 0, Steps - 1);
        if (now == lit) return;
        for (int step = 0; step < Steps; step++)
        {
            bool isNow = step == now;
            var (pill, number) = (pills[step], numbers[step]);
            (pill.Sprite, pill.Size) = isNow ? (Skins.OrangeButton, new Vector2(232, 116)) : (Skins.Pill, new(128, 84));
            pill.Alpha = step < now ? 0.75f : 1;
            pill.Active = !isShort || isNow || step == now + 1;
            flames[step].Active = isNow;
            number.Style = isNow ? Lettering.OnOrange with { Size = 66 } : Lettering.OnBlue with { Size = 44 };
            number.Offset = new(isNow ? 34 : 0, 6);
        }
        if (lit >= 0) pills[now].Pulse();
        lit = now;
    }
}

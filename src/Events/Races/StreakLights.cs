namespace Tumbletray.Game;

/// <summary>What the next win counts, as lights: each win in a row leads on to the next.</summary>
sealed class StreakLights : Stack
{
    const int Steps = 5;

    readonly Image[] pills;
    readonly Image[] flames;
    readonly Label[] numbers;
    readonly bool isShort;
    int lit = -1;

    /// <param name="isShort">Only what the next win counts and the one after it.</param>
    public StreakLights(int held = 0, bool isShort = false)
    {
        this.isShort = isShort;
        Gap = 24;
        flames = [.. Enumerable.Range(0, Steps).Select(static _ => new Image(Things.Portrait("flame")) { Size = new(104), Offset = new(-62, 12) })];
        numbers = [.. Enumerable.Range(0, Steps).Select(static step => new Label(Of(step), Lettering.OnBlue))];
        Children = pills = [.. Enumerable.Range(0, Steps).Select(step => new Image { Children = [flames[step], numbers[step]] })];
        Light(held);
    }

    /// <summary>What a win is worth after so many others in a row.</summary>
    public static string Of(int held) => $"x{Streak.Points(held)}";

    /// <param name="held">Levels won in a row.</param>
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

namespace Tumbletray.Game;

/// <summary>
/// A race on the panel before a level: seven steps of the way with the player on them or, before the race, a button to join. After a loss,
/// a countdown replaces the button.
/// </summary>
sealed class RaceStrip : RectNode
{
    const int Steps = 7;
    const float Apart = 94, First = -372, PotAt = 340;

    readonly IHundredRace race;
    readonly RectNode way, joins;
    readonly TextButton start;
    readonly Countdown wait;

    /// <param name="show">Opens the race's page. Receives the callback to call when that page has closed.</param>
    public RaceStrip(IHundredRace race, Action<Action> show)
    {
        (this.race, Anchor) = (race, Anchor.Fill);
        Children =
        [
            new Button { Name = "way", Anchor = Anchor.Fill, Clicked = () => Visit(show), Children = [way = new RectNode()] },
            joins = new RectNode
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    new Image { Sprite = Things.LargePortrait(race.Look.Emblem), Anchor = Anchor.Left, Size = new(270), Offset = new(150, 6) },
                    new Image { Sprite = Things.LargePortrait(race.Look.Pot), Anchor = Anchor.Right, Size = new(230), Offset = new(-130, 24) },
                    new Label(I18N.Amount(race.Pot), Lettering.Golden with { Size = 60 }) { Anchor = Anchor.Right, Offset = new(-130, -96) },
                    start = StripCard.StartButton(Join),
                    wait = new Countdown(() => race.WaitLeft, Lettering.OnBlue with { Size = 70 }) { Size = new(340, 90) },
                ],
            },
        ];
        this.EachSecond(Show);
    }

    void Show()
    {
        bool isRacing = race.Record.IsRacing, waits = race.WaitLeft > 0;
        (way.Active, joins.Active, start.Active, wait.Active) = (isRacing, !isRacing, !waits, waits);
        if (isRacing && way.Children.Count == 0) way.Children = [.. Way()];
    }

    /// <summary>
    /// Returns the nodes of the current section. A long way is shown in sections of seven steps, and each starts where the last one ended.
    /// </summary>
    IEnumerable<RectNode> Way()
    {
        int step = race.Record.CurProcess, first = Math.Min(step, race.Steps - 1) / Steps * Steps;
        var look = race.Look;
        for (int i = 0; i <= Steps; i++)
        {
            bool isLast = i == Steps;
            float x = isLast ? PotAt : First + i * Apart, y = -64 + i % 2 * 42;
            yield return new Image(look.Plan.Stones[i % look.Plan.Stones.Length])
            {
                Scale = new(isLast ? 0.3f : 0.19f), Offset = new(x, y), Tint = first + i < step ? new(0.72f, 0.76f, 0.9f) : Colour.White,
            };
            if (first + i == step) yield return new Leaper(PlayerLook.Own, look.Wear, 0, 104, Leap.Cheers, isOwn: true) { Offset = new(x, y + 14) };
            else if (isLast)
            {
                string waits = first + i == race.Steps ? look.Pot : "rowboat";
                yield return new Image { Sprite = Things.Portrait(waits), Size = new(140), Offset = new(x, y + 74) };
            }
            else yield return new Label($"{first + i}", Lettering.Over(look.Dark) with { Size = 40 }) { Offset = new(x, y + 14) };
        }
    }

    void Visit(Action<Action> show)
    {
        if (race.Record.IsRacing) UILevelEnterPro.StepAside(show);
    }

    void Join()
    {
        if (race.RoundLeft < 1) UITipView.OnShow(I18N.GetText("ID524"));
        else race.Join();
        Show();
    }
}

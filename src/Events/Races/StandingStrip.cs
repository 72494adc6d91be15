namespace Tumbletray.Game;

/// <summary>
/// The standings of a race, shown before a level: the player and the two rivals with the nearest places. A tap opens the race's page.
/// </summary>
sealed class StandingStrip : RectNode
{
    const int Shown = 3;
    const float Wide = 280;

    /// <param name="thing">The icon beside the scores.</param>
    /// <param name="show">Opens the race's page. Receives the callback to call when that page has closed.</param>
    /// <param name="racers">All racers, the best first.</param>
    public StandingStrip(string thing, Action<Action> show, IReadOnlyList<(string Name, PlayerLook Look, string Score, bool IsOwn)> racers)
    {
        int own = racers.TakeWhile(static racer => !racer.IsOwn).Count();
        int first = Math.Clamp(own - 1, 0, Math.Max(racers.Count - Shown, 0));
        var near = racers.Skip(first).Take(Shown);
        Anchor = Anchor.Fill;
        Children =
        [
            new Button
            {
                Anchor = Anchor.Fill, Clicked = () => UILevelEnterPro.StepAside(show),
                Children =
                [
                    new Stack
                    {
                        Gap = 16,
                        Children = [.. near.Select((racer, i) => Card(thing, first + i + 1, racer.Name, racer.Look, racer.Score, racer.IsOwn))],
                    },
                ],
            },
        ];
    }

    static Image Card(string thing, int place, string name, PlayerLook look, string score, bool isOwn)
    {
        var face = new FrameCom { Size = new(126), Offset = new(38, 62) };
        face.Show(look, isMarked: isOwn);
        return new(isOwn ? Skins.OwnRow : Skins.Row)
        {
            Size = new(Wide, 300),
            Children =
            [
                face,
                place <= PlayerRow.Cups.Count
                    ? new Image { Sprite = Things.Portrait(PlayerRow.Cups[place - 1]), Size = new(92), Offset = new(-76, 62) }
                    : new Label($"{place}", Lettering.OnBlue with { Size = 64 }) { Offset = new(-76, 62) },
                new Label(name, Lettering.Reading with { Size = 38 })
                {
                    Plain = true, Size = new(Wide - 36, 46), Offset = new(0, -30), Wrap = false, SmallestSize = 28, Ellipsis = true,
                },
                new Stack
                {
                    Offset = new(0, -94), Gap = 10,
                    Children =
                    [
                        new Image { Sprite = Things.Portrait(thing), Size = new(64) },
                        new Label(score, Lettering.OnScene with { Size = 50 }),
                    ],
                },
            ],
        };
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The standings of a race, shown before a level: the player and the two rivals with the nearest places. A tap opens the race's page.
/// </summary>
sealed class StandingsSummaryCard : RectNode
{
    const int MaxCards = 3;
    const float CardWidth = 280;

    /// <param name="icon">The icon beside the scores.</param>
    /// <param name="openPage">Opens the race's page. Receives the callback to call when that page has closed.</param>
    /// <param name="racers">All racers, the best first.</param>
    public StandingsSummaryCard(string icon, Action<Action> openPage, IReadOnlyList<(string Name, PlayerLook Look, string Score, bool IsOwn)> racers)
    {
        int ownIndex = racers.TakeWhile(static racer => !racer.IsOwn).Count();
        int first = Math.Clamp(ownIndex - 1, 0, Math.Max(racers.Count - MaxCards, 0));
        var shownRacers = racers.Skip(first).Take(MaxCards);
        Anchor = Anchor.Fill;
        Children =
        [
            new Button
            {
                Anchor = Anchor.Fill, Tapped = () => UIBeforeLevel.OpenEventPage(openPage),
                Children =
                [
                    new Stack
                    {
                        Gap = 16,
                        Children =
                        [
                            .. shownRacers.Select((racer, i) =>
                                CreateCard(icon, place: first + i + 1, racer.Name, racer.Look, racer.Score, racer.IsOwn)),
                        ],
                    },
                ],
            },
        ];
    }

    static Image CreateCard(string icon, int place, string name, PlayerLook look, string score, bool isOwn)
    {
        var face = new PlayerPicture { Size = new(126), Offset = new(38, 62) };
        face.Show(look, isMarked: isOwn);
        return new(isOwn ? Skins.GoldRow : Skins.Row)
        {
            Size = new(CardWidth, 300),
            Children =
            [
                face,
                place <= PlayerRow.Cups.Count
                    ? new Image { Sprite = Things.SpriteOf(PlayerRow.Cups[place - 1]), Size = new(92), Offset = new(-76, 62) }
                    : new Label($"{place}", TextStyles.OnBlue with { Size = 64 }) { Offset = new(-76, 62) },
                new Label(name, TextStyles.OnPanel with { Size = 38 })
                {
                    IsPlainText = true, Size = new(CardWidth - 36, 46), Offset = new(0, -30), Wrap = false, SmallestSize = 28, Ellipsis = true,
                },
                new Stack
                {
                    Offset = new(0, -94), Gap = 10,
                    Children =
                    [
                        new Image { Sprite = Things.SpriteOf(icon), Size = new(64) },
                        new Label(score, TextStyles.OnScene with { Size = 50 }),
                    ],
                },
            ],
        };
    }
}

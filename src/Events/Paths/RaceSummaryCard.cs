namespace Tumbletray.Game;

/// <summary>
/// A race on the panel before a level: seven steps of the path with the player on them or, before the race, a button to join. After a loss,
/// a countdown replaces the button.
/// </summary>
sealed class RaceSummaryCard : RectNode
{
    /// <summary>The number of steps that are shown at once.</summary>
    const int VisibleSteps = RacePlan.SectionSteps;

    const float StoneSpacing = 94, FirstStoneX = -372, PotX = 340;

    readonly IHundredRace race;
    readonly RectNode path, joinPanel;
    readonly TextButton joinButton;
    readonly Countdown countdown;

    /// <param name="openPage">Opens the race's page. Receives the callback to call when that page has closed.</param>
    public RaceSummaryCard(IHundredRace race, Action<Action> openPage)
    {
        this.race = race;
        Anchor = Anchor.Fill;
        Children =
        [
            new Button { Name = "path", Anchor = Anchor.Fill, Tapped = () => OpenPage(openPage), Children = [path = new RectNode()] },
            joinPanel = new RectNode
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    new Image { Sprite = Things.LargeSpriteOf(race.Theme.Emblem), Anchor = Anchor.Left, Size = new(270), Offset = new(150, 6) },
                    new Image { Sprite = Things.LargeSpriteOf(race.Theme.PotPicture), Anchor = Anchor.Right, Size = new(230), Offset = new(-130, 24) },
                    new Label(I18N.FormatNumber(race.Pot), TextStyles.Golden with { Size = 60 }) { Anchor = Anchor.Right, Offset = new(-130, -96) },
                    joinButton = SummaryCard.StartButton(Join),
                    countdown = new Countdown(() => race.WaitSecondsLeft, TextStyles.OnBlue with { Size = 70 }) { Size = new(340, 90) },
                ],
            },
        ];
        this.EachSecond(Show);
    }

    void Show()
    {
        bool isRacing = race.IsRacing, isWaiting = race.WaitSecondsLeft > 0;
        path.Active = isRacing;
        joinPanel.Active = !isRacing;
        joinButton.Active = !isWaiting;
        countdown.Active = isWaiting;
        if (isRacing && path.Children.Count == 0) path.Children = [.. CreateStones()];
    }

    /// <summary>
    /// Returns the nodes of the current section. A long path is shown in sections of seven steps, and each starts where the last one ended.
    /// </summary>
    IEnumerable<RectNode> CreateStones()
    {
        int playerStep = race.Step, section = Math.Min(playerStep, race.StepCount - 1) / VisibleSteps, firstStep = section * VisibleSteps;
        var theme = race.Theme;
        for (int i = 0; i <= VisibleSteps; i++)
        {
            int step = firstStep + i;
            bool isLast = i == VisibleSteps;
            float x = isLast ? PotX : FirstStoneX + i * StoneSpacing, y = -64 + i % 2 * 42;
            yield return new Image(theme.Plan.Stones[i % theme.Plan.Stones.Length])
            {
                Scale = new(isLast ? 0.3f : 0.19f), Offset = new(x, y), Tint = step < playerStep ? new(0.72f, 0.76f, 0.9f) : Colour.White,
            };
            if (step == playerStep)
            {
                yield return new Leaper(PlayerLook.Own, theme.Outfit, number: 0, size: 104, LeaperPose.Cheering, isOwn: true) { Offset = new(x, y + 14) };
            }
            else if (isLast)
            {
                // A section ends at the pot or, on a long path, at a boat.
                string goalPicture = step == race.StepCount ? theme.PotPicture : "rowboat";
                yield return new Image { Sprite = Things.SpriteOf(goalPicture), Size = new(140), Offset = new(x, y + 74) };
            }
            else yield return new Label($"{step}", TextStyles.Outlined(theme.OutlineColour) with { Size = 40 }) { Offset = new(x, y + 14) };
        }
    }

    void OpenPage(Action<Action> openPage)
    {
        // The button is active before the race, too, behind the panel for joining.
        if (race.IsRacing) UIBeforeLevel.OpenEventPage(openPage);
    }

    void Join()
    {
        if (race.RoundSecondsLeft < 1) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        else race.Join();
        Show();
    }
}

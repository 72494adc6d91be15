namespace Tumbletray.Game;

/// <summary>
/// The invitation to a race, with the pot and the event's character. After a loss it shows how long the player has to wait, or that the
/// race is over.
/// </summary>
public abstract class RaceStartView : UIEventStart
{
    /// <summary>The distance from the picture's upper edge to the ground on which the character and the pot stand.</summary>
    const float GroundDistance = 590;

    readonly IHundredRace race;
    readonly Image waitPanel;
    readonly Label potLabel;

    protected RaceStartView(IHundredRace race) : base(race.Theme.TitleId, CreateScene(race.Theme))
    {
        this.race = race;
        PictureHeight = 740;
        Body.Add(potLabel = new Label("", TextStyles.Golden with { Size = 92 })
        {
            Anchor = Anchor.Top, Offset = new(130, 60 - GroundDistance), Size = new(460, 110), Wrap = false,
        });
        Body.Add(waitPanel = new Image(Skins.GreyButton)
        {
            Anchor = Anchor.Bottom, Size = StartBtn.Size, Offset = StartBtn.Offset,
            Children = [new Countdown(() => race.WaitSecondsLeft, TextStyles.OnBlue with { Size = 64 }) { Offset = new(0, 10) }],
        });
        this.EachSecond(Update);
    }

    static PopUpScene CreateScene(RaceTheme theme) => new(theme.PopUpSceneName, GroundDistance)
    {
        Figures = [PopUpScene.Figure(theme.PotPicture, size: 400, x: 130), PopUpScene.Figure(theme.Emblem, size: 330, x: -210)],
    };

    // Players who can't join again before the round ends see that the race is over.
    protected override long SecondsLeft => race.IsOutForRound ? 0 : race.RoundSecondsLeft;

    /// <summary>Shows the gathering of all racers, then the path.</summary>
    private protected abstract void ShowJoinPage(Action next);

    protected override void Refresh()
    {
        // The view is reused, and the name of the glacier quest depends on the length of its path.
        Title.SetText(race.Theme.TitleId);
        potLabel.Text = I18N.FormatNumber(race.Pot);
        Update();
        base.Refresh();
    }

    void Update()
    {
        bool isOver = SecondsLeft < 1, isWaiting = !isOver && race.WaitSecondsLeft > 0;
        waitPanel.Active = isWaiting;
        StartBtn.Active = !isWaiting;
        if (isOver) Sentence.SetText(TextId.RaceIsOver);
        else if (isWaiting) Sentence.SetText(race.Theme.WaitTextId);
        else Sentence.SetText(race.Theme.InvitationTextId, race.StepCount);
    }

    protected override void OnAccepted(Action next)
    {
        if (race.Join()) ShowJoinPage(next);
        else next();
    }
}

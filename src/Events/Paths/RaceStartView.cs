namespace Tumbletray.Game;

/// <summary>
/// The invitation to a race, with the pot and the event's character. After a loss it shows how long the player has to wait, or that the
/// race is over.
/// </summary>
public abstract class RaceStartView : UIEventStart
{
    const float Land = 590;

    readonly IHundredRace race;
    readonly Image wait;
    readonly Label pot;

    protected RaceStartView(IHundredRace race) : base(race.Look.TitleId, LandOf(race.Look))
    {
        (this.race, Room) = (race, 740);
        Body.Add(pot = new Label("", Lettering.Golden with { Size = 92 })
        {
            Anchor = Anchor.Top, Offset = new(130, 60 - Land), Size = new(460, 110), Wrap = false,
        });
        Body.Add(wait = new Image(Skins.GreyButton)
        {
            Anchor = Anchor.Bottom, Size = StartBtn.Size, Offset = StartBtn.Offset,
            Children = [new Countdown(() => race.WaitLeft, Lettering.OnBlue with { Size = 64 }) { Offset = new(0, 10) }],
        });
        this.EachSecond(Update);
    }

    static Stage LandOf(RaceLook look) =>
        new(look.Stage, Land) { Crowd = [Stage.Standing(look.Pot, 400, 130), Stage.Standing(look.Emblem, 330, -210)] };

    protected override long SecondsLeft => race.IsOutForGood ? 0 : race.RoundLeft;

    /// <summary>Shows the gathering of all racers, then the path.</summary>
    private protected abstract void ShowField(Action next);

    protected override void Refresh()
    {
        Title.SetKeyId(race.Look.TitleId);
        pot.Text = I18N.Amount(race.Pot);
        Update();
        base.Refresh();
    }

    void Update()
    {
        bool isOver = SecondsLeft < 1, waits = !isOver && race.WaitLeft > 0;
        (wait.Active, StartBtn.Active) = (waits, !waits);
        if (isOver) Sentence.SetKeyId("ID33816");
        else if (waits) Sentence.SetKeyId(race.Look.Waits);
        else Sentence.SetKeyId(race.Look.Invites, race.Steps);
    }

    protected override void Begin(Action next)
    {
        if (race.Join()) ShowField(next);
        else next();
    }
}

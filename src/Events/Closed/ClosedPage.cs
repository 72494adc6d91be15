namespace Tumbletray.Game;

/// <summary>
/// The page of a closed event, which only testers see. The green button leads to the next level. After the end, the page shows the rewards
/// and pays them when the player leaves.
/// </summary>
public abstract class ClosedPage : UIPage
{
    readonly IClosedEvent round;
    bool wasOver;

    protected ClosedPage(IClosedEvent round, string place, Colour colour, string titleId, string textId, string thing)
        : base(place, colour, titleId, () => round.SecondsLeft, () => UINoteView.OnShow(titleId, textId, thing))
    {
        this.round = round;
        Add(Won = new Stack { Anchor = Anchor.Bottom, Offset = new(0, 356), Gap = 24 });
        Add(GoOnBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnGoOnClick)
        {
            Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 116),
        });
        this.EachSecond(() =>
        {
            if (IsAcitive() && IsOver && !wasOver) Refresh();
        });
    }

    /// <summary>The rewards, shown after the end.</summary>
    protected Stack Won { get; }

    protected TextButton GoOnBtn { get; }

    protected bool IsOver => round.IsOver;

    /// <summary>The height of the area at the bottom.</summary>
    protected float FootHigh => Won.Children.Count > 0 ? 498 : 230;

    protected override void Refresh()
    {
        wasOver = IsOver;
        Won.Children = IsOver ? [.. PropsClass.AddUp(round.Won).Take(5).Select(static prize => new UIAwardLay(prize, 200))] : [];
        GoOnBtn.Text.SetKeyId(!IsOver ? "ID769" : Won.Children.Count > 0 ? "ID11" : "ID54");
    }

    protected virtual void OnGoOnClick()
    {
        if (IsOver) OnCloseClick();
        else PlayOn();
    }

    /// <summary>Settles the round if it is over.</summary>
    public override void OnCloseClick()
    {
        var next = HandOn();
        Close();
        UIRewardBoxView.OnShow(round.Settle(), next);
    }
}

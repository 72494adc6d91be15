namespace Tumbletray.Game;

/// <summary>
/// The page of an event that only testers meet. Its green button leads to the next level; after the end it says what was won, and pays it
/// on the way out.
/// </summary>
public abstract class ClosedPage : UIPage
{
    /// <summary>What the foot takes, after the end with what was won.</summary>
    protected const float FootHigh = 230, ResultHigh = 498;

    readonly IClosedEvent round;
    readonly Stack won;

    protected ClosedPage(IClosedEvent round, string place, Colour colour, string titleId, string textId, string thing)
        : base(place, colour, titleId, () => round.SecondsLeft, () => UINoteView.OnShow(titleId, textId, thing))
    {
        this.round = round;
        Add(won = new Stack { Anchor = Anchor.Bottom, Offset = new(0, 356), Gap = 24 });
        Add(GoOnBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnGoOnClick)
        {
            Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 116),
        });
    }

    protected TextButton GoOnBtn { get; }

    protected bool IsOver => round.IsOver;

    protected override void Refresh()
    {
        won.Children = IsOver ? [.. PropsClass.AddUp(round.Won).Take(5).Select(static prize => new UIAwardLay(prize, 200))] : [];
        GoOnBtn.Text.SetKeyId(!IsOver ? "ID769" : won.Children.Count > 0 ? "ID11" : "ID54");
    }

    protected virtual void OnGoOnClick()
    {
        if (IsOver) OnCloseClick();
        else PlayOn();
    }

    /// <summary>When the round is over, leaving settles it.</summary>
    public override void OnCloseClick()
    {
        var next = HandOn();
        Close();
        UIRewardBoxView.OnShow(round.Settle(), next);
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The page of a closed event, which only testers see. The green button leads to the next level. After the end, the page shows the rewards
/// and pays them when the player leaves.
/// </summary>
public abstract class TesterOnlyPage : UIPage
{
    readonly ITesterOnlyEvent model;
    bool wasOver;

    protected TesterOnlyPage(ITesterOnlyEvent model, string sceneryName, Colour colour, string titleId, string textId, string thing)
        : base(sceneryName, colour, titleId, () => model.SecondsLeft, () => UINoteView.OnShow(titleId, textId, thing))
    {
        this.model = model;
        Add(Rewards = new Stack { Anchor = Anchor.Bottom, Offset = new(0, 356), Gap = 24 });
        Add(ContinueBtn = new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.Play, OnContinueClick)
        {
            Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 116),
        });
        this.EachSecond(() =>
        {
            if (IsAcitive() && IsOver && !wasOver) Refresh();
        });
    }

    /// <summary>The rewards, shown after the end.</summary>
    protected Stack Rewards { get; }

    protected TextButton ContinueBtn { get; }

    protected bool IsOver => model.IsOver;

    /// <summary>The height of the area at the bottom.</summary>
    protected float FooterHeight => Rewards.Children.Count > 0 ? 498 : 230;

    protected override void Refresh()
    {
        wasOver = IsOver;
        Rewards.Children = IsOver ? [.. PropsClass.AddUp(model.DueRewards).Take(5).Select(static prize => new UIAwardLay(prize, 200))] : [];
        ContinueBtn.Text.SetKeyId(!IsOver ? TextId.Play : Rewards.Children.Count > 0 ? TextId.Claim : TextId.Continue);
    }

    protected virtual void OnContinueClick()
    {
        if (IsOver) OnCloseClick();
        else OpenNextLevelPopUp();
    }

    /// <summary>Settles the round if it is over.</summary>
    public override void OnCloseClick()
    {
        var next = TakeClosedCallbacks();
        Close();
        UIRewardBoxView.OnShow(model.Settle(), next);
    }
}

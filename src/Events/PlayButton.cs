namespace Tumbletray.Game;

/// <summary>
/// The green button of an event's page. It leads to the next level. Once levels no longer count, because the event is over, it says
/// "Continue" and closes the page. Rewards that are due come first: it then says "Claim".
/// </summary>
public sealed class PlayButton : TextButton
{
    readonly Func<bool> offersLevel;
    readonly Func<Action?>? getClaimAction;

    /// <param name="offersLevel">Returns whether the next level counts for the event.</param>
    /// <param name="getClaimAction">Returns what claims the rewards that are due, or null if there are none.</param>
    public PlayButton(UIPage page, Func<bool> offersLevel, Func<Action?>? getClaimAction = null) : base(TextId.Play, static () => { })
    {
        this.offersLevel = offersLevel;
        this.getClaimAction = getClaimAction;
        Tapped = () =>
        {
            if (getClaimAction?.Invoke() is { } claimRewards) claimRewards();
            else if (offersLevel()) page.OpenNextLevelPopUp();
            else page.OnCloseClick();
        };
        this.EachSecond(UpdateText);
    }

    /// <summary>Updates the text at once, for example when rewards have been claimed. Otherwise, it changes within a second.</summary>
    public void UpdateText()
    {
        if (getClaimAction?.Invoke() is not null) Text.SetText(TextId.Claim);
        else Text.SetText(offersLevel() ? TextId.Play : TextId.Continue);
    }
}

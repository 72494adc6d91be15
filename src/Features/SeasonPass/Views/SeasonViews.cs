namespace Tumbletray.Game;

/// <summary>Introduces a new season, or shows the rewards that were left over from the last one.</summary>
public sealed partial class UIGatePassContinue : UIPopUp // alias UINewSeasonView
{
    const int MaxPreviewedRewards = 4;

    readonly PopUpPanel panel;
    readonly TextI18N text;
    readonly Image charm, lockPicture;
    readonly Button continueButton, claimButton;
    readonly Stack rewards;
    PassResult? result;

    internal bool IntroducesSeason => result is null;

    /// <param name="result">The rewards from the last season; null for a new season.</param>
    public static void OnShow(PassResult? result, Action next) => UIManager.Instance.Show<UINewSeasonView>(view => view.result = result, next);

    public UIGatePassContinue() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(TextId.SeasonPass, OnCloseClick)
        {
            Size = new(860, 1120),
            Content =
            [
                charm = new Image { Offset = new(0, 180), Size = new(420) }.Sway(6, 1.2f),
                lockPicture = new Image { Sprite = Things.SpriteOf("lock"), Offset = new(130, 60), Size = new(170) },
                // After a season, the clock says "Ended", even if the next one is already running.
                new CountdownClock(() => result is null ? PassModel.Instance.SecondsLeft : 0) { Anchor = Anchor.Top, Offset = new(0, -20) },
                text = new TextI18N("", TextStyles.OnPanel with { Size = 50 }) { Anchor = Anchor.Bottom, Offset = new(0, 300), Size = new(720, 150) },
                rewards = new Stack { Anchor = Anchor.Bottom, Offset = new(0, 340), Gap = 16 },
                continueButton = new TextButton(TextId.Continue, OnContinueTapped)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180),
                },
                claimButton = new TextButton(TextId.Claim, OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        bool isOver = result is not null;
        panel.Scene = new(SeasonTheme.Current.SceneryName, 560);
        charm.Sprite = Things.LargeSpriteOf(SeasonTheme.Current.Charm);
        lockPicture.Active = isOver;
        claimButton.Active = isOver;
        continueButton.Active = !isOver;
        const string seasonIsOver = "ID885", newSeason = "ID888";
        text.SetText(isOver ? seasonIsOver : newSeason);
        // A preview of the first few rewards. After a tap, OnCloseClick shows them all.
        rewards.Children = [.. GetUnclaimedRewards().Take(MaxPreviewedRewards).Select(static reward => new RewardCell(reward, 176, Skins.Row))];
        panel.Size = new(860, isOver ? 1376 : 1120);
        text.Offset = new(0, isOver ? 538 : 300);
        charm.Offset = new(0, isOver ? 313 : 180);
        lockPicture.Offset = new(130, isOver ? 193 : 60);
    }

    List<ItemAmount> GetUnclaimedRewards() =>
        result is null ? [] : ItemAmount.AddUp(result.Box.Concat(result.Rewards).Select(static flight => flight.Reward));

    void OnContinueTapped() => UISeasonPassView.OnShow(CloseForNextView());

    /// <summary>Shows the coins from the box first, then all other rewards.</summary>
    public override void OnCloseClick()
    {
        var settled = result;
        var onClosed = CloseForNextView();
        if (settled is null) onClosed();
        else UIRewardBoxView.OnShow(settled.Box, () => UIRewardsView.OnShow(settled.Rewards, onClosed, AwardType.GatePass));
    }
}

/// <summary>Explains how the season pass works.</summary>
public sealed partial class UIGatePassDetail : UIPictureHelpView
{
    public static void OnShow()
    {
        string season = SeasonTheme.Current.SceneryName;
        Explain<UIGatePassDetail>(TextId.HowItWorks,
            (SceneName: "table", Picture: "star", TextId: "ID31803"), // Every star you win is a key for the pass.
            (season, "key", "ID31804"), // Keys take you up. Each step has a gift!
            (season, "chest_open_gold", "ID31805"), // The golden pass has a second gift on every step.
            (season, "coins", "ID971")); // Every key adds coins to the chest!
    }
}

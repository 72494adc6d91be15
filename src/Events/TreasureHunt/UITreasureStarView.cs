namespace Tumbletray.Game;

/// <summary>The invitation before the player has joined, with the first prize and a button to the next level.</summary>
public sealed partial class UITreasureStarView : UIEventStart
{
    const string WinALevelToJoin = "ID33813";

    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    public static void OnShow() => UIManager.Instance.Show<UITreasureStarView>();

    public UITreasureStarView() : base(TreasureHuntModel.TreasureHunt, new("beach", groundDistance: 560)
    {
        Figures = [PopUpScene.Figure("parrot", 400, -130), PopUpScene.Figure("chest_gold", 330, 180)],
    })
    {
        PictureHeight = 640;
        Sentence.SetText(WinALevelToJoin);
    }

    protected override string StartTextId => TextId.Play;

    protected override long SecondsLeft => Hunt.RoundSecondsLeft;

    protected override void Refresh()
    {
        Rewards.Children = [.. TreasureController.Instance.GetRankAward(1).Select(static prize => new RewardCell(prize, 170))];
        base.Refresh();
    }

    protected override void OnAccepted(Action next) => UIManager.Instance.Show<UIBeforeLevel>(onClosed: next);
}

/// <summary>
/// The pop-up after a won level, while the player joins the hunt and gets half an hour of unlimited lives. Then the island opens.
/// </summary>
public sealed partial class UITreasureApplyView : UIPopUp
{
    /// <summary>The seconds until the next attempt to join, and until the player can close the pop-up without having joined.</summary>
    const float RetryDelay = 5, CloseButtonDelay = 5;

    const string HappyHunting = "ID33814", WinInARow = "ID33810";

    readonly TextI18N sentence;
    readonly RectNode gift;
    readonly TextButton continueButton;
    readonly Button closeButton;
    bool hasJoined;

    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action next) => UIManager.Instance.Show<UITreasureApplyView>(onClosed: next);

    public UITreasureApplyView()
    {
        var panel = new PopUpPanel(TreasureHuntModel.TreasureHunt, OnCloseClick)
        {
            Scene = new("beach", groundDistance: 560) { Figures = [PopUpScene.Figure("parrot", 440)] }, Size = new(900, 1400),
            Content =
            [
                sentence = new TextI18N("", TextStyles.OnPanel with { Size = 54 })
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 534), Size = new(780, 130), SmallestSize = 36,
                },
                gift = new RewardCell(new(ItemId.UnlimitedLives, TreasureHuntModel.GiftSeconds), 190) { Anchor = Anchor.Bottom, Offset = new(0, 354) },
                continueButton = new TextButton(TextId.Continue, OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 120),
                },
            ],
        };
        closeButton = panel.CloseBtn!;
        Children = [DarkBackground(), PopUp = panel];
    }

    protected override void Refresh()
    {
        StopRoutines();
        Show(isJoined: Hunt.IsApplySuc());
        if (hasJoined) return;
        After(CloseButtonDelay, () => closeButton.Active = true);
        TryToJoin();
    }

    /// <summary>Tries to join until the room answers or it is too late.</summary>
    void TryToJoin() => Hunt.JoinRoom(isJoined =>
    {
        if (!IsOpenOrPostponed) return;
        if (isJoined) Show(isJoined: true);
        else if (Hunt.IsCanJoinRoom()) After(RetryDelay, TryToJoin);
        else Close();
    });

    void Show(bool isJoined)
    {
        hasJoined = isJoined;
        // Players who haven't opened the help yet read here how the hunt works.
        string joinedTextId = Hunt.HasReadHelp ? HappyHunting : WinInARow;
        sentence.SetText(hasJoined ? joinedTextId : TextId.LookingForRivals);
        gift.Active = hasJoined;
        continueButton.Active = hasJoined;
        closeButton.Active = hasJoined;
        if (!hasJoined) return;
        SoundManager.Instance.PlaySound("common_reward.mp3");
        gift.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
    }

    /// <summary>Closes the pop-up. If the player has joined, the island opens.</summary>
    public override void OnCloseClick()
    {
        if (hasJoined) UITreasureRankView.OnShow(CloseForNextView());
        else Close();
    }
}

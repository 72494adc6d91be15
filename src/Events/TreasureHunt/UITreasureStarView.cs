namespace Tumbletray.Game;

/// <summary>The invitation before the player has joined, with the first prize and a button to the next level.</summary>
public sealed class UITreasureStarView : UIEventStart
{
    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    public static void OnShow() => UIManager.Instance.Show<UITreasureStarView>();

    public UITreasureStarView() : base("ID1088", new("beach", 560)
    {
        Crowd = [Stage.Standing("parrot", 400, -130), Stage.Standing("chest_gold", 330, 180)],
    })
    {
        Room = 640;
        Sentence.SetKeyId("ID33813");
    }

    protected override string CallId => "ID769";

    protected override long SecondsLeft => Hunt.RoundLeft;

    protected override void Refresh()
    {
        Prizes.Children = [.. TreasureController.Instance.GetRankAward(1).Select(static prize => new UIAwardLay(prize, 170))];
        base.Refresh();
    }

    protected override void Begin(Action next) => UIManager.Instance.Show<UILevelEnterPro>(closed: next);

    [PictureScene("treasure-hunt-start")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_treasureHunt, static () =>
    {
        Hunt.Opened(new());
        OnShow();
    });
}

/// <summary>
/// The pop-up after a won level, while the player joins the hunt and gets half an hour of unlimited lives. Then the island opens.
/// </summary>
public sealed class UITreasureApplyView : UIEffectPanel
{
    const float RetryAfter = 5, MayLeaveAfter = 5;

    readonly TextI18N sentence;
    readonly RectNode gift;
    readonly TextButton onward;
    readonly Button leave;
    bool isIn;

    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    protected override bool EntersAgain => true;

    public static void OnShow(Action next) => UIManager.Instance.Show<UITreasureApplyView>(closed: next);

    public UITreasureApplyView()
    {
        var panel = new PopUpPanel("ID1088", OnCloseClick)
        {
            Stage = new("beach", 560) { Crowd = [Stage.Standing("parrot", 440)] }, Size = new(900, 1400),
            Content =
            [
                sentence = new TextI18N("", Lettering.Reading with { Size = 54 })
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 534), Size = new(780, 130), SmallestSize = 36,
                },
                gift = new UIAwardLay(new(Prop.UnlimitedLives, TreasureHuntModel.JoinGift), 190) { Anchor = Anchor.Bottom, Offset = new(0, 354) },
                onward = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 120),
                },
            ],
        };
        leave = panel.CloseBtn!;
        Children = [PopUpBk(), PopUp = panel];
    }

    protected override void Refresh()
    {
        StopRoutines();
        Show(Hunt.IsApplySuc());
        if (isIn) return;
        After(MayLeaveAfter, () => leave.Active = true);
        Ask();
    }

    /// <summary>Tries to join until the room answers or it is too late.</summary>
    void Ask() => Hunt.JoinRoom(isJoined =>
    {
        if (!IsAwaited) return;
        if (isJoined) Show(true);
        else if (Hunt.IsCanJoinRoom()) After(RetryAfter, Ask);
        else Close();
    });

    void Show(bool isJoined)
    {
        isIn = isJoined;
        // Players who haven't opened the help yet read here how the hunt works.
        sentence.SetKeyId(!isIn ? "ID32624" : Hunt.Data.isShowGuide ? "ID33814" : "ID33810");
        (gift.Active, onward.Active, leave.Active) = (isIn, isIn, isIn);
        if (!isIn) return;
        SoundManager.Instance.PlaySound("common_reward.mp3");
        gift.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
    }

    /// <summary>Closes the pop-up. If the player has joined, the island opens.</summary>
    public override void OnCloseClick()
    {
        if (!isIn)
        {
            Close();
            return;
        }
        var next = HandOn();
        Close();
        UITreasureRankView.OnShow(next);
    }

    [PictureScene("treasure-hunt-join")]
    static void Picture(Host host) => UITreasureRankView.Begin(host, place: 50, static () => OnShow(static () => { }));
}

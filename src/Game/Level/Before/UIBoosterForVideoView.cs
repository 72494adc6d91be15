namespace Tumbletray.Game;

/// <summary>Offers lightning or a clock for a video before a level. Closing the view starts the level without it.</summary>
public sealed partial class UILevelAdProView : UIPopUp // alias UIBoosterForVideoView
{
    const float ChangeInterval = 2;

    /// <summary>The boosters, which are shown in turn.</summary>
    readonly Image[] icons;

    internal Button AdButton { get; }

    /// <param name="next">Starts the level, with or without the booster.</param>
    public static void OnShow(Action next)
    {
        if (LevelVideos.TryOfferOnce(ScheduleNode.pop_lvStart)) UIManager.Instance.Show<UIBoosterForVideoView>(onClosed: next);
        else next();
    }

    public UILevelAdProView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.FreeGift, OnCloseClick)
        {
            Scene = new("table", groundDistance: 560), Size = new(820, 970),
            Content =
            [
                .. icons = [.. ((string[])["clock", "lightning"]).Select(static name => new Image
                {
                    Sprite = Things.SpriteOf(name), Anchor = Anchor.Top, Offset = new(0, -270), Size = new(380), KeepsAspectRatio = true,
                    Active = false, PreloadsWhileInactive = true,
                })],
                AdButton = new VideoButton(TextId.Watch, OnAdTapped) { Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(560, 190) },
            ],
        },
    ];

    protected override void OnEnter()
    {
        base.OnEnter();
        Run(AlternateIcons());
    }

    IEnumerator<Wait> AlternateIcons()
    {
        for (int i = 0; ; i = (i + 1) % icons.Length)
        {
            foreach (var icon in icons) icon.Active = icon == icons[i];
            icons[i].ScaleTo(1, 0.35f, Ease.OutBack).From(0.5f);
            yield return ChangeInterval;
        }
    }

    void OnAdTapped() => LevelVideos.Show(ScheduleNode.pop_lvStart, () =>
    {
        var type = ChosenBoosters.Offered[Host.Current.Random.Next(ChosenBoosters.Offered.Count)];
        ChosenBoosters.Instance.AddFromVideo(type);
        // Only shows the booster. It counts for this level and isn't added to the player's stock.
        var booster = RewardFlight.AnimationOnly([new(BoosterTables.Instance.GetLevelItemConfigDB(type)!.ProId, 1)]);
        UIRewardsView.OnShow(booster, OnCloseClick, AwardType.Gift, fliesRewards: false);
    });
}

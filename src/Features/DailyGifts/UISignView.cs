/*
 * Lays out one UISignItem per row of the calendar table and lets the player claim today's gift,
 * once or doubled after a video. Which days are signed is known to SignModel; Refresh makes the
 * items and the video button follow it. Both buttons lead to Sign, which has the model grant and
 * save the gift before the stamp plays, then closes the view and hands its close callback on to a
 * rewards view. While the stamp plays, isStamping keeps the view open.
 */
namespace Tumbletray.Game;

/// <summary>The sign-in calendar. Today's page gets a stamp when the player claims the gift, which a video doubles.</summary>
public sealed partial class UISignView : UIPopUp
{
    /// <summary>
    /// Must outlast PlayStamp, because the calendar closes after it: the fall of 0.24 s, then 0.07
    /// s and 0.2 s of bounce make 0.51 s, which leaves 0.24 s to look at the stamp.
    /// </summary>
    const float StampSeconds = 0.75f;

    const string DailyGift = "ID30303";

    readonly Dictionary<int, UISignItem> days;
    bool isStamping;

    static SignModel Model => SignModel.Instance;

    internal Button SignButton { get; }

    internal Button AdButton { get; }

    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UISignView>(onClosed: onClosed);

    public UISignView()
    {
        int last = SignController.Instance.MaxIndex();
        // Needs unique IDs and at least one row, since days[last] below must find its item;
        // MaxIndex gives 1 even for an empty table.
        days = SignController.Instance.GetSignConfigDBs().ToDictionary(row => row.ID, row => new UISignItem(row, isLarge: row.ID == last));
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(DailyGift, OnCloseClick)
            {
                Scene = new("corkboard", 320)
                {
                    Figures =
                    [
                        PopUpScene.Figure("alarmfriend", 270).Repeat(
                            static clock => new Sequence().Append(clock.ShakeAngles(new(0, 0, 9), 0.6f, swingsPerSecond: 14)).Wait(2.4f)),
                    ],
                },
                Size = new(1000, 1768),
                Content =
                [
                    new Stack
                    {
                        Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -362), Vertical = true, Gap = 22,
                        Children =
                        [
                            new Stack { Columns = 3, Gap = 22, Children = [.. days.Values.Where(day => !day.IsLarge)] },
                            days[last],
                        ],
                    },
                    new Stack
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 94), Gap = 30,
                        Children =
                        [
                            AdButton = new GameButton(Skins.PurpleButton, OnAdTapped)
                            {
                                Size = new(330, 176),
                                Children =
                                [
                                    new Image { Sprite = Things.SpriteOf("video"), Size = new(122), Offset = new(-66, 12) },
                                    new Label("x2", TextStyles.OnPurple with { Size = 84 }) { Offset = new(70, 12) },
                                ],
                            },
                            SignButton = new TextButton(TextId.Claim, OnSignTapped) { Size = new(470, 176) },
                        ],
                    },
                ],
            },
        ];
    }

    protected override void Refresh()
    {
        // Comes first, because a new day can restart the calendar and the items below read their
        // state from the model.
        Model.TryBeginDay();
        isStamping = false;
        foreach (var day in days.Values) day.Show();
        AdButton.Active = Model.IsCansign() && ADManager.Instance.OfferVideo(ScheduleNode.ps_v_dailyLogin);
    }

    /// <summary>
    /// Also serves as a close button: once today is signed, a tap closes the view. During the stamp
    /// OnCloseClick ignores it, so a second tap changes nothing.
    /// </summary>
    void OnSignTapped()
    {
        // A new day has begun while the calendar was open.
        if (Model.TryBeginDay()) Refresh();
        else if (Model.IsCansign()) Sign(factor: 1);
        else OnCloseClick();
    }

    void OnAdTapped()
    {
        // Sign runs only when the video calls back, and TrySigned then checks again whether today
        // can be signed.
        if (Model.IsCansign()) ADManager.Instance.ShowRewardVideoAD(ScheduleNode.ps_v_dailyLogin, () => Sign(factor: 2));
    }

    /// <summary>Signs today, then plays the stamp's animation and shows the rewards.</summary>
    void Sign(int factor)
    {
        var flights = Model.TrySigned(factor);
        if (flights.Count == 0) return;
        isStamping = true;
        // TrySigned has already raised SignedDays, so this is the day just signed: 4 if three were
        // signed before.
        int day = Model.Data.SignedDays;
        days[day].PlayStamp();
        After(StampSeconds, () =>
        {
            // Whatever waits for the calendar to close now waits for the rewards to close.
            isStamping = false;
            var next = CloseForNextView();
            if (days[day].IsLarge) UIRewardBoxView.OnShow(flights, next, chest: UIRewardBoxView.ChestNumberOf("chest_blue"));
            else UIRewardsView.OnShow(flights, next, AwardType.Reward);
        });
    }

    public override void OnCloseClick()
    {
        if (!isStamping) Close();
    }
}

/// <summary>A day of the calendar.</summary>
sealed class UISignItem : Image
{
    static readonly Accent past = Accent.Of(0x8FB8E8), today = Accent.Of(0x4CC13C), future = Accent.Of(0xF29F05);

    readonly int day;
    readonly Image header, stamp;
    readonly RectNode glow, rewards;
    readonly Label number;

    public UISignItem(SignConfigDB row, bool isLarge)
    {
        day = row.ID;
        IsLarge = isLarge;
        // Three small cards and two gaps of 22 make 884, so the large card is about as wide as a
        // row of them.
        Size = isLarge ? new(886, 330) : new(280, 310);
        Children =
        [
            glow = new Image(EffectSprites.Glow) { Size = Size * 1.25f, Tint = new(1, 0.9f, 0.35f, 1) }.Repeat(Reactions.Beat),
            rewards = new Stack
            {
                Offset = new(0, -26), Gap = 10,
                Children = [.. SignModel.GiftOf(row).Select(reward => new RewardCell(reward, isLarge ? 186 : 184))],
            },
            header = new Image
            {
                Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 74),
                Children = [number = new Label($"{day}", TextStyles.OnRed with { Size = 48 }) { Offset = new(0, 8) }],
            },
            stamp = new Image { Sprite = Things.SpriteOf("tick"), Size = new(170), Offset = new(0, -20), Angles = new(0, 0, 8) },
        ];
    }

    public bool IsLarge { get; }

    public void Show()
    {
        var state = SignModel.Instance.GetSignState(day);
        bool isSigned = state == SignState.SignState_Signed;
        // After today's claim the next day already has the state NoCurSign, so IsCansign must
        // agree too: with day 4 signed today, day 5 keeps the future colour until tomorrow.
        bool isToday = state == SignState.SignState_NoCurSign && SignModel.Instance.IsCansign();
        var accent = future;
        if (isSigned) accent = past;
        else if (isToday) accent = today;
        Sprite = accent.Card;
        header.Sprite = accent.Ribbon;
        number.Style = accent.TextStyle with { Size = 48 };
        glow.Active = isToday;
        stamp.Active = isSigned;
        rewards.Alpha = isSigned ? 0.45f : 1;
    }

    public void PlayStamp()
    {
        // Sets only the stamp and the glow; the card keeps today's colours until Show runs again.
        stamp.Active = true;
        glow.Active = false;
        const float fallSeconds = 0.24f;
        stamp.ScaleTo(1, fallSeconds, Ease.InQuad).From(3.2f);
        stamp.FadeTo(1, 0.12f).From(0);
        // Waits for the fall to end, so that the sound, the puff and the squash coincide with the
        // impact.
        After(fallSeconds, () =>
        {
            SoundManager.Instance.PlaySound("HitIn02.mp3");
            Add(new RectNode { Components = [new Particles(ParticleEffects.Puff)] });
            new Sequence().Append(this.ScaleTo(new Vector3(1.06f, 0.9f, 1), 0.07f)).Append(this.ScaleTo(1, 0.2f, Ease.OutBack));
        });
    }
}

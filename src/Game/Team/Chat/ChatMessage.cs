/*
 * Turns each message of the team's talk into a row of one of seven kinds. KindOf sorts a message
 * into a number, Make builds a row for that number, and HeightOf gives the row's height from the
 * message alone, before any row exists. InitMessage then hands the message to the row, whose
 * InitItem fills the parts that its constructor has laid out. Clicks go to TeamChat, which holds
 * what has been helped or claimed; afterwards the row runs InitItem again to show the new state.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// A row of the team's talk. Rows are used again for other messages of their kind, so each shows everything anew in
/// <see cref="InitItem"/>.
/// </summary>
abstract class ChatMessage : RectNode
{
    /// <summary>
    /// The width kept free beside a bubble for the face. The face is 112 wide with its middle 64
    /// from the edge, so it ends at 64 + 56 = 120 and leaves a gap of 12.
    /// </summary>
    protected const float FaceRoom = 132;

    /// <summary>
    /// Own and others' rows are separate kinds because a row's side and layout are fixed in its
    /// constructor, so one can't be used again for the other.
    /// </summary>
    enum Kind { Others, Own, Help, OwnHelp, Tips, Gift, News }

    /// <summary>
    /// Null until the first InitMessage. What can run earlier, such as a countdown or a timer, has
    /// to check for that.
    /// </summary>
    protected MessageInfo Info { get; private set; } = null!;

    /// <summary>
    /// The message type decides first, and the text type only for TEXT. A text that is neither
    /// plain nor VaultHeist counts as a gift, and any message type not named here becomes a notice,
    /// so a new type lands there until it gets its own case.
    /// </summary>
    public static int KindOf(MessageInfo info) => (int)(info.Message.msgType switch
    {
        MessageType.SUPPORT_REQUEST => info.IsSelf ? Kind.OwnHelp : Kind.Help,
        MessageType.TEXT => info.Text switch { MessageInfo.TextType.TEXT => info.IsSelf ? Kind.Own : Kind.Others, MessageInfo.TextType.VaultHeist => Kind.News, _ => Kind.Gift },
        _ => Kind.Tips,
    });

    public static ChatMessage Make(int kind) => (Kind)kind switch
    {
        Kind.Others => new ChatMessageText(isOwn: false),
        Kind.Own => new ChatMessageText(isOwn: true),
        Kind.Help => new ChatMessageHelp(isOwn: false),
        Kind.OwnHelp => new ChatMessageHelp(isOwn: true),
        Kind.Gift => new GiftOfferMessageText(),
        Kind.News => new VaultHeistMessageText(),
        _ => new ChatMessageTips(),
    };

    /// <summary>
    /// Has to name the same kinds as Make, or a row gets the height of another. Only written texts
    /// vary in height; the other kinds are laid out for a constant.
    /// </summary>
    public static float HeightOf(MessageInfo info) => (Kind)KindOf(info) switch
    {
        Kind.Others or Kind.Own => ChatMessageText.HeightOf(info),
        Kind.Help or Kind.OwnHelp => ChatMessageHelp.High,
        Kind.Gift => GiftOfferMessageText.High,
        Kind.News => VaultHeistMessageText.High,
        _ => ChatMessageTips.High,
    };

    public void InitMessage(MessageInfo message)
    {
        // Comes before InitItem, which reads the message from here.
        Info = message;
        InitItem();
    }

    protected abstract void InitItem();

    /// <summary>The player's own name and look are always the present ones.</summary>
    protected void ShowSender(FrameCom? face, NameCom name)
    {
        // Own messages take look and name from the player's present data, so they follow a change;
        // those of others show what the message carries. A row without a face passes null.
        var look = Info.IsSelf ? PlayerLook.Own : Info.Look;
        face?.Show(look);
        name.Show(Info.IsSelf ? UserModel.Instance.username : Info.UserName, look.Front);
    }

    /// <summary>What is younger than an hour is new.</summary>
    protected void ShowAge(Label age) => age.Text = GameTime.Seconds - Info.Time is >= 3600 and var old ? Utility.TimeTeamDayHourStr(old) : "";

    protected static Label Age() => new("", Lettering.Reading with { Size = 30, Fill = 0x7381B5 }) { Align = TextAlign.Right, Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Size = new(260, 44), Offset = new(-34, -42), Wrap = false };
}

/// <summary>What somebody has written.</summary>
sealed class ChatMessageText : ChatMessage
{
    /// <summary>
    /// The text begins 78 below the bubble's upper edge, under name and age, and 36 stay free
    /// beneath it. A text 100 high thus makes a row of 78 + 100 + 36 = 214.
    /// </summary>
    const float Lines = 78, Foot = 36, TextWidth = 770;

    static readonly TextStyle letters = Lettering.Reading with { Size = 40 };

    readonly FrameCom face;
    readonly Image bubble;
    readonly NameCom name;
    readonly Label infos, age;

    public ChatMessageText(bool isOwn)
    {
        Children =
        [
            face = new FrameCom { Anchor = isOwn ? Anchor.TopRight : Anchor.TopLeft, Size = new(112), Offset = new(isOwn ? -64 : 64, -62) },
            bubble = new Image(isOwn ? Skins.OwnRow : Skins.Row)
            {
                Inset = isOwn ? new(60, 0, FaceRoom, 0) : new(FaceRoom, 0, 60, 0),
                Children =
                [
                    name = new NameCom { LetterSize = 38, Align = TextAlign.Start, Anchor = Anchor.TopStretch, Size = new(-320, 52), Offset = new(-126, -42) },
                    age = Age(),
                    infos = new Label("", letters) { Plain = true, Align = TextAlign.Start, Place = TextPlace.Top, Anchor = Anchor.TopLeft, Pivot = new(0, 1), Size = new(TextWidth, 0), Offset = new(34, -Lines) },
                ],
            },
        ];
    }

    /// <summary>Measured once.</summary>
    public static new float HeightOf(MessageInfo info)
    {
        // A height of 0 means not yet measured. Letters, width, alignment and Plain must be the
        // same as those of the label that shows the text, or long messages are cut off or leave a
        // gap.
        if (info.TextHeight == 0) info.TextHeight = new TextLayout(info.Content, letters, new() { Width = TextWidth, Align = TextAlign.Start, Plain = true, Language = Host.Current.Language }).Size.Y;
        return Lines + info.TextHeight + Foot;
    }

    protected override void InitItem()
    {
        ShowSender(face, name);
        ShowAge(age);
        infos.Text = Info.Content;
        // Paler as long as the message isn't known to be sent. Full strength is set too, because
        // the row may have shown an unsent message before.
        bubble.Alpha = Info.Message.msgState == MessageState.SEND_SUCCESS ? 1 : 0.6f;
    }
}

/// <summary>Somebody asks for lives. Who gives one gets coins.</summary>
sealed class ChatMessageHelp : ChatMessage
{
    public const float High = 190;

    readonly FrameCom face;
    readonly NameCom name;
    readonly ProgressBar progress;
    readonly Image coin, outhelp;
    readonly ButtonAnimation helpBtn;

    /// <summary>
    /// Without the button, an own row gives name and bar 240 more width. Their offsets move by half
    /// of that, 120, which keeps the left edges in place: for the name, 240 / 2 + 60 and 480 / 2 -
    /// 60 are both 180.
    /// </summary>
    public ChatMessageHelp(bool isOwn)
    {
        Children =
        [
            new Image(isOwn ? Skins.OwnRow : Skins.Card) { Anchor = Anchor.Fill },
            face = new FrameCom { Anchor = Anchor.Left, Size = new(124), Offset = new(88, 4) },
            name = new NameCom { LetterSize = 42, Align = TextAlign.Start, Anchor = Anchor.TopStretch, Size = new(isOwn ? -240 : -480, 60), Offset = new(isOwn ? 60 : -60, -52) },
            progress = new ProgressBar { Anchor = Anchor.BottomStretch, Size = new(isOwn ? -290 : -530, 56), Offset = new(isOwn ? 85 : -35, 60) },
            new Image { Sprite = Things.Portrait("heart"), Anchor = Anchor.BottomLeft, Size = new(96), Offset = new(220, 66) },
            outhelp = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(110), Offset = new(-150, 4), Active = false },
            helpBtn = new ButtonAnimation(Skins.GreenButton, OnClickHelp)
            {
                Anchor = Anchor.Right, Size = new(250, 156), Offset = new(-150, 4), Active = !isOwn,
                Children =
                [
                    new TextI18N("ID30212", Lettering.OnGreen with { Size = 46 }) { Inset = new(24, 6, 24, 78), Wrap = false },
                    new Stack { Anchor = Anchor.Bottom, Offset = new(0, 50), Gap = 4, Children = [coin = new Image { Sprite = Things.Portrait("coin"), Size = new(58) }, new Label("+5", Lettering.OnGreen with { Size = 40 })] },
                ],
            },
        ];
    }

    protected override void InitItem()
    {
        ShowSender(face, name);
        // KindOf makes this row only for support requests, and these must carry Help; without it
        // this line throws.
        progress.Show(Info.Help!.Received, Info.Help.Target);
        // The coin may have been handed to LoadReward for an earlier message, so it is made
        // visible again.
        coin.Alpha = 1;
        // An own row keeps the constructor's state, with neither button nor tick, since nobody
        // helps themselves.
        if (Info.IsSelf) return;
        bool isHelped = TeamChat.Instance.IsHelped(Info.Id);
        (helpBtn.Active, outhelp.Active) = (!isHelped, isHelped);
    }

    void OnClickHelp()
    {
        // The answer comes through the callback: null means that no coins were given and shows a
        // tip, otherwise the reward starts from this row's coin.
        TeamChat.Instance.ResponseHelper(Info, coins =>
        {
            if (coins is null) UITipView.OnShow(I18N.GetText("ID718"));
            else UtilsTools.Instance.LoadReward(coins, coin);
        });
        // Asks IsHelped again, so the tick replaces the button as soon as TeamChat counts the
        // request as helped.
        InitItem();
    }
}

/// <summary>Who has come and who has gone.</summary>
sealed class ChatMessageTips : ChatMessage
{
    public const float High = 64;

    readonly Label text;

    /// <summary>
    /// The row's height leaves room for one line, so a long name makes the letters shrink from 36
    /// down to 26 instead of wrapping.
    /// </summary>
    public ChatMessageTips() => Children = [text = new Label("", Lettering.OnScene with { Size = 36 }) { Plain = true, Inset = new(40, 0, 40, 0), Wrap = false, SmallestSize = 26 }];

    /// <summary>
    /// Every message that KindOf doesn't place elsewhere ends here and needs a NoticeId, whose text
    /// takes the user's name.
    /// </summary>
    protected override void InitItem() => text.Text = I18N.Format(Info.NoticeId!, Info.UserName);
}

/// <summary>Somebody's good luck brings something to everybody else: coins, or lives without end for a while.</summary>
sealed class GiftOfferMessageText : ChatMessage
{
    public const float High = 236;

    readonly NameCom name;
    readonly TextI18N des;
    readonly UIAwardLay reward;
    readonly TextButton claimBtn;
    readonly Image claimgray;
    readonly Countdown time;

    public GiftOfferMessageText()
    {
        Children =
        [
            new ButtonAnimation(Skins.BlueCard, OnClickBtn) { Anchor = Anchor.Fill },
            reward = new UIAwardLay { Anchor = Anchor.Left, Offset = new(110, 6) },
            name = new NameCom { LetterSize = 42, Align = TextAlign.Start, Anchor = Anchor.TopStretch, Size = new(-540, 60), Offset = new(-54, -50) },
            des = new TextI18N("ID33306", Lettering.Reading with { Size = 36 }) { Align = TextAlign.Start, Place = TextPlace.Top, Anchor = Anchor.TopStretch, Size = new(-540, 126), Offset = new(-54, -148) },
            claimBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID195", OnClaimBtn) { Anchor = Anchor.Right, Size = new(270, 120), Offset = new(-162, 22) },
            claimgray = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(110), Offset = new(-162, 4) },
            time = new Countdown(() => Info?.SecondsLeft ?? 0, Lettering.Reading with { Size = 34 }) { Anchor = Anchor.BottomRight, Size = new(270, 44), Offset = new(-162, 46) },
        ];
        // Its day may end before the player's eyes.
        this.EachSecond(() =>
        {
            // The button still shows what the last InitItem found, so an active button on a
            // message no longer pending means that the state has changed since. InitItem then
            // hides the button, which keeps this from running again each second.
            if (claimBtn.Active && Info is { IsPending: false }) InitItem();
        });
    }

    protected override void InitItem()
    {
        ShowSender(null, name);
        des.SetKeyId(Info.Text == MessageInfo.TextType.Pass ? "ID33306" : "ID33307");
        reward.Init(TeamChat.GiftOf(Info));
        // Claiming hands this icon to LoadReward, so a row used again has to show it in full.
        reward.Icon.Alpha = 1;
        (claimBtn.Active, claimgray.Active) = (Info.IsPending, !Info.IsPending);
        // Gifts from a pass show no time left, even while they can be claimed.
        time.Active = Info.IsPending && Info.Text != MessageInfo.TextType.Pass;
        // Makes room for the countdown. In a row 236 high, the button's lower edge is at 118 + 22
        // - 60 = 80 and the countdown reaches up to 46 + 22 = 68; at 4 the button would end at 62
        // and cover part of it. Without a countdown, 4 puts it level with the tick.
        claimBtn.Offset = claimBtn.Offset with { Y = time.Active ? 22 : 4 };
    }

    /// <summary>Who has got something from another's golden pass may want one too.</summary>
    void OnClickBtn()
    {
        // The whole card is a button, but it reacts only for a pass gift that is no longer
        // pending, and only while the premium pass is on offer.
        if (Info is { Text: MessageInfo.TextType.Pass, IsPending: false } && PassModel.Instance.IsPremiumOffered) UIGatePassActive.OnShow();
    }

    void OnClaimBtn()
    {
        // Null means that nothing was won, and then no reward is shown. InitItem runs in both
        // cases, so the button gives way to the tick once the gift isn't pending.
        if (TeamChat.Instance.Claim(Info) is { } won) UtilsTools.Instance.LoadReward(won, reward.Icon);
        InitItem();
    }
}

/// <summary>Somebody has done something for the team.</summary>
sealed class VaultHeistMessageText : ChatMessage
{
    public const float High = 170;

    readonly FrameCom face;
    readonly NameCom name;

    public VaultHeistMessageText() => Children =
    [
        new Image(Skins.BlueCard) { Anchor = Anchor.Fill },
        face = new FrameCom { Anchor = Anchor.Left, Size = new(116), Offset = new(88, 4) },
        name = new NameCom { LetterSize = 42, Align = TextAlign.Start, Anchor = Anchor.TopStretch, Size = new(-360, 60), Offset = new(0, -48) },
        new TextI18N("ID33308", Lettering.Reading with { Size = 36 }) { Align = TextAlign.Start, Anchor = Anchor.TopStretch, Size = new(-360, 80), Offset = new(0, -112) },
        new Image { Sprite = Things.Portrait("key"), Anchor = Anchor.Right, Size = new(120), Offset = new(-90, 4) },
    ];

    /// <summary>
    /// Only the sender differs between these messages; text and key are set once in the
    /// constructor.
    /// </summary>
    protected override void InitItem() => ShowSender(face, name);
}

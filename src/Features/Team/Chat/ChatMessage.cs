using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// A row of the team chat. Rows are reused for other messages of the same kind, so <see cref="InitItem"/> has to set everything.
/// </summary>
abstract class ChatMessage : RectNode
{
    protected const float FaceWidth = 132;

    /// <summary>The colour behind the rows, for outlines of text that has no bubble.</summary>
    protected static readonly Colour BackgroundColour = 0x1F6A48;

    /// <summary>
    /// The kinds of rows: texts from teammates and from the player, requests for lives from both, notices about the team, gifts that
    /// teammates have bought, and other news about teammates.
    /// </summary>
    enum Kind { Text, OwnText, Help, OwnHelp, Notice, Gift, News }

    protected MessageInfo Info { get; private set; } = null!;

    /// <summary>Returns the kind of row for a message, as a number for <see cref="ListView{T}.KindOf"/>.</summary>
    public static int KindOf(MessageInfo info) => (int)(info.Message.msgType switch
    {
        MessageType.SUPPORT_REQUEST => info.IsSelf ? Kind.OwnHelp : Kind.Help,
        MessageType.TEXT => info.Subject switch
        {
            MessageInfo.TextType.TEXT => info.IsSelf ? Kind.OwnText : Kind.Text,
            MessageInfo.TextType.VaultHeist => Kind.News,
            _ => Kind.Gift,
        },
        _ => Kind.Notice,
    });

    public static ChatMessage Create(int kind) => (Kind)kind switch
    {
        Kind.Text => new ChatMessageText(isOwn: false),
        Kind.OwnText => new ChatMessageText(isOwn: true),
        Kind.Help => new ChatMessageHelp(isOwn: false),
        Kind.OwnHelp => new ChatMessageHelp(isOwn: true),
        Kind.Gift => new GiftOfferMessageText(),
        Kind.News => new VaultHeistMessageText(),
        _ => new ChatMessageTips(),
    };

    public static float HeightOf(MessageInfo info) => (Kind)KindOf(info) switch
    {
        Kind.Text or Kind.OwnText => ChatMessageText.HeightOf(info),
        Kind.Help or Kind.OwnHelp => ChatMessageHelp.HeightOf(info),
        Kind.Gift or Kind.News => ChatNews.RowHeight,
        _ => ChatMessageTips.RowHeight,
    };

    public void InitMessage(MessageInfo message)
    {
        Info = message;
        InitItem();
    }

    /// <summary>Shows <see cref="Info"/>.</summary>
    protected abstract void InitItem();

    /// <summary>Shows who sent the message. The player's own messages always have the current name and look.</summary>
    protected void ShowSender(PlayerPicture? face, NameLabel name)
    {
        var look = Info.IsSelf ? PlayerLook.Own : Info.Look;
        face?.Show(look);
        name.Show(Info.IsSelf ? UserModel.Instance.Name : Info.UserName, look.NameStyle);
    }

    /// <summary>Shows how old the message is, or nothing within the first hour.</summary>
    protected void ShowAge(Label age)
    {
        const int hour = 3600;
        long seconds = GameTime.Seconds - Info.SentTime;
        age.Text = seconds < hour ? "" : Utility.TimeTeamDayHourStr(seconds);
    }

    /// <summary>Creates the sender's picture at the left edge.</summary>
    protected static PlayerPicture CreateFace() => new() { Anchor = Anchor.TopLeft, Size = new(116), Offset = new(58, -60) };
}

/// <summary>A text message. The bubble is as wide as the text.</summary>
sealed class ChatMessageText : ChatMessage
{
    const float HeaderHeight = 68, TopMargin = 28, BottomMargin = 32, MinTextWidth = 60, MaxTextWidth = 700, SideMargin = 36, AgeWidth = 240;

    static readonly TextStyle textStyle = TextStyles.OnPanel with { Size = 42 };

    readonly Image bubble;

    /// <summary>The sender's picture and name; null in the player's own messages.</summary>
    readonly PlayerPicture? face;
    readonly NameLabel? name;

    /// <summary>The message's text, and how old it is.</summary>
    readonly Label text, age;

    public ChatMessageText(bool isOwn)
    {
        Children =
        [
            bubble = new Image(isOwn ? Skins.GoldRow : Skins.Row)
            {
                Anchor = isOwn ? Anchor.TopRight : Anchor.TopLeft, Pivot = new(isOwn ? 1 : 0, 1), Offset = new(isOwn ? 0 : FaceWidth, 0),
                Children =
                [
                    text = new Label("", textStyle)
                    {
                        IsPlainText = true, Align = TextAlign.Start, VerticalAlign = VerticalAlign.Top,
                        Anchor = Anchor.TopLeft, Pivot = new(0, 1), Size = new(MaxTextWidth, 0), Offset = new(SideMargin, isOwn ? -TopMargin : -HeaderHeight),
                    },
                ],
            },
        ];
        if (isOwn)
        {
            // Own messages leave room beside the bubble, so their age is there.
            bubble.Add(age = new Label("", TextStyles.Outlined(BackgroundColour) with { Size = 30 })
            {
                Align = TextAlign.Right, Anchor = Anchor.Left, Pivot = new(1, 0.5f), Size = new(AgeWidth, 44), Offset = new(-16, 0), Wrap = false,
            });
            return;
        }
        face = Add(CreateFace());
        bubble.Add(name = new NameLabel
        {
            LetterSize = 34, Align = TextAlign.Left, Anchor = Anchor.TopStretch, Size = new(-2 * SideMargin, 46), Offset = new(0, -40),
        });
        bubble.Add(age = new Label("", TextStyles.OnPanel with { Size = 28, Fill = 0x7381B5 })
        {
            Align = TextAlign.Right, Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Size = new(AgeWidth, 44), Offset = new(-SideMargin, -40), Wrap = false,
        });
    }

    /// <summary>Returns the height of the row. The text is measured only once.</summary>
    public static new float HeightOf(MessageInfo info)
    {
        if (info.TextSize.Y == 0) info.TextSize = Measure(info.Content, textStyle).Size;
        return info.TextSize.Y + BottomMargin + (info.IsSelf ? TopMargin : HeaderHeight);
    }

    static TextLayout Measure(string text, TextStyle style) =>
        new(text, style, new() { Width = MaxTextWidth, Align = TextAlign.Start, IsPlainText = true, Language = Host.Current.Language });

    protected override void InitItem()
    {
        if (name is not null) ShowSender(face, name);
        ShowAge(age);
        text.Text = Info.Content;
        float height = HeightOf(Info);
        float contentWidth = MathF.Max(Info.TextSize.X, MinTextWidth);
        if (name is not null)
        {
            float headerWidth = Measure(name.Text, name.Style).Size.X;
            if (age.Text != "") headerWidth += AgeWidth + 10;
            // The line with the name and the age also has to fit into the bubble.
            contentWidth = MathF.Min(MathF.Max(contentWidth, headerWidth), MaxTextWidth);
        }
        bubble.Size = new(contentWidth + 2 * SideMargin, height);
        // The message is pale until it has been sent.
        bubble.Alpha = Info.Message.msgState == MessageState.SEND_SUCCESS ? 1 : 0.6f;
    }
}

/// <summary>A request for lives. Giving one earns coins.</summary>
sealed class ChatMessageHelp : ChatMessage
{
    const float RowHeight = 168, OwnRowHeight = 112;

    const string Help = "ID30212";

    readonly ProgressBar progress;

    // Null in the player's own request, which has neither a name nor a button
    readonly PlayerPicture? face;
    readonly NameLabel? name;
    readonly Image? coin, helpedTick;
    readonly GameButton? helpButton;

    public ChatMessageHelp(bool isOwn)
    {
        progress = new ProgressBar
        {
            Anchor = Anchor.BottomStretch, Size = new(isOwn ? -150 : -430, 54), Offset = new(isOwn ? 40 : -110, isOwn ? 58 : 50),
        };
        var heart = new Image
        {
            Sprite = Things.SpriteOf("heart"), Anchor = Anchor.BottomLeft,
            Size = new(isOwn ? 98 : 88), Offset = new(isOwn ? 78 : 70, isOwn ? 62 : 53),
        };
        if (isOwn)
        {
            Children =
            [
                new Image(Skins.GoldRow) { Anchor = Anchor.Right, Pivot = new(1, 0.5f), Size = new(620, OwnRowHeight), Children = [progress, heart] },
            ];
            return;
        }
        Children =
        [
            face = CreateFace(),
            new Image(Skins.Row)
            {
                Inset = new(FaceWidth, 0, 0, 0),
                Children =
                [
                    name = new NameLabel { LetterSize = 38, Align = TextAlign.Left, Anchor = Anchor.TopStretch, Size = new(-360, 50), Offset = new(-144, -42) },
                    progress, heart,
                    helpedTick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(104), Offset = new(-136, 4), Active = false },
                    helpButton = new GameButton(Skins.GreenButton, OnHelpTapped)
                    {
                        Anchor = Anchor.Right, Size = new(232, 136), Offset = new(-134, 3),
                        Children =
                        [
                            new TextI18N(Help, TextStyles.OnGreen with { Size = 44 }) { Inset = new(20, 6, 20, 66), Wrap = false },
                            new Stack
                            {
                                Anchor = Anchor.Bottom, Offset = new(0, 44), Gap = 4,
                                Children =
                                [
                                    coin = new Image { Sprite = Things.SpriteOf("coin"), Size = new(54) },
                                    new Label($"+{TeamChat.CoinsForHelp}", TextStyles.OnGreen with { Size = 38 }),
                                ],
                            },
                        ],
                    },
                ],
            },
        ];
    }

    public static new float HeightOf(MessageInfo info) => info.IsSelf ? OwnRowHeight : RowHeight;

    protected override void InitItem()
    {
        progress.Show(Info.Help!.Received, Info.Help.Target);
        if (name is null) return;
        ShowSender(face, name);
        // Rows are reused, and coins disappear when they fly off.
        coin!.Alpha = 1;
        bool isHelped = TeamChat.Instance.IsHelped(Info.Id);
        helpButton!.Active = !isHelped;
        helpedTick!.Active = isHelped;
    }

    void OnHelpTapped()
    {
        TeamChat.Instance.GiveLife(Info, coins =>
        {
            if (coins is null) UIToast.OnShow(I18N.GetText(TextId.NoConnection));
            else RewardAnimator.Instance.FlyFromPicture(coins, coin!);
        });
        // Replaces the button with a tick at once, without waiting for the service.
        InitItem();
    }
}

/// <summary>A notice about the team, for example that a player has joined it.</summary>
sealed class ChatMessageTips : ChatMessage
{
    public const float RowHeight = 52;

    readonly Label text;

    public ChatMessageTips() => Children =
    [
        text = new Label("", TextStyles.Outlined(BackgroundColour) with { Size = 34 })
        {
            IsPlainText = true, Inset = new(40, 0, 40, 0), Wrap = false, SmallestSize = 28,
        },
    ];

    protected override void InitItem() => text.Text = I18N.Format(Info.NoticeId!, Info.UserName);
}

/// <summary>News about a teammate: a text with a picture at its end.</summary>
abstract class ChatNews : ChatMessage
{
    public const float RowHeight = 136;

    readonly PlayerPicture face;
    readonly NameLabel name;

    protected ChatNews() => Children =
    [
        face = CreateFace(),
        new GameButton(Skins.Row, OnTapped)
        {
            Inset = new(FaceWidth, 0, 0, 0),
            Children =
            [
                name = new NameLabel { LetterSize = 34, Align = TextAlign.Left, Anchor = Anchor.TopStretch, Size = new(-220, 46), Offset = new(-74, -40) },
                Text = new TextI18N("", TextStyles.OnPanel with { Size = 34 })
                {
                    Align = TextAlign.Left, VerticalAlign = VerticalAlign.Top, Inset = new(36, 62, 160, 12), SmallestSize = 28,
                },
                Picture = new Image { Anchor = Anchor.Right, Size = new(104), Offset = new(-88, 4), KeepsAspectRatio = true },
            ],
        },
    ];

    protected TextI18N Text { get; }

    protected Image Picture { get; }

    protected virtual void OnTapped() { }

    protected override void InitItem() => ShowSender(face, name);
}

/// <summary>
/// News that a teammate's purchase has brought a gift to everybody. Gifts that the player can still claim are above the chat instead.
/// </summary>
sealed class GiftOfferMessageText : ChatNews
{
    const string SharesCoins = "ID33306", SharesLives = "ID33307";

    readonly Image tick;

    /// <summary>Whether the gift comes from a golden pass. Otherwise it comes from a team pack.</summary>
    bool IsFromPass => Info.Subject == MessageInfo.TextType.Pass;

    public GiftOfferMessageText() =>
        Picture.Add(tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.BottomRight, Size = new(62), Offset = new(-8, 16) });

    protected override void InitItem()
    {
        base.InitItem();
        Text.SetText(IsFromPass ? SharesCoins : SharesLives);
        AssetLoader.Instance.LoadRewardIcon(Picture, TeamChat.GiftOf(Info).ItemId);
        tick.Active = TeamChat.Instance.IsGiftClaimed(Info);
    }

    /// <summary>Offers the golden pass to players who tap a gift that came from a teammate's golden pass.</summary>
    protected override void OnTapped()
    {
        if (IsFromPass && Participants.Find<IGoldenPass>() is { IsOffered: true } pass) pass.OpenOffer();
    }
}

/// <summary>News that a teammate has finished all of the day's tasks in a team event.</summary>
sealed class VaultHeistMessageText : ChatNews
{
    const string FinishedAllTasks = "ID33308";

    public VaultHeistMessageText()
    {
        Text.SetText(FinishedAllTasks);
        Picture.Sprite = Things.SpriteOf("key");
    }
}

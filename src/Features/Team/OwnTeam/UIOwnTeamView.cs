namespace Tumbletray.Game;

/// <summary>The main page of the player's own team: the chat, gifts to claim, and lives to ask for and to give.</summary>
sealed class UILaborGetLive : RectNode // alias UIOwnTeamView
{
    const int MaxTextLength = 100;

    /// <summary>The number of seconds between two updates of the team's place in the world.</summary>
    const int RankInterval = 300;

    /// <summary>How many seconds the connection can be lost before the page says so.</summary>
    const int DisconnectionHintDelay = 2;

    /// <summary>The height of the camp at the top and of the input line at the bottom. Gifts and the chat are in between.</summary>
    const float CampHeight = 640, InputHeight = 150;

    /// <summary>The width of the buttons beside the input line.</summary>
    const float ButtonWidth = 146;

    /// <summary>
    /// A teammate's new message only scrolls the chat if the end is closer than this. Otherwise the player is reading older messages.
    /// </summary>
    const float AutoScrollDistance = 300;

    const string SayHelloToYourTeam = "ID33303", Reconnecting = "ID33309", SaySomething = "ID30280";

    readonly RectNode header;
    readonly CampScenery camp;
    readonly TeamHeader nameBoard;
    readonly ListView<ChatMessage> chat;
    readonly Spinner spinner;
    readonly WoodenSign emptyChatSign;
    readonly Image disconnectedHint;
    readonly TextInput messageInputField;

    /// <summary>Asks for lives. Until the player may do so again, <see cref="waitButton"/> is in its place.</summary>
    readonly GameButton askButton;
    readonly GameButton waitButton;
    readonly TopBar topBar;
    readonly UITeamDailyReward dailyReward;

    /// <summary>The buttons of the events that the team plays together.</summary>
    readonly (HallButtonInfo Description, EventButton Button)[] eventButtons;
    List<MessageInfo> messages = [];
    Tween topBarFade, headerFade;
    int secondsShown, secondsDisconnected;
    float lastChatHeight;
    bool isOpen;

    static TeamChat Chat => TeamChat.Instance;

    public UILaborGetLive(CampScenery camp)
    {
        this.camp = camp;
        Inset = HallTeam.Margins with { Top = 0 };
        Children =
        [
            // A tap on the banner opens the team's details, too.
            new Button { Anchor = Anchor.Top, Size = new(290, 360), Offset = new(368, -300), Tapped = UITeamDetailsView.OnShow },
            header = new RectNode { Anchor = Anchor.Top, MirrorsForRtl = false, Children = [nameBoard = new TeamHeader(UITeamDetailsView.OnShow)] },
            chat = new ListView<ChatMessage>(ChatMessage.Create, (row, i) => row.InitMessage(messages[i]))
            {
                HeightOf = i => ChatMessage.HeightOf(messages[i]), KindOf = i => ChatMessage.KindOf(messages[i]), Gap = 24, Margin = 24,
            },
            dailyReward = new UITeamDailyReward
            {
                Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, UITeamDailyReward.PanelHeight), Offset = new(0, -CampHeight), Active = false,
            },
            emptyChatSign = new WoodenSign(new(760, 180), SayHelloToYourTeam) { Offset = new(0, -300), Active = false },
            spinner = new Spinner { Offset = new(0, -300) },
            disconnectedHint = new Image(Skins.Pill)
            {
                Anchor = Anchor.Bottom, Size = new(700, 76), Offset = new(0, InputHeight + 50), Active = false,
                Children = [new TextI18N(Reconnecting, TextStyles.OnBlue with { Size = 38 }) { Inset = new(30, 0, 30, 6), Wrap = false }],
            },
            askButton = new GameButton(Skins.GreenButton, AskForLives)
            {
                Anchor = Anchor.BottomLeft, Size = new(ButtonWidth, 130), Offset = new(ButtonWidth / 2, 65),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("heart"), Size = new(94), Offset = new(-6, 10) },
                    new Label("+", TextStyles.OnGreen with { Size = 72 }) { Offset = new(38, -16) },
                ],
            },
            // Shows when the player may ask again, and opens the lives that have arrived.
            waitButton = new GameButton(Skins.GreyButton, UITeamLivesView.OnShow)
            {
                Anchor = Anchor.BottomLeft, Size = new(ButtonWidth, 130), Offset = new(ButtonWidth / 2, 65),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("heart"), Size = new(80), Offset = new(0, 24) },
                    new Countdown(static () => TeamModel.Instance.HelpCdTime - GameTime.Seconds, TextStyles.OnGrey with { Size = 34 })
                    {
                        Format = Utility.TimeTopBarPowerStr, Anchor = Anchor.Bottom, Size = new(ButtonWidth - 12, 44), Offset = new(0, 40),
                    },
                    new RedDot(RedDotType.LiveBank) { Anchor = Anchor.TopRight, Offset = new(-14, -14), ShowsCount = true },
                ],
            },
            messageInputField = new TextInput(Skins.WhitePill, TextStyles.OnPanel with { Size = 42 })
            {
                Anchor = Anchor.BottomStretch, Size = new(-2 * ButtonWidth - 32, 120), Offset = new(0, 66),
                // One character too many is possible, so that the player is told about the limit.
                MaxLength = MaxTextLength + 1, Accepts = WritingRules.IsAllowedInText,
            },
            new GameButton(Skins.BlueButton, () => SendText(messageInputField!.Text))
            {
                Anchor = Anchor.BottomRight, Size = new(ButtonWidth, 130), Offset = new(-ButtonWidth / 2, 65),
                Children = [new Image { Sprite = Things.SpriteOf("speech"), Size = new(92), Offset = new(0, 8) }],
            },
            topBar = new TopBar { Anchor = Anchor.Top, Offset = new(0, -90), LetsTouchesThrough = true, Active = false },
        ];
        // There is room for one button above the camp, and at present only one event has one.
        eventButtons =
        [
            .. Participants.Collect<ITeamEvent, HallButtonInfo>("team", ButtonsOf)
                .Select(static description => (description, new EventButton(description) { Offset = new(-442, -132), Active = false })),
        ];
        foreach (var (_, button) in eventButtons) header.Add(button);
        this.EachSecond(ShowEventButtons);
        dailyReward.Changed += () => ShowMessages();
        messageInputField.Submitted += SendText;
        messageInputField.CharacterRefused += static () => UIToast.OnShow(I18N.GetText(TeamForm.NoSlashes));
        this.KeepUpdated(() => messageInputField.Placeholder = I18N.GetText(SaySomething));
        this.KeepUpdated(ShowTeam, EventEnum.TeamProfileChange);
        this.EachSecond(() =>
        {
            ShowAskButton();
            // While the hall slides to another page, this one is still visible, but the chat is already closed on purpose.
            secondsDisconnected = Chat.IsConnected || !isOpen ? 0 : secondsDisconnected + 1;
            disconnectedHint.Active = Chat.IsLoaded && secondsDisconnected > DisconnectionHintDelay;
            secondsShown++;
            if (secondsShown % RankInterval == 0) LoadRank();
        });
        this.Listen(EventEnum.UpdateCoinNum, ShowTopBar);
        this.Listen(EventEnum.LivesChanged, ShowTopBar);
        WhileLive(() => Chat.Changed += ShowMessages, () => Chat.Changed -= ShowMessages);
        this.KeepUpdated(() => ShowMessages());

        static IEnumerable<HallButtonInfo> ButtonsOf(ITeamEvent feature)
        {
            // On this page, the button only shows the time left.
            if (feature.TeamButton is { } button) yield return button with { Progress = null };
        }
    }

    public void Open()
    {
        isOpen = true;
        secondsDisconnected = 0;
        HideTopBar();
        GuildClient.Instance.CheckMembership();
        GuildClient.Instance.RefreshMyGuild();
        // From the first visit on, this reports regularly how active the team is.
        GuildClient.Instance.UpdeGuideAtive();
        LoadRank();
        Chat.Open();
        ShowMessages();
        chat.ScrollTo(messages.Count - 1, alignment: 1);
    }

    public void Leave()
    {
        isOpen = false;
        Chat.Close();
    }

    /// <summary>Fetches the team's place in the world. Members of the best teams can claim a prize each day.</summary>
    void LoadRank() => TeamDailyReward.Instance.LoadRank(ShowRank);

    internal void ShowRank(int rankIndex)
    {
        dailyReward.Show(rankIndex);
        Arrange();
        // Once the player has seen the place, it needs no red dot.
        if (IsLive) TeamDailyReward.Instance.updateRed();
    }

    /// <summary>Leaves room above the chat for the gifts, if there are any.</summary>
    void Arrange()
    {
        chat.Inset = new(0, CampHeight + (dailyReward.Active ? UITeamDailyReward.PanelHeight : 0), 0, InputHeight);
        KeepScrollPosition();
    }

    /// <summary>Keeps the last messages in place when the height of the chat changes.</summary>
    void KeepScrollPosition()
    {
        float heightLoss = lastChatHeight - chat.Height;
        if (heightLoss == 0) return;
        lastChatHeight = chat.Height;
        chat.ScrollTo(chat.Scroll + new Vector2(0, heightLoss));
    }

    /// <summary>The height also changes with the shape of the window.</summary>
    protected override void OnLateUpdate() => KeepScrollPosition();

    void ShowTeam()
    {
        if (GuildClient.Instance.GetMyGuild() is not { } guild) return;
        var team = TeamData.Of(guild);
        camp.Show(team);
        nameBoard.Show(team);
    }

    void ShowEventButtons()
    {
        foreach (var (description, button) in eventButtons)
        {
            button.Active = description.IsShown();
            if (!button.Active) continue;
            button.Refresh();
            button.UpdateProgress();
        }
    }

    /// <param name="changed">The message that was added or has changed; null if any of them may have changed.</param>
    void ShowMessages(MessageInfo? changed = null)
    {
        int oldCount = messages.Count;
        bool wasAtEnd = chat.ScrollRange.Y - chat.Scroll.Y < AutoScrollDistance;
        var all = Chat.GetVisibleMessages();
        messages = all.FindAll(static info => !info.IsClaimable);
        dailyReward.Show(all.FindAll(static info => info.IsClaimable));
        bool isEmpty = messages.Count == 0;
        spinner.Active = isEmpty && !Chat.IsLoaded;
        emptyChatSign.Active = isEmpty && Chat.IsLoaded;
        if (Chat.IsConnected) disconnectedHint.Active = false;
        chat.Count = messages.Count;
        Arrange();

        bool followsNewMessage = wasAtEnd || changed?.IsSelf == true;
        if (oldCount == 0) chat.ScrollTo(messages.Count - 1, alignment: 1);
        else if (messages.Count > oldCount && followsNewMessage) chat.ScrollTo(messages.Count - 1, seconds: 0.2f, alignment: 1);
        ShowAskButton();
    }

    void ShowAskButton()
    {
        waitButton.Active = TeamModel.Instance.HelpCdTime > GameTime.Seconds;
        askButton.Active = !waitButton.Active;
        askButton.Interactable = !Chat.IsAsking;
    }

    /// <summary>Sends what the player has written, unless it is empty, too long or forbidden.</summary>
    void SendText(string text)
    {
        text = text.Trim();
        bool hasValidLength = text.Length is > 0 and <= MaxTextLength;
        if (hasValidLength && !Chat.IsConnected)
        {
            // Keep the text until it can be sent.
            UIToast.OnShow(I18N.GetText(TextId.NoConnection));
            return;
        }
        messageInputField.Text = "";
        const string writeSomethingFirst = "ID573";
        if (text == "") UIToast.OnShow(I18N.GetText(writeSomethingFirst));
        else if (text.Length > MaxTextLength) UIToast.OnShow(I18N.GetText(TeamChat.TextIsTooLong));
        else if (WritingRules.Instance.IsForbidden(text)) UIToast.OnShow(I18N.GetText(TextId.WordIsForbidden));
        else Chat.SendMessg(text);
    }

    void AskForLives()
    {
        if (UserService.Instance.HasRoomForLives) Chat.AskForLives();
        else
        {
            const string youHaveMoreLivesThan = "ID1002";
            UIToast.OnShow(I18N.Format(youHaveMoreLivesThan, UserService.MaxLivesWhenAsking));
        }
        ShowAskButton();
    }

    /// <summary>Shows the player's counters for a moment while rewards fly to them. They take the place of the team's board.</summary>
    void ShowTopBar()
    {
        // Of the rewards on this page, only coins and unlimited lives have a counter in the bar.
        long amount = RewardFlight.AmountInFlight(ItemType.Coin) + RewardFlight.AmountInFlight(ItemType.UnlimitedLives);
        if (amount == 0) return;
        topBarFade.Stop();
        headerFade.Stop();
        topBar.Active = true;
        topBar.Alpha = 1;
        header.Alpha = 0;
        topBarFade = topBar.FadeTo(0, 0.3f).Delay(1.6f).Then(HideTopBar);
    }

    void HideTopBar()
    {
        topBarFade.Stop();
        topBar.Active = false;
        headerFade = header.FadeTo(1, 0.2f);
    }
}

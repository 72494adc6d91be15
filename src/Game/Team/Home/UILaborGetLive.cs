/*
 * Fills the team's page from three sources: the guild for the head, the chat for the list of
 * messages, and the rank for the daily reward card. Open refreshes all three and Leave closes the
 * chat. In between, the chat's Changed event leads to Show, which takes the whole list anew, while
 * a tick each second swaps the two help buttons, watches the connection and now and then asks for
 * the rank again. While coins or power fly in, the counters cover the head.
 */
namespace Tumbletray.Game;

/// <summary>The team's own page: who it is, what it says, and lives to ask for and to give.</summary>
sealed class UILaborGetLive : RectNode
{
    /// <summary>
    /// LongestText counts after trimming; the field itself takes one character more, so a text of
    /// 101 can reach the notice in MethodSubmit. MostGifts is only a number in a message here.
    /// RankEvery counts ticks of a second, so 300 is five minutes.
    /// </summary>
    const int LongestText = 100, MostGifts = 10, RankEvery = 300;

    /// <summary>Shorter breaks of the line aren't worth a word.</summary>
    const int ShortBreak = 2;

    const float HeadHeight = 176, FootHeight = 262;

    /// <summary>Who reads further up than this isn't torn away by a new line.</summary>
    const float NearEnd = 300;

    readonly ButtonAnimation head;
    readonly TeamCom sign;
    readonly Label name, des, people;
    readonly ListView<ChatMessage> chat;
    readonly Spinner waiting;
    readonly CampNotice quiet;
    readonly Image lost;
    readonly TextInput messageInputField;
    readonly ButtonAnimation helpbtn;
    readonly ButtonAnimation grayhelpbtn;
    readonly TopBar topBar;
    readonly UITeamDailyReward dailyReward;
    /// <summary>
    /// The list's row callbacks read this field by index, so it has to be replaced before
    /// chat.Count is set.
    /// </summary>
    List<MessageInfo> messages = [];
    /// <summary>
    /// Kept so that a new flight can stop both the counters' fading and the head's return.
    /// </summary>
    Tween hiding, returning;
    /// <summary>
    /// Ticks since the page was built, and ticks in a row without a connection.
    /// </summary>
    int seconds, alone;

    static TeamChat Chat => TeamChat.Instance;

    public UILaborGetLive()
    {
        Inset = HallTeam.Room with { Top = 40 };
        var letters = Lettering.Reading with { Weight = TextWeight.Black };
        Children =
        [
            head = new ButtonAnimation(Skins.Row, UILaborTeam.OnShow) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, HeadHeight) },
            chat = new ListView<ChatMessage>(ChatMessage.Make, (row, i) => row.InitMessage(messages[i]))
            {
                Inset = new(0, HeadHeight + 12, 0, FootHeight), HeightOf = i => ChatMessage.HeightOf(messages[i]), KindOf = i => ChatMessage.KindOf(messages[i]), Gap = 16, Margin = 16,
            },
            dailyReward = new UITeamDailyReward { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, UITeamDailyReward.High), Offset = new(0, -HeadHeight - 12), Active = false },
            quiet = new CampNotice("campfire", "ID33303") { Active = false },
            waiting = new Spinner(),
            lost = new Image(Skins.Pill)
            {
                Anchor = Anchor.Bottom, Size = new(700, 76), Offset = new(0, FootHeight + 50), Active = false, Children = [new TextI18N("ID33309", Lettering.OnBlue with { Size = 38 }) { Inset = new(30, 0, 30, 6), Wrap = false }],
            },
            helpbtn = new ButtonAnimation(Skins.GreenButton, OnClickRequest)
            {
                Anchor = Anchor.BottomStretch, Size = new(0, 124), Offset = new(0, 196),
                Children = [Line("heart", new TextI18N("ID30279", Lettering.OnGreen with { Size = 56 }))],
            },
            // Until the player may ask again, it shows what has come.
            grayhelpbtn = new ButtonAnimation(Skins.GreyButton, UILiveView.OnShow)
            {
                Anchor = Anchor.BottomStretch, Size = new(0, 124), Offset = new(0, 196),
                Children = [Line("clock", new Countdown(static () => TeamModel.Instance.HelpCdTime - GameTime.Seconds, Lettering.OnGrey with { Size = 56 }) { Format = Utility.TimeStr }), new UIReadDot(RedDotType.LiveBank) { Anchor = Anchor.TopRight, Offset = new(-30, -24), IsCounting = true }],
            },
            messageInputField = new TextInput(Skins.Dot, Lettering.Reading with { Size = 42 }) { Anchor = Anchor.BottomStretch, Size = new(-164, 116), Offset = new(-82, 60), Limit = LongestText + 1, Accepts = TeamController.IsAllowed },
            new ButtonAnimation(Skins.BlueButton, () => MethodSubmit(messageInputField!.Text))
            {
                Anchor = Anchor.BottomRight, Size = new(148, 120), Offset = new(-74, 60), Children = [new Image { Sprite = Things.Portrait("speech"), Size = new(92), Offset = new(0, 8) }],
            },
            topBar = new TopBar { Anchor = Anchor.Top, Offset = new(0, -HeadHeight / 2), TouchThrough = true, Active = false },
        ];
        head.Children =
        [
            sign = new TeamCom { Anchor = Anchor.Left, Size = new(146), Offset = new(96, 3) },
            name = new Label("", letters with { Size = 52 }) { Plain = true, Align = TextAlign.Start, Inset = new(192, 18, 320, 86), Wrap = false, SmallestSize = 34 },
            des = new Label("", Lettering.Reading with { Size = 34 }) { Plain = true, Align = TextAlign.Start, Inset = new(192, 92, 320, 26), Wrap = false, Ellipsis = true },
            new Stack { Anchor = Anchor.Right, Offset = new(-190, 3), Gap = 8, Children = [new Image { Sprite = Things.Portrait("team"), Size = new(86) }, people = new Label("", letters with { Size = 44 })] },
            new Image { Sprite = Things.Portrait("play"), Anchor = Anchor.Right, Size = new(50), Offset = new(-44, 3), Tint = 0x7E9CF2 },
        ];
        messageInputField.Submitted += MethodSubmit;
        messageInputField.Refused += static () => UITipView.OnShow(I18N.GetText("ID33800"));
        this.Follow(() => messageInputField.Placeholder = I18N.GetText("ID30280"));
        this.Follow(ShowTeam, EventEnum.TeamProfileChange);
        this.EachSecond(() =>
        {
            ShowHelpCountDown();
            // One connected tick starts the count again. With ShortBreak at 2 the notice comes on
            // the third lonely tick, and only once the chat has loaded; until then the spinner
            // stands for the waiting.
            alone = Chat.IsConnected ? 0 : alone + 1;
            lost.Active = Chat.IsLoaded && alone > ShortBreak;
            if (++seconds % RankEvery == 0) LoadRank();
        });
        this.Listen(EventEnum.UpdateCoinNum, ShowTopBar);
        this.Listen(EventEnum.UpdatePowerNum, ShowTopBar);
        // The chat is reached through a static instance, so a handler left on it would keep a page
        // that is gone reachable and updating.
        WhileLive(() => Chat.Changed += Show, () => Chat.Changed -= Show);
        this.Follow(() => Show(null));

        static Stack Line(string thing, Label text) => new() { Offset = new(0, 8), Gap = 18, Children = [new Image { Sprite = Things.Portrait(thing), Size = new(96) }, text] };
    }

    public void Open()
    {
        // Ticks counted before this visit would otherwise bring the notice up at the next one.
        alone = 0;
        HideTopBar();
        QZGuildAgentMgr.Instance.CheckMembership();
        QZGuildAgentMgr.Instance.RefreshMyGuild();
        QZGuildAgentMgr.Instance.UpdeGuideAtive();
        LoadRank();
        Chat.Open();
        Show(null);
        // Show jumps to the end only if the list was empty, so a page opened again would otherwise
        // stay where it was last scrolled.
        chat.ScrollTo(messages.Count - 1, place: 1);
    }

    public void Leave() => Chat.Close();

    /// <summary>The best teams have something to claim each day.</summary>
    void LoadRank() => TeamDailyReward.Instance.LoadRank(ShowRank);

    internal void ShowRank(int rank)
    {
        // Ranks count from 0; -1, for no place, hides the card just as BestTeams and beyond do.
        dailyReward.Active = rank is >= 0 and < TeamDailyReward.BestTeams;
        if (dailyReward.Active) dailyReward.Show(rank);
        // The list begins at 176 + 12 = 188, or with the card at 188 + 318 + 4 = 510, just below
        // it.
        chat.Inset = new(0, HeadHeight + 12 + (dailyReward.Active ? UITeamDailyReward.High + 4 : 0), 0, FootHeight);
        if (IsLive) TeamDailyReward.Instance.updateRed();
    }

    void ShowTeam()
    {
        // Without a guild the head keeps what it showed last.
        if (QZGuildAgentMgr.Instance.GetMyGuild() is not { } guild) return;
        var team = TeamData.Of(guild);
        sign.Show(team.Logo, TeamLvModel.LevelOf(team));
        (name.Text, des.Text, people.Text) = (team.Name ?? "", team.Desc ?? "", team.Capacity > 0 ? $"{team.CurCount}/{team.Capacity}" : $"{team.CurCount}");
    }

    /// <param name="news">What was said or has changed; null when that may be everything.</param>
    void Show(MessageInfo? news)
    {
        // Both are taken before the new list goes in, since its rows change the range. With 250
        // left below the reader the list follows a new message; with 400 left it stays, unless the
        // message is the player's own.
        bool isFirst = messages.Count == 0, isAtEnd = chat.Range.Y - chat.Scroll.Y < NearEnd;
        int before = messages.Count;
        messages = Chat.GetMessageAllList();
        (waiting.Active, quiet.Active) = (!Chat.IsLoaded && messages.Count == 0, Chat.IsLoaded && messages.Count == 0);
        if (Chat.IsConnected) lost.Active = false;
        chat.Count = messages.Count;
        if (isFirst) chat.ScrollTo(messages.Count - 1, place: 1);
        else if (messages.Count > before && (isAtEnd || news?.IsSelf == true)) chat.ScrollTo(messages.Count - 1, 0.2f, place: 1);
        ShowHelpCountDown();
    }

    /// <summary>
    /// Exactly one of the two buttons is active. HelpCdTime is a moment, not a duration; once it is
    /// reached the green button returns, but it can't be pressed while a request is under way.
    /// </summary>
    void ShowHelpCountDown()
    {
        grayhelpbtn.Active = TeamModel.Instance.HelpCdTime > GameTime.Seconds;
        helpbtn.Active = !grayhelpbtn.Active;
        helpbtn.Interactable = !Chat.IsAsking;
    }

    void MethodSubmit(string text)
    {
        text = text.Trim();
        if (text != "" && text.Length <= LongestText && !Chat.IsConnected)
        {
            // What was written stays until it can be sent.
            UITipView.OnShow(I18N.GetText("ID718"));
            return;
        }
        // Reached with a connection, or offline with a text that couldn't be sent anyway. 101
        // characters offline are therefore cleared and refused as too long, while a forbidden word
        // is only looked for once connected.
        messageInputField.Text = "";
        if (text == "") UITipView.OnShow(I18N.GetText("ID573"));
        else if (text.Length > LongestText) UITipView.OnShow(I18N.GetText("ID645"));
        else if (TeamController.Instance.IsForbidenWord(text)) UITipView.OnShow(I18N.GetText("ID62"));
        else Chat.SendMessg(text);
    }

    void OnClickRequest()
    {
        if (UserService.Instance.IsHelp()) Chat.RequestHelper();
        else UITipView.OnShow(I18N.Format("ID1002", MostGifts));
        // Shows the request's effect on the buttons now, not at the next tick.
        ShowHelpCountDown();
    }

    /// <summary>Something flies into the counters: for a moment they are there in place of the team's head.</summary>
    void ShowTopBar()
    {
        // The counters' events also come without a flight, and then the head stays.
        if (RewardFlight.Of(RewardType.RewardType_Coin) + RewardFlight.Of(RewardType.RewardType_WxPower) == 0) return;
        // Left running, the old fade would end in HideTopBar in the midst of the new flight, and
        // the old return would bring the head up beneath the counters.
        hiding.Stop();
        returning.Stop();
        (topBar.Active, topBar.Alpha, head.Alpha) = (true, 1, 0);
        hiding = topBar.FadeTo(0, 0.3f).Delay(1.6f).Then(HideTopBar);
    }

    /// <summary>
    /// Ends every flight, and Open calls it too, so that a visit never begins with the head still
    /// transparent.
    /// </summary>
    void HideTopBar()
    {
        hiding.Stop();
        topBar.Active = false;
        returning = head.FadeTo(1, 0.2f);
    }
}

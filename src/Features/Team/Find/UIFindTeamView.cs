/*
 * Lets players look for a team or create one, on two tabs of the same page. Recommendations and
 * searches both pass through Fetch, which remembers the request, and SendRequest, which numbers
 * it; Show then displays the answer. After a failure, a check that runs every second sends the
 * remembered request again. Creation goes from TryCreateTeam, which checks the form, to
 * CreateTeam, which keeps a second request from starting before the first is answered.
 * LaborOpenItem draws one team of the list and opens its details when tapped.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>The page for players without a team, where they find one or create their own.</summary>
sealed class UILaborOpen : RectNode // alias UIFindTeamView
{
    /// <summary>The number of coins that a new team costs.</summary>
    const long Price = 100;

    /// <summary>The text ID of the message that a search has found no team.</summary>
    const string NoTeamFound = "ID33301";

    const string SearchText = "ID434", TeamIsReady = "ID1111";

    /// <summary>
    /// These are positions in the list of captions given to PanelTabs, so the order there and the
    /// numbers here must change together.
    /// </summary>
    const int SearchTab = 0, CreationTab = 1;

    /// <summary>The height of the camp above the list.</summary>
    public const float CampHeight = 620;

    /// <summary>
    /// Applies to the trimmed name: " ab " counts as two characters and is refused.
    /// </summary>
    const int MinNameLength = 3;

    /// <summary>The number of seconds before the list of teams is loaded again: normally, and if the service hasn't answered.</summary>
    const int ListMaxAge = 600, RetryInterval = 5;

    readonly PanelTabs tabs;
    readonly RectNode searchPage, creationPage;
    readonly TextInput input;
    readonly GameButton clearButton;
    readonly ListView<LaborOpenItem> rows;
    readonly Spinner spinner;
    readonly WoodenSign emptySign;
    /// <summary>
    /// The rows read this list by index, so it has to be replaced before rows.Count is set.
    /// </summary>
    IReadOnlyList<TeamData> teams = [];

    /// <summary>Sends the last request for teams again. Its argument receives them, or null if the service hasn't answered.</summary>
    Action<Action<List<GuildInfo>?>> fetchTeams = GuildClient.Instance.GetRecommondedGuilds;
    /// <summary>
    /// Each request, retries included, sets secondsSinceRequest back to 0. It measures both the
    /// wait before a retry and the age of the list.
    /// </summary>
    int requestNumber, secondsSinceRequest;
    /// <summary>
    /// isAnswered describes the result shown last, so it keeps its old value while a new request is
    /// running.
    /// </summary>
    bool isAnswered, isCreating;

    public UILaborOpen()
    {
        Inset = HallTeam.Margins with { Top = CampHeight };
        Children =
        [
            new RectNode("sign")
            {
                // The page starts CampHeight below the top because of its inset. The same offset
                // upwards cancels that and puts the sign at the upper edge of the camp.
                Anchor = Anchor.Top, Offset = new(0, CampHeight),
                Children = [WoodenSign.CreateRopes(distance: 190, height: 60), new WoodenSign(new(540, 140), TextId.Teams) { Offset = new(0, -92) }],
            },
            tabs = new PanelTabs([TextId.FindATeam, TextId.Create], _ => ShowChosenTab())
            {
                Anchor = Anchor.TopStretch, Size = new(-20, 116), Offset = new(0, -58),
            },
            searchPage = new RectNode("search")
            {
                Inset = new(0, 136, 0, 0),
                Children =
                [
                    input = new TextInput(Skins.WhitePill, TextStyles.OnPanel with { Size = 46 })
                    {
                        // The field ends 156 from the right edge (164 / 2 + 74). The search button
                        // reaches 136 inwards (70 + 132 / 2), which leaves a gap of 20.
                        Anchor = Anchor.TopStretch, Size = new(-164, 116), Offset = new(-74, -58),
                        MaxLength = 20, Accepts = static character => WritingRules.IsAllowedInName(character) || character == ' ',
                    },
                    new GameButton(Skins.BlueButton, Search)
                    {
                        Anchor = Anchor.TopRight, Size = new(132, 120), Offset = new(-70, -58),
                        Children = [new Image { Sprite = Things.SpriteOf("magnify"), Size = new(88), Offset = new(0, 8) }],
                    },
                    rows = new ListView<LaborOpenItem>(_ => new(), (row, i) => row.Init(teams[i]))
                    {
                        Inset = new(0, 140, 0, 0), RowHeight = LaborOpenItem.RowHeight, Gap = 12, Margin = 8,
                    },
                    emptySign = new WoodenSign(new(860, 220), NoTeamFound) { Active = false },
                    spinner = new Spinner(),
                ],
            },
            creationPage = new RectNode("creation")
            {
                Inset = new(0, 130, 0, 0), Active = false,
                Children =
                [
                    new Image(Skins.Panel)
                    {
                        // The form takes 44 + 900 of the height of 1186, which leaves 242. The
                        // button reaches 128 + 170 / 2 = 213 up from the bottom, so 29 remain
                        // between them.
                        Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, TeamForm.FormHeight + 286),
                        Children =
                        [
                            Form = new TeamForm(isNew: true)
                            {
                                Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(-100, TeamForm.FormHeight), Offset = new(0, -44),
                            },
                            CreateButton = new PriceButton(TextId.Create, TryCreateTeam)
                            {
                                Anchor = Anchor.Bottom, Size = new(620, 170), Offset = new(0, 128), Price = Price,
                            },
                        ],
                    },
                ],
            },
        ];
        input.Add(clearButton = new GameButton(Things.SpriteOf("cross"), LoadRecommendedTeams)
        {
            Anchor = Anchor.Right, Size = new(56), Offset = new(-56, 0), Tint = 0x7E9CF2, Active = false,
        });
        input.Changed += text => clearButton.Active = text != "";
        input.Submitted += _ => Search();
        input.CharacterRefused += static () => UIToast.OnShow(I18N.GetText(TextId.LettersAndDigitsOnly));
        // Both hold strings that have already been translated or formatted, so they must be
        // produced again to change.
        this.KeepUpdated(() =>
        {
            input.Placeholder = I18N.GetText(SearchText);
            rows.Refresh();
        });
        this.EachSecond(RetryIfUnanswered);
    }

    internal TeamForm Form { get; }

    internal PriceButton CreateButton { get; }

    /// <summary>Called when the player comes to this page. Loads the list again if it is more than ten minutes old.</summary>
    public void Open()
    {
        // Leaving the creation tab loads the list through ShowChosenTab, so a second load isn't
        // needed here. On the search tab, an answered list is kept up to and including 600
        // seconds.
        if (tabs.Chosen != SearchTab) tabs.Choose(SearchTab);
        else if (!isAnswered || secondsSinceRequest > ListMaxAge) LoadRecommendedTeams();
    }

    void ShowChosenTab()
    {
        searchPage.Active = tabs.Chosen == SearchTab;
        creationPage.Active = tabs.Chosen == CreationTab;
        // Every switch starts afresh: the form loses what was typed into it, and the search page
        // returns to the recommended teams even if it showed search results before.
        if (creationPage.Active) Form.Reset();
        else LoadRecommendedTeams();
    }

    internal void ShowCreation() => tabs.Choose(CreationTab);

    void LoadRecommendedTeams()
    {
        input.Text = "";
        clearButton.Active = false;
        Fetch(GuildClient.Instance.GetRecommondedGuilds);
    }

    void Search()
    {
        // " Red Fox " is sent as "red fox". A field with nothing but spaces counts as empty and
        // brings back the recommended teams.
        string keyword = input.Text.Trim().ToLowerInvariant();
        if (keyword == "") LoadRecommendedTeams();
        else Fetch(callback => GuildClient.Instance.SearchGuilds(keyword, callback));
    }

    void Fetch(Action<Action<List<GuildInfo>?>> request)
    {
        // The stored delegate has captured its keyword, so a retry repeats the same search even if
        // the player has edited the field since.
        fetchTeams = request;
        spinner.Active = true;
        emptySign.Active = false;
        rows.Active = false;
        // This has to come last. If the client isn't initialized, it calls back with null at once,
        // and Show would run before the spinner is turned on, which would then never be hidden.
        SendRequest();
    }

    void SendRequest()
    {
        int ownNumber = ++requestNumber;
        secondsSinceRequest = 0;
        fetchTeams(guilds =>
        {
            // If request 4 is still running when a search sends request 5, the answer to 4 no
            // longer matches and is dropped, so a slow old list can't replace a newer one.
            if (ownNumber == requestNumber) Show(guilds);
        });
    }

    /// <summary>Repeats the request every few seconds until the service answers.</summary>
    void RetryIfUnanswered()
    {
        secondsSinceRequest++;
        // Fetch turns the spinner on and Show turns it off, so a first attempt is left alone.
        // After a null answer, the fifth second sends the request again without hiding the sign. A
        // retry that is itself unanswered after five seconds is replaced by the next.
        if (!isAnswered && !spinner.Active && secondsSinceRequest % RetryInterval == 0) SendRequest();
    }

    /// <summary>
    /// Null means that the service hasn't answered and keeps the retries going. An empty list is a
    /// real answer and ends them. Both show the sign, but with different texts.
    /// </summary>
    internal void Show(List<GuildInfo>? guilds)
    {
        // Pictures call this directly. The answer to a running request must not replace what they show.
        requestNumber++;
        isAnswered = guilds is not null;
        spinner.Active = false;
        teams = [.. (guilds ?? []).Select(TeamData.Of)];
        emptySign.Active = teams.Count == 0;
        rows.Active = teams.Count > 0;
        emptySign.SetTextId(isAnswered ? NoTeamFound : TextId.TeamsAreUnreachable);
        rows.Count = teams.Count;
        rows.ScrollTo(0, alignment: 0);
    }

    void TryCreateTeam()
    {
        const string wrongNameLength = "ID931";
        // The trimmed texts are both checked and sent, so spaces at the ends can't help a name to
        // reach the minimum length.
        string name = Form.TeamName.Trim(), description = Form.Description.Trim();
        var rules = WritingRules.Instance;
        if (rules.HasForbiddenWord(name) || rules.HasForbiddenWord(description)) UIToast.OnShow(I18N.GetText(TextId.WordIsForbidden));
        else if (name.Length < MinNameLength) UIToast.OnShow(I18N.GetText(wrongNameLength));
        else if (!UserModel.Instance.IsEnough(Price, ItemType.Coin))
        {
            // The attempt ends here. After buying coins, the player has to tap the button again.
            CreateButton.ShowTooFewCoins();
            CurrencyShops.Open(ItemType.Coin);
        }
        else if (!isCreating) CreateTeam(name, description);
    }

    void CreateTeam(string name, string description)
    {
        // Set before the request, because the callback clears it. The other way round, an
        // immediate answer would leave it set and block later attempts.
        isCreating = true;
        UIWait.OnShow();
        Statistics.TeamEvent(TeamStatus.Team_Create);
        // Success means that the player now leads a team. Being a member of another one isn't
        // enough, so no price is taken then.
        GuildClient.Instance.CreateTeam(Form.Logo, name, description, Form.IsOpenToAll, Form.RequiredLevel, isSuccess =>
        {
            isCreating = false;
            UIManager.Instance.CloseWait();
            // Take the price only after the team has been created.
            if (isSuccess) UserModel.Instance.TryPay(Price, ItemType.Coin, ChangeReason.CreatGuild);
            UIToast.OnShow(I18N.GetText(isSuccess ? TeamIsReady : TextId.ThatDidNotWork));
        });
    }
}

/// <summary>A team that the player can join. A tap opens its details.</summary>
sealed class LaborOpenItem : RectNode
{
    public const float RowHeight = 156;

    readonly TeamLogo teamLogo;

    /// <summary>The medal that the team won last month, if any.</summary>
    readonly Image medal;
    readonly Label name, memberCount, helpCount;
    /// <summary>
    /// The card's tap handler reads this field when tapped, not when the row is built, so it opens
    /// the team that Init set last.
    /// </summary>
    TeamData team = new();

    public LaborOpenItem()
    {
        GameButton card;
        var numberStyle = TextStyles.OnPanel with { Size = 40, Weight = TextWeight.Black };
        Children =
        [
            card = new GameButton(Skins.Row, () => UITeamInfoView.OnShow(team.TeamID ?? "", team.Logo, team.League))
            {
                Anchor = Anchor.Fill,
            },
        ];
        card.Children =
        [
            teamLogo = new TeamLogo { Anchor = Anchor.Left, Size = new(128), Offset = new(88, 3) },
            medal = new Image { Anchor = Anchor.Left, Size = new(64), Offset = new(142, 46) },
            name = new Label("", TextStyles.OnPanel with { Size = 48, Weight = TextWeight.Black })
            {
                // The member column begins 330 + 220 / 2 = 440 from the right edge, so the inset
                // of 470 keeps long names 30 away from it.
                IsPlainText = true, Align = TextAlign.Start, Wrap = false, Ellipsis = true, SmallestSize = 34, Inset = new(176, 10, 470, 16),
            },
            CreateNumber("team", x: -330, out memberCount),
            CreateNumber("heart", x: -110, out helpCount),
        ];

        // The width is fixed, so that the numbers of all rows form columns.
        RectNode CreateNumber(string iconName, float x, out Label number) => new()
        {
            Anchor = Anchor.Right, Offset = new(x, 3), Size = new(220, 90),
            Children =
            [
                new Image { Sprite = Things.SpriteOf(iconName), Anchor = Anchor.Left, Size = new(66), Offset = new(33, 0) },
                number = new Label("", numberStyle) { IsCounter = true, Align = TextAlign.Start, Wrap = false, Inset = new(78, 0, 0, 0) },
            ],
        };
    }

    /// <summary>
    /// A row can be given another team later, so everything that depends on the team has to be set
    /// here, including the hiding of a medal.
    /// </summary>
    public void Init(TeamData team)
    {
        this.team = team;
        teamLogo.Show(team.Logo, team.League);
        name.Text = team.Name ?? "";
        memberCount.Text = $"{team.CurCount}/{team.Capacity}";
        helpCount.Text = I18N.FormatNumber(team.HelpCount);
        string? medalName = TeamLogo.MedalOf(team.TeamID);
        medal.Active = medalName is not null;
        if (medalName is not null) medal.Sprite = Things.SpriteOf(medalName);
    }
}

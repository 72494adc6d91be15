/*
 * Offers a player without a team two tabs: a list of teams to join and a form to create one. Each
 * list request goes through Ask, which stores it as the current question, and AskAgain sends it.
 * The answer comes back to Show, which fills the rows or hangs up a sign. A timer that runs each
 * second counts the age of the last request and repeats a failed one. Creating a team checks the
 * form and the coins first, and takes the price only in the service's answer. The rows read their
 * teams by index from the list that Show has stored.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>The page for players without a team, where they find one or create their own.</summary>
sealed class UILaborOpen : RectNode
{
    /// <summary>
    /// In coins. The button's label, the check before founding and the payment share it, so they
    /// have to agree.
    /// </summary>
    const long Price = 100;

    /// <summary>The height of the camp above the list.</summary>
    public const float CampHeight = 620;

    /// <summary>
    /// ShortestName counts characters after trimming. The other two are seconds, measured with age.
    /// </summary>
    const int ShortestName = 3, FreshFor = 600, TryAgainAfter = 5;

    readonly PanelTabs tabs;
    readonly RectNode finding, founding;
    readonly TextInput input;
    readonly ButtonAnimation clear;
    readonly ListView<LaborOpenItem> rows;
    readonly Spinner waiting;
    readonly WoodenSign nothing;
    IReadOnlyList<TeamData> teams = [];
    /// <summary>
    /// The last list request, kept so that a retry repeats the player's search and not just the
    /// recommendations.
    /// </summary>
    Action<Action<List<GuildInfo>?>> question = QZGuildAgentMgr.Instance.GetRecommondedGuilds;
    /// <summary>
    /// The number of the latest request, by which late answers are recognised, and the seconds
    /// since it was sent.
    /// </summary>
    int asked, age;
    /// <summary>
    /// An empty list counts as answered too; only null means that the service failed.
    /// </summary>
    bool isAnswered, isFounding;

    public UILaborOpen()
    {
        Inset = HallTeam.Room with { Top = CampHeight };
        Children =
        [
            new RectNode("sign")
            {
                Anchor = Anchor.Top, Offset = new(0, CampHeight),
                Children = [WoodenSign.Ropes(190, 60), new WoodenSign(new(540, 140), "ID30273") { Offset = new(0, -92) }],
            },
            tabs = new PanelTabs(["ID433", "ID30215"], _ => Turn())
            {
                Anchor = Anchor.TopStretch, Size = new(-20, 116), Offset = new(0, -58),
            },
            finding = new RectNode("finding")
            {
                Inset = new(0, 136, 0, 0),
                Children =
                [
                    input = new TextInput(Skins.Dot, Lettering.Reading with { Size = 46 })
                    {
                        // Spaces are let in besides the signs of a team name, so that a search can
                        // have several words.
                        Anchor = Anchor.TopStretch, Size = new(-164, 116), Offset = new(-74, -58),
                        Limit = 20, Accepts = static sign => TeamController.IsInName(sign) || sign == ' ',
                    },
                    new ButtonAnimation(Skins.BlueButton, Search)
                    {
                        Anchor = Anchor.TopRight, Size = new(132, 120), Offset = new(-70, -58),
                        Children = [new Image { Sprite = Things.Portrait("magnify"), Size = new(88), Offset = new(0, 8) }],
                    },
                    rows = new ListView<LaborOpenItem>(_ => new(), (row, i) => row.Init(teams[i]))
                    {
                        Inset = new(0, 140, 0, 0), RowHeight = LaborOpenItem.High, Gap = 12, Margin = 8,
                    },
                    nothing = new WoodenSign(new(860, 220), "ID33301") { Active = false },
                    waiting = new Spinner(),
                ],
            },
            founding = new RectNode("founding")
            {
                Inset = new(0, 130, 0, 0), Active = false,
                Children =
                [
                    new Image(Skins.Panel)
                    {
                        // The additional 286 hold the gap of 44 above the form and the room for
                        // the button below it.
                        Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, TeamForm.High + 286),
                        Children =
                        [
                            Form = new TeamForm(isNew: true)
                            {
                                Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(-100, TeamForm.High), Offset = new(0, -44),
                            },
                            CreateBtn = new PriceButton("ID30215", OnClickCreatLabor)
                            {
                                Anchor = Anchor.Bottom, Size = new(620, 170), Offset = new(0, 128), Price = Price,
                            },
                        ],
                    },
                ],
            },
        ];
        input.Add(clear = new ButtonAnimation(Things.Portrait("cross"), Recommend)
        {
            Anchor = Anchor.Right, Size = new(56), Offset = new(-56, 0), Tint = 0x7E9CF2, Active = false,
        });
        input.Changed += text => clear.Active = text != "";
        input.Submitted += _ => Search();
        input.Refused += static () => UITipView.OnShow(I18N.GetText("ID899"));
        this.Follow(() =>
        {
            input.Placeholder = I18N.GetText("ID434");
            rows.Refresh();
        });
        this.EachSecond(TryAgain);
    }

    internal TeamForm Form { get; }

    internal PriceButton CreateBtn { get; }

    /// <summary>Called when the player comes to this page. Loads the list again if it is more than ten minutes old.</summary>
    public void Open()
    {
        // Choosing the first tab runs Turn, which loads the list itself. If that tab is already
        // chosen, a fresh list stays as it is, even if it came from a search.
        if (tabs.Chosen != 0) tabs.Choose(0);
        else if (!isAnswered || age > FreshFor) Recommend();
    }

    /// <summary>
    /// Coming back to the list drops an earlier search, because Recommend empties the field.
    /// </summary>
    void Turn()
    {
        (finding.Active, founding.Active) = (tabs.Chosen == 0, tabs.Chosen == 1);
        if (founding.Active) Form.Begin();
        else Recommend();
    }

    internal void ShowCreation() => tabs.Choose(1);

    void Recommend()
    {
        input.Text = "";
        // Hidden here as well, so that this doesn't depend on Changed being raised for a text set
        // by code.
        clear.Active = false;
        Ask(QZGuildAgentMgr.Instance.GetRecommondedGuilds);
    }

    void Search()
    {
        // " Night Owls " is searched as "night owls". A text of nothing but spaces becomes empty
        // and brings back the recommendations.
        string keyword = input.Text.Trim().ToLowerInvariant();
        if (keyword == "") Recommend();
        else Ask(answer => QZGuildAgentMgr.Instance.SearchGuilds(keyword, answer));
    }

    /// <summary>
    /// For questions from the player: the spinner replaces the old result. Retries call AskAgain
    /// directly and leave the sign hanging meanwhile.
    /// </summary>
    void Ask(Action<Action<List<GuildInfo>?>> what)
    {
        (question, waiting.Active, nothing.Active, rows.Active) = (what, true, false, false);
        AskAgain();
    }

    void AskAgain()
    {
        // If question 5 follows 4 before 4 is answered, the answer to 4 finds asked at 5 and is
        // dropped, so an old search can't replace a newer one.
        int own = ++asked;
        age = 0;
        question(list =>
        {
            if (own == asked) Show(list);
        });
    }

    /// <summary>Repeats the question every few seconds until the service answers.</summary>
    void TryAgain()
    {
        // The spinner holds retries back, so they begin only after a null answer. If that comes at
        // age 7, the next request goes out at 10, which sets age to 0, and then another follows
        // every five seconds.
        if (++age % TryAgainAfter == 0 && !isAnswered && !waiting.Active) AskAgain();
    }

    internal void Show(List<GuildInfo>? list)
    {
        // Makes any request still under way outdated, so that a late or second answer can't
        // overwrite this list.
        asked++;
        (isAnswered, waiting.Active) = (list is not null, false);
        teams = [.. (list ?? []).Select(TeamData.Of)];
        (nothing.Active, rows.Active) = (teams.Count == 0, teams.Count > 0);
        // The same sign serves both cases: nothing found, or no answer from the service.
        nothing.Say(isAnswered ? "ID33301" : "ID33300");
        // The rows read teams[i], so teams must be replaced before the count changes.
        rows.Count = teams.Count;
        rows.ScrollTo(0, place: 0);
    }

    /// <summary>
    /// Only the first problem is reported. Coins are checked last, so the shop opens only for a
    /// form that is otherwise accepted. A name like " ab " has two characters after trimming and is
    /// refused.
    /// </summary>
    void OnClickCreatLabor()
    {
        string name = Form.TeamName.Trim(), words = Form.Words.Trim();
        var forbidden = TeamController.Instance;
        if (forbidden.HasForbidenWord(name) || forbidden.HasForbidenWord(words)) UITipView.OnShow(I18N.GetText("ID62"));
        else if (name.Length < ShortestName) UITipView.OnShow(I18N.GetText("ID931"));
        else if (!UserModel.Instance.IsEnough(Price, RewardType.RewardType_Coin))
        {
            CreateBtn.Refuse();
            UIShopview.OnShow();
        }
        else if (!isFounding) Found(name, words);
    }

    void Found(string name, string words)
    {
        // Blocks a second tap until the answer comes, which would otherwise create and charge
        // twice. A failure clears it too, so the player can try again.
        isFounding = true;
        UIWait.OnShow();
        // Marked before the answer is known, so it counts attempts, including failed ones.
        VanteoEventMark.TeamEvent(TeamStatus.Team_Create);
        QZGuildAgentMgr.Instance.CreateTeam(Form.Logo, name, words, Form.IsOpenToAll, Form.RequiredLevel, isSucess =>
        {
            isFounding = false;
            UIManager.Instance.CloseWait();
            // Take the price only after the team has been created.
            if (isSucess) UserModel.Instance.OnTryCostCurrency(Price, RewardType.RewardType_Coin, ResChangeType.CreatGuild);
            UITipView.OnShow(I18N.GetText(isSucess ? "ID1111" : "ID33302"));
        });
    }
}

/// <summary>A team that the player can join. A tap opens its details.</summary>
sealed class LaborOpenItem : RectNode
{
    public const float High = 156;

    readonly TeamCom sign;
    readonly Image medal;
    readonly Label name, people, help;
    /// <summary>
    /// The tap reads this field when it happens, so it opens the team that Init set last. The empty
    /// team stands in until then.
    /// </summary>
    TeamData team = new();

    public LaborOpenItem()
    {
        ButtonAnimation card;
        var numbers = Lettering.Reading with { Size = 40, Weight = TextWeight.Black };
        Children =
        [
            card = new ButtonAnimation(Skins.Row, () => UITeamInfoView.OnShow(team.TeamID ?? "", team.Logo, team.LogoFrameLv))
            {
                Anchor = Anchor.Fill,
            },
        ];
        card.Children =
        [
            sign = new TeamCom { Anchor = Anchor.Left, Size = new(128), Offset = new(88, 3) },
            medal = new Image { Anchor = Anchor.Left, Size = new(64), Offset = new(142, 46) },
            name = new Label("", Lettering.Reading with { Size = 48, Weight = TextWeight.Black })
            {
                // The right margin of 470 keeps long names off the two number columns, which are
                // 220 wide each and take 440.
                Plain = true, Align = TextAlign.Start, Wrap = false, Ellipsis = true, SmallestSize = 34, Inset = new(176, 10, 470, 16),
            },
            Number("team", -330, out people),
            Number("heart", -110, out help),
        ];

        // The width is fixed, so that the numbers of all rows form columns.
        RectNode Number(string thing, float x, out Label number) => new()
        {
            Anchor = Anchor.Right, Offset = new(x, 3), Size = new(220, 90),
            Children =
            [
                new Image { Sprite = Things.Portrait(thing), Anchor = Anchor.Left, Size = new(66), Offset = new(33, 0) },
                number = new Label("", numbers) { Ticking = true, Align = TextAlign.Start, Wrap = false, Inset = new(78, 0, 0, 0) },
            ],
        };
    }

    public void Init(TeamData team)
    {
        this.team = team;
        sign.Show(team.Logo, team.LogoFrameLv);
        (name.Text, people.Text, help.Text) = (team.Name ?? "", $"{team.CurCount}/{team.Capacity}", I18N.Amount(team.HelpCount));
        string? won = TeamCom.MedalOf(team.TeamID);
        // Set for every team, because a row may have shown a medal for the one before.
        medal.Active = won is not null;
        if (won is not null) medal.Sprite = Things.Portrait(won);
    }
}

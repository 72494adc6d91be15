/*
 * Builds the tree of cards once, in the constructor, and afterwards only changes what the nodes
 * display, through Show. Whether an edit action is passed decides for good between the player's
 * own sheet, with its extra controls, and the sheet of another player. Show keeps the facts in a
 * field, because the tap on the team and the refresh on opening or on a change of language read
 * them later. The nested Record is one card with a number, and Medal is one entry of the list,
 * which takes its data by index from the array that Show fills.
 */
namespace Tumbletray.Game;

/// <summary>A player's profile on felt: the face, four records and the medals.</summary>
public sealed class ProfileSheet : RectNode
{
    /// <summary>
    /// The records below depend on this width: two of 462 and a gap of 36 make 960.
    /// </summary>
    const float SheetWidth = 960;

    const string NotRankedYet = "ID1312", NoTeam = "ID1162", TeamRanking = "ID33004", Medals = "ID33005", NoMedalsYet = "ID35102";

    static readonly TextStyle
        numberStyle = TextStyles.OnPanel with { Weight = TextWeight.Black, Size = 92 },
        smallStyle = TextStyles.OnPanel with { Size = 34, Fill = 0x7381B5 },
        noRankStyle = TextStyles.OnPanel with { Size = 40, Fill = 0x5A6AA6 };

    /// <summary>
    /// The constructor assigns these nodes in the middle of its initializer, so that Show can reach
    /// them without searching the tree.
    /// </summary>
    readonly PlayerPicture face;
    readonly NameLabel name;
    readonly TextI18N level, noTeam;
    readonly RectNode levelPill, teamButton, noMedals;
    readonly TeamLogo teamLogo;
    readonly Label teamName;
    readonly Record playerRecord, teamRecord, streakRecord, cupRecord;
    readonly ListView<Medal> medals;
    /// <summary>
    /// Stays null on the sheet of another player, hence the null check in Show.
    /// </summary>
    readonly LivesBankButton? lives;
    (long MonthEnd, int Value)[] wonMedals = [];
    /// <summary>
    /// An empty player without level, team or medals, so that a refresh before the first real Show
    /// has something to display.
    /// </summary>
    ProfileFacts facts = new("", PlayerLook.Plain);

    /// <param name="edit">Opens the page to change the player's look; null for other players.</param>
    public ProfileSheet(Action? edit = null)
    {
        // Kept in a local so that the controls of the own sheet can be added after the tree is
        // built.
        PinCard headCard;
        bool isOwn = edit is not null;
        // The player's own card has one line more, for lives from the team.
        var (nameY, levelY, teamY) = isOwn ? (-84, -184, -294) : (-104, -214, -348);
        // Leaves room for the page's camera button in the corner.
        float cameraWidth = isOwn ? 70 : 0;
        // The sheet has no height of its own here. The stack hangs from its upper edge and extends
        // downwards.
        Size = new(SheetWidth, 0);
        Children =
        [
            new Stack
            {
                Vertical = true, Gap = 46, Anchor = Anchor.Top, Pivot = new(0.5f, 1),
                Children =
                [
                    headCard = new PinCard(variant: 4,
                        face = new PlayerPicture { Anchor = Anchor.Left, Size = new(380), Offset = new(222, 0) },
                        new GameButton
                        {
                            Anchor = Anchor.TopStretch, Size = new(-470 - cameraWidth, 100), Offset = new(205 - cameraWidth / 2, nameY),
                            Touchable = isOwn, Tapped = static () => UISettingName.OnShow(),
                            Children = [name = new NameLabel { LetterSize = 68, Align = TextAlign.Left, Anchor = Anchor.Fill, Size = Vector2.Zero }],
                        },
                        levelPill = new Image(Skins.Pill)
                        {
                            Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Size = new(360, 84), Offset = new(430, levelY),
                            Children = [level = new TextI18N(TextId.Level, TextStyles.OnBlue with { Size = 50 }) { Inset = new(24, 2, 24, 8), Wrap = false }],
                        },
                        noTeam = new TextI18N(NoTeam, smallStyle with { Size = 42 })
                        {
                            // On the 960 wide card this is 490 wide with its centre at 480 + 205 =
                            // 685, so it reaches from 440 to 930. The face ends at 222 + 190 =
                            // 412. The name and the team button also start at 440, so a change of
                            // one width needs a matching offset.
                            Align = TextAlign.Left, Anchor = Anchor.TopStretch, Size = new(-470, 70), Offset = new(205, teamY), Wrap = false,
                        },
                        teamButton = new GameButton(Skins.Row, () => facts.Team?.Open())
                        {
                            Anchor = Anchor.TopStretch, Size = new(-480, 118), Offset = new(200, teamY),
                            Children =
                            [
                                teamLogo = new TeamLogo { Anchor = Anchor.Left, Size = new(92), Offset = new(66, 3) },
                                teamName = new Label("", TextStyles.OnPanel with { Size = 42 })
                                {
                                    IsPlainText = true, Align = TextAlign.Left, Inset = new(126, 8, 20, 16), Wrap = false, Ellipsis = true, SmallestSize = 30,
                                },
                            ],
                        }) { Size = new(SheetWidth, 460) },
                    new Stack
                    {
                        Columns = 2, Gap = 36,
                        Children =
                        [
                            playerRecord = new Record(cardVariant: 0, "globe", TextId.WorldRanking),
                            teamRecord = new Record(cardVariant: 1, "team", TeamRanking),
                            streakRecord = new Record(cardVariant: 2, "flame", TextId.Streak),
                            cupRecord = new Record(cardVariant: 3, "cup_bronze", TextId.WeeklyCup),
                        ],
                    },
                    new PinCard(variant: 2,
                        new TextI18N(Medals, TextStyles.OnPanel with { Size = 50 })
                        {
                            Anchor = Anchor.Top, Size = new(700, 70), Offset = new(0, -86), Wrap = false,
                        },
                        noMedals = new RectNode("no medals")
                        {
                            Anchor = Anchor.Fill,
                            Children =
                            [
                                new Stack
                                {
                                    // Silver, gold, bronze from left to right, so that the larger
                                    // gold medal stands in the middle.
                                    Offset = new(0, 12), Gap = 50, Alpha = 0.7f,
                                    Children = [CreateMedalToWin(place: 2), CreateMedalToWin(place: 1), CreateMedalToWin(place: 3)],
                                },
                                new TextI18N(isOwn ? UIBadgeChangeView.HowToWinAMedal : NoMedalsYet, smallStyle with { Size = 42 })
                                {
                                    // The player's own sheet explains how to win a medal; another
                                    // player's only says that there are none.
                                    Anchor = Anchor.BottomStretch, Size = new(-120, 110), Offset = new(0, 76),
                                },
                            ],
                        },
                        medals = new ListView<Medal>(_ => new(), (medal, i) => medal.Show(wonMedals[i].MonthEnd, wonMedals[i].Value))
                        {
                            Inset = new(26, 124, 26, 24), IsSideways = true, RowHeight = 202, Gap = 0,
                        })
                    { Size = new(SheetWidth, 480) },
                ],
            },
        ];
        // Shows the facts again when the sheet opens or the language changes.
        this.KeepUpdated(() => Show(facts));
        // Everything below exists only on the player's own sheet.
        if (edit is null) return;
        // The fourth line of the card, below name, level and team at -84, -184 and -294.
        headCard.Add(lives = new LivesBankButton { Anchor = Anchor.TopStretch, Size = new(-480, LivesBankButton.ButtonHeight), Offset = new(200, -392) });
        face.Add(new GameButton(Skins.GreenButton, edit)
        {
            Anchor = Anchor.BottomLeft, Size = new(112, 114), Offset = new(16, 14),
            Children = [new Image { Sprite = Things.SpriteOf("pencil"), Size = new(82), Offset = new(0, 8) }],
        });
        // PinCard's constructor turns touch off, so without this line the action below would not
        // be reached. The card then does the same as the pencil button.
        headCard.Touchable = true;
        headCard.Tapped = edit;

        // Places count from 1 and the badges from 0, so place 1, gold, is Badges[0].
        static Image CreateMedalToWin(int place) => new() { Sprite = Things.SpriteOf(PlayerPicture.Badges[place - 1]), Size = new(place == 1 ? 216 : 170) };
    }

    /// <summary>
    /// Sets every part on each call, including those to hide, because the same nodes may have
    /// displayed another player or an older state before.
    /// </summary>
    public void Show(ProfileFacts player)
    {
        const string worldRanking = "ID1316", teamRanking = "ID1317", teamNotRanked = "ID1318", currentStreak = "ID1319",
            bestStreak = "ID1320", weeklyCup = "ID1321", notInWeeklyCup = "ID1322";
        // The team button reads this field at the time of the tap, so it opens the team that is
        // displayed now.
        facts = player;
        face.Show(player.Look);
        name.Show(player.Name, player.Look.NameStyle);
        // Level 0 means unknown, so the pill disappears instead of showing a zero.
        levelPill.Active = player.Level > 0;
        level.SetText(TextId.Level, player.Level);
        lives?.Show();
        // This text and the team button share one place on the card, so exactly one of them is
        // active.
        noTeam.Active = player.Team is null;
        teamButton.Active = player.Team is not null;
        if (player.Team is { } shownTeam)
        {
            teamLogo.Show(shownTeam);
            teamName.Text = shownTeam.Name ?? "";
        }
        playerRecord.Show(player.PlayRank, RankText(player.PlayRank, textId: worldRanking, noRankTextId: NotRankedYet));
        teamRecord.Show(player.TeamRank, RankText(player.TeamRank, textId: teamRanking, noRankTextId: teamNotRanked));
        // With 4 wins now and 12 at best, the card shows 4 and a tap explains both numbers on two
        // lines.
        streakRecord.Show(player.CurrentStreak, $"{I18N.Format(currentStreak, player.CurrentStreak)}\n{I18N.Format(bestStreak, player.BestStreak)}", showsZero: true);
        cupRecord.Show(player.CupRank, RankText(player.CupRank, textId: weeklyCup, noRankTextId: notInWeeklyCup));
        // Replaces the bronze cup from the constructor by the one for the stage, 0 to 5. Without a
        // recent place, another player's stage is 0 as well.
        AssetLoader.Instance.LoadWeekRankCupIcon(cupRecord.Picture, $"ProfileCup{player.CupStage}");
        // Newest month first. A dictionary promises no order, so the keys are sorted here.
        wonMedals = [.. player.Medals.OrderByDescending(static medal => medal.Key).Select(static medal => (medal.Key, medal.Value))];
        noMedals.Active = wonMedals.Length == 0;
        medals.Active = wonMedals.Length > 0;
        // Must come after the array is replaced, because the list's entries read it by index and a
        // count that doesn't match could lead past its end.
        medals.Count = wonMedals.Length;
    }

    /// <summary>
    /// Ranks start at 1, and 0 stands for none. PlayRank has already turned places after 999 into
    /// 0.
    /// </summary>
    static string RankText(int rank, string textId, string noRankTextId) => rank > 0 ? I18N.Format(textId, rank) : I18N.GetText(noRankTextId);

    /// <summary>A record with its number. A tap explains it.</summary>
    sealed class Record : RectNode
    {
        readonly Label number;
        string explanation = "";

        public Record(int cardVariant, string iconName, string titleId)
        {
            PinCard card;
            // The text's left inset of 208 is where the picture ends: its centre at 108 plus half
            // of 200.
            Size = new(462, 290);
            Children =
            [
                card = new PinCard(cardVariant,
                    Picture = new Image { Sprite = Things.SpriteOf(iconName), Anchor = Anchor.Left, Size = new(200), Offset = new(108, -4) },
                    new TextI18N(titleId, TextStyles.OnPanel with { Size = 38, Weight = TextWeight.Black })
                    {
                        Inset = new(208, 40, 26, 160), SmallestSize = 28,
                    },
                    number = new Label("", numberStyle) { Inset = new(208, 126, 26, 34), SmallestSize = 28 })
                { Anchor = Anchor.Fill, Size = Vector2.Zero, Touchable = true },
            ];
            // Reads the field when tapped, so it explains the latest values although the action is
            // set only once. The empty list means that the tooltip has no rewards.
            card.Tapped = () => RewardTooltip.OnShow(card, [], explanation);
        }

        /// <summary>
        /// Public so that the sheet can exchange the cup's picture after construction.
        /// </summary>
        public Image Picture { get; }

        public void Show(int value, string explanation, bool showsZero = false)
        {
            this.explanation = explanation;
            // If there is no place, a text is shown instead of a number. A streak always has a number, even 0.
            bool showsNumber = value > 0 || showsZero;
            // Text and style change together, because the words for a missing place need far
            // smaller letters than a number, 40 instead of 92.
            number.Text = showsNumber ? $"{value}" : I18N.GetText(NotRankedYet);
            number.Style = showsNumber ? numberStyle : noRankStyle;
        }
    }

    /// <summary>A medal with the month in which it was won.</summary>
    sealed class Medal : RectNode
    {
        readonly Image picture;
        readonly MonthLabel month;

        /// <summary>
        /// Creates an empty entry; picture and month come only from Show.
        /// </summary>
        public Medal() => Children =
        [
            picture = new Image { Size = new(186), Offset = new(0, 46) },
            month = new MonthLabel(smallStyle)
            {
                Anchor = Anchor.BottomStretch, Size = new(-16, 84), Offset = new(0, 60), IsStacked = true, Wrap = false, SmallestSize = 20,
            },
        ];

        /// <param name="monthEnd">When the month ended, in seconds since 1970.</param>
        /// <param name="value">3 for gold, 2 for silver, 1 for bronze.</param>
        public void Show(long monthEnd, int value)
        {
            // Values run opposite to the badges: gold is 3 and gives index 0, bronze is 1 and
            // gives index 2. A value above 3 would give a negative index and throw.
            picture.Sprite = Things.SpriteOf(PlayerPicture.Badges[3 - value]);
            month.End = monthEnd;
        }
    }
}

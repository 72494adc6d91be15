namespace Tumbletray.Game;

/// <summary>The team's progress in the league of teams: the points it needs to stay and to move up.</summary>
sealed class UITeamLv : Image
{
    // Text IDs
    const string TeamLeague = "ID33315", PointsToStay = "ID1213", PointsToMoveUp = "ID1214", WillMoveUp = "ID1215", WillStayAtTheTop = "ID1216";

    /// <summary>The width of the bar, and the distance from the top of the card to the bar's middle.</summary>
    const float BarWidth = 800, BarY = 186;

    /// <summary>The part of the bar that stands for the points needed to stay in the league.</summary>
    const float KeepPosition = 1 / 3f;

    /// <summary>The name of the league, and the points that the team still needs.</summary>
    readonly TextI18N leagueName, goal;
    readonly Slider bar;
    readonly TeamLogo lowerLogo, currentLogo, higherLogo;

    public UITeamLv() : base(Skins.BlueCard)
    {
        Children =
        [
            leagueName = new TextI18N("", TextStyles.OnPanel with { Size = 54, Weight = TextWeight.Black })
            {
                Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Align = TextAlign.Start, Size = new(560, 80), Offset = new(44, -66), Wrap = false,
            },
            new CountdownClock(static () => TeamLeagueModel.Instance.Data.Endtime - GameTime.Seconds) { Anchor = Anchor.TopRight, Offset = new(-160, -64) },
            bar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Top, Size = new(BarWidth, 58), Offset = new(0, -BarY) },
            lowerLogo = new TeamLogo { Anchor = Anchor.Top },
            currentLogo = new TeamLogo { Anchor = Anchor.Top },
            higherLogo = new TeamLogo { Anchor = Anchor.Top },
            new GameButton(Skins.BlueButton, Explain)
            {
                Anchor = Anchor.BottomRight, Size = new(84, 88), Offset = new(-64, 64),
                Children = [new Label("?", TextStyles.OnBlue with { Size = 58 }) { Offset = new(0, 6) }],
            },
            goal = new TextI18N("", TextStyles.OnPanel with { Size = 42 }) { Anchor = Anchor.BottomStretch, Size = new(-240, 76), Offset = new(0, 50) },
        ];
    }

    static void Explain() => UIPictureHelpView.OnShow(
        TeamLeague,
        ("stars", "flag_green", "ID33313"), // Each level that a member wins is a point for the team.
        ("stars", "podium", "ID33314"), // When the week is over, the points decide: up, stay or down.
        ("stars", "frame_diamond", "ID1000")); // Win levels and take your team to the top!

    /// <summary>Returns how full the bar is, from 0 to 1.</summary>
    /// <param name="keep">The points needed to stay in the league.</param>
    /// <param name="up">The points needed to move up.</param>
    internal static float FillAt(int league, long score, long keep, long up)
    {
        float fill = league switch
        {
            // Nobody can move down from the lowest league or up from the highest, so their bars have a single part.
            <= 1 => Fraction(score, 0, up),
            >= TeamLeagueModel.HighestLeague => Fraction(score, 0, keep),
            _ when score < keep => KeepPosition * Fraction(score, 0, keep),
            _ => KeepPosition + (1 - KeepPosition) * Fraction(score, keep, up),
        };
        return Math.Clamp(fill, 0, 1);
    }

    static float Fraction(long score, long from, long to)
    {
        if (to > from) return (float)(score - from) / (to - from);
        // The service could send two equal goals. Then there is nothing to divide by.
        return score >= to ? 1 : 0;
    }

    /// <summary>Shows the league and the points that the team has this week.</summary>
    public void UpdateFarmScore()
    {
        int league = Math.Clamp(TeamLeagueModel.Instance.Data.CurTeamLv, 1, TeamLeagueModel.HighestLeague);
        leagueName.SetText(TeamLeagueModel.NameIdOf(league));
        bool isLowest = league == 1;
        bool isHighest = league == TeamLeagueModel.HighestLeague;
        float currentPosition = KeepPosition;
        if (isLowest) currentPosition = 0;
        if (isHighest) currentPosition = 1;
        PlaceLogo(lowerLogo, league - 1, position: 0, isVisible: !isLowest);
        PlaceLogo(currentLogo, league, currentPosition, isVisible: true);
        PlaceLogo(higherLogo, league + 1, position: 1, isVisible: !isHighest);
        if (TeamLvContoller.Instance.GetSeverTeamLvConfig(league) is not { } goals)
        {
            bar.Value = 0;
            goal.SetText("");
            return;
        }
        long score = TeamLeagueModel.Instance.rankList.Sum(static player => player.Score);
        bar.Value = FillAt(league, score, goals.KeepSorce, goals.UpSorce);
        TeamLogo nextLogo;
        if (!isLowest && score < goals.KeepSorce)
        {
            nextLogo = lowerLogo;
            goal.SetText(PointsToStay, I18N.FormatNumber(goals.KeepSorce - score));
        }
        else if (isHighest)
        {
            nextLogo = currentLogo;
            goal.SetText(WillStayAtTheTop);
        }
        else if (score < goals.UpSorce)
        {
            nextLogo = currentLogo;
            goal.SetText(PointsToMoveUp, I18N.FormatNumber(goals.UpSorce - score));
        }
        else
        {
            nextLogo = higherLogo;
            goal.SetText(WillMoveUp);
        }
        // Enlarge the logo of the league in which the team would be next week.
        foreach (var logo in (TeamLogo[])[lowerLogo, currentLogo, higherLogo]) logo.Size = new(logo == nextLogo ? 138 : 104);
    }

    /// <param name="position">The place along the bar, from 0 to 1.</param>
    void PlaceLogo(TeamLogo logo, int league, float position, bool isVisible)
    {
        logo.Active = isVisible;
        logo.Offset = new((position - 0.5f) * BarWidth, -BarY);
        logo.Show(GuildClient.Instance.GetMyGuild()?.Badge, league);
    }
}

/// <summary>
/// The result at the end of the league's week: the team has moved up, stayed or moved down. Opening this starts the next week.
/// </summary>
public sealed partial class UITeamLvResultView : UIPopUp // alias UITeamLeagueResultView
{
    // Text IDs
    const string MovingUp = "ID1232", HoldingOn = "ID1233", OneLeagueDown = "ID1234";

    readonly PopUpPanel panel;
    readonly TextI18N leagueName;
    readonly TeamLogo teamLogo;
    (int New, int Last) leagues = (1, 1);

    public static void OnShow(int newLeague, int lastLeague, Action? onClosed = null) =>
        UIManager.Instance.Show<UITeamLeagueResultView>(view => view.leagues = (newLeague, lastLeague), onClosed);

    public UITeamLvResultView() => Children =
    [
        DarkBackground(),
        Scenery.Rays(Colour.White.Fade(0.3f), 80),
        PopUp = panel = new PopUpPanel(MovingUp, OnCloseClick)
        {
            Scene = new("stars", groundDistance: 600), Size = new(940, 1190),
            Content =
            [
                new Image(EffectSprites.Rays)
                {
                    Anchor = Anchor.Top, Offset = new(0, -270), Size = new(760), Tint = new(1, 0.9f, 0.5f, 0.8f),
                }.Repeat(Reactions.Turn),
                // A tap on the logo opens the team's page.
                new GameButton
                {
                    Anchor = Anchor.Top, Size = new(440), Offset = new(0, -270), Tapped = OpenTeamPage,
                    Children = [teamLogo = new TeamLogo { Size = new(440) }],
                },
                leagueName = new TextI18N("", TextStyles.OnPanel with { Size = 72, Weight = TextWeight.Black })
                {
                    Anchor = Anchor.Bottom, Size = new(800, 100), Offset = new(0, 276),
                },
                new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 100) },
            ],
        },
    ];

    void OpenTeamPage()
    {
        Close();
        UIHallView.Instance?.Jump(HallTab.Team);
    }

    protected override void Refresh()
    {
        panel.Title.SetText(leagues.New.CompareTo(leagues.Last) switch
        {
            > 0 => MovingUp,
            0 => HoldingOn,
            < 0 => OneLeagueDown,
        });
        leagueName.SetText(TeamLeagueModel.NameIdOf(leagues.New));
        teamLogo.Show(GuildClient.Instance.GetMyGuild()?.Badge, leagues.New);
        teamLogo.ScaleTo(1, 0.5f, Ease.OutBack).From(0.4f).Unscaled();
        SoundManager.Instance.PlaySound("teamLevel.mp3");
        TeamLeagueModel.Instance.StartNextWeek();
    }
}

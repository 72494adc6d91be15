namespace Tumbletray.Game;

/// <summary>A team's logo in the frame of its league.</summary>
public sealed class TeamCom : RectNode // alias TeamLogo
{
    /// <summary>The width in units from which finer pictures are used.</summary>
    const float LargeWidth = 250;

    static readonly Sprite backgroundSprite = new Skin
    {
        Top = 0xF2F8FF, Bottom = 0xB4D4FF, Rim = 0xB4D4FF, Radius = 22, RimWidth = 0, LipHeight = 0, Shadow = 0, Shine = 0,
    }.ToSprite("team ground");

    readonly Image logoImage, frame, medal;

    public TeamCom()
    {
        Size = new(120);
        Children =
        [
            new Image(backgroundSprite) { Anchor = Anchor.Stretch(0.1f, 0.1f, 0.9f, 0.9f) },
            logoImage = new Image { Anchor = Anchor.Stretch(0.13f, 0.13f, 0.87f, 0.87f) },
            frame = new Image { Anchor = Anchor.Fill },
            medal = new Image { Anchor = Anchor.Stretch(0.56f, -0.1f, 1.08f, 0.42f), Active = false },
        ];
    }

    /// <summary>Shows the team with the medal it won last month, if any.</summary>
    public void Show(RankData team)
    {
        Show(team.Logo, team.League);
        string? medalPicture = MedalOf(team.TeamID);
        medal.Active = medalPicture is not null;
        if (medalPicture is not null) medal.Sprite = Things.SpriteOf(medalPicture);
    }

    /// <summary>Returns the medal that a team won last month; null if it won none.</summary>
    public static string? MedalOf(string? teamId)
    {
        int place = Participants.Find<IMonthlyRanking>()?.GetPlaceLastMonth(teamId, isTeam: true) ?? -1;
        return place is >= 1 and <= 3 ? PlayerPicture.Badges[place - 1] : null;
    }

    /// <param name="logo">The logo's name, such as "ui_gh_gicon_7". Anything invalid shows the first logo.</param>
    /// <param name="league">The team's league, from 1 to 5, which decides the frame.</param>
    public void Show(string? logo, int league)
    {
        var pictures = AssetLoader.Instance;
        bool isLarge = Width >= LargeWidth;
        pictures.LoadCommonIcon(logoImage, logo is not null && Utility.CheckTeamIconValidity(logo) ? logo : "ui_gh_gicon_1", isLarge);
        pictures.LoadTeamFrameLvIcon(frame, league, isLarge);
    }
}

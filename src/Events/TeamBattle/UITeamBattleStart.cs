namespace Tumbletray.Game;

/// <summary>The invitation to the battle. It says what is still missing: a team, more members or just a won level.</summary>
public sealed partial class UITeamBattleStart : UIEventStart
{
    const string JoinATeamFirst = "ID998", TeamIsTooSmall = "ID999", TakeYourTeamToTheTop = "ID1000";

    /// <summary>Whether the game is still asking if the player's team takes part already.</summary>
    bool isRequesting;

    static TeamBattleModel Battle => TeamBattleModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UITeamBattleStart>(onClosed: onClosed);

    public UITeamBattleStart() : base(titleId: UITeamBattleView.TeamBattle, CreateScene())
    {
        PictureHeight = 700;
        Accent = Accent.Of(0xD8304A);
        this.Listen(EventEnum.TeamProfileChange, Refresh);
    }

    static PopUpScene CreateScene() => new("camp", groundDistance: 620)
    {
        Figures = [PopUpScene.Figure("drummer", 330, -250), PopUpScene.Figure("shield", 400), PopUpScene.Figure("drummer", 330, 250)],
    };

    protected override long SecondsLeft => Battle.RoundSecondsLeft;

    static bool HasTeam => GuildClient.Instance.HasTeam;

    /// <summary>Whether the player's team can take part. True until its size is known.</summary>
    static bool CanTeamTakePart => !TeamRoom.IsTeamKnown || Battle.TeamRoom.IsInRoom || Battle.Data.IsGameSuc || TeamBattleModel.HasEnoughMembers;

    /// <summary>Whether to offer a level. Players who have left a team can't win a prize in this battle any more, even in another team.</summary>
    static bool OffersLevel => CanTeamTakePart && !Battle.TeamRoom.HasLeft;

    protected override string StartTextId
    {
        get
        {
            if (!HasTeam) return TextId.Join;
            return OffersLevel ? TextId.Play : TextId.Continue;
        }
    }

    protected override void Refresh()
    {
        if (Battle.TeamRoom.HasLeft) Sentence.SetText(TextId.YouLeftTheTeam);
        else if (!HasTeam) Sentence.SetText(JoinATeamFirst);
        else Sentence.SetText(isRequesting || CanTeamTakePart ? TakeYourTeamToTheTop : TeamIsTooSmall);
        Rewards.Children = [.. Enumerable.Range(1, 3).Select(static place => new RewardCell(TeamBattleModel.GetBattleAward(place)!, place == 1 ? 180 : 150))];
        base.Refresh();
    }

    /// <summary>Asks whether the team takes part already. A team that has shrunk since it joined stays in the battle.</summary>
    protected override void OnEnter()
    {
        base.OnEnter();
        isRequesting = HasTeam && !CanTeamTakePart;
        if (isRequesting) Battle.TeamRoom.FindRoom(_ =>
        {
            isRequesting = false;
            if (IsOpen) Refresh();
        });
    }

    protected override void OnAccepted(Action next)
    {
        if (!HasTeam) UIHallView.Instance?.Jump(HallTab.Team);
        else if (OffersLevel) UIBeforeLevel.OnShow();
        next();
    }
}

namespace Tumbletray.Game;

/// <summary>The invitation to the battle. It says what is still missing: a team, more members or just a won level.</summary>
public sealed class UITeamBattleStart : UIEventStart
{
    /// <summary>Whether the game is still asking if the player's team takes part already.</summary>
    bool isAsking;

    static TeamBattleModel Battle => TeamBattleModel.Instance;

    public static void OnShow(Action? action = null) => UIManager.Instance.Show<UITeamBattleStart>(closed: action);

    public UITeamBattleStart() : base("ID30314", Camp())
    {
        (Room, Accent) = (700, Accent.Of(0xD8304A));
        this.Listen(EventEnum.TeamProfileChange, Refresh);
    }

    static Stage Camp() => new("camp", 620)
    {
        Crowd = [Stage.Standing("drummer", 330, -250), Stage.Standing("shield", 400), Stage.Standing("drummer", 330, 250)],
    };

    protected override long SecondsLeft => Battle.RoundLeft;

    static bool HasTeam => QZGuildAgentMgr.Instance.HasTeam;

    /// <summary>Whether the player's team can take part. True until its size is known.</summary>
    static bool IsReady => !TeamRoom.IsTeamKnown || Battle.Room.IsInRoom || Battle.Data.IsGameSuc || TeamBattleModel.CanFight;

    /// <summary>Whether to offer a level. Players who have left a team win nothing more in this battle, even in another team.</summary>
    static bool OffersLevel => IsReady && !Battle.Room.HasLeft;

    protected override string CallId => !HasTeam ? "ID30213" : OffersLevel ? "ID769" : "ID54";

    protected override void Refresh()
    {
        Sentence.SetKeyId(Battle.Room.HasLeft ? "ID32703" : !HasTeam ? "ID998" : isAsking || IsReady ? "ID1000" : "ID999");
        Prizes.Children = [.. new[] { 1, 2, 3 }.Select(static place => new UIAwardLay(TeamBattleModel.GetBattleAward(place)!, place == 1 ? 180 : 150))];
        base.Refresh();
    }

    /// <summary>Asks whether the team takes part already. This is possible even if it is too small by now.</summary>
    protected override void OnEnter()
    {
        base.OnEnter();
        isAsking = HasTeam && !IsReady;
        if (isAsking) Battle.Room.Find(_ =>
        {
            isAsking = false;
            if (IsAcitive()) Refresh();
        });
    }

    protected override void Begin(Action next)
    {
        if (!HasTeam) UIHallView.Instance?.Jump(OpenType.Team);
        else if (OffersLevel) UILevelEnterPro.OnShow();
        next();
    }

    [PictureScene("team-battle-start")]
    static void Picture(Host host) => EventScenes.BeginAtHome(host, KXCOPSNode.ps_teamBattle, static () =>
    {
        Battle.Meet();
        Battle.Room.Start();
        OnShow();
    });
}

namespace Tumbletray.Game;

/// <summary>Introduces the battle and tells what is missing: a team, more friends, or only a won level.</summary>
public sealed class UITeamBattleStart : UIEventStart
{
    /// <summary>Nothing is known about the player's team yet.</summary>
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

    /// <summary>Until somebody knows better, the team is large enough.</summary>
    static bool IsReady => !TeamRoom.IsTeamKnown || Battle.Room.IsInRoom || Battle.Data.IsGameSuc || TeamBattleModel.CanFight;

    /// <summary>Whoever has left a team wins nothing in this battle any more, in no team.</summary>
    static bool OffersLevel => IsReady && !Battle.Room.HasLeft;

    protected override string CallId => !HasTeam ? "ID30213" : OffersLevel ? "ID769" : "ID54";

    protected override void Refresh()
    {
        Sentence.SetKeyId(Battle.Room.HasLeft ? "ID32703" : !HasTeam ? "ID998" : isAsking || IsReady ? "ID1000" : "ID999");
        Prizes.Children = [.. new[] { 1, 2, 3 }.Select(static place => new UIAwardLay(TeamBattleModel.GetBattleAward(place)!, place == 1 ? 180 : 150))];
        base.Refresh();
    }

    /// <summary>The team may be in a room already, whatever its size is now.</summary>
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

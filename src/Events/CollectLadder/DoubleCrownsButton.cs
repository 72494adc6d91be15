namespace Tumbletray.Game;

/// <summary>
/// A hall button beside the crown ladder. It shows how long won levels still bring twice as many crowns. It has no data and is only a model so
/// that start-up creates it.
/// </summary>
public sealed class DoubleCrownsButton : Singleton<DoubleCrownsButton>, IModel, IHallButton
{
    static BoosterModel Boosters => BoosterModel.Instance;

    void IModel.Init() { }

    /// <summary>The player can win this booster while levels contain no crowns. Its time then pauses until the next ladder.</summary>
    private protected override void OnFirstUse() =>
        EventGlobal.AddEvent(EventGlobal.EverySecond, static _ => Boosters.PauseDoubleCrowns(!CrownLadderModel.Instance.AreCrownsInLevels));

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 25, "double_crown", CrownLadderModel.Instance.OpenPage)
    {
        IsShown = static () => Boosters.HasDoubleCrowns() && CrownLadderModel.Instance.IsShownInHall(), SecondsLeft = Boosters.DoubleCrownsSecondsLeft,
    };
}

namespace Tumbletray.Game;

/// <summary>While won levels bring twice as many crowns, the hall says so beside their ladder.</summary>
public sealed class DoubleCrowns : Singleton<DoubleCrowns>, IModel, IHallButton
{
    static LevelItemModel Boosters => LevelItemModel.Instance;

    void IModel.Init() { }

    /// <summary>Wheels and the season pass bring them on days without crowns, too: they wait for the next ladder.</summary>
    private protected override void Begin() =>
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, static _ => Boosters.HoldCollectTime(!CollectModel.Instance.LieInLevels));

    HallButton IHallButton.HallButton => new(HallSide.Right, 25, "double_crown", CollectModel.Instance.OnClickCollectActivit)
    {
        IsShown = static () => Boosters.IsHaveDoubleCollect() && CollectModel.Instance.IsShowIcon(), SecondsLeft = Boosters.GetDoubleCollect,
    };
}

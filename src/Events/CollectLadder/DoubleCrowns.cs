namespace Tumbletray.Game;

/// <summary>While won levels bring twice as many crowns, the hall says so beside their ladder.</summary>
public sealed class DoubleCrowns : Singleton<DoubleCrowns>, IModel, IHallButton
{
    static LevelItemModel Boosters => LevelItemModel.Instance;

    void IModel.Init() { }

    HallButton IHallButton.HallButton => new(HallSide.Right, 25, "double_crown", CollectModel.Instance.OnClickCollectActivit)
    {
        IsShown = static () => Boosters.IsHaveDoubleCollect() && CollectModel.Instance.IsShowIcon(), SecondsLeft = Boosters.GetDoubleCollect,
    };
}

namespace Tumbletray.Game;

/// <summary>
/// A sale that lasts a few days. The player can buy only one of its packs; the most expensive one contains all the others.
/// </summary>
public sealed class BigSale : Singleton<BigSale>, IModel, IHallButton, IHallPopUps
{
    internal static ScheduleOccurrence? Offer => Schedule.Instance.GetOffer(ScheduleNode.ps_singleChoice);

    public void Init() { }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 70, "megaphone", () => UIBigSaleView.OnShow())
    {
        IsShown = static () => Offer is not null, SecondsLeft = static () => Offer?.SecondsLeft ?? 0,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("singleChoice", UIBigSaleView.OnShow) { IsDue = static () => Offer is not null, Kind = PopUpKind.Offer },
    ];
}

namespace Tumbletray.Game;

/// <summary>The golden pass in other parts of the game: its advantages, and where it is for sale.</summary>
public sealed partial class PassModel : IMembership, ILookOwner, IShopShelf, IRevivalOffer
{
    bool IMembership.IsMember => Data.IsUnLockPay;

    bool IMembership.IsOffered => IsGoldenPassOffered;

    void IMembership.OpenOffer() => UIGatePassActive.OnShow();

    string IShopShelf.PackId => ShopPassPack.Id;

    float IShopShelf.Height => 540;

    bool IShopShelf.IsShown => IsGoldenPassOffered;

    ShopCell IShopShelf.Create() => new ShopPassPack();

    bool ILookOwner.HasFrame(int frame) => frame == Wardrobe.PassFrame && Data.IsUnLockPay;

    bool ILookOwner.HasNameStyle(int style) => style switch
    {
        Wardrobe.PassNameStyle => Data.IsUnLockPay,
        Wardrobe.SpecialNameStyle => IsGetPassFront(),
        _ => false,
    };

    RectNode? IRevivalOffer.CreateRevivalOffer(bool isOutOfTime, Action onBought)
    {
        var offer = new UILevelGatePass();
        offer.Init(onBought, isOutOfTime ? UIGatePassActive.TimeUp : UIGatePassActive.FullTray);
        return offer.Active ? offer : null;
    }
}

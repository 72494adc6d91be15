namespace Tumbletray.Game;

/// <summary>The golden pass in other parts of the game: its advantages, and where it is for sale.</summary>
public sealed partial class PassModel : IGoldenPass, ILookOwner, IShopShelf
{
    bool IGoldenPass.IsOwned => Data.IsUnLockPay;

    bool IGoldenPass.IsOffered => IsGoldenPassOffered;

    void IGoldenPass.OpenOffer() => UIGatePassActive.OnShow();

    RectNode? IGoldenPass.CreateRevivalOffer(bool isOutOfTime, Action onBought)
    {
        var offer = new UILevelGatePass();
        offer.Init(onBought, isOutOfTime ? UIGatePassActive.TimeUp : UIGatePassActive.FullTray);
        return offer.Active ? offer : null;
    }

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
}

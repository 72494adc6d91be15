namespace Tumbletray.Game;

/// <summary>The page of the ordinary vault, which contains coins, boosters and lives.</summary>
public sealed partial class UIAscendVaultView : VaultPage
{
    const string WinsTakeYouUp = "ID32613";

    public UIAscendVaultView() : base(AscendVaultModel.Instance) =>
        Sign.Children = [new TextI18N(WinsTakeYouUp, TextStyles.OnScene with { Size = 40 }) { Anchor = Anchor.Fill, SmallestSize = 32 }];

    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UIAscendVaultView>(view => view.IsRoundOver = isRoundOver, onClosed);
}

/// <summary>The page of the golden vault, which contains only coins.</summary>
public sealed partial class UIAscendVaultGoldView : VaultPage
{
    const string UpToCoins = "ID1296";

    static AscendVaultGoldModel Vault => AscendVaultGoldModel.Instance;

    readonly TextI18N totalCoinsText;

    /// <summary>The coins that the player gets at once for buying the vault.</summary>
    readonly ButtonGift coinsForBuying;

    public UIAscendVaultGoldView() : base(Vault)
    {
        Sign.Children = [totalCoinsText = new TextI18N(UpToCoins, TextStyles.OnOrange with { Size = 60 }, 0) { Anchor = Anchor.Fill }];
        BuyButton.Add(coinsForBuying = new ButtonGift { Offset = new(456, 0) });
        // The button makes room for the coins beside it.
        BuyButton.Offset -= new Vector2(116, 0);
        BuyButton.Size = new(600, BuyButton.Size.Y);
    }

    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UIAscendVaultGoldView>(view => view.IsRoundOver = isRoundOver, onClosed);

    protected override void Refresh()
    {
        base.Refresh();
        totalCoinsText.Args = [I18N.FormatNumber(Vault.Data.MaxShow)];
        coinsForBuying.SetReward(Vault.Data.StartBuyAward.FirstOrDefault());
        bool hasMissedUnlocking = Vault.Data is { IsBuy: true, IsPlayLock: false };
        if (hasMissedUnlocking) After(0.4f, ShowLockAni);
    }

    protected override void ShowLockAni()
    {
        Vault.ChangeLockStatus();
        base.ShowLockAni();
    }
}

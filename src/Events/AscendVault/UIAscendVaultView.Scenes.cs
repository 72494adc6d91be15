/*
 * Sets up picture scenes of both vault pages: a scene starts a game for the vault's schedule node,
 * begins a new round, adds wins and only then opens its page or pop-up.
 */
namespace Tumbletray.Game;

public sealed partial class UIAscendVaultView
{
    [PictureScene("vault")]
    static void Picture(Host host) => ShowVault(host, wins: 8, isBought: false);

    [PictureScene("vault-bought")]
    static void Bought(Host host) => ShowVault(host, wins: 15, isBought: true);

    /// <summary>The vault in the pop-up before a level.</summary>
    [PictureScene("vault-summary")]
    static void BeforeLevel(Host host) => PrepareVault(host, wins: 8, UIBeforeLevel.OnShow);

    static void ShowVault(Host host, int wins, bool isBought) => PrepareVault(host, wins, () =>
    {
        OnShow();
        if (!isBought) return;
        // The claim sits in the purchase callback because Claim returns null until the vault is
        // bought.
        GameController.Instance.After(1, static () => AscendVaultModel.Instance.Buy(static _ => AscendVaultModel.Instance.Claim(step: 0)));
        // Shows the claimed step.
        GameController.Instance.After(1.2f, static () => OnShow());
    });

    static void PrepareVault(Host host, int wins, Action next) => EventScenes.StartGame(host, ScheduleNode.ps_ascentVault, () =>
    {
        var vault = AscendVaultModel.Instance;
        // Must precede AddWins: it resets the wins to 0 and loads the ladder, without which
        // AddWins does nothing.
        vault.StartRound(Schedule.Instance.GetOccurrence(vault.Node));
        vault.AddWins(wins);
        next();
    });
}

public sealed partial class UIAscendVaultGoldView
{
    [PictureScene("vault-gold")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_goldVault, () =>
    {
        Vault.StartRound(Schedule.Instance.GetOccurrence(Vault.Node));
        // Reaches the leading steps that need at most 11 wins; unbought, they stay locked.
        Vault.AddWins(11);
        OnShow();
    });
}

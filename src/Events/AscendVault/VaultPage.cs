namespace Tumbletray.Game;

/// <summary>
/// The page of a vault, with its door at the top and a path of steps that leads up to it. A mole stands on the player's current step.
/// </summary>
public abstract class VaultPage : UIPage
{
    /// <summary>The text "Unlock the vault to claim this."</summary>
    const string UnlockTheVault = "ID1249";

    readonly IVault vault;
    readonly Image door;
    readonly ListView<AscendItem> rows;
    readonly TextButton claimAllButton;
    IReadOnlyList<VaultStep> steps = [];

    /// <summary>Whether the round is over. Leaving the page then claims the remaining rewards.</summary>
    protected bool IsRoundOver { get; set; }

    internal PriceButton BuyButton { get; }

    /// <summary>The sign above the door.</summary>
    protected RectNode Sign { get; }

    protected override bool ReplaysEntrance => true;

    protected VaultPage(IVault vault) : base(
        vault.Definition.SceneryName, vault.Definition.Colour, vault.Definition.TitleId,
        secondsLeft: () => vault.RoundSecondsLeft,
        openHelp: () => UIPictureHelpView.OnShow(
            vault.Definition.TitleId,
            ("table", "cup_gold", "ID32613"), // Each level you win takes you further up the vault.
            (vault.Definition.SceneryName, "lock_open", "ID32614"))) // Unlock the vault, and all you have reached is yours!
    {
        this.vault = vault;
        bool isGolden = vault is AscendVaultGoldModel;
        string stone = isGolden ? "step_gold" : "step_steel";
        Content =
        [
            door = new Image { Sprite = isGolden ? BankVault.GoldenDoor : BankVault.WinnersDoor, Offset = BankVault.Doorway, Size = new(290) },
            // The last step is in the first row, at the top.
            rows = PathStep.CreateList<AscendItem>(
                create: () => new(vault, stone, OnStepTapped),
                fill: (row, i) => row.InitItem(steps[^(i + 1)], number: steps.Count - i, CurrentStep),
                heightOf: i => PathStep.HeightOf(steps.Count - i, CurrentStep)),
            Sign = new RectNode("sign") { Anchor = Anchor.Top, Offset = new(0, -362), Size = new(700, 104) },
            BuyButton = new PriceButton(TextId.Unlock, Buy) { Anchor = Anchor.Bottom, Offset = new(0, 170), Size = new(680, 180) },
            claimAllButton = new TextButton(TextId.ClaimAll, ClaimAll)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 170), Size = new(600, 180),
            },
        ];
        // If the time runs out while the page is open, the vault can no longer be bought.
        this.EachSecond(() =>
        {
            if (!IsOpen || IsRoundOver || vault.RoundSecondsLeft > 0) return;
            IsRoundOver = true;
            ShowSteps();
        });
    }

    /// <summary>The number of the next step to reach, from 1. If all steps are reached, it is one higher than the last step.</summary>
    int CurrentStep => steps.Count(static step => step.IsReached) + 1;

    protected override void Refresh()
    {
        IsRoundOver |= vault.RoundSecondsLeft < 1;
        // The schedule limits how often the vault pops up. Opening its page counts, too.
        if (!IsRoundOver) Schedule.Instance.CountAsSeen(vault.Definition.Node);
        vault.MarkStepsAsSeen();
        ShowSteps();
        rows.ScrollTo(steps.Count - CurrentStep, alignment: PathStep.CurrentStepPosition);
    }

    void ShowSteps()
    {
        // The vault lists claimed steps last, but on the path they keep their places.
        steps = [.. vault.Steps.OrderBy(static step => step.Wins)];
        rows.Count = steps.Count;
        rows.Refresh();
        BuyButton.Active = !vault.IsBought && !IsRoundOver;
        BuyButton.MoneyPrice = Schedule.Instance.GetOccurrence(vault.Definition.Node)?.Price;
        claimAllButton.Active = vault.IsBought && steps.Count(static step => step is { IsReached: true, IsClaimed: false }) > 1;
    }

    /// <summary>Claims a step. If that isn't possible, shows its rewards or points to the button that buys the vault.</summary>
    void OnStepTapped(AscendItem row, VaultStep step)
    {
        if (!step.IsReached) RewardTooltip.OnShow(row, step.Rewards);
        else if (!vault.IsBought)
        {
            UIToast.OnShow(I18N.GetText(IsRoundOver ? TextId.EventIsOver : UnlockTheVault));
            BuyButton.Pulse();
        }
        else if (vault.Claim(step.Index) is { } rewards)
        {
            // Negative, so the rewards hang above the step.
            RewardRise.Show(row, rewards, distanceBelow: -190);
            ShowSteps();
        }
    }

    void Buy() => vault.Buy(rewards =>
    {
        RewardRise.Show(door, rewards, distanceBelow: 0);
        if (IsOpen) ShowLockAni();
    });

    /// <summary>Animates the vault being unlocked.</summary>
    protected virtual void ShowLockAni()
    {
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        door.ShakeAngles(new(0, 0, 8), 0.6f, 14);
        new Sequence().Append(door.ScaleTo(1.14f, 0.3f, Ease.OutBack)).Append(door.ScaleTo(1, 0.3f));
        door.Add(new RectNode { Components = [new Particles(ParticleEffects.Popper)] }).Destroy(4);
        ShowSteps();
    }

    void ClaimAll() => vault.ClaimAll(ShowSteps);

    public override void OnCloseClick()
    {
        if (IsRoundOver) vault.ClaimAll(Close);
        else Close();
    }

    protected override void OnExit()
    {
        if (!IsRoundOver) return;
        // The page can also close without a tap on its button. The player gets the rewards in any case.
        vault.ClaimAll(static () => { });
        vault.EndRound();
    }

    [Obsolete("Use IsRoundOver")] protected bool _isFinish { get => IsRoundOver; set => IsRoundOver = value; }
}

/// <summary>A step, with the wins that it requires and its rewards.</summary>
sealed class AscendItem : PathStep
{
    readonly IVault vault;
    readonly Stack rewardPictures;
    VaultStep step = null!;

    public AscendItem(IVault vault, string stone, Action<AscendItem, VaultStep> onTapped) : base(
        stone, characterModel: "mole", progressPicture: "cup_gold", vault.Definition.Colour)
    {
        this.vault = vault;
        // Steps fade out below the door.
        FadeHeight = 1530;
        Reward.Tapped = () => onTapped(this, step);
        // A step can have several rewards. They replace the usual picture.
        Reward.Picture.Active = false;
        rewardPictures = Reward.Holder.Add(new Stack { Offset = new(0, -50), Gap = -44 });
    }

    public void InitItem(VaultStep step, int number, int currentNumber)
    {
        this.step = step;
        float width = step.Rewards.Count switch { 1 => 330, 2 => 210, _ => 150 };
        rewardPictures.Children = [.. step.Rewards.Take(4).Select(reward => new RewardCell(reward, width))];
        // Several rewards are wider, so the lock is further down.
        Reward.Lock.Offset = step.Rewards.Count > 1 ? new(184, -116) : new(166, 6);
        rewardPictures.Alpha = step.IsClaimed ? 0.55f : 1;
        bool isUnclaimed = step is { IsReached: true, IsClaimed: false };
        Reward.IsClaimed = step.IsClaimed;
        Reward.IsClaimable = isUnclaimed && vault.IsBought;
        Reward.Lock.Active = !vault.IsBought;
        Show(number, currentNumber, done: Math.Min(vault.Wins, step.Wins), goal: step.Wins);
    }
}

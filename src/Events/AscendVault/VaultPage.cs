namespace Tumbletray.Game;

/// <summary>
/// The page of a vault, with its door at the top and a path of steps that leads up to it. A mole stands on the player's current step.
/// </summary>
public abstract class VaultPage : UIPage
{
    readonly IVault vault;
    readonly Image door;
    readonly ListView<AscendItem> rows;
    readonly TextButton revealAllBtn;
    IReadOnlyList<VaultStep> steps = [];

    /// <summary>Whether the round is over. Leaving the page then claims the remaining rewards.</summary>
    protected bool _isFinish;

    internal PriceButton BuyBtn { get; }

    /// <summary>The sign above the door.</summary>
    protected RectNode Sign { get; }

    protected override bool EntersAgain => true;

    protected VaultPage(IVault vault) : base(
        vault.Look.Mood, vault.Look.Colour, vault.Look.TitleId,
        () => vault.RoundLeft,
        () => UIPictureHelpView.OnShow(vault.Look.TitleId, ("table", "cup_gold", "ID32613"), (vault.Look.Mood, "lock_open", "ID32614")))
    {
        this.vault = vault;
        (string Stone, Sprite Door) look = vault.Look.Mood == "goldvault"
            ? ("step_gold", BankVault.GoldenDoor)
            : ("step_steel", BankVault.WinnersDoor);
        Content =
        [
            door = new Image { Sprite = look.Door, Offset = BankVault.Doorway, Size = new(290) },
            rows = JourneyStep.List<AscendItem>(
                () => new(vault, look.Stone, Claim),
                (row, i) => row.InitItem(steps[^(i + 1)], steps.Count - i, Now),
                i => JourneyStep.HighOf(steps.Count - i, Now)),
            Sign = new RectNode("sign") { Anchor = Anchor.Top, Offset = new(0, -362), Size = new(700, 104) },
            BuyBtn = new PriceButton("ID30219", OnBuyBtnClick) { Anchor = Anchor.Bottom, Offset = new(0, 170), Size = new(680, 180) },
            revealAllBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30206", OnClickReveAllBtnClick)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 170), Size = new(600, 180),
            },
        ];
        // If the time runs out while the page is open, the vault can no longer be bought.
        this.EachSecond(() =>
        {
            if (!IsAcitive() || _isFinish || vault.RoundLeft > 0) return;
            _isFinish = true;
            Show();
        });
    }

    /// <summary>The number of the next step to reach, from 1. If all steps are reached, it is one higher than the last step.</summary>
    int Now => steps.Count(static step => step.IsReached) + 1;

    protected override void Refresh()
    {
        _isFinish |= vault.RoundLeft < 1;
        if (!_isFinish) VanteoSdkManager.Instance.OpenActivity(vault.Look.Node);
        vault.ChangeOverItemData();
        Show();
        rows.ScrollTo(steps.Count - Now, place: JourneyStep.Standing);
    }

    void Show()
    {
        steps = [.. vault.Steps.OrderBy(static step => step.Wins)];
        rows.Count = steps.Count;
        rows.Refresh();
        BuyBtn.Active = !vault.IsBought && !_isFinish;
        BuyBtn.Money = VanteoSdkManager.Instance.GetPosItem(vault.Look.Node)?.Price;
        revealAllBtn.Active = vault.IsBought && steps.Count(static step => step is { IsReached: true, IsClaimed: false }) > 1;
    }

    void Claim(AscendItem row, VaultStep step)
    {
        if (!step.IsReached) RewardTipsShow.OnShow(row, step.Rewards);
        else if (!vault.IsBought)
        {
            UITipView.OnShow(I18N.GetText(_isFinish ? "ID524" : "ID1249"));
            BuyBtn.Pulse();
        }
        else if (vault.Claim(step.Index) is { } rewards)
        {
            RewardRise.Show(row, rewards, below: -190);
            Show();
        }
    }

    void OnBuyBtnClick() => vault.Buy(rewards =>
    {
        RewardRise.Show(door, rewards, below: 0);
        if (IsAcitive()) ShowLockAni();
    });

    /// <summary>Animates the vault being unlocked.</summary>
    protected virtual void ShowLockAni()
    {
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        door.ShakeAngles(new(0, 0, 8), 0.6f, 14);
        new Sequence().Append(door.ScaleTo(1.14f, 0.3f, Ease.OutBack)).Append(door.ScaleTo(1, 0.3f));
        door.Add(new RectNode { Components = [new Particles(Bursts.Popper)] }).Destroy(4);
        Show();
    }

    void OnClickReveAllBtnClick() => vault.ClaimAll(Show);

    public override void OnCloseClick()
    {
        if (_isFinish) vault.ClaimAll(Close);
        else Close();
    }

    protected override void OnExit()
    {
        if (!_isFinish) return;
        vault.ClaimAll(static () => { });
        vault.Leave();
    }
}

/// <summary>A step, with the wins that it requires and its rewards.</summary>
sealed class AscendItem : JourneyStep
{
    readonly IVault vault;
    readonly Stack rewards;
    VaultStep step = null!;

    public AscendItem(IVault vault, string stone, Action<AscendItem, VaultStep> claim) : base(stone, "mole", "cup_gold", vault.Look.Colour)
    {
        this.vault = vault;
        Horizon = 1530;
        Prize.Clicked = () => claim(this, step);
        Prize.Thing.Active = false;
        rewards = Prize.Place.Add(new Stack { Offset = new(0, -50), Gap = -44 });
    }

    public void InitItem(VaultStep step, int place, int now)
    {
        this.step = step;
        float width = step.Rewards.Count switch { 1 => 330, 2 => 210, _ => 150 };
        rewards.Children = [.. step.Rewards.Take(4).Select(reward => new UIAwardLay(reward, width))];
        // Several rewards are wider, so the lock is further down.
        Prize.Lock.Offset = step.Rewards.Count > 1 ? new(184, -116) : new(166, 6);
        rewards.Alpha = step.IsClaimed ? 0.55f : 1;
        bool isDue = step is { IsReached: true, IsClaimed: false };
        (Prize.IsTaken, Prize.IsWaiting, Prize.Lock.Active) = (step.IsClaimed, isDue && vault.IsBought, !vault.IsBought);
        Show(place, now, Math.Min(vault.Wins, step.Wins), step.Wins);
    }
}

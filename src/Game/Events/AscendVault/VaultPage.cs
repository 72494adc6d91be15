/*
 * Shows the reward ladder of an IVault, which keeps the wins, the purchase and the claims, while
 * the page holds just the list of steps it last read. Refresh and each change end in Show, which
 * reads the vault again and sets rows and buttons from it. A tap on an AscendItem comes back to
 * Claim with the row and its present step, and Claim decides by reached and bought what happens.
 * Once _isFinish is set, nothing can be bought and leaving claims what is left. VaultStrip draws
 * the nearest step of the same vault for the time before a level.
 */
namespace Tumbletray.Game;

/// <summary>A vault with its door, a mole who looks after it, and the ladder of what is in there.</summary>
public abstract class VaultPage : UIListPage
{
    static readonly (string, string)[] help = [("cup_gold", "ID32613"), ("lock_open", "ID32614")];

    readonly IVault vault;
    readonly Image door;
    readonly ListView<AscendItem> rows;
    readonly Label wins;
    readonly TextButton revealAllBtn;
    /// <summary>
    /// The rows look steps up here by index, so the list has to be replaced before rows.Count is
    /// set or the rows are refreshed.
    /// </summary>
    IReadOnlyList<VaultStep> steps = [];

    /// <summary>The round is over; what is left is claimed on the way out.</summary>
    protected bool _isFinish;

    internal PriceButton BuyBtn { get; }

    /// <summary>Beside the door, above the wins.</summary>
    protected RectNode Sign { get; }

    protected override bool EntersAgain => true;

    protected VaultPage(IVault vault, string place)
        : base(place, vault.Colour, vault.TitleId, headerHeight: 400, footerHeight: 190, () => VanteoSdkManager.Instance.GetSeverEndTime(vault.Node), () => UIPictureHelpView.OnShow(vault.TitleId, help))
    {
        this.vault = vault;
        Header.Children =
        [
            new Image(Bits.Glow) { Offset = new(-250, 0), Size = new(720), Tint = new(1, 0.95f, 0.75f, 0.5f) },
            door = new Image { Sprite = Things.LargePortrait(vault.Thing), Offset = new(-250, 6), Size = new(420) },
            new Image { Sprite = Things.LargePortrait("mole"), Offset = new(-20, -70), Size = new(260) }.Repeat(static mole => new Sequence()
                .Wait(1.6f).Append(mole.OffsetToY(-52, 0.14f, Ease.OutQuad)).Append(mole.OffsetToY(-70, 0.14f, Ease.InQuad))),
            Sign = new RectNode("sign") { Offset = new(290, 92), Size = new(420, 150) },
            new Image(Accent.Card)
            {
                Offset = new(290, -62), Size = new(360, 150),
                Children = [new Image { Sprite = Things.Portrait("cup_gold"), Offset = new(-104, 8), Size = new(140) }, wins = new Label("", Lettering.OnScene with { Size = 84 }) { Offset = new(52, 8), Size = new(200, 100), Wrap = false }],
            },
        ];
        // The bind lambda reads the field steps when a row is filled, not when the page is built,
        // so a new list needs no new rows.
        List.Children = [rows = new ListView<AscendItem>(_ => new(Claim), (row, i) => row.InitItem(steps[i], vault)) { Anchor = Anchor.Fill, RowHeight = AscendItem.High, Gap = 14, Margin = 8 }];
        // Both buttons lie in the same place. Show keeps them apart: one needs an unbought vault,
        // the other a bought one.
        Footer.Children =
        [
            BuyBtn = new PriceButton("ID30219", OnBuyBtnClick) { Offset = new(0, 12), Size = new(660, 164) },
            revealAllBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30206", OnClickReveAllBtnClick) { Offset = new(0, 12), Size = new(560, 164) },
        ];
    }

    protected override void Refresh()
    {
        // A finished round is shown for its leftovers only and must not be opened as an activity
        // again.
        if (!_isFinish) VanteoSdkManager.Instance.OpenActivity(vault.Node);
        vault.ChangeOverItemData();
        rows.ScrollTo(Vector2.Zero);
        Show();
    }

    void Show()
    {
        steps = vault.Steps;
        rows.Count = steps.Count;
        rows.Refresh();
        wins.Text = $"{vault.Wins}";
        BuyBtn.Active = !vault.IsBought && !_isFinish;
        BuyBtn.Money = VanteoSdkManager.Instance.GetPosItem(vault.Node)?.Price;
        // Shown from two claimable steps on, since a single one has its own button in its row.
        // With four steps reached and three claimed it stays hidden; with two claimed it appears.
        revealAllBtn.Active = vault.IsBought && steps.Count(static step => step is { IsReached: true, IsClaimed: false }) > 1;
    }

    void Claim(AscendItem row, VaultStep step)
    {
        // Being reached is tested before being bought, so a step still ahead shows its contents
        // even in an unbought vault, and the hint to buy comes only where buying would bring
        // something at once.
        if (!step.IsReached) RewardTipsShow.OnShow(row, step.Rewards);
        else if (!vault.IsBought)
        {
            UITipView.OnShow(I18N.GetText("ID1249"));
            BuyBtn.Pulse();
        }
        else if (vault.Claim(step.Index) is { } rewards)
        {
            RewardRise.Show(row, rewards, below: -190);
            // The claimed step changes its row and may leave fewer than two to claim, so rows and
            // buttons are read anew. When vault.Claim gives null, neither this nor the rising
            // rewards happen.
            Show();
        }
    }

    /// <summary>
    /// The vault calls back with the rewards that come at once. They rise in any case, but the
    /// locks and the redraw wait on IsAcitive, so a page that is no longer active isn't animated.
    /// </summary>
    void OnBuyBtnClick() => vault.Buy(rewards =>
    {
        RewardRise.Show(door, rewards);
        if (IsAcitive()) ShowLockAni();
    });

    /// <summary>The locks spring open, one after another.</summary>
    protected virtual void ShowLockAni()
    {
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        door.ShakeAngles(new(0, 0, 8), 0.6f, 14);
        new Sequence().Append(door.ScaleTo(1.14f, 0.3f, Ease.OutBack)).Append(door.ScaleTo(1, 0.3f));
        // The burst gets a node of its own at the door's place, so it doesn't shake and scale with
        // the door. The node is removed after 4 seconds.
        Header.Add(new RectNode { Offset = door.Offset, Components = [new Particles(Bursts.Popper)] }).Destroy(4);
        // This turns locks into claim buttons and takes the buy button away. Show is private, so
        // an override has to call this base method, or the page keeps its unbought look until the
        // next Refresh.
        Show();
    }

    void OnClickReveAllBtnClick() => vault.ClaimAll(Show);

    public override void OnCloseClick()
    {
        // Close is handed over as the callback, so the page goes when the vault has finished
        // claiming.
        if (_isFinish) vault.ClaimAll(Close);
        else Close();
    }

    protected override void OnExit()
    {
        // Covers exits that don't pass through OnCloseClick. After the close button this is a
        // second ClaimAll, so the vault must accept the call with nothing left. Leave comes last,
        // after the claims.
        if (!_isFinish) return;
        vault.ClaimAll(static () => { });
        vault.Leave();
    }
}

/// <summary>Before a level: how far it is to the next step, and what waits there.</summary>
sealed class VaultStrip : Image
{
    public VaultStrip(IVault vault) : base(Accent.Of(vault.Colour).Card)
    {
        Anchor = Anchor.Fill;
        // Set before the search for a step, so a ladder that is claimed to its end still shows the
        // vault's picture.
        Children = [new Image { Sprite = Things.LargePortrait(vault.Thing), Anchor = Anchor.Left, Offset = new(150, 6), Size = new(290) }];
        // When there is nothing more to reach, what waits to be claimed.
        if ((vault.Steps.FirstOrDefault(static step => !step.IsReached) ?? vault.Steps.FirstOrDefault(static step => !step.IsClaimed)) is not { } next) return;
        ProgressBar bar;
        Add(bar = new ProgressBar { Offset = new(164, 76), Size = new(430, 70) });
        Add(new Image { Sprite = Things.Portrait("cup_gold"), Offset = new(-56, 80), Size = new(120) });
        Add(new Stack { Offset = new(164, -62), Gap = 10, Children = [.. next.Rewards.Take(4).Select(static reward => new UIAwardLay(reward, 140))] });
        // The wins are capped because the step may be one already reached: 12 wins on a step of 10
        // read as 10 of 10.
        bar.Show(Math.Min(vault.Wins, next.Wins), next.Wins);
    }
}

/// <summary>A step: how many wins it takes, what it holds, and whether it can be claimed.</summary>
sealed class AscendItem : ButtonAnimation
{
    public const float High = 186;

    readonly TextI18N overText;
    readonly Stack rewards;
    readonly ProgressBar bar;
    readonly Image lockSpr, duiGou, getBtn;
    /// <summary>
    /// Empty until InitItem has run, which must happen before the row can be tapped.
    /// </summary>
    VaultStep step = null!;

    public AscendItem(Action<AscendItem, VaultStep> claim) : base(Skins.Row, () => { })
    {
        // Set here because a base constructor argument can't use the instance. The lambda reads
        // the field at the tap, so a row that was filled again claims its newest step.
        Clicked = () => claim(this, step);
        Children =
        [
            new Image { Sprite = Things.Portrait("cup_gold"), Anchor = Anchor.Left, Offset = new(112, 26), Size = new(112) },
            overText = new TextI18N("ID840", Lettering.OnScene with { Size = 44 }, 0) { Anchor = Anchor.Left, Offset = new(112, -50), Size = new(176, 56), Wrap = false },
            rewards = new Stack { Offset = new(-16, 6), Gap = 2 },
            bar = new ProgressBar { Anchor = Anchor.Right, Offset = new(-136, 4), Size = new(220, 54) },
            getBtn = new Image(Skins.GreenButton)
            {
                Anchor = Anchor.Right, Offset = new(-136, 4), Size = new(224, 118),
                Children = [new TextI18N("ID195", Lettering.OnGreen with { Size = 48 }) { Inset = new(16, 6, 16, 24), Wrap = false }],
            },
            lockSpr = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Right, Offset = new(-136, 4), Size = new(112) },
            duiGou = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Offset = new(-136, 4), Size = new(110) },
        ];
    }

    public void InitItem(VaultStep step, IVault vault)
    {
        this.step = step;
        Sprite = step is { IsReached: true, IsClaimed: false } ? Skins.OwnRow : Skins.Row;
        overText.Args = [step.Wins];
        // Keeps the stack about equally wide: three rewards take 3 × 156 plus two gaps of 2, which
        // is 472, and four take 4 × 116 plus three gaps, which is 470. Rewards after the fourth
        // are not drawn.
        float width = step.Rewards.Count > 3 ? 116 : 156;
        rewards.Children = [.. step.Rewards.Take(4).Select(reward => new UIAwardLay(reward, width) { IsTaken = step.IsClaimed })];
        // Bar, tick, button and lock share one place. An unreached step shows the bar, a claimed
        // one the tick, and one that waits shows the button or, while the vault is unbought, the
        // lock. The button is a mere picture; the tap belongs to the whole row.
        bar.Active = !step.IsReached;
        bar.Show(Math.Min(vault.Wins, step.Wins), step.Wins);
        duiGou.Active = step.IsClaimed;
        getBtn.Active = step is { IsReached: true, IsClaimed: false } && vault.IsBought;
        lockSpr.Active = step is { IsReached: true, IsClaimed: false } && !vault.IsBought;
    }
}

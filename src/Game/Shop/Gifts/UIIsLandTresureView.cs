/*
 * Shows the island's packs as a column of rows, of which just the next one can be bought, with a
 * chest as the prize at the end. Refresh rebuilds the rows from the step that GiftModel keeps, so
 * the page holds no progress of its own. A row's button leads to Buy, which moves the model on,
 * shows the contents and then refreshes. The green button and other ways out share OnCloseClick,
 * which asks the model for the chest before the page closes.
 */
namespace Tumbletray.Game;

/// <summary>Packs on the way to an island. The chest that stands there belongs to who has bought them all.</summary>
public sealed class UIIsLandTresureView : UIPage
{
    readonly Stack content;
    readonly Image rewardObj;
    readonly ProgressBar process;
    readonly Button reciveBtn;
    /// <summary>
    /// True while the chest is on its way to the player, so that a second tap neither ends the gift
    /// again nor closes the page early. Refresh clears it and makes the chest visible again.
    /// </summary>
    bool isLeaving;

    static GiftModel Gifts => GiftModel.Instance;

    /// <summary>
    /// Read from the children at each call, because Refresh replaces the rows; don't hold on to one
    /// across a refresh.
    /// </summary>
    internal IReadOnlyList<OfferRow> Packs => [.. content.Children.OfType<OfferRow>()];

    /// <summary>
    /// If no island is open, the callback runs at once, so a caller that waits for the page to
    /// close still goes on.
    /// </summary>
    public static void OnShow(Action? notifyClose = null)
    {
        if (Gifts.IsIslandOpen) UIManager.Instance.Show<UIIsLandTresureView>(closed: notifyClose);
        else notifyClose?.Invoke();
    }

    public UIIsLandTresureView() : base("island", 0x1EA4C8, "ID31812", static () => Gifts.IslandSecondsLeft) => Content =
    [
        new TopBar { Anchor = Anchor.Top, Offset = new(0, -384) },
        content = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -460), Vertical = true, Gap = 22 },
        new Image { Sprite = Things.LargePortrait("island"), Anchor = Anchor.Bottom, Size = new(560), Offset = new(-230, 300) }.Repeat(UIResultAwardView.Breathe),
        rewardObj = new Image { Sprite = Things.LargePortrait("chest_gold"), Anchor = Anchor.Bottom, Size = new(250), Offset = new(-240, 270) },
        new Stack
        {
            Anchor = Anchor.Bottom, Offset = new(270, 330), Vertical = true, Gap = 18,
            Children =
            [
                new Stack { Gap = 10, Children = [new Image { Sprite = Things.Portrait("coins"), Size = new(120) }, new Label($"{Consts.IsLandGiftRewardCoins}", Lettering.OnOrange with { Size = 78 })] },
                process = new ProgressBar { Size = new(420, 62) },
                new TextI18N("ID31813", Lettering.OnScene with { Size = 42 }) { Size = new(460, 130), SmallestSize = 26 },
            ],
        },
        reciveBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(440, 160), Offset = new(270, 130) },
    ];

    protected override void Refresh()
    {
        VanteoEventMark.ShowPurchase(KXCString.storeNode_store);
        Gifts.OpenGift();
        (isLeaving, rewardObj.Alpha) = (false, 1);
        var packs = Gifts.IslandPacks;
        int next = Gifts.IslandStep;
        // With step 1 of 3 packs, row 0 is Taken, row 1 ForSale and row 2 Locked. Each row keeps
        // its own place for Buy.
        content.Children = [.. packs.Select((pack, place) =>
        {
            var row = new OfferRow(() => Buy(place)) { IsStep = true };
            row.Show(pack.PropsClass, Checkout.Money(pack.NewPrice), place < next ? OfferState.Taken : place == next ? OfferState.ForSale : OfferState.Locked);
            return row;
        })];
        process.Show(next, packs.Length);
        // Appears once the step has reached the number of packs, for example 3 of 3.
        reciveBtn.Active = next >= packs.Length;
    }

    void Buy(int place)
    {
        var packs = Gifts.IslandPacks;
        if (Gifts.TryBuyIsland(place))
            UIRewardBoxView.OnShow(packs[place].PropsClass, ResChangeType.IslandTreasure, () =>
            {
                // Refresh must come first: it makes new rows, and a stamp on the old one would
                // vanish with it.
                Refresh();
                Packs.ElementAtOrDefault(place)?.Stamp();
            }, pifu: 5);
    }

    /// <summary>Who has earned the chest takes it along, however the island is left.</summary>
    public override void OnCloseClick()
    {
        if (isLeaving) return;
        // Without a chest the page closes directly. With one, Close is handed to LoadReward as its
        // callback, so the page stays while the chest is fetched.
        if (Gifts.EndIsLandGift() is not { } chest)
        {
            Close();
            return;
        }
        isLeaving = true;
        reciveBtn.Active = false;
        UtilsTools.Instance.LoadReward(chest, rewardObj, Close);
    }

    [PictureScene("island")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(40);
        ((ILevelFollower)Gifts).LevelWon();
        // Moves the clock on a day at a time until the model opens an island. Buying the first
        // pack then lets the picture show a taken row and a due one.
        while (!Gifts.IsIslandOpen)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            Gifts.TryOpenNextGift();
        }
        Gifts.TryBuyIsland(0);
        OnShow();
    }
}

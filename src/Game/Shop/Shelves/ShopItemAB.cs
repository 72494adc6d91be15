/*
 * Shows one pack with several goods as a cell of the shop and sells it. Init keeps the pack in _db
 * and sets the picture, title, badge, coin sum, rewards and price from it, so that a refilled cell
 * carries nothing over from the last pack. StillLife draws the picture in layers and picks the
 * container by the pack's id. A tap on the price leads to OnClickBuy: ShopModel counts the
 * purchase, a reward view gets the contents, and an event makes HallShop rebuild its rows.
 */
namespace Tumbletray.Game;

/// <summary>A pack of coins and boosters: a little still life of it, what is in it, and its price.</summary>
sealed class ShopItemAB : ShopCell
{
    /// <summary>
    /// The PropID that is summed up in the coin label and kept out of the reward grid. StillLife
    /// leaves out the same id with a constant of its own, so the two must stay equal.
    /// </summary>
    const int Coins = 1000;

    /// <summary>The one that people should see first.</summary>
    const string BestValue = "ID20101";

    static readonly Colour[] colours = [0xFF7A4A, 0x38B8E8, 0x5CC86A, 0xB06CF0, 0xF2609A, 0xFFA01E];

    readonly Image card, ribbon, badge, rays;
    readonly TextI18N title, discounttxt;
    readonly StillLife picture = new() { Offset = new(-282, 12), Scale = new(0.9f) };
    readonly Label coins;
    readonly Stack rewards;
    readonly PriceButton buybtn;
    ShopConfigDB _db = new();

    public ShopItemAB() => Children =
    [
        card = new Image
        {
            Anchor = Anchor.Fill,
            Children =
            [
                rays = new Image(Bits.Rays) { Offset = new(-282, 20), Size = new(560), Tint = new(1, 0.86f, 0.4f, 0.9f) }.Repeat(Reactions.Turn),
                picture,
                coins = new Label("", Lettering.OnOrange with { Size = 80 }) { Anchor = Anchor.Bottom, Offset = new(-282, 74) },
                rewards = new Stack { Offset = new(206, 44), Columns = 4, Gap = 6 },
                buybtn = Price(OnClickBuy),
            ],
        },
        ribbon = new Image { Anchor = Anchor.Top, Offset = new(-170, -14), Size = new(560, 104), Children = [title = new TextI18N("", Lettering.OnRed) { Inset = new(36, 6, 36, 20), Wrap = false }] },
        badge = new Image(Skins.RedButton)
        {
            Anchor = Anchor.TopRight, Offset = new(-140, -14), Size = new(260, 108), Angles = new(0, 0, -5),
            Children = [discounttxt = new TextI18N("", Lettering.OnRed with { Size = 46 }) { Inset = new(20, 6, 20, 20), SmallestSize = 24 }],
        }.Repeat(Reactions.Beat),
    ];

    internal PriceButton BuyBtn => buybtn;

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        _db = packs[0];
        // CoinBg counts from 1 and is clamped to the table: 0 and 1 both give the first colour, 6
        // and 9 both give the last.
        var look = Accent.Of(colours[Math.Clamp(_db.CoinBg, 1, colours.Length) - 1]);
        (buybtn.Anchor, buybtn.Offset, buybtn.Money) = (Anchor.Bottom, new(206, 92), Checkout.Money(_db.Price));
        // The rays also serve as the flag for the best value: the next line reads rays.Active to
        // choose the card's skin, so this must be set first.
        rays.Active = _db.DiscountTxt == BestValue;
        (card.Sprite, ribbon.Sprite, title.Style) = (rays.Active ? Skins.OwnRow : look.Card, look.Ribbon, look.Letters with { Size = 58 });
        title.SetKeyId(_db.PackName);
        // "ID-1" stands for no text. The badge is hidden only if there is no discount either.
        badge.Active = _db.Discount > 0 || _db.DiscountTxt != "ID-1";
        // A discount wins over the text. It is a fraction: 0.25 becomes 25, and rounding keeps a
        // product just below a whole number from losing one.
        if (_db.Discount > 0) discounttxt.SetKeyId("ID986", (int)MathF.Round(_db.Discount * 100));
        else if (badge.Active) discounttxt.SetKeyId(_db.DiscountTxt);
        picture.Show(_db);
        // Several coin rewards in one pack add up: 500 and 300 show 800.
        coins.Text = $"{_db.PropsClass.Where(static reward => reward.PropID == Coins).Sum(static reward => reward.PropNum)}";
        rewards.Children = [.. _db.PropsClass.Where(static reward => reward.PropID != Coins).Select(static reward => new UIAwardLay(reward, 128))];
    }

    void OnClickBuy()
    {
        // TryBuy has already counted and saved the purchase when it returns true, so the contents
        // must be handed over right here. On false nothing is granted or announced.
        if (!ShopModel.Instance.TryBuy(_db)) return;
        // The plain pop-up books the contents as Shop. A reward box books them by the pack's id,
        // for example S003 as PremiumPack, and takes Box as its skin.
        if (_db.Box == -1) UIResultAwardView.OnShow(_db.PropsClass, ResChangeType.Shop);
        else UIRewardBoxView.OnShow(_db.PropsClass, ShopController.GetResChangeType(_db.PackID), pifu: _db.Box);
        // HallShop looks the pack up by this id. If it is no longer shown, its cell shrinks before
        // the rows are rebuilt.
        EventGlobal.DispatchEvent(EventEnum.BuyToUpdateShop, _db.PackID);
    }
}

/// <summary>What a pack holds, heaped up in something pretty.</summary>
sealed class StillLife : RectNode
{
    const int Coins = 1000;

    const float ContainerSize = 310, ContainerPlace = -24;

    /// <summary>From back to front.</summary>
    static readonly (Vector2 Place, float Size, float Angle)[] behind =
        [(new(0, 142), 136, 0), (new(-74, 122), 132, 10), (new(76, 122), 132, -10), (new(-138, 62), 124, 22), (new(140, 62), 124, -22)];

    /// <summary>
    /// The order of the children is the order of drawing: things lie behind the container, inside
    /// lies before it, and front covers the lower part of inside.
    /// </summary>
    readonly Image container, front, coins, moreCoins;
    readonly Image[] things, inside;
    readonly RectNode board;

    public StillLife()
    {
        Size = new(440, 380);
        Children =
        [
            new Image(Bits.Glow) { Offset = new(0, -150), Size = new(470, 130), Tint = new(0.3f, 0.16f, 0.1f, 0.45f) },
            .. things = [.. behind.Select(static place => new Image { Offset = place.Place, Size = new(place.Size), Angles = new(0, 0, place.Angle), KeepsShape = true })],
            container = new Image { Offset = new(0, ContainerPlace), Size = new(ContainerSize) },
            .. inside = [.. Enumerable.Range(-1, 3).Select(static place => new Image { Offset = new(68 * place - 8, 0), Size = new(128), Angles = new(0, 0, -14 * place), KeepsShape = true })],
            board = new RectNode("front") { Size = new(270, 44), Clips = true, Children = [front = new Image { Size = new(ContainerSize) }] },
            coins = new Image { Sprite = Things.Portrait("coins"), Offset = new(-138, -112), Size = new(140) },
            moreCoins = new Image { Sprite = Things.Portrait("coins"), Offset = new(142, -120), Size = new(124) },
        ];
    }

    public void Show(ShopConfigDB pack)
    {
        // Coins have fixed images of their own, so they take no place among the boosters.
        var boosters = pack.PropsClass.Where(static reward => reward.PropID != Coins).ToList();
        string name = ContainerOf(pack.PackID);
        float rim = RimOf(name);
        // What lies in it looks out behind its front, which is drawn once more.
        Put(inside, rim > 0 ? boosters.Take(inside.Length) : []);
        // An open container takes the first three boosters and the five places behind it the next
        // ones, eight in all. Without a rim there are only the five, and further boosters aren't
        // drawn.
        Put(things, rim > 0 ? boosters.Skip(inside.Length) : boosters);
        // The height of the rim, measured from the middle of the picture: for the crate -24 +
        // (0.55 - 0.5) * 310 = -8.5.
        float top = ContainerPlace + (rim - 0.5f) * ContainerSize;
        foreach (var thing in inside) thing.Offset = new(thing.Offset.X, top + 46);
        board.Active = rim > 0;
        board.Offset = new(-22, top - board.Size.Y / 2);
        // Takes back the board's offset so that the second picture lies exactly on the first. For
        // the crate the board is at (-22, -30.5) and the front at (22, 6.5), which add up to (0,
        // -24).
        front.Offset = new Vector2(0, ContainerPlace) - board.Offset;
        container.Sprite = front.Sprite = Things.LargePortrait(name);
        moreCoins.Active = pack.CoinBg > 1;
    }

    static void Put(Image[] places, IEnumerable<PropsClass> boosters)
    {
        PropsClass[] put = [.. boosters];
        for (int i = 0; i < places.Length; i++)
        {
            // Places without a booster are switched off, or they would still show the last pack's
            // goods. The check also keeps put[i] in range.
            places[i].Active = i < put.Length;
            if (places[i].Active) ResLoadMgr.Instance.LoadPro(places[i], put[i].PropID);
        }
    }

    /// <summary>How high the front of an open container is, as a part of its picture; 0 for those that are full or closed.</summary>
    static float RimOf(string container) => container switch { "wickerbasket" => 0.745f, "crate" => 0.55f, _ => 0 };

    /// <summary>
    /// RimOf knows the containers by these same names, so a renamed one must change in both. Packs
    /// that aren't listed, such as S006, get the golden chest.
    /// </summary>
    static string ContainerOf(string pack) => pack switch
    {
        "S001" => "wickerbasket", "SW01" => "gift_open_blue", "S000" => "picnicbasket", "S002" => "chest_open_red", "S003" => "crate", "S004" => "chest_open_purple", "S005" => "whale",
        _ => "chest_open_gold",
    };
}

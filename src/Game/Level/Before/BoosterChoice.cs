/*
 * Draws one booster as a card that is locked, in stock, sold out, free or unlimited, and turns
 * taps into choices. The card stores none of this: it reads the stock from BoosterModel and the
 * choice from ChosenBoosters, so UpdateUI can redraw it from scratch at any time. The pop-up calls
 * Init after ChosenBoosters.RestoreChoice, so that the card opens with the restored choice. A tap
 * on an unlocked booster toggles the choice if ChosenBoosters allows it, and otherwise opens the
 * purchase view.
 */
namespace Tumbletray.Game;

/// <summary>Lightning or a clock to take into the next level. A tap chooses the booster, or sells more if there are none left.</summary>
sealed class UILevelEnterProItem : GameButton // alias BoosterChoice
{
    readonly BoosterType type;
    readonly string picture;
    /// <summary>
    /// UpdateUI keeps exactly one of unlocked and locked active, as both fill the card.
    /// </summary>
    readonly RectNode unlocked, locked, badge, plus, freeLabel, chosenMark;
    readonly Image icon, unlimitedTime;
    readonly Label count;

    public UILevelEnterProItem(string name, BoosterType type, string picture)
    {
        Sprite = Skins.BlueCard;
        Name = name;
        this.type = type;
        this.picture = picture;
        Tapped = OnTapped;
        Size = new(250, 262);
        // A type without a row shows level 0 on the locked card.
        var row = BoosterTables.Instance.GetLevelItemConfigDB(type);
        Children =
        [
            unlocked = new RectNode("unlocked")
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    icon = new Image { Size = new(196), Offset = new(0, 12) },
                    badge = CreateBadge(Skins.RedButton, count = new Label("", TextStyles.OnRed with { Size = 50 }) { IsCounter = true }),
                    plus = CreateBadge(Skins.GreenButton, new Label("+", TextStyles.OnGreen with { Size = 62 }) { Offset = new(0, 3) }),
                    freeLabel = new Image(Skins.GreenButton)
                    {
                        Anchor = Anchor.Bottom, Size = new(200, 74), Offset = new(0, 14),
                        Children =
                        [
                            new TextI18N(TextId.Free, TextStyles.OnGreen with { Size = 44 }) { Inset = new(8, 2, 8, 10), SmallestSize = 28, Wrap = false },
                        ],
                    },
                    unlimitedTime = new Image(Skins.Pill)
                    {
                        Anchor = Anchor.Bottom, Size = new(220, 64), Offset = new(0, 14),
                        Children = [new Countdown(() => Stock.UnlimitedSecondsLeft(type), TextStyles.OnBlue with { Size = 36 }) { Inset = new(12, 0, 12, 4) }],
                    },
                    chosenMark = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.TopRight, Size = new(110), Offset = new(-20, -20) },
                ],
            },
            locked = new RectNode("locked")
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("lock"), Size = new(140), Offset = new(0, 34) },
                    new TextI18N(TextId.Level, TextStyles.OnGrey with { Size = 46 }, row?.LvLimit ?? 0)
                    {
                        Anchor = Anchor.Bottom, Size = new(220, 60), Offset = new(0, 54),
                    },
                ],
            },
        ];
        // The update every second also catches unlimited time running out, which changes the mark
        // and perhaps the tick without any tap.
        this.KeepUpdated(UpdateUI, EventEnum.UpdateLevelItemNum, EventGlobal.EverySecond);
    }

    static ChosenBoosters Chosen => ChosenBoosters.Instance;

    static BoosterModel Stock => BoosterModel.Instance;

    static Image CreateBadge(Sprite skin, RectNode content) => new(skin)
    {
        Anchor = Anchor.BottomRight, Size = new(86, 84), Offset = new(-28, 38),
        Children = [new RectNode { Inset = new(0, 0, 0, 9), Children = [content] }],
    };

    /// <summary>Refreshes the button when the pop-up opens.</summary>
    public void Init()
    {
        UpdateUI();
        icon.Scale = Vector3.One;
    }

    void UpdateUI()
    {
        bool isUnlocked = Stock.IsUnLock(type);
        bool isChosen = Chosen.IsChosen(type);
        unlocked.Active = isUnlocked;
        locked.Active = !isUnlocked;
        chosenMark.Active = isChosen;
        var unlockedSkin = isChosen ? Skins.Card : Skins.BlueCard;
        Sprite = isUnlocked ? unlockedSkin : Skins.GreyButton;
        // An event can turn lightning into a rocket, which is free and strikes twice as many sets.
        icon.Sprite = Things.SpriteOf(ChosenBoosters.IsSuper(type) ? "rocket" : picture);
        // The four marks overlap at the lower edge. ChooseStockMark returns one of them, and
        // comparing by reference shows that one and hides the other three.
        var mark = ChooseStockMark();
        foreach (var part in (RectNode[])[unlimitedTime, freeLabel, badge, plus]) part.Active = part == mark;
        count.Text = $"{Stock.CountOf(type)}";
    }

    /// <summary>Returns the mark that shows how many of the boosters the player has.</summary>
    RectNode ChooseStockMark()
    {
        // The order matters: with 3 in stock and unlimited time running, the countdown shows, not
        // the 3. A free booster likewise shows its label before any count.
        if (Stock.IsUnLock(type) && Stock.IsUnlimited(type)) return unlimitedTime;
        if (ChosenBoosters.IsFree(type)) return freeLabel;
        return Stock.CountOf(type) > 0 ? badge : plus;
    }

    void OnTapped()
    {
        if (!Stock.IsUnLock(type))
        {
            UIToast.OnShow(I18N.Format(TextId.UnlocksAtLevel, BoosterTables.Instance.GetLevelItemConfigDB(type)?.LvLimit ?? 0));
            return;
        }
        // An unlimited booster always comes along, so there is nothing to choose.
        if (Stock.IsUnlimited(type)) return;
        // The booster is unlocked here, so CanChoose fails only if it is neither free nor in
        // stock.
        if (ChosenBoosters.CanChoose(type)) Toggle();
        else
            UIBuyPro.OnShow(type, () =>
            {
                // Checked again because the stock may still be empty, and because Toggle would
                // take back a choice that has already been made.
                if (ChosenBoosters.CanChoose(type) && !Chosen.IsChosen(type)) Toggle();
            });
    }

    void Toggle()
    {
        // The choice must change first: UpdateUI and the sound check below both read the new
        // state, so the sound plays only when the booster is chosen, not when it is given up.
        Chosen.Toggle(type);
        UpdateUI();
        icon.Pulse();
        if (Chosen.IsChosen(type)) SoundManager.Instance.PlaySound("pop.mp3");
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The weekly gifts on a market stall. The next one is large on the counter, and five more are on the shelves below it. When one is taken,
/// the others move up and the next one unlocks.
/// </summary>
public sealed partial class UIWeeklyGift : UIPage
{
    const int VisibleGifts = 6;

    /// <summary>How long a gift takes to move up, and the delay between one gift and the next.</summary>
    const float MoveSeconds = 0.4f, MoveInterval = 0.08f;

    const string WeeklyGiftsTitle = "ID30320";

    readonly WeeklyGiftItem[] gifts;

    /// <summary>Whether the gifts are moving. Taps are ignored meanwhile.</summary>
    bool isAnimating;

    static WeeklyGiftModel WeeklyGifts => WeeklyGiftModel.Instance;

    internal WeeklyGiftItem? GiftAt(int index) => Array.Find(gifts, gift => gift.Active && gift.Index == index);

    public static void OnShow() => OnShow(static () => { });

    public static void OnShow(Action onClosed)
    {
        if (WeeklyGifts.HasGiftsLeft()) UIManager.Instance.Show<UIWeeklyGift>(onClosed: onClosed);
        else onClosed();
    }

    public UIWeeklyGift() : base(
        "giftstall", colour: 0x3CB85A, titleId: WeeklyGiftsTitle, secondsLeft: static () => WeeklyGiftModel.SecondsLeft, hasCounters: true)
    {
        Content =
        [
            new RectNode("behind the counter")
            {
                Size = new(440, 460), Pivot = new(0.5f, 0), Offset = new(-340, GiftStall.CounterBackY), ClipsContent = true,
                Children =
                [
                    new Image
                    {
                        Sprite = Things.LargeSpriteOf("shopkeeper"), Anchor = Anchor.Bottom, Size = new(430), Pivot = new(0.5f, 0), Offset = new(0, -110),
                    }.Repeat(Reactions.SlowPulse),
                ],
            },
            .. gifts = [.. Enumerable.Range(0, VisibleGifts).Select(_ => new WeeklyGiftItem(Take))],
        ];
    }

    protected override void Refresh()
    {
        // Counts as seen, so that the page doesn't open by itself as well.
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_track);
        StopRoutines();
        isAnimating = false;
        for (int i = 0; i < VisibleGifts; i++) gifts[i].Show(WeeklyGifts.NextIndex + i, place: i);
    }

    void Take(WeeklyGiftItem gift)
    {
        if (isAnimating || gift.Index != WeeklyGifts.NextIndex) return;
        WeeklyGifts.Take(gift.Index, flights =>
        {
            isAnimating = true;
            SoundManager.Instance.PlaySound("appear_2.mp3");
            foreach (var flight in flights) RewardAnimator.Instance.FlyFromMiddle(flight);
            gift.PlayTaken();
            Run(MoveGiftsUp(gift));
        });
    }

    IEnumerator<Wait> MoveGiftsUp(WeeklyGiftItem taken)
    {
        yield return 0.9f;
        taken.ScaleTo(0, 0.3f, Ease.InBack);
        yield return 0.25f;
        foreach (var gift in gifts)
            if (gift != taken) gift.MoveTo(newPlace: gift.Index - taken.Index - 1, MoveSeconds, delay: (gift.Index - taken.Index) * MoveInterval);
        yield return MoveSeconds + VisibleGifts * MoveInterval;
        // The node of the taken gift shows the one that comes into view at the end.
        taken.Show(taken.Index + VisibleGifts, place: VisibleGifts - 1);
        taken.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        isAnimating = false;
        if (GiftAt(WeeklyGifts.NextIndex) is { } next)
        {
            SoundManager.Instance.PlaySound("buyPassLock.mp3");
            next.PlayUnlock();
            yield break;
        }
        // All gifts have been taken.
        yield return 0.6f;
        Close();
    }
}

/// <summary>A gift on the stall, which can be available, locked or taken.</summary>
sealed class WeeklyGiftItem : RectNode
{
    /// <summary>The largest size of a reward on each shelf, so that a single reward isn't much larger than its neighbours.</summary>
    static readonly float[] maxRewardSizes = [400, 220, 180];

    /// <summary>For each shelf, its first place and its number of places.</summary>
    static readonly (int First, int Count)[] shelves = [(0, 1), (1, 2), (3, 3)];

    readonly Image rays, tick;
    readonly Stack rewards;
    readonly PriceTag tag;
    int place;

    public WeeklyGiftItem(Action<WeeklyGiftItem> buy) => Children =
    [
        rays = new Image(EffectSprites.Rays) { Size = new(760), Offset = new(0, 170), Tint = new(1, 0.95f, 0.55f, 0.9f), PreloadsWhileInactive = true }
            .Repeat(Reactions.Beat),
        rewards = new Stack { Pivot = new(0.5f, 0), Vertical = true },
        BuyButton = new PriceButton(textId: null, () => buy(this)) { Size = new(480, 156) },
        tag = new PriceTag(),
        tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(170), PreloadsWhileInactive = true },
    ];

    public int Index { get; private set; }

    internal PriceButton BuyButton { get; }

    /// <summary>Shows a gift, or nothing if there are no more gifts.</summary>
    /// <param name="index">The index of the gift among all gifts of the week.</param>
    /// <param name="place">The gift's place on the stall. Place 0 is the counter; the others are on the shelves, from top to bottom.</param>
    public void Show(int index, int place)
    {
        // An animation may still be running from before the page was closed.
        this.StopTweens();
        Index = index;
        Active = index < WeeklyGiftModel.Gifts.Count;
        if (!Active) return;
        string money = WeeklyGiftModel.Gifts[index].Price;
        BuyButton.MoneyPrice = money == "" ? null : money;
        tag.Price = money;
        PutAt(place);
        ShowUnlocked(index == WeeklyGiftModel.Instance.NextIndex);
        tick.Active = false;
    }

    /// <summary>
    /// Returns the shelf of a place, its distance from the middle, and the width and height of the room for the gift. If the last gifts
    /// don't fill a shelf, they are centred on it.
    /// </summary>
    static (int Shelf, float X, float Width, float Height) LayoutOf(int place, int index)
    {
        int shelf = Array.FindLastIndex(shelves, places => places.First <= place);
        if (shelf == 0) return (Shelf: 0, X: 140, Width: 760, Height: 430);
        var (first, capacity) = shelves[shelf];
        int placeOfLastGift = place + WeeklyGiftModel.Gifts.Count - 1 - index;
        int count = Math.Min(placeOfLastGift - first + 1, capacity);
        float spacing = count == 3 ? 338 : 524;
        float x = (place - first - (count - 1) / 2f) * spacing;
        return (shelf, x, Width: count == 3 ? 320 : 450, Height: 300);
    }

    void PutAt(int place)
    {
        this.place = place;
        var (shelf, x, width, height) = LayoutOf(place, Index);
        var contents = WeeklyGiftModel.Gifts[Index].Rewards;
        int perLine = shelf == 0 || contents.Count < 3 ? contents.Count : (contents.Count + 1) / 2;
        int lines = (contents.Count + perLine - 1) / perLine;
        // A reward is 1.13 times as high as it is wide.
        float rewardWidth = MathF.Min(MathF.Min(height / lines / 1.13f, width / perLine), maxRewardSizes[shelf]);
        rewards.Children = [.. RewardCell.Rows(contents, perLine, rewardWidth)];
        Offset = GiftStall.ShelfPosition(shelf, x);
        Scale = Vector3.One;
        BuyButton.Offset = tag.Offset = tick.Offset = GiftStall.PricePosition(shelf, x) - Offset;
    }

    /// <summary>Moves the gift to another place and scales it up on the way.</summary>
    public void MoveTo(int newPlace, float seconds, float delay)
    {
        if (!Active) return;
        var oldOffset = Offset;
        float growth = LayoutOf(newPlace, Index).Height / LayoutOf(place, Index).Height;
        PutAt(newPlace);
        var newOffset = Offset;
        Offset = oldOffset;
        Scale = new(1 / growth);
        this.OffsetTo(newOffset, seconds, Ease.InOutSine).Delay(delay);
        this.ScaleTo(1, seconds, Ease.InOutSine).Delay(delay);
    }

    void ShowUnlocked(bool isUnlocked)
    {
        rays.Active = isUnlocked;
        BuyButton.Active = isUnlocked;
        tag.Active = !isUnlocked;
    }

    public void PlayTaken()
    {
        BuyButton.Active = false;
        tick.Active = true;
        rays.Active = false;
        tick.ScaleTo(1, 0.35f, Ease.OutBack).From(0);
        this.Pulse();
    }

    public void PlayUnlock()
    {
        this.Pulse();
        tag.Lock.SpringOpen(() => ShowUnlocked(isUnlocked: true));
    }
}

namespace Tumbletray.Game;

/// <summary>
/// The game's own banner: toys that walk by at the lower edge of the screen. It only appears if the window is tall enough. Everything else
/// then moves up.
/// </summary>
public sealed partial class BannerSetManger : RectNode
{
    /// <summary>The height of the banner, by which everything else moves up.</summary>
    const float BannerHeight = 135;

    const float ToyDistance = 210;

    /// <summary>In front of all views, but behind films and the loading screen.</summary>
    const int BannerOrder = 690;

    static readonly string[] toys = ["duck", "rabbit", "car", "snail", "robot", "penguin", "train", "pig"];

    readonly RectNode banner, toyRow;

    /// <summary>Adds the banner to the screen. It checks once a second whether to appear.</summary>
    public static void Start() => Host.Current.Screen.Add(new BannerSetManger());

    BannerSetManger()
    {
        Anchor = Anchor.BottomStretch;
        Order = BannerOrder;
        Children =
        [
            banner = new RectNode("strip")
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, BannerHeight), Touchable = true, ClipsContent = true, Active = false,
                Children =
                [
                    new Scenery(0x8CD0FF, 0xD8F0FF, Scenery.Hills(0x8FD694, height: 64)),
                    toyRow = new RectNode("parade") { Children = [.. Enumerable.Range(0, 2 * toys.Length).Select(CreateToy)] },
                ],
            },
        ];
        // The row contains each toy twice and moves by half its length, so the jump back to the start can't be seen.
        float end = toys.Length * ToyDistance / 2;
        toyRow.Repeat(row => new Sequence().Append(row.OffsetToX(end, 40, Ease.Linear).From(-end)));
        this.EachSecond(UpdateVisibility);
        this.Listen(EventEnum.UpdateFreeAd, UpdateVisibility);
    }

    static Image CreateToy(int index)
    {
        float x = (index - toys.Length + 0.5f) * ToyDistance;
        return new Image { Sprite = Things.SpriteOf(toys[index % toys.Length]), Size = new(112), Offset = new(x, 4) }
            .Repeat(toy => new Sequence().Wait(index * 0.07f).Append(toy.OffsetToY(18, 0.22f, Ease.OutQuad).Loop(2, pingPong: true)).Wait(0.3f));
    }

    /// <summary>Whether the window is tall enough, advertisements aren't switched off and the schedule has a banner.</summary>
    static bool CanShowBanner() => Host.Current.Screen.Height >= ScreenFit.MinUnitsHigh + BannerHeight
        && !ADManager.AreAdsRemoved && ScheduleTable.Instance.FindOccurrence(nameof(ScheduleNode.ad_banner)) is not null;

    void UpdateVisibility()
    {
        banner.Active = CanShowBanner();
        UIManager.Instance.BannerHeight = banner.Active ? BannerHeight : 0;
    }
}

/*
 * Announces events one after another over a paused level. Show is a coroutine that builds a banner
 * for each notice, moves it by its vertical offset and destroys it before the next one starts.
 */
namespace Tumbletray.Game;

/// <summary>
/// A banner with news of a running event when a level begins. It slides in, stays long enough to be read, and goes. The level waits
/// meanwhile.
/// </summary>
sealed class LevelBanner : RectNode
{
    const float SlideSeconds = 0.45f, ReadSeconds = 1.3f, VisibleY = 260, HiddenY = 1600;

    LevelBanner(EventSummary notice)
    {
        // Starts at the height it later leaves to, so the first slide has a way to go.
        Offset = new(0, HiddenY);
        Children =
        [
            new Image(Skins.Title)
            {
                Size = new(820, 220),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf(notice.Picture), Anchor = Anchor.Left, Size = new(230), Offset = new(110, 20) },
                    new TextI18N(notice.TitleId, TextStyles.OnOrange with { Size = 60 }) { Offset = new(90, 44), Size = new(540, 80) },
                    new Label(notice.Progress, TextStyles.OnOrange with { Size = 76 }) { Offset = new(90, -36) },
                ],
            },
        ];
    }

    public static IEnumerator<Wait> Show(RunningLevel level, IReadOnlyList<EventSummary> notices)
    {
        var pause = level.Node.Add(new Node("Notice"));
        pause.PauseLevelWhileActive();
        // Covers all banners in one go: two notices give 2 * (0.9 + 1.3) = 4.4 seconds.
        level.Effects.Dim(notices.Count * (2 * SlideSeconds + ReadSeconds));
        foreach (var notice in notices)
        {
            var banner = level.Effects.AddOverlay(new LevelBanner(notice));
            yield return Host.Current.PendingViews.Show(banner);
            banner.OffsetToY(VisibleY, SlideSeconds, Ease.OutBack);
            // The slide runs during this wait, so 1.3 of the 1.75 seconds remain for reading.
            yield return SlideSeconds + ReadSeconds;
            banner.OffsetToY(HiddenY, SlideSeconds, Ease.InBack);
            yield return SlideSeconds;
            banner.Destroy();
        }
        // Ends the pause only after the last banner.
        pause.Destroy();
    }
}

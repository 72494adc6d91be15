namespace Tumbletray.Game;

/// <summary>
/// A banner with news of a running event when a level begins. It slides in, stays long enough to be read, and goes. The level waits
/// meanwhile.
/// </summary>
sealed class LevelBanner : RectNode
{
    const float Slide = 0.45f, Reading = 1.3f, Outside = 700;

    LevelBanner(LevelStrip about)
    {
        Offset = new(0, Outside + 900);
        Children =
        [
            new Image(Skins.Title)
            {
                Size = new(820, 220),
                Children =
                [
                    new Image { Sprite = Things.Portrait(about.Thing), Anchor = Anchor.Left, Size = new(230), Offset = new(110, 20) },
                    new TextI18N(about.TitleId, Lettering.OnOrange with { Size = 60 }) { Offset = new(90, 44), Size = new(540, 80) },
                    new Label(about.Progress, Lettering.OnOrange with { Size = 76 }) { Offset = new(90, -36) },
                ],
            },
        ];
    }

    public static IEnumerator<Wait> Show(LevelGameContoller level, IReadOnlyList<LevelStrip> notices)
    {
        var cover = level.Things.Add(new Node("Notice"));
        cover.HoldsLevel();
        level.Show.Dim(notices.Count * (2 * Slide + Reading));
        foreach (var notice in notices)
        {
            var banner = level.Show.Light(new LevelBanner(notice));
            banner.OffsetToY(260, Slide, Ease.OutBack);
            yield return Slide + Reading;
            banner.OffsetToY(Outside + 900, Slide, Ease.InBack);
            yield return Slide;
            banner.Destroy();
        }
        cover.Destroy();
    }
}

/*
 * Moves a PageView back and forth and marks its open page. A tap on an arrow only changes the
 * view's PageIndex; Show redraws arrows and dots when the view raises PageChanged, so they follow
 * the view's own state and keep none themselves.
 */
namespace Tumbletray.Game;

/// <summary>
/// Arrows at the sides of a <see cref="PageView"/> and a dot for each page below it:
/// <c>new PageArrows(pages) { Anchor = Anchor.Fill }</c>
/// </summary>
public sealed class PageArrows : RectNode
{
    readonly PageView pages;
    readonly Button back, next;
    /// <summary>
    /// One dot for each page that the view has at construction, so its Pages must be set before.
    /// </summary>
    readonly Image[] dots;

    public PageArrows(PageView pages)
    {
        this.pages = pages;
        Children =
        [
            back = CreateArrow(pageStep: -1),
            next = CreateArrow(pageStep: 1),
            new Stack
            {
                Anchor = Anchor.Bottom, Gap = 18, Offset = new(0, 30),
                Children = dots = [.. pages.Pages.Select(_ => new Image(Skins.WhitePill) { Size = new(30) })],
            },
        ];
        pages.PageChanged += _ => Show();
        Show();
    }

    Button CreateArrow(int pageStep)
    {
        bool isBack = pageStep < 0;
        return new GameButton(Skins.BlueButton, () => pages.PageIndex += pageStep)
        {
            Anchor = isBack ? Anchor.Left : Anchor.Right, Size = new(110, 116), Offset = new(isBack ? 67 : -67, 0),
            Children = [new Image { Sprite = Things.SpriteOf("arrow"), Size = new(78), Offset = new(0, 8), Angles = new(0, 0, isBack ? 0 : 180) }],
        };
    }

    void Show()
    {
        // An arrow vanishes where its step would leave the range: of three pages, index 0 keeps
        // only next and index 2 only back.
        back.Active = pages.PageIndex > 0;
        next.Active = pages.PageIndex < pages.Pages.Count - 1;
        for (int i = 0; i < dots.Length; i++)
        {
            dots[i].Tint = i == pages.PageIndex ? 0xFFB62E : Colour.White.Fade(0.7f);
            dots[i].Scale = new(i == pages.PageIndex ? 1.25f : 1);
        }
    }
}

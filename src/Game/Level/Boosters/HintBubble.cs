/*
 * Starts out inactive; Init fills in the text and icon, then shows the bubble with a short pop.
 * Touches pass through it, so it doesn't block what lies beneath.
 */
namespace Tumbletray.Game;

/// <summary>A speech bubble at the board's lower edge that says which booster would help now.</summary>
sealed class ItemTip : RectNode // alias HintBubble
{
    readonly Image icon;
    readonly TextI18N tipText;

    public ItemTip()
    {
        LetsTouchesThrough = true;
        Active = false;
        Children =
        [
            new Image(Skins.Bubble)
            {
                Size = new(880, 136),
                Children =
                [
                    icon = new Image { Anchor = Anchor.Left, Size = new(130), Offset = new(84, 6) },
                    tipText = new TextI18N("", TextStyles.OnPanel with { Size = 48 }) { Inset = new(160, 14, 40, 20) },
                ],
            },
        ];
    }

    /// <summary>
    /// Can be called again while the bubble is visible: text and icon are replaced and the pop
    /// restarts at half size.
    /// </summary>
    public void Init(string textId, Sprite sprite)
    {
        tipText.SetText(textId);
        icon.Sprite = sprite;
        Active = true;
        this.ScaleTo(1, 0.3f, Ease.OutBack).From(0.5f);
    }
}

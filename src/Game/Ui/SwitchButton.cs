/*
 * Keeps no copy of the setting: the look is read from isOn whenever the button is enabled and
 * after each tap. The toggle callback must therefore have changed what isOn returns by the time it
 * finishes, or the button shows the old state.
 */
namespace Tumbletray.Game;

/// <summary>A button for an on/off setting: bright when on, grey and crossed out when off.</summary>
public sealed class SwitchButton : GameButton
{
    readonly Func<bool> isOn;
    readonly Image icon, offMark;
    readonly TextI18N text;

    public SwitchButton(string picture, string textId, Func<bool> isOn, Action toggle)
    {
        this.isOn = isOn;
        Size = new(200, 206);
        // The lambda is created before icon is assigned, but it runs only on a tap, when the
        // constructor has long set it.
        Tapped = () =>
        {
            toggle();
            Show();
            icon!.Pulse();
        };
        Children =
        [
            icon = new Image { Sprite = Things.SpriteOf(picture), Size = new(140), Offset = new(0, 12) },
            offMark = new Image { Sprite = Things.SpriteOf("cross"), Anchor = Anchor.BottomRight, Size = new(84), Offset = new(-26, 40) },
            text = new TextI18N(textId, TextStyles.OnPanel with { Size = 40 })
            {
                Anchor = Anchor.Bottom, Size = new(246, 60), Offset = new(0, -42), SmallestSize = 28,
            },
        ];
    }

    /// <summary>Makes the button smaller, for a row with little room, and sets the text's size.</summary>
    public float CompactTextSize
    {
        // Runs after the constructor, so text exists and these values replace the normal layout.
        init
        {
            Size = new(182, 190);
            text.Style = text.Style with { Size = value };
            text.Size = new(198, 80);
            text.Offset = new(0, -54);
            text.VerticalAlign = VerticalAlign.Top;
        }
    }

    /// <summary>
    /// Catches up with a setting that changed elsewhere while the button was disabled.
    /// </summary>
    protected override void OnEnabled() => Show();

    void Show()
    {
        Sprite = isOn() ? Skins.BlueButton : Skins.GreyButton;
        icon.Tint = isOn() ? Colour.White : new(0.75f, 0.78f, 0.86f);
        offMark.Active = !isOn();
    }
}

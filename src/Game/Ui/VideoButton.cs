namespace Tumbletray.Game;

/// <summary>A button with a video icon and a text that says what the video brings, for views that offer nothing else.</summary>
sealed class VideoButton : GameButton
{
    public VideoButton(string textId, Action onTapped, float iconSize = 110) : base(Skins.PurpleButton, onTapped) => Children =
    [
        new Stack
        {
            Offset = new(0, 10), Gap = 16,
            Children = [new Image { Sprite = Things.SpriteOf("video"), Size = new(iconSize) }, new TextI18N(textId, TextStyles.OnPurple with { Size = 66 })],
        },
    ];
}

namespace Tumbletray.Game;

/// <summary>A button with a video icon and a text that says what the video brings, for views that offer nothing else.</summary>
sealed class VideoButton : ButtonAnimation
{
    public VideoButton(string textId, Action clicked, float film = 110) : base(Skins.PurpleButton, clicked) => Children =
    [
        new Stack
        {
            Offset = new(0, 10), Gap = 16,
            Children = [new Image { Sprite = Things.Portrait("video"), Size = new(film) }, new TextI18N(textId, Lettering.OnPurple with { Size = 66 })],
        },
    ];
}

namespace Tumbletray.Game;

/// <summary>A few words beside a film: what a video brings, where that is all a view offers.</summary>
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

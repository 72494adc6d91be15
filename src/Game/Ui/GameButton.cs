namespace Tumbletray.Game;

/// <summary>The game's standard button: a <see cref="Button"/> with a click sound.</summary>
public class ButtonAnimation : Button // alias GameButton
{
    public ButtonAnimation() { }

    public ButtonAnimation(Sprite skin, Action clicked) : base(skin, clicked) { }

    public override void OnRelease(Touch touch, bool isClick)
    {
        // The sound belongs to the bounce, which ends every press, even if it wasn't a click.
        if (Interactable) SoundManager.Instance.PlaySound("click.mp3");
        base.OnRelease(touch, isClick);
    }
}

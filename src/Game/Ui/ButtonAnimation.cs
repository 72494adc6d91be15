namespace Tumbletray.Game;

/// <summary>The game's button: it gives way, clicks and bounces.</summary>
public class ButtonAnimation : Button
{
    public ButtonAnimation() { }

    public ButtonAnimation(Sprite skin, Action clicked) : base(skin, clicked) { }

    /// <summary>It leads out of what is open. Escape taps it while a finger could.</summary>
    public bool IsWayOut { get; init; }

    public override void OnRelease(Touch touch, bool isClick)
    {
        if (Interactable) SoundManager.Instance.PlaySound("click.mp3");
        base.OnRelease(touch, isClick);
    }
}

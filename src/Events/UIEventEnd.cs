namespace Tumbletray.Game;

/// <summary>What <see cref="UIEventEnd"/> shows.</summary>
/// <param name="SceneName">The name of the scene in <see cref="PopUpScenes"/>.</param>
/// <param name="Picture">The name of the picture in the scene.</param>
public sealed record EventEnd(string TitleId, string SceneName, string Picture, string TextId, params object[] Args)
{
    /// <summary>Whether the event has ended because its time is up. This plays a neutral sound instead of the one for a loss.</summary>
    public bool IsTimeUp { get; init; }

    /// <summary>Whether the picture shows something that flies. It then sways and has no shadow.</summary>
    public bool IsFlying { get; init; }

    /// <summary>The remaining time of the event. Set this only if the player can try again.</summary>
    public Func<long>? SecondsLeft { get; init; }
}

/// <summary>
/// Shown at the end of a race, a path or a whole event that the player hasn't won, with a few friendly words.
/// <code>UIEventEnd.OnShow(new(titleId, "race", "airbasket_red", TextId.SomebodyWasFaster) { IsFlying = true }, next)</code>
/// This view pays nothing: rewards are paid as soon as the result is certain.
/// </summary>
public sealed partial class UIEventEnd : UIPopUp
{
    const float GroundDistance = 560;

    readonly PopUpPanel panel;
    readonly RectNode picture, clock;
    readonly TextI18N text;
    EventEnd content = null!;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(EventEnd content, Action? next = null) => UIManager.Instance.Show<UIEventEnd>(view => view.content = content, next);

    public UIEventEnd() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Size = new(900, 1260),
            Content =
            [
                picture = new RectNode("picture") { Anchor = Anchor.Top, Offset = new(0, -260) },
                text = new TextI18N("", TextStyles.OnPanel with { Size = 50 })
                {
                    Anchor = Anchor.Bottom, Size = new(760, 190), Offset = new(0, 420), SmallestSize = 34,
                },
                clock = new RectNode("clock") { Anchor = Anchor.Bottom, Offset = new(0, 274) },
                new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 116) },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetText(content.TitleId);
        text.SetText(content.TextId, content.Args);
        clock.Children = content.SecondsLeft is { } secondsLeft && secondsLeft() > 0 ? [new CountdownClock(secondsLeft)] : [];
        if (content.IsFlying)
        {
            panel.Scene = new(content.SceneName, GroundDistance, hasShadow: false);
            picture.Children = [CreateFlyingPicture(content.Picture)];
        }
        else
        {
            panel.Scene = new(content.SceneName, GroundDistance) { Figures = [PopUpScene.Figure(content.Picture, 460)] };
            picture.Children = [];
        }
        SoundManager.Instance.PlaySound(content.IsTimeUp ? "appear_2.mp3" : "3stage_fail1.mp3");
    }

    static Image CreateFlyingPicture(string name) => new Image { Sprite = Things.LargeSpriteOf(name), Size = new(500) }
        .Repeat(static picture => new Sequence().Append(picture.TurnTo(7, 1.2f, Ease.InOutSine).From(-7).Loop(2, pingPong: true)));
}

namespace Tumbletray.Game;

/// <summary>What <see cref="UIEventEnd"/> shows.</summary>
/// <param name="Place">The name of the scenery in <see cref="Stages"/>.</param>
/// <param name="Thing">The name of the portrait in front of the scenery.</param>
public sealed record EventEnd(string TitleId, string Place, string Thing, string TextId, params object[] Args)
{
    /// <summary>Whether the event has ended because its time is up. This plays a neutral sound instead of the one for a loss.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Whether the thing in the picture flies, so that it throws no shadow.</summary>
    public bool IsFree { get; init; }

    /// <summary>The remaining time of the event. Set this only if the player can try again.</summary>
    public Func<long>? SecondsLeft { get; init; }
}

/// <summary>
/// Shown at the end of a race, a path or a whole event that the player hasn't won, with a few friendly words.
/// <code>UIEventEnd.OnShow(new("ID1085", "race", "airbasket_red", "ID32620") { IsFree = true, SecondsLeft = () => race.SecondsLeft }, next)</code>
/// This view pays nothing: rewards are paid as soon as the result is certain.
/// </summary>
public sealed class UIEventEnd : UIEffectPanel
{
    const float Land = 560;

    readonly PopUpPanel panel;
    readonly RectNode picture, clock;
    readonly TextI18N text;
    EventEnd end = null!;

    protected override bool EntersAgain => true;

    public static void OnShow(EventEnd end, Action? next = null) => UIManager.Instance.Show<UIEventEnd>(view => view.end = end, next);

    public UIEventEnd() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Size = new(900, 1260),
            Content =
            [
                picture = new RectNode("picture") { Anchor = Anchor.Top, Offset = new(0, -260) },
                text = new TextI18N("", Lettering.Reading with { Size = 50 })
                {
                    Anchor = Anchor.Bottom, Size = new(760, 190), Offset = new(0, 420), SmallestSize = 34,
                },
                clock = new RectNode("clock") { Anchor = Anchor.Bottom, Offset = new(0, 274) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 116),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetKeyId(end.TitleId);
        panel.Stage = end.IsFree ? new(end.Place, Land, isFree: true) : new(end.Place, Land) { Crowd = [Stage.Standing(end.Thing, 460)] };
        text.SetKeyId(end.TextId, end.Args);
        clock.Children = end.SecondsLeft is { } left && left() > 0 ? [new TimeFinshedAni(left)] : [];
        picture.Children = !end.IsFree ? [] :
        [
            new Image { Sprite = Things.LargePortrait(end.Thing), Size = new(500) }
                .Repeat(static thing => new Sequence().Append(thing.TurnTo(7, 1.2f, Ease.InOutSine).From(-7).Loop(2, back: true))),
        ];
        SoundManager.Instance.PlaySound(end.IsOpen ? "appear_2.mp3" : "3stage_fail1.mp3");
    }

    [PictureScene("balloon-fail")]
    static void Lost(Host host)
    {
        HallScenes.Stand(host);
        OnShow(new("ID1085", "race", "airbasket_red", "ID32620") { IsFree = true, SecondsLeft = static () => 90_000 });
    }
}

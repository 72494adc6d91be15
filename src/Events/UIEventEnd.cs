namespace Tumbletray.Game;

/// <summary>How it went, for <see cref="UIEventEnd"/>.</summary>
/// <param name="Place">A name in <see cref="Stages"/>.</param>
/// <param name="Thing">What stands there.</param>
public sealed record EventEnd(string TitleId, string Place, string Thing, string TextId, params object[] Args)
{
    /// <summary>Time was up before anybody had won: no reason to be sad.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Something flies and throws no shadow.</summary>
    public bool IsFree { get; init; }

    /// <summary>Shown when there is time for another attempt.</summary>
    public Func<long>? SecondsLeft { get; init; }
}

/// <summary>
/// The end of a race, a path or a whole event that the player hasn't won, with a kind word that says what stays.
/// <code>UIEventEnd.OnShow(new("ID1085", "race", "airbasket_red", "ID32620") { IsFree = true, SecondsLeft = () => race.SecondsLeft }, next)</code>
/// Nothing is paid here: that has happened when it was decided.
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

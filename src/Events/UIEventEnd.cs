namespace Tumbletray.Game;

/// <summary>How it went, for <see cref="UIEventEnd"/>.</summary>
/// <param name="Place">A name in <see cref="Stages"/>.</param>
/// <param name="Thing">What stands there.</param>
public sealed record EventEnd(string TitleId, string Place, string Thing, string TextId, params object[] Args)
{
    public bool IsWon { get; init; }

    /// <summary>Something flies and throws no shadow.</summary>
    public bool IsFree { get; init; }

    /// <summary>Shown when there is time for another attempt.</summary>
    public Func<long>? SecondsLeft { get; init; }

    public string ButtonId { get; init; } = "ID54";
}

/// <summary>
/// The end of a race, a path or a whole event: won, or lost with a kind word that says what stays.
/// <code>UIEventEnd.OnShow(new("ID1085", "race", "airbasket_red", "ID32620") { SecondsLeft = () => race.SecondsLeft }, next)</code>
/// Nothing is paid here: that has happened when it was decided.
/// </summary>
public sealed class UIEventEnd : UIEffectPanel
{
    readonly PopUpPanel panel;
    readonly RectNode picture, clock;
    readonly TextI18N text;
    readonly TextButton button;
    EventEnd end = null!;

    protected override bool EntersAgain => true;

    public static void OnShow(EventEnd end, Action? next = null) => UIManager.Instance.Show<UIEventEnd>(view => view.end = end, next);

    public UIEventEnd() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Size = new(900, 1230),
            Content =
            [
                picture = new RectNode("picture") { Anchor = Anchor.Top, Offset = new(0, -260) },
                text = new TextI18N("", Lettering.Reading with { Size = 50 }) { Anchor = Anchor.Bottom, Size = new(760, 190), Offset = new(0, 384), SmallestSize = 34 },
                clock = new RectNode("clock") { Anchor = Anchor.Bottom, Offset = new(0, 246) },
                button = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 116) },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetKeyId(end.TitleId);
        panel.Stage = new(end.Place, 560, end.IsFree);
        text.SetKeyId(end.TextId, end.Args);
        button.Text.SetKeyId(end.ButtonId);
        clock.Children = end.SecondsLeft is { } left && left() > 0 ? [new TimeFinshedAni(left)] : [];
        picture.Children =
        [
            new Image(Bits.Rays) { Size = new(1000), Tint = new(1, 0.96f, 0.78f, 0.5f), Active = end.IsWon }.Repeat(Reactions.Turn),
            new Image { Sprite = Things.LargePortrait(end.Thing), Size = new(500) }
                .Repeat(static thing => new Sequence().Append(thing.TurnTo(7, 1.2f, Ease.InOutSine).From(-7).Loop(2, back: true))),
        ];
        SoundManager.Instance.PlaySound(end.IsWon ? "win.mp3" : "3stage_fail1.mp3");
    }

    [PictureScene("balloon-fail")]
    static void Lost(Host host)
    {
        HallScenes.Stand(host);
        OnShow(new("ID1085", "race", "airbasket_red", "ID32620") { SecondsLeft = static () => 90_000 });
    }

    [PictureScene("event-won")]
    static void Won(Host host)
    {
        HallScenes.Stand(host);
        OnShow(new("ID1085", "clouds", "cup_gold", "ID54") { IsWon = true });
    }
}

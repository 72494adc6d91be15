namespace Tumbletray.Game;

public enum HallSide { Left, Right }

/// <summary>What the hall shows of a running event or offer, in a column at its edge. <see cref="Place"/> counts from the top.</summary>
public sealed record HallButton(HallSide Side, int Place, string Thing, Action Clicked)
{
    public required Func<bool> IsShown { get; init; }

    /// <summary>Until it ends; without it there is no countdown.</summary>
    public Func<long>? SecondsLeft { get; init; }

    /// <summary>How much is done of what is to do.</summary>
    public Func<(long Done, long Of)>? Progress { get; init; }

    /// <summary>Says that something waits for the player.</summary>
    public RedDotType? Dot { get; init; }

    /// <summary>What flies to this button.</summary>
    public IReadOnlyList<PosType> Lands { get; init; } = [];
}

/// <summary>A <see cref="HallButton"/> on the screen. Its column switches it on and off.</summary>
sealed class EventButton : ButtonAnimation
{
    static readonly Vector2 size = new(168, 178);

    readonly HallButton about;
    readonly ProgressBar? bar;

    public EventButton(HallButton about) : base(Skins.BlueCard, about.Clicked)
    {
        this.about = about;
        Size = size;
        Icon = Add(new Image { Sprite = Things.Portrait(about.Thing), Size = new(138), Offset = new(0, 16) });
        if (about.Progress is not null)
        {
            bar = Add(new ProgressBar { Anchor = Anchor.Bottom, Size = new(144, 38), Offset = new(0, 54) });
            this.EachSecond(Show);
        }
        if (about.SecondsLeft is { } left)
            Add(new Image(Skins.Pill) { Anchor = Anchor.Bottom, Size = new(156, 46), Offset = new(0, 10) })
                .Add(new Countdown(left, Lettering.OnBlue with { Size = 30 }) { Inset = new(8, 0, 8, 3) });
        if (about.Dot is { } dot) Add(new UIReadDot(dot) { Anchor = Anchor.TopRight, Offset = new(-14, -14) });
    }

    /// <summary>Where rewards land.</summary>
    public Image Icon { get; }

    void Show()
    {
        var (done, of) = about.Progress!();
        bar!.Show(done, of);
    }
}

/// <summary>The buttons along one edge of the hall: those that have something to show, from the top down.</summary>
sealed class EventColumn : Stack
{
    readonly EventButton[] buttons;
    readonly HallButton[] abouts;

    public EventColumn(HallSide side)
    {
        (Vertical, Gap) = (true, 20);
        abouts = [.. Features.Who<IHallButton>().Select(static feature => feature.HallButton).Where(about => about.Side == side).OrderBy(static about => about.Place)];
        Children = buttons = [.. abouts.Select(static about => new EventButton(about) { Active = false })];
        this.EachSecond(Show);
    }

    public RectNode? LandingOf(PosType type)
    {
        int place = Array.FindIndex(abouts, about => about.Lands.Contains(type));
        return place >= 0 && buttons[place].Active ? buttons[place].Icon : null;
    }

    void Show()
    {
        for (int i = 0; i < buttons.Length; i++) buttons[i].Active = abouts[i].IsShown();
    }
}

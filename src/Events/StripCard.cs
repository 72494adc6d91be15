namespace Tumbletray.Game;

/// <summary>
/// How an event stands, before a level: who lives there on the left, in the middle how far the player is, on the right what comes next.
/// <code>Panel = () => new StripCard("rocket") { Bar = (streak, 10), Counted = "flame", Prize = new UIAwardLay(prize) }</code>
/// One that waits to be started has a sentence and a button there: <see cref="Waiting"/>.
/// </summary>
public class StripCard : RectNode
{
    const float Left = 132, Right = 120;

    /// <param name="thing">Its emblem, large.</param>
    public StripCard(string thing)
    {
        Anchor = Anchor.Fill;
        Children = [new Image { Sprite = Things.LargePortrait(thing), Anchor = Anchor.Left, Offset = new(Left, 6), Size = new(260) }];
    }

    /// <summary>What is counted, in front of the bar; set it before <see cref="Bar"/>.</summary>
    public string? Counted { get; init; }

    public (long Done, long Of) Bar
    {
        init
        {
            var bar = Add(new ProgressBar { Offset = new(70, 0), Size = new(320, 70) });
            bar.Show(value.Done, value.Of);
            if (Counted is { } thing) Add(new Image { Sprite = Things.Portrait(thing), Offset = new(-90, 4), Size = new(120) });
        }
    }

    /// <summary>Something else in the middle.</summary>
    public RectNode Middle
    {
        init => Add(value).Offset += new Vector2(50, 0);
    }

    /// <summary>What it is about, with light behind it.</summary>
    public RectNode Prize
    {
        init
        {
            Add(new Image(Bits.Glow)
            {
                Anchor = Anchor.Right, Offset = new(-Right, 0), Size = new(330), Tint = new(1, 0.9f, 0.5f, 0.8f),
            }.Repeat(Reactions.Beat));
            (value.Anchor, value.Offset) = (Anchor.Right, new(-Right, 6));
            Add(value);
        }
    }

    /// <summary>What comes along with the start of an event that is <see cref="Waiting"/>; nothing without a gift.</summary>
    public StripCard With(PropsClass? gift)
    {
        if (gift is null || GetBelow<TextButton>().FirstOrDefault() is not { } start) return this;
        start.Size = new(220, start.Size.Y);
        start.Offset -= new Vector2(79, 0);
        start.Add(new ButtonGift(104) { Offset = new(197, 0) }).Show(gift);
        return this;
    }

    /// <summary>What there is to win, as a picture and a number.</summary>
    public static RectNode Sum(string thing, string amount) => new(thing)
    {
        Children =
        [
            new Image { Sprite = Things.Portrait(thing), Size = new(130), Offset = new(0, 28) },
            new Label(amount, Lettering.OnBlue with { Size = 54 }) { Offset = new(0, -66) },
        ],
    };

    /// <summary>Smaller than the button that plays.</summary>
    public static TextButton StartButton(Action clicked) =>
        new(Skins.BlueButton, Lettering.OnBlue with { Size = 50 }, "ID32", clicked) { Size = new(250, 112) };

    /// <summary>An event that waits to be started: one sentence and the button that does it.</summary>
    /// <param name="start">Is told what comes when the player has left the event's pages: he is on the way into a level.</param>
    public static StripCard Waiting(string thing, RectNode prize, Action<Action> start, string textId, params object[] args)
    {
        const float widest = 560, margin = 34;
        var sentence = new TextI18N(textId, Lettering.OnBlue with { Size = 44 }, args)
        {
            Size = new(widest - 2 * margin, 62), Offset = new(0, 3), Wrap = false, SmallestSize = 32,
        };
        var card = new StripCard(thing)
        {
            Middle = new RectNode("start")
            {
                Offset = new(-20, -20),
                Children = [StartButton(() => UILevelEnterPro.StepAside(start))],
            },
            Prize = prize,
        };
        var plate = card.Add(new Image(Skins.Pill) { Offset = new(30, 122), Children = [sentence] });
        plate.Follow(() =>
        {
            sentence.SetKeyId(textId, args);
            plate.Size = new(MathF.Min(sentence.Layout.Size.X + 2 * margin, widest), 76);
        });
        return card;
    }
}

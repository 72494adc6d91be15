namespace Tumbletray.Game;

/// <summary>
/// A card that shows the state of an event before a level: a large portrait on the left, the player's progress in the middle,
/// and the next reward on the right.
/// <code>Panel = () => new StripCard("rocket") { Counted = "flame", Bar = (streak, 10), Prize = new UIAwardLay(prize) }</code>
/// An event that can be started has a sentence and a start button instead: <see cref="Waiting"/>.
/// </summary>
public class StripCard : RectNode
{
    const float Left = 132, Right = 120;

    /// <param name="thing">The name of the large portrait on the left.</param>
    public StripCard(string thing)
    {
        Anchor = Anchor.Fill;
        Children = [new Image { Sprite = Things.LargePortrait(thing), Anchor = Anchor.Left, Offset = new(Left, 6), Size = new(260) }];
    }

    /// <summary>The name of what is counted. Its portrait is shown in front of the bar. Set this before <see cref="Bar"/>.</summary>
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

    /// <summary>Something to show in the middle instead of the bar.</summary>
    public RectNode Middle
    {
        init => Add(value).Offset += new Vector2(50, 0);
    }

    /// <summary>The reward on the right, with light behind it.</summary>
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

    /// <summary>
    /// Adds a gift to the start button of a <see cref="Waiting"/> card. The player gets it for starting the event. Does nothing if the gift
    /// is null.
    /// </summary>
    public StripCard With(PropsClass? gift)
    {
        if (gift is null || GetBelow<TextButton>().FirstOrDefault() is not { } start) return this;
        start.Size = new(220, start.Size.Y);
        start.Offset -= new Vector2(79, 0);
        start.Add(new ButtonGift(104) { Offset = new(197, 0) }).Show(gift);
        return this;
    }

    /// <summary>A reward, as a picture and an amount.</summary>
    public static RectNode Sum(string thing, string amount) => new(thing)
    {
        Children =
        [
            new Image { Sprite = Things.Portrait(thing), Size = new(130), Offset = new(0, 28) },
            new Label(amount, Lettering.OnBlue with { Size = 54 }) { Offset = new(0, -66) },
        ],
    };

    /// <summary>A button that starts an event. It is smaller than the button that starts the level.</summary>
    public static TextButton StartButton(Action clicked) =>
        new(Skins.BlueButton, Lettering.OnBlue with { Size = 50 }, "ID32", clicked) { Size = new(250, 112) };

    /// <summary>Creates the card of an event that the player can start, with one sentence and a start button.</summary>
    /// <param name="start">Starts the event. Receives the callback to call when the player has closed the event's pages.</param>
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

namespace Tumbletray.Game;

/// <summary>
/// A card that shows the state of an event before a level: a large picture on the left, the player's progress in the middle, and the next
/// reward on the right.
/// <code>CreatePanel = () => new SummaryCard("rocket") { CountedPicture = "flame", Progress = (streak, 10), Reward = new RewardCell(reward) }</code>
/// An event that can be started has a sentence and a start button instead: <see cref="CreateInvitation"/>.
/// </summary>
public class SummaryCard : RectNode
{
    const float PictureFromLeft = 132, RewardFromRight = 120;

    /// <param name="picture">The name of the large picture on the left.</param>
    public SummaryCard(string picture)
    {
        Anchor = Anchor.Fill;
        Children = [new Image { Sprite = Things.LargeSpriteOf(picture), Anchor = Anchor.Left, Offset = new(PictureFromLeft, 6), Size = new(260) }];
    }

    /// <summary>The name of the picture in front of the bar. It shows what the event counts. Set this before <see cref="Progress"/>.</summary>
    public string? CountedPicture { get; init; }

    public (long Done, long Goal) Progress
    {
        init
        {
            var bar = Add(new ProgressBar { Offset = new(70, 0), Size = new(320, 70) });
            bar.Show(value.Done, value.Goal);
            if (CountedPicture is { } picture) Add(new Image { Sprite = Things.SpriteOf(picture), Offset = new(-90, 4), Size = new(120) });
        }
    }

    /// <summary>Something to show in the middle instead of the bar.</summary>
    public RectNode Middle
    {
        init => Add(value).Offset += new Vector2(50, 0);
    }

    /// <summary>The reward on the right, with light behind it.</summary>
    public RectNode Reward
    {
        init
        {
            Add(new Image(EffectSprites.Glow)
            {
                Anchor = Anchor.Right, Offset = new(-RewardFromRight, 0), Size = new(330), Tint = new(1, 0.9f, 0.5f, 0.8f),
            }.Repeat(Reactions.Beat));
            value.Anchor = Anchor.Right;
            value.Offset = new(-RewardFromRight, 6);
            Add(value);
        }
    }

    /// <summary>
    /// Adds a gift to the start button of an invitation. The player gets the gift for starting the event. Does nothing if the gift is null.
    /// </summary>
    public SummaryCard AddStartGift(ItemAmount? gift)
    {
        if (gift is null || Descendants<TextButton>().FirstOrDefault() is not { } start) return this;
        start.Size = new(220, start.Size.Y);
        start.Offset -= new Vector2(79, 0);
        start.Add(new ButtonGift(104) { Offset = new(197, 0) }).SetReward(gift);
        return this;
    }

    /// <summary>A reward, as a picture and an amount.</summary>
    public static RectNode PictureWithAmount(string picture, string amount) => new(picture)
    {
        Children =
        [
            new Image { Sprite = Things.SpriteOf(picture), Size = new(130), Offset = new(0, 28) },
            new Label(amount, TextStyles.OnBlue with { Size = 54 }) { Offset = new(0, -66) },
        ],
    };

    /// <summary>A button that starts an event. It is smaller than the button that starts the level.</summary>
    public static TextButton StartButton(Action tapped) =>
        new(TextId.Start, tapped) { Style = ButtonStyle.Blue, Size = new(250, 112) };

    /// <summary>Creates the card of an event that the player can start, with one sentence and a start button.</summary>
    /// <param name="start">Starts the event. Receives the callback to call when the player has closed the event's pages.</param>
    public static SummaryCard CreateInvitation(string picture, RectNode reward, Action<Action> start, string textId, params object[] args)
    {
        const float maxWidth = 560, margin = 34;
        var sentence = new TextI18N(textId, TextStyles.OnBlue with { Size = 44 }, args)
        {
            Size = new(maxWidth - 2 * margin, 62), Offset = new(0, 3), Wrap = false, SmallestSize = 32,
        };
        var card = new SummaryCard(picture)
        {
            Middle = new RectNode("start")
            {
                Offset = new(-20, -20),
                Children = [StartButton(() => UIBeforeLevel.OpenEventPage(start))],
            },
            Reward = reward,
        };
        var plate = card.Add(new Image(Skins.Pill) { Offset = new(30, 122), Children = [sentence] });
        // The sentence's width depends on the language.
        plate.KeepUpdated(() =>
        {
            sentence.SetText(textId, args);
            plate.Size = new(MathF.Min(sentence.Layout.Size.X + 2 * margin, maxWidth), 76);
        });
        return card;
    }
}

namespace Tumbletray.Game;

/// <summary>
/// Tells page by page what the player loses by giving a level up: the life, then what features have at stake (<see cref="IStake"/>).
/// </summary>
sealed class LevelFailedOut : RectNode
{
    const float Beyond = 1000, TurnTime = 0.45f;

    readonly Queue<RectNode> pages = [];
    RectNode? shown;

    public LevelFailedOut() => Clips = true;

    /// <summary>Begins with a page about something else.</summary>
    public void Begin(RectNode first)
    {
        Clear();
        shown = Add(first);
    }

    /// <summary>Begins with the first loss.</summary>
    public void Begin()
    {
        Clear();
        if (pages.TryDequeue(out shown)) Add(shown);
    }

    void Clear()
    {
        DestroyChildren();
        pages.Clear();
        foreach (var page in Losses()) pages.Enqueue(page);
    }

    /// <summary>Turns to the next loss; false when the player has seen all of them.</summary>
    public bool Turn()
    {
        if (!pages.TryDequeue(out var next)) return false;
        SoundManager.Instance.PlaySound("whoosh.mp3");
        if (shown is { } old) old.OffsetToX(-Beyond, TurnTime, Ease.InBack).Then(() => old.Destroy());
        shown = Add(next);
        next.OffsetToX(0, TurnTime, Ease.OutBack).From(Beyond).Delay(TurnTime / 2);
        next.Offset = new(Beyond, 0);
        return true;
    }

    static IEnumerable<RectNode> Losses()
    {
        // Without a life at stake there is only the question.
        yield return GameController.Instance.EnterGameByPower
            ? Page(Loss("heart", "-1"), "ID1060")
            : Page(Loss(UserModel.Instance.OpenInfinite ? "heart_infinite" : "heart", ""), "ID30252");
        foreach (var stake in Features.Who<IStake>().SelectMany(static feature => feature.AtStake()))
            yield return Page(Loss(stake.Thing, stake.Number), stake.TextId, stake.Args);
    }

    /// <summary>A picture with a sentence below it.</summary>
    public static RectNode Page(RectNode picture, string textId, params object[] args)
    {
        picture.Offset += new Vector2(0, 56);
        return new RectNode("page")
        {
            Anchor = Anchor.Fill,
            Children =
            [
                picture,
                new TextI18N(textId, Lettering.Reading with { Size = 52 }, args)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 62), Size = new(700, 124),
                },
            ],
        };
    }

    /// <summary>Something precious, and how much of it goes.</summary>
    static RectNode Loss(string thing, string number) => new()
    {
        Children =
        [
            new Image { Sprite = Things.Portrait(thing), Size = new(280) }.Repeat(Reactions.Beat),
            new Label(number, Lettering.OnRed with { Size = 110, Fill = 0xFF5A5A }) { Offset = new(120, -70) },
        ],
    };
}

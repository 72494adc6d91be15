namespace Tumbletray.Game;

/// <summary>
/// Tells page by page what the player loses by giving a level up: what features have at stake (<see cref="IStake"/>), and the life.
/// </summary>
sealed class LevelFailedOut : RectNode
{
    const float Beyond = 1000, TurnTime = 0.45f;

    /// <summary>Nobody wants to leave through more pages than these.</summary>
    const int MostAfterAnOffer = 3, MostWhenLeaving = 2;

    readonly Queue<RectNode> pages = [];
    RectNode? shown;

    public LevelFailedOut() => Clips = true;

    /// <summary>Begins with a page about something else.</summary>
    public void Begin(RectNode first)
    {
        Clear(MostAfterAnOffer);
        shown = Add(first);
    }

    /// <summary>Begins with the first loss.</summary>
    public void Begin()
    {
        Clear(MostWhenLeaving);
        if (pages.TryDequeue(out shown)) Add(shown);
    }

    void Clear(int most)
    {
        DestroyChildren();
        pages.Clear();
        foreach (var page in Losses().Take(most)) pages.Enqueue(page);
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
        var stakes = Features.Ask("level", static (IStake feature) => feature.AtStake());
        if (stakes.Where(static stake => stake.Page is null).ToArray() is { Length: > 0 } small) yield return Page(Row(small), "ID1055");
        foreach (var page in stakes.Select(static stake => stake.Page).OfType<StakePage>()) yield return Page(page.Picture(), page.TextId, page.Args);
        bool costsLife = GameController.Instance.EnterGameByPower;
        Stake[] found = [.. LevelGameContoller.Instance.CollectMgr.CollectItemlists().Select(static kind => new Stake(kind.Name, $"-{kind.Count}"))];
        if (found.Length > 0) yield return Page(Row(costsLife ? [new("heart", "-1"), .. found] : found), "ID680");
        // Without anything at stake there is only the question.
        else yield return costsLife ? Page(Loss("heart", "-1"), "ID1060") : Page(Loss(UserModel.Instance.OpenInfinite ? "heart_infinite" : "heart", ""), "ID30252");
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
        Size = new(280),
        Children =
        [
            new Image { Sprite = Things.Portrait(thing), Size = new(280) }.Repeat(Reactions.Beat),
            new Label(number, Lettering.OnRed with { Size = 110, Fill = 0xFF5A5A }) { Offset = new(120, -70) },
        ],
    };

    static RectNode Row(IReadOnlyList<Stake> stakes)
    {
        const float width = 700;
        var row = new Stack { Gap = 30, Children = [.. stakes.Select(static stake => Loss(stake.Thing, stake.Number))] };
        row.Scale = new(MathF.Min(1, width / (310 * stakes.Count)));
        return row;
    }
}

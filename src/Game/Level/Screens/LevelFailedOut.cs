namespace Tumbletray.Game;

/// <summary>
/// Tells what the player loses by giving a level up (<see cref="IStake"/>): all of it at one glance, and only what deserves his whole attention
/// has a page of its own.
/// </summary>
sealed class LevelFailedOut : RectNode
{
    const float Beyond = 1000, TurnTime = 0.45f;

    /// <summary>Nobody wants to leave through more pages than these.</summary>
    const int Most = 2;

    readonly Queue<RectNode> pages = [];
    RectNode? shown;

    public LevelFailedOut() => Clips = true;

    /// <summary>Begins with a page about something else.</summary>
    public void Begin(RectNode first)
    {
        DestroyChildren();
        pages.Clear();
        foreach (var page in Features.Ask("level", static (IStake feature) => feature.AtStake()).Select(static stake => stake.Page).OfType<StakePage>().Take(Most))
            pages.Enqueue(Page(page.Picture(), page.TextId, page.Args));
        shown = Add(first);
    }

    /// <summary>Begins with the losses.</summary>
    public void Begin()
    {
        var losses = Losses();
        bool costsLife = GameController.Instance.EnterGameByPower;
        // Without anything at stake there is only the question.
        if (losses.Count == 0) Begin(Page(Loss(new(UserModel.Instance.OpenInfinite ? "heart_infinite" : "heart", "")), "ID30252"));
        else Begin(Page(Row(losses, 700), costsLife && losses.Count == 1 ? "ID1060" : HasFound ? "ID680" : "ID1055"));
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

    static bool HasFound => LevelGameContoller.Instance.CollectMgr.CollectItemlists().Any();

    /// <summary>The life, what was found in the level, and what features have at stake.</summary>
    public static IReadOnlyList<Stake> Losses() =>
    [
        .. GameController.Instance.EnterGameByPower ? [new Stake("heart", "-1")] : Array.Empty<Stake>(),
        .. Features.Ask("level", static (IStake feature) => feature.AtStake()).Where(static stake => stake.Page is null),
        .. LevelGameContoller.Instance.CollectMgr.CollectItemlists().Select(static kind => new Stake(kind.Name, $"-{kind.Count}")),
    ];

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
    static RectNode Loss(Stake stake) => new()
    {
        Size = new(280),
        Children =
        [
            new Image { Sprite = Things.Portrait(stake.Thing), Size = new(280) }.Repeat(Reactions.Beat),
            new Label(stake.Number, Lettering.OnRed with { Size = 110, Fill = 0xFF5A5A }) { Offset = new(120, -70) },
        ],
    };

    /// <summary>Side by side, as large as there is room.</summary>
    public static RectNode Row(IReadOnlyList<Stake> stakes, float width, float largest = 1)
    {
        var row = new Stack { Gap = 30, Children = [.. stakes.Select(Loss)] };
        row.Scale = new(MathF.Min(largest, width / (310 * stakes.Count)));
        return row;
    }
}

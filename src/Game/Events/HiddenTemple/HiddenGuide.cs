namespace Tumbletray.Game;

/// <summary>
/// The first visit: the player breaks two stones, sees the gem under them fly into its row, and is told what the row is for. Everything
/// else is dark meanwhile.
/// </summary>
sealed class HiddenGuide : RectNode
{
    const int Dark = 304, Lit = 305, Words = 306;

    /// <summary>The first board that a player ever sees hides a gem under these.</summary>
    static readonly int[] tiles = [4, 8];

    readonly Block dark;
    readonly Image bubble;
    readonly TextI18N words;
    readonly TapHand hand;
    readonly TextI18N goOn;
    RectNode? lit;
    bool isTouched;

    public HiddenGuide()
    {
        (Anchor, Active) = (Anchor.Fill, false);
        Children =
        [
            dark = new Block(Colour.Black.Fade(0.62f)) { Order = Dark, Touchable = true, Children = [new Button { Anchor = Anchor.Fill, Clicked = () => isTouched = true }] },
            bubble = new Image(Skins.Bubble)
            {
                Order = Words, TouchThrough = true, Anchor = Anchor.Top, Offset = new(0, -640), Size = new(880, 230),
                Children = [words = new TextI18N("", Lettering.Reading with { Size = 54 }) { Inset = new(50, 24, 50, 34) }],
            },
            hand = new TapHand { Order = Words },
            goOn = new TextI18N("ID30222", Lettering.OnScene) { Order = Words, TouchThrough = true, Anchor = Anchor.Bottom, Offset = new(0, 300), Size = new(900, 90) },
        ];
    }

    static HiddenTempleModel Temple => HiddenTempleModel.Instance;

    /// <summary>The player hasn't seen it, and the board is as it needs it.</summary>
    public static bool IsDue => Temple.Data is { IsShowGuild: false, OpenLevel: 0, PosSolt: 1, HarmNum: >= 2 } && !tiles.Any(Temple.CheckCellOpen);

    public void initShow(HiddenItem board)
    {
        Temple.SaveGuidData();
        Active = true;
        Run(Teach(board));
    }

    IEnumerator<Wait> Teach(HiddenItem board)
    {
        foreach (int tile in tiles)
        {
            (hand.Active, goOn.Active) = (true, false);
            Say(tile == tiles[0] ? "ID1176" : "ID1177", board.StoneOf(tile));
            yield return Wait.Frame;
            hand.Offset = FromWorld(board.StoneOf(tile).WorldPosition).AsVector2();
            yield return Wait.Until(() => Temple.CheckCellOpen(tile));
            Release();
            hand.Active = bubble.Active = false;
            yield return 0.5f;
        }
        yield return Wait.Until(() => board.IsQuiet);
        yield return 0.3f;
        Say("ID1178", board.Plaque);
        (goOn.Active, isTouched) = (true, false);
        yield return Wait.Until(() => isTouched);
        End();
    }

    void Say(string textId, RectNode about)
    {
        (lit, about.Order) = (about, Lit);
        words.SetKeyId(textId);
        bubble.Active = true;
        bubble.ScaleTo(1, 0.3f, Ease.OutBack).From(0.6f);
    }

    void Release()
    {
        if (lit is not null) lit.Order = null;
        lit = null;
    }

    public void End()
    {
        StopRoutines();
        Release();
        Active = false;
    }
}

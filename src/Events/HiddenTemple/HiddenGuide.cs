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

    readonly LessonWords words;
    RectNode? lit;
    bool isTouched;

    public HiddenGuide()
    {
        (Anchor, Active) = (Anchor.Fill, false);
        Children =
        [
            new Block(UIEffectPanel.Dusk.Fade(0.6f)) { Order = Dark, Touchable = true, Children = [new Button { Anchor = Anchor.Fill, Clicked = () => isTouched = true }] },
            words = new LessonWords { Order = Words },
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
            Say(tile == tiles[0] ? "ID1176" : "ID1177", board.StoneOf(tile), endsAnywhere: false);
            yield return Wait.Until(() => Temple.CheckCellOpen(tile));
            Release();
            words.Active = false;
            yield return 0.5f;
        }
        yield return Wait.Until(() => board.IsQuiet);
        yield return 0.3f;
        isTouched = false;
        Say("ID1178", board.Plaque, endsAnywhere: true);
        yield return Wait.Until(() => isTouched);
        End();
    }

    void Say(string textId, RectNode about, bool endsAnywhere)
    {
        (lit, about.Order) = (about, Lit);
        words.Say(textId, hasHand: !endsAnywhere, endsAnywhere);
        words.PointAt(AreaOf(about), GetAbove<UIPanel>()!);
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

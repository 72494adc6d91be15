namespace Tumbletray.Game;

/// <summary>
/// A reel of pictures that rolls like a slot machine and stops at the picture that was drawn:
/// <code>var reel = new RunAniObj(avatars) { Size = new(200) }; reel.InitAndStart(3, found); reel.CallEndRun();</code>
/// </summary>
public sealed class RunAniObj : RectNode
{
    const float RowTime = 0.1f;

    /// <summary>The number of rows that still roll past after the call to stop.</summary>
    const int LastRows = 3;

    readonly IReadOnlyList<Sprite> pictures;
    readonly RectNode strip;
    readonly Image leaving, coming, after;
    Routine? rolling;
    int next, rowsLeft;

    public RunAniObj(IReadOnlyList<Sprite> pictures)
    {
        this.pictures = pictures;
        (Clips, Size) = (true, new(200));
        Children =
        [
            strip = new RectNode("strip") { Anchor = Anchor.Fill, Children = [leaving = Picture(0), coming = Picture(1), after = Picture(2)] },
        ];
        leaving.Sprite = pictures[0];

        static Image Picture(int row) => new() { Anchor = Anchor.Stretch(0, row, 1, row + 1), KeepsShape = true };
    }

    /// <param name="endImageSolt">The index of the picture at which the reel stops.</param>
    public void InitAndStart(int endImageSolt, Action? FinishCall = null)
    {
        rolling?.Stop();
        rowsLeft = int.MaxValue;
        rolling = Run(Roll(pictures[Math.Clamp(endImageSolt, 0, pictures.Count - 1)], FinishCall));
    }

    /// <summary>Lets the reel roll a little further and stop.</summary>
    public void CallEndRun() => rowsLeft = Math.Min(rowsLeft, LastRows);

    IEnumerator<Wait> Roll(Sprite end, Action? finished)
    {
        for (; rowsLeft > 0; rowsLeft--)
        {
            // The same picture twice in a row would look as if the reel stood still.
            next = (next + 1 + Host.Current.LooksRandom.Next(Math.Max(pictures.Count - 1, 1))) % pictures.Count;
            coming.Sprite = pictures[next];
            yield return Wait.For(strip.OffsetToY(-Height, RowTime, Ease.Linear));
            leaving.Sprite = coming.Sprite;
            strip.Offset = Vector2.Zero;
        }
        // The reel rolls a little too far and comes back.
        (coming.Sprite, after.Sprite) = (end, leaving.Sprite);
        yield return Wait.For(strip.OffsetToY(-Height, 4 * RowTime, Ease.OutBack));
        leaving.Sprite = end;
        strip.Offset = Vector2.Zero;
        finished?.Invoke();
    }
}

namespace Tumbletray.Game;

/// <summary>
/// A reel of pictures that rolls like a slot machine and stops at the chosen picture:
/// <code>var reel = new PictureReel(avatars) { Size = new(200) }; reel.InitAndStart(lastPicture: 3, ShowOpponent); reel.CallEndRun();</code>
/// </summary>
public sealed class RunAniObj : RectNode // alias PictureReel
{
    const float RowSeconds = 0.1f;

    /// <summary>The number of rows that still roll past after the call to stop.</summary>
    const int LastRows = 3;

    readonly IReadOnlyList<Sprite> pictures;
    readonly RectNode strip;
    readonly Image firstRow, secondRow, thirdRow;
    Routine? rolling;
    int pictureIndex, remainingRows;

    public RunAniObj(IReadOnlyList<Sprite> pictures)
    {
        this.pictures = pictures;
        ClipsContent = true;
        Size = new(200);
        Children =
        [
            strip = new RectNode("strip")
            {
                Anchor = Anchor.Fill, Children = [firstRow = CreatePicture(0), secondRow = CreatePicture(1), thirdRow = CreatePicture(2)],
            },
        ];
        firstRow.Sprite = pictures[0];

        static Image CreatePicture(int row) => new() { Anchor = Anchor.Stretch(0, row, 1, row + 1), KeepsAspectRatio = true };
    }

    /// <param name="lastPicture">The index of the picture at which the reel stops.</param>
    public void InitAndStart(int lastPicture, Action? onStopped = null)
    {
        rolling?.Stop();
        // The reel rolls until CallEndRun.
        remainingRows = int.MaxValue;
        rolling = Run(Roll(pictures[Math.Clamp(lastPicture, 0, pictures.Count - 1)], onStopped));
    }

    /// <summary>Lets the reel roll a little further and stop.</summary>
    public void CallEndRun() => remainingRows = Math.Min(remainingRows, LastRows);

    IEnumerator<Wait> Roll(Sprite end, Action? finished)
    {
        for (; remainingRows > 0; remainingRows--)
        {
            // The same picture twice in a row would look as if the reel stood still.
            pictureIndex = (pictureIndex + 1 + Host.Current.EffectsRandom.Next(Math.Max(pictures.Count - 1, 1))) % pictures.Count;
            secondRow.Sprite = pictures[pictureIndex];
            yield return Wait.For(strip.OffsetToY(-Height, RowSeconds, Ease.Linear));
            firstRow.Sprite = secondRow.Sprite;
            strip.Offset = Vector2.Zero;
        }
        // The reel rolls a little too far, so that the third row shows for a moment, and comes back.
        secondRow.Sprite = end;
        thirdRow.Sprite = firstRow.Sprite;
        yield return Wait.For(strip.OffsetToY(-Height, 4 * RowSeconds, Ease.OutBack));
        firstRow.Sprite = end;
        strip.Offset = Vector2.Zero;
        finished?.Invoke();
    }
}

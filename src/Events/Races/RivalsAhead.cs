namespace Tumbletray.Game;

static class RivalsAhead
{
    const float AskAgain = 5;

    /// <summary>
    /// For the page of a race: looks for a room until there are rivals to show. If the time runs out before that, the page closes.
    /// </summary>
    /// <param name="join">Joins a room and reports whether there are rivals.</param>
    public static void AwaitRivals(this UIPanel page, Action<Action<bool>> join, Func<long> secondsLeft, Action there) => join(areThere =>
    {
        if (!page.IsAwaited) return;
        if (areThere) there();
        else if (secondsLeft() < 1) page.Close();
        else page.After(AskAgain, () => page.AwaitRivals(join, secondsLeft, there));
    });
}

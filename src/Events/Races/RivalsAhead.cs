namespace Tumbletray.Game;

static class RivalsAhead
{
    const float AskAgain = 5;

    /// <summary>For the page of a race: asks for a room until there are others to see. When the time runs out meanwhile, the page closes.</summary>
    /// <param name="join">Answers whether there are others.</param>
    public static void AwaitRivals(this UIPanel page, Action<Action<bool>> join, Func<long> secondsLeft, Action there) => join(areThere =>
    {
        if (!page.IsAwaited) return;
        if (areThere) there();
        else if (secondsLeft() < 1) page.Close();
        else page.After(AskAgain, () => page.AwaitRivals(join, secondsLeft, there));
    });
}

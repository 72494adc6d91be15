/*
 * Checks when guide steps end, who is told and what is remembered. Show asks the guide for a step
 * and passes a callback that writes a name into a shared list, so the list tells which requests
 * have ended and in which order. Tests finish steps with TrySetFinish, as a player would by
 * following them.
 */
namespace Tumbletray.Game.Tests;

public sealed class GuideTests : IDisposable
{
    const int FirstTap = 1100000, LastTap = 1100002, Magnet = 1000010;

    readonly TestGame game = new();
    readonly GuideModel guide;
    readonly List<string> told = [];

    public GuideTests()
    {
        game.StartUp();
        guide = GuideModel.Instance;
    }

    public void Dispose() => game.Dispose();

    void Show(int id, string name) => guide.ShowGuideId(id, () => told.Add(name));

    [Fact]
    public void EverybodyWhoAsksForAStepHearsOfItsEndOnce()
    {
        Show(GuideModel.FirstClear, "first");
        Show(GuideModel.FirstClear, "second");
        Assert.Empty(told);
        guide.TrySetFinish();
        // Nothing is shown any more, so a second finish must not call anybody again.
        guide.TrySetFinish();
        Assert.Equal(["first", "second"], told);

        // It is known now; what isn't there or gives way to another one is over too.
        Show(GuideModel.FirstClear, "known");
        Show(-5, "unknown");
        Show(FirstTap, "pushed away");
        Show(LastTap, "last");
        // "last" is missing because its step is still being shown.
        Assert.Equal(["first", "second", "known", "unknown", "pushed away"], told);
    }

    [Fact]
    public void TheFirstLevelTeachesAnewAndLaterOnesOnce()
    {
        Show(FirstTap, "taps");
        // The taps follow one another by themselves: finishing one brings up the next, and the
        // caller is told only after the third.
        for (int step = FirstTap; step <= LastTap; step++)
        {
            Assert.Equal(step, guide.CurGuide!.ID);
            guide.TrySetFinish();
        }
        Assert.Equal(["taps"], told);
        Assert.True(guide.CheckFinish(FirstTap));
        guide.ClearGuide();
        Assert.False(guide.CheckFinish(FirstTap));

        UserModel.Instance.SetLevel(3);
        // The taps were just forgotten, yet they count as finished from a later level on. The
        // magnet step is remembered even after ClearGuide.
        Assert.True(guide.CheckFinish(FirstTap));
        Assert.False(guide.CheckFinish(Magnet));
        Show(Magnet, "magnet");
        guide.TrySetFinish();
        guide.ClearGuide();
        Assert.True(guide.CheckFinish(Magnet));
    }
}

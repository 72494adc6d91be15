/*
 * Checks which handlers EventGlobal calls, in what order, and how it treats failing, repeated and
 * removed ones. The handlers write a line into heard, so one comparison covers who ran, when and
 * with which argument. xUnit makes a new instance for each test, so the list starts empty.
 */
using static Tumbletray.Game.EventEnum;

namespace Tumbletray.Game.Tests;

public sealed class EventGlobalTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    void First(object[] args) => heard.Add($"first {args[0]}");

    void Second(object[] args) => heard.Add($"second {args[0]}");

    static void Broken(object[] args) => throw new InvalidOperationException("broken");

    [Fact]
    public void FailingHandlerDoesNotStopOtherHandlers()
    {
        EventGlobal.AddEvent(UpdateCoinNum, First);
        EventGlobal.AddEvent(UpdateCoinNum, Broken);
        EventGlobal.AddEvent(UpdateCoinNum, Second);
        EventGlobal.DispatchEvent(UpdateCoinNum, 5);
        Assert.Equal(["first 5", "second 5"], heard);
        Assert.Equal(["EventGlobalTests.Broken failed: broken"], game.LoggedProblems);
    }

    [Fact]
    public void HandlersCanBeAddedAndRemovedDuringADispatch()
    {
        // Declared before it is assigned, because the handler has to name itself to be removed.
        EventHandle once = null!;
        once = _ =>
        {
            EventGlobal.RemoveEvent(UpdateCoinNum, once);
            EventGlobal.AddEvent(UpdateCoinNum, Second);
            EventGlobal.AddEvent(UpdateCoinNum, args => heard.Add($"next {args[0]}"), isOneTime: true);
        };
        EventGlobal.AddEvent(UpdateCoinNum, once);
        EventGlobal.AddEvent(UpdateCoinNum, First);
        // Handlers added during the first dispatch are first called in the second, so only "first
        // 1" is heard at first. "next" is heard once, as it is added for one time, and "second"
        // stays.
        for (int i = 1; i <= 3; i++) EventGlobal.DispatchEvent(UpdateCoinNum, i);
        Assert.Equal(["first 1", "first 2", "second 2", "next 2", "first 3", "second 3"], heard);
    }

    [Fact]
    public void OneShotHandlersAreRemovedAndOthersStay()
    {
        EventGlobal.AddEvent(UpdateStarNum, First);
        EventGlobal.AddEvent(UpdateStarNum, Second, isOneTime: true);
        // The same handler is refused and logged while it is still registered, so "second 1" is
        // heard once.
        EventGlobal.AddEvent(UpdateStarNum, Second, isOneTime: true);
        EventGlobal.DispatchEvent(UpdateStarNum, 1);
        EventGlobal.DispatchEvent(UpdateStarNum, 2);
        Assert.Equal(["first 1", "second 1", "first 2"], heard);
        Assert.Equal(["already existing EventType: UpdateStarNum handle: EventGlobalTests.Second"], game.LoggedProblems);
    }

    enum Unrelated { Zero }

    [Fact]
    public void EventKeysOfDifferentTypesAreIndependent()
    {
        EventGlobal.AddEvent(UpdateCoinNum, First);
        EventGlobal.AddEvent("UpdateCoinNum", Second);
        EventGlobal.AddTypeEvent<string>((text, _) => heard.Add(text));
        EventGlobal.DispatchEvent(Unrelated.Zero, 1);
        EventGlobal.DispatchEvent("UpdateCoinNum", 2);
        // The enum value, the string with the same text and the type string are three separate
        // keys. Nothing listens to Unrelated.Zero, so its dispatch is heard by no one.
        EventGlobal.DispatchTypeEvent("UpdateCoinNum");
        Assert.Equal(["second 2", "UpdateCoinNum"], heard);
    }
}

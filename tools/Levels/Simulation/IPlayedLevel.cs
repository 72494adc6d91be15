namespace Tumbletray.Levels;

enum Outcome { Playing, Won, TrayFull, TimeUp }

/// <summary>An object of which enough is visible to tap it. The clearest one of a kind is taken first.</summary>
readonly record struct VisibleObject(int Index, int Kind, int Visibility);

/// <summary>A level as the simulated player sees it.</summary>
interface IPlayedLevel
{
    Outcome Outcome { get; }

    /// <summary>The number of single objects in the tray.</summary>
    int SinglesInTray { get; }

    int CountInTray(int kind);

    /// <summary>Whether a kind is a target that is still to be collected, or the key of a closed box.</summary>
    bool IsWanted(int kind);

    void FindVisible(List<VisibleObject> visible);

    /// <param name="seconds">The time that it took to find the object and tap it.</param>
    void Pick(int index, float seconds);
}

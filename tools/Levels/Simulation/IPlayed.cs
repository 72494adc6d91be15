namespace Tumbletray.Levels;

enum Outcome { Playing, Won, TrayFull, TimeUp }

/// <summary>An object of which enough is visible to tap it. The clearest one of a kind is taken first.</summary>
readonly record struct Seen(int Thing, int Kind, int Clearness);

/// <summary>A level as the simulated player sees it.</summary>
interface IPlayed
{
    Outcome Outcome { get; }

    /// <summary>The number of single objects in the tray.</summary>
    int Held { get; }

    int InTray(int kind);

    /// <summary>Whether a kind is a target that is still to be collected, or the key of a closed box.</summary>
    bool IsWanted(int kind);

    void Look(List<Seen> into);

    /// <param name="seconds">The time that it took to find the object and tap it.</param>
    void Pick(int thing, float seconds);
}

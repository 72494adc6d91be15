namespace Tumbletray.Levels;

enum Outcome { Playing, Won, TrayFull, TimeUp }

/// <summary>Something that shows enough of itself to put a finger on it; the clearest of a kind is taken first.</summary>
readonly record struct Seen(int Thing, int Kind, int Clearness);

/// <summary>A level as whoever plays it sees it.</summary>
interface IPlayed
{
    Outcome Outcome { get; }

    /// <summary>Single things in the tray.</summary>
    int Held { get; }

    int InTray(int kind);

    /// <summary>A target still to be collected, or the key of a box that is still closed.</summary>
    bool IsWanted(int kind);

    void Look(List<Seen> into);

    /// <param name="seconds">Spent on looking for it.</param>
    void Pick(int thing, float seconds);
}

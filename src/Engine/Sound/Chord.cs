namespace Tumbletray.Engine;

/// <summary>A chord by its usual name: C, Am7, F#dim, G/B. Notes are counted in semitones, and 60 is middle C.</summary>
sealed class Chord
{
    /// <summary>The letters of the notes, each at the position of its semitone.</summary>
    const string Letters = "c d ef g a b";

    /// <summary>The notes of each kind of chord, in semitones above its root.</summary>
    static readonly Dictionary<string, int[]> intervalsByKind = new()
    {
        [""] = [0, 4, 7], ["6"] = [0, 4, 7, 9], ["7"] = [0, 4, 7, 10], ["maj7"] = [0, 4, 7, 11], ["add9"] = [0, 2, 4, 7], ["9"] = [0, 2, 4, 10],
        ["m"] = [0, 3, 7], ["m6"] = [0, 3, 7, 9], ["m7"] = [0, 3, 7, 10], ["m9"] = [0, 2, 3, 10],
        ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7], ["dim"] = [0, 3, 6], ["dim7"] = [0, 3, 6, 9],
    };

    readonly int root, bass;
    readonly int[] intervals;

    public Chord(string name)
    {
        string[] parts = name.Split('/');
        int rootLength = NoteNameLength(parts[0]);
        root = PitchClass(parts[0][..rootLength]);
        bass = parts.Length > 1 ? PitchClass(parts[1]) : root;
        intervals = intervalsByKind[parts[0][rootLength..]];
    }

    /// <summary>Returns the number of a note such as "c4" (60), "f#5" or "bb3".</summary>
    public static int ParseNote(string name)
    {
        int nameLength = NoteNameLength(name);
        return PitchClass(name[..nameLength]) + 12 * (int.Parse(name[nameLength..]) + 1);
    }

    /// <summary>
    /// Returns all notes, each in the octave from <paramref name="lowest"/> upward, so that hands hardly move from chord to chord.
    /// </summary>
    public int[] NotesFrom(int lowest) => [.. intervals.Select(interval => MoveToOctave(root + interval, lowest)).Order()];

    /// <summary>
    /// Returns the note at a step of the chord, counted as musicians do: 1 is the bass note, 3 the third above the root, 8 the octave.
    /// </summary>
    public int NoteAt(int step, int lowest)
    {
        int rootNote = MoveToOctave(root, lowest);
        // If the chord has no third or seventh, another note takes its place.
        return step switch
        {
            1 => MoveToOctave(bass, lowest),
            3 => rootNote + intervals.FirstOrDefault(interval => interval is 3 or 4, intervals[1]),
            5 => rootNote + intervals.FirstOrDefault(interval => interval is 6 or 7, 7),
            7 => rootNote + intervals.FirstOrDefault(interval => interval is 9 or 10 or 11, 12),
            8 => rootNote + 12,
            _ => throw new FormatException($"Chords have no step {step}"),
        };
    }

    /// <summary>Moves a note up or down by octaves, into the octave that begins at <paramref name="lowest"/>.</summary>
    static int MoveToOctave(int note, int lowest) => lowest + ((note - lowest) % 12 + 12) % 12;

    static int NoteNameLength(string name) => name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1;

    /// <summary>Returns the semitones from C up to a note such as "f#" or "bb".</summary>
    static int PitchClass(string name)
    {
        int semitone = Letters.IndexOf(char.ToLowerInvariant(name[0]));
        if (name.Length < 2) return semitone;
        return name[1] == '#' ? semitone + 1 : semitone - 1;
    }
}

namespace Tumbletray.Engine;

/// <summary>Plays a note of a pitch in Hertz that is held for some seconds. It may ring on after that.</summary>
public delegate Tone Instrument(float hz, float seconds);

/// <summary>A player in the band: an instrument, and where and how it is played.</summary>
/// <param name="LowestNote">The note above which the tones of a chord are played, whatever the key; null for drums.</param>
public sealed record Musician(Instrument Instrument, string? LowestNote = null)
{
    public float Volume { get; init; } = 1;

    /// <summary>The position between the speakers, from -1 (left) to 1 (right).</summary>
    public float Pan { get; init; }

    /// <summary>The strength of the reverb.</summary>
    public float Reverb { get; init; } = 0.25f;

    /// <summary>The seconds between the notes of a chord.</summary>
    public float StrumSeconds { get; init; }
}

/// <summary>
/// Music that loops without a gap. It is written in sections, with a line of chords and a line for each musician. Bars are separated
/// by |, and the symbols in a bar share its time evenly. A line that is shorter than its section starts again.
/// <code>
/// e5 f#4 bb3   a note            x         the whole chord
/// 1 3 5 7 8    a step above the  i m a o   single notes of the chord from low to high,
///              chord's root                as fingers pick them; o is i an octave higher
/// -            holds the note    .         silence
/// ! and ?      after a note: louder, softer
/// </code>
/// </summary>
/// <param name="tempo">The number of beats per minute.</param>
/// <param name="beats">The number of beats per bar.</param>
/// <param name="swing">How much notes between the beats are delayed. 0.33 makes triplets of eighths.</param>
/// <param name="key">The number of semitones by which the song sounds higher than it is written.</param>
public sealed class Song(float tempo, int beats = 4, float swing = 0, int key = 0)
{
    const float ReverbSeconds = 1.6f;

    readonly List<Note> notes = [];
    int barCount;

    public Song Section(string chords, params ReadOnlySpan<(Musician Musician, string Line)> lines)
    {
        var harmony = SplitBars(chords).Select(bar => bar.Select(name => new Chord(name)).ToArray()).ToArray();
        foreach (var (musician, line) in lines)
        {
            string[][] writtenBars = SplitBars(line);
            for (int bar = 0; bar < harmony.Length; bar++)
                AddNotes(musician, writtenBars[bar % writtenBars.Length], harmony[bar], barCount + bar);
        }
        barCount += harmony.Length;
        return this;
    }

    public Tone Render()
    {
        float secondsPerBeat = 60 / tempo;
        int length = (int)(barCount * beats * secondsPerBeat * Tone.SampleRate);
        float[] left = new float[length], right = new float[length], wetLeft = new float[length], wetRight = new float[length];
        var random = new Random(Seed: barCount);
        var renderedNotes = new Dictionary<(Instrument, int, float), Tone>();
        foreach (var note in notes)
        {
            var musician = note.Musician;
            float seconds = note.Beats * secondsPerBeat;
            // The same note is rendered only once.
            if (!renderedNotes.TryGetValue((musician.Instrument, note.Pitch, seconds), out var tone))
            {
                tone = musician.Instrument(Tone.Hz(note.Pitch), seconds);
                renderedNotes.Add((musician.Instrument, note.Pitch, seconds), tone);
            }
            // Small random differences, because nobody plays like a clock.
            float delay = note.Delay + random.NextSingle() * 0.008f;
            float volume = musician.Volume * note.Volume * (0.92f + 0.16f * random.NextSingle());
            int start = (int)((ApplySwing(note.StartBeat) * secondsPerBeat + delay) * Tone.SampleRate);
            var (rightVolume, leftVolume) = MathF.SinCos((musician.Pan + 1) * MathF.PI / 4);
            AddTo(left, wetLeft, tone.Left, start, volume * leftVolume, musician.Reverb);
            AddTo(right, wetRight, tone.Right, start, volume * rightVolume, musician.Reverb);
        }

        // The reverb of the loop's end goes on when the loop begins again, so the end is played into the reverb first.
        var reverb = new Reverb(ReverbSeconds);
        int tail = Math.Min(length, (int)(ReverbSeconds * Tone.SampleRate));
        reverb.AddTo(wetLeft.AsSpan(^tail), wetRight.AsSpan(^tail), new float[tail], new float[tail], volume: 0);
        reverb.AddTo(wetLeft, wetRight, left, right, volume: 0.5f);
        return new(left, right);
    }

    /// <summary>Adds a sound to a loop, and its share for the reverb to another one. After the end, it continues at the beginning.</summary>
    static void AddTo(float[] dry, float[] wet, ReadOnlySpan<float> sound, int start, float volume, float reverb)
    {
        int position = start;
        foreach (float sample in sound)
        {
            if (position >= dry.Length) position -= dry.Length;
            dry[position] += sample * volume;
            wet[position] += sample * volume * reverb;
            position++;
        }
    }

    static string[][] SplitBars(string line) =>
        [.. line.Split('|').Select(bar => bar.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))];

    void AddNotes(Musician musician, string[] bar, Chord[] harmony, int barNumber)
    {
        float beatsPerSymbol = (float)beats / bar.Length;
        for (int i = 0; i < bar.Length; i++)
        {
            string symbol = bar[i];
            if (symbol is "." or "-") continue;
            int heldSymbols = 1;
            while (i + heldSymbols < bar.Length && bar[i + heldSymbols] == "-") heldSymbols++;
            float volume = symbol[^1] switch { '!' => 1.35f, '?' => 0.6f, _ => 1 };
            var chord = harmony[i * harmony.Length / bar.Length];
            // The key is added below, but mustn't move the musician's lowest note. All notes of a drum have the same pitch.
            int[] pitches = musician.LowestNote is { } lowest
                ? Pitches(symbol.TrimEnd('!', '?'), chord, Chord.ParseNote(lowest) - key)
                : [Chord.ParseNote("c5")];
            float startBeat = barNumber * beats + i * beatsPerSymbol;
            for (int k = 0; k < pitches.Length; k++)
                notes.Add(new(musician, pitches[k] + key, startBeat, heldSymbols * beatsPerSymbol, volume, k * musician.StrumSeconds));
        }
    }

    static int[] Pitches(string symbol, Chord chord, int lowest) => symbol switch
    {
        "x" => chord.NotesFrom(lowest),
        "i" or "m" or "a" => [chord.NotesFrom(lowest)["ima".IndexOf(symbol[0])]],
        "o" => [chord.NotesFrom(lowest)[0] + 12],
        _ => [char.IsDigit(symbol[0]) ? chord.NoteAt(int.Parse(symbol), lowest) : Chord.ParseNote(symbol)],
    };

    /// <summary>Returns when a note is played. Swing delays the notes between the beats.</summary>
    float ApplySwing(float beat)
    {
        float wholeBeats = MathF.Floor(beat), fraction = beat - wholeBeats;
        return wholeBeats + (fraction < 0.5f ? fraction * (1 + swing) : swing + fraction * (1 - swing));
    }

    /// <param name="Delay">The seconds by which it comes after the beat, for chords that are strummed.</param>
    readonly record struct Note(Musician Musician, int Pitch, float StartBeat, float Beats, float Volume, float Delay);
}

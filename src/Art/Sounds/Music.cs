/*
 * Composes the background music as text and turns it into looping sounds. Each song is a method
 * that returns a Song made of sections, and a section pairs a row of chords with the parts that
 * play over it. CreateLoop wraps such a method in a Sound, which builds and renders the song only
 * when its recipe runs. Recipes holds the loops that have fixed names, while ForPlaces lets one
 * tune serve several places; GameSounds collects both kinds by name. The hall's tune and chords
 * are shared constants, so a change to them reaches every piece that plays them.
 */
using static Tumbletray.Art.Band;

namespace Tumbletray.Art;

/// <summary>
/// The music. All pieces use keys that fit the sound effects, and soft instruments, and leave the high notes to the effects. A level can
/// take minutes, so its music must not get on anybody's nerves. <see cref="Song"/> explains how tunes are written.
/// </summary>
static class Music
{
    /// <summary>
    /// The game's main tune, and its repeat with another ending. Other pieces play both with other instruments. The notes have their full
    /// length, because instruments that are blown or bowed hold them.
    /// </summary>
    public const string HallTune = FirstHalf + "e5 - g5 e5 - a5 c6 - | a5 - - - g5 - f5 - | f5 - a5 f5 - d5 f5 - | g5 - - b4 - d5 - -",
        HallTuneRepeat = FirstHalf + "e5 - g5 e5 - a5 c6 - | d6 - c6 - a5 - f5 - | e5 - g5 e5 - d5 b4 - | c5 - - - - - - .",
        HallChords = "C | Em7 | F | G | Am7 | F | Dm7 | G7", HallChordsRepeat = "C | Em7 | F | G | Am7 | F | C/G G7 | C";

    /// <summary>
    /// Four bars of eight steps. The bar line at the end is needed, because both versions of the
    /// tune append their fifth bar directly to this text.
    /// </summary>
    const string FirstHalf = "e5 - g5 e5 - g5 a5 - | g5 - - - e5 - d5 - | c5 - d5 c5 - f5 a5 - | g5 - - - - - - - | ";

    /// <summary>
    /// The volume of music, which stays behind the sounds of touches. In levels, where each pick counts, it is even lower.
    /// </summary>
    const float PlaceVolume = 0.46f, LevelVolume = 0.37f;

    /// <summary>
    /// GameSounds merges these names with those of the other families and throws on a duplicate, so
    /// each must be unique among all sounds. Upper and lower case count as different.
    /// </summary>
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        ["bg_music"] = CreateLoop(Hall),
        // Levels take turns with these. They are in C, as the sounds of picks and fanfares are.
        ["bg_music_in0"] = CreateLoop(Level, LevelVolume),
        ["bg_music_in1"] = CreateLoop(Porch, LevelVolume),
        ["bg_music_in2"] = CreateLoop(Stroll, LevelVolume),
        ["film"] = CreateLoop(Film),
    };

    /// <summary>One tune for several places.</summary>
    public static IEnumerable<KeyValuePair<string, Sound>> ForPlaces(Func<Song> song, params string[] places)
    {
        // Created once, outside the lambda, so all the places share a single Sound. Inside it,
        // each place would get a Sound of its own, and so would each new pass over the lazy
        // result.
        var sound = CreateLoop(song);
        return places.Select(place => KeyValuePair.Create($"place_{place}", sound));
    }

    /// <summary>
    /// Gives a piece the volume for places. Only the private overload can choose another one, as
    /// the three level tracks do.
    /// </summary>
    public static Sound CreateLoop(Func<Song> song) => CreateLoop(song, PlaceVolume);

    /// <summary>
    /// The song method is called within the lambda, so creating the dictionary composes nothing
    /// yet. Because the sound loops, the last bar of a song is followed by its first: the three
    /// level tracks end on G, which leads back to their opening C.
    /// </summary>
    static Sound CreateLoop(Func<Song> song, float volume) => new(() => song().Render().Drive(1), volume) { Loops = true };

    /// <summary>The hall: an easy island song with a tune to whistle.</summary>
    static Song Hall()
    {
        // Four bars of eight steps, of which the last varies the rhythm. That fits the opening of
        // four chords once and the sections of eight chords twice, so a section of another length
        // would cut the variation off or misplace it.
        const string Strum = "x . x! x? . x? x x? | x . x! x? . x? x x? | x . x! x? . x? x x? | x . x! . x x? x! .";
        // Notes begin on steps 1, 4 and 7, which groups the eight steps as 3 + 3 + 2 and gives the
        // bass its island lilt.
        const string BassLine = "1 - . 5 - . 8 -";
        // The tune waits for the second section and returns in the third and the last, with more
        // parts each time. The flute's section between them ends on G7, which leads back to C.
        // Steps share a bar evenly, however many there are: in the last section the strings play
        // "x x" in the seventh bar, one stroke for each half, because the chords change there from
        // C/G to G7. A lone dot is a whole bar of rest.
        return new Song(tempo: 104, swing: 0.2f)
            .Section("C | Am7 | F | G",
                (ukulele, Strum), (bass, "1 - - - . . 5 -"), (shaker, Shake),
                (celesta, ". . . . g5 . c6 . | . . . . . . . . | . . . . a5 . c6 . | . . . . d6 . b5 ."))
            .Section(HallChords,
                (ukulele, Strum), (bass, BassLine), (shaker, Shake), (drum, Downbeat),
                (marimba, HallTune))
            .Section(HallChordsRepeat,
                (ukulele, Strum), (bass, BassLine), (shaker, Shake), (drum, Downbeat), (brush, Backbeat),
                (marimba, HallTuneRepeat),
                (celesta, ". | . . . . . . b5 d6 | . | . . . . d6 . b5 . | . | . | . | . . g5 . a5 . c6 ."))
            .Section("F | G | Em7 | Am7 | F | G | C | G7",
                (pizzicato, "i . m . a . m ."), (bass, "1 - - - 5 - - -"), (shaker, ". x . x . x . x"), (strings, "x - - - - - - -"),
                (flute, "a5 - - g5 a5 - c6 - | b5 - - a5 g5 - - - | g5 - - e5 g5 - b5 - | a5 - - - - - . . |"
                    + " a5 - - g5 a5 - c6 - | d6 - - c6 b5 - g5 - | c6 - - - - - - - | ."),
                (marimba, ". | . | . | . . . . c5 . e5 . | . | . | . . e5 . g5 . e5 . | d5 . . b4 . d5 . ."))
            .Section(HallChordsRepeat,
                (ukulele, Strum), (bass, BassLine), (shaker, Shake), (drum, Downbeat), (brush, Backbeat),
                (strings, "x - | x - | x - | x - | x - | x - | x x | x -"),
                (marimba, HallTuneRepeat),
                (celesta, "c6 . . . . . . . | b5 . . . . . . . | a5 . . . . . . . | b5 . . . d6 . . . |"
                    + " c6 . . . . . . . | a5 . . . . . . . | g5 . . . . . . . | . . g5 . a5 . c6 ."));
    }

    /// <summary>A level: a light rhythm for thinking, with a few notes now and then, but no tune that demands attention.</summary>
    static Song Level()
    {
        // The arpeggio takes two bars, and each chord in Chords also lasts two, so every chord
        // there gets the whole figure.
        const string Arpeggio = "i . m a . m a . | i . a m . a o .", BassLine = "1 - . 1 . . 5 -";
        const string Chords = "C | C | Am7 | Am7 | Dm7 | Dm7 | G | G";
        // One bar for each of the eight chords, mostly a short phrase and then a bar with a single
        // note, which leaves room for thinking. Unlike the arpeggio it names fixed pitches, so it
        // fits only these chords: the fifth bar, for example, plays f5 and a5 over Dm7. Change
        // both together.
        const string Melody = ". . e5 . g5 . e5 d5 | c5 . . . . . . . | . . e5 . g5 . a5 g5 | e5 . . . . . . . |"
            + " . . f5 . a5 . f5 e5 | d5 . . . . . . . | . . d5 . g5 . d5 . | b4 . d5 . . . . .";
        // The copy made by "with" changes only this song. The shared marimba keeps its volume for
        // the hall and the film.
        var quietMarimba = marimba with { Volume = 0.35f };
        // Parts come and go to give variety without a louder mix: the block and the melody join in
        // the second section, and the drum rests in the third and the last. The last section has
        // only six chords, so a part added there needs one, two, three or six bars to come out
        // even.
        return new Song(tempo: 116, swing: 0.1f)
            .Section(Chords,
                (pizzicato, Arpeggio), (bass, BassLine), (shaker, Shake), (drum, Downbeat))
            .Section(Chords,
                (pizzicato, Arpeggio), (bass, BassLine), (shaker, Shake), (drum, Downbeat), (block, ". . . x . . x? ."), (quietMarimba, Melody))
            .Section("F | F | C/E | C/E | F | F | G | G",
                (celesta, "i . m . a . m . | o . a . m . a ."), (bass, "1 - - - . . 5 -"), (strings, "x - - - - - - -"),
                (shaker, ". x? . x? . x? . x?"))
            .Section("Am7 | Em7 | F | C | Am7 | Em7 | F | G",
                (pizzicato, Arpeggio), (bass, "1 - 1? . 5 - 8 -"), (shaker, Shake), (drum, "x . . x x . . ."), (brush, Backbeat),
                (flute with { Volume = 0.09f },
                    "e5 - . c5 e5 - a5 - | g5 - . e5 g5 - - - | a5 - . f5 a5 - c6 - | g5 - - - e5 - - - |"
                    + " e5 - . c5 e5 - a5 - | b5 - . g5 b5 - - - | a5 - - c6 - - a5 - | g5 - - - d5 - - -"))
            .Section(Chords,
                (pizzicato, Arpeggio), (ukulele, ". . x? . . . x? ."), (bass, BassLine), (shaker, Shake), (drum, Downbeat),
                (block, ". . . x . . x? ."), (quietMarimba, Melody))
            .Section("F | G | Em7 | Am7 | Dm7 | G",
                (quietMarimba, "i . m . a . m ."), (bass, "1 - - - - - - -"), (strings, "x - - - - - - -"), (shaker, ". x? . x? . x? . x?"));
    }

    /// <summary>Another track for levels: a guitar on the porch, quiet enough not to distract.</summary>
    static Song Porch()
    {
        // The arpeggio starts its first bar on 1 and its second on 5, while the bass plays both
        // numbers in every bar.
        const string Arpeggio = "1 . m i . a m . | 5 . a m . i a .", BassLine = "1 - - . 5 - . .", Chords = "C | F | C | G | Am7 | F | Dm7 | G";
        // Each bar uses only notes of its chord, such as c5, e5 and a5 over Am7. Odd bars start on
        // the first step and even ones on the third, so the phrases seem to answer each other.
        const string Melody = "c5 . e5 . g5 . . . | . . a5 . f5 . . . | g5 . e5 . c5 . . . | . . d5 . b4 . . . |"
            + " c5 . e5 . a5 . . . | . . c6 . a5 . . . | f5 . a5 . d5 . . . | . . b4 . d5 . . .";
        var quietMarimba = marimba with { Volume = 0.33f, Pan = 0.3f };
        // Both sections with the melody use the same Chords, which it needs. The clarinet's
        // section has chords of its own and ends on G, so that the return to C sounds natural.
        return new Song(tempo: 108, swing: 0.18f)
            .Section(Chords, (guitar, Arpeggio), (bass, BassLine), (shaker, ". x? . x? . x? . x?"))
            .Section(Chords, (guitar, Arpeggio), (bass, BassLine), (shaker, ". x? . x? . x? . x?"), (block, ". . x? . . . x? ."), (quietMarimba, Melody))
            .Section("F | Em7 | Dm7 | C | F | Em7 | Dm7 | G",
                (ukulele, "x . . x? . . x? ."), (bass, "1 - - - 5 - - -"), (strings, "x - - - - - - -"), (shaker, Shake),
                (clarinet with { Volume = 0.09f },
                    "a5 - - - c6 - a5 - | g5 - - - e5 - - - | f5 - - - a5 - f5 - | e5 - - - - - . . |"
                    + " a5 - - - c6 - d6 - | b5 - - - g5 - - - | a5 - - g5 f5 - d5 - | g5 - - - - - . ."))
            .Section(Chords,
                (guitar, Arpeggio), (pizzicato, ". . m? . . . i? ."), (bass, BassLine), (shaker, Shake), (drum, Downbeat),
                (brush, ". . x? . . . x? ."), (quietMarimba, Melody))
            .Section("F | G | Am7 | Am7 | F | G",
                (celesta, "i . a . m . . . | a . m . i . . ."), (bass, "1 - - - - - - -"), (strings, "x - - - - - - -"),
                (shaker, ". x? . x? . x? . x?"));
    }

    /// <summary>A third track for levels: in triple time and without any hurry.</summary>
    static Song Stroll()
    {
        // The parts divide the same bar differently. The arpeggio has six steps, two for each
        // beat, and the bass and the brush have three, one for each beat. At 126 beats a minute a
        // beat lasts about 0.48 seconds and a step of the arpeggio about 0.24.
        const string Arpeggio = "1 . m i a . | 5 . m i a .", BassLine = "1 - - | 5 - -", Chords = "C | C | Am7 | Am7 | F | F | G | G", BrushBeat = ". x? x?";
        const string Melody = "g5 . . e5 . . | c5 . . . . . | a5 . . e5 . . | c5 . . . . . | f5 . . a5 . . | c6 . . a5 . . | g5 . . d5 . . | b4 . . . . .";
        // Volume and range are changed on a copy, so other songs keep the usual celesta. The
        // lowest note of the melody is b4, well above the c4 given here.
        var lowCelesta = celesta with { Volume = 0.14f, LowestNote = "c4" };
        // Six sections of eight bars with three beats each make 144 beats, so the loop takes about
        // 69 seconds. The melody plays in the second and fourth sections, and the flute in the
        // third and sixth, so the two never compete.
        return new Song(tempo: 126, beats: 3)
            .Section(Chords, (harp, Arpeggio), (bass, BassLine), (brush, BrushBeat))
            .Section(Chords, (harp, Arpeggio), (bass, BassLine), (brush, BrushBeat), (shaker, "x . x? . x? ."), (lowCelesta, Melody))
            .Section("Dm7 | G | Em7 | Am7 | Dm7 | G | C | C", (pizzicato, "1 i m a m i"), (bass, "1 - -"), (strings, "x - -"), (shaker, "x . x? . x? ."),
                (flute with { Volume = 0.09f }, "a4 - d5 | f5 - d5 | g5 - e5 | c5 - - | a4 - d5 | f5 - g5 | e5 - - | - - ."))
            .Section(Chords, (harp, Arpeggio), (bass, BassLine), (brush, BrushBeat), (shaker, "x . x? . x? ."), (block, "x? . . x? . ."), (lowCelesta, Melody))
            .Section("F | F | C/E | C/E | Dm7 | Dm7 | G | G",
                (marimba with { Volume = 0.33f }, "1 . m . a . | m . a . i ."), (bass, "1 - -"), (strings, "x - -"), (brush, BrushBeat))
            .Section("Am7 | Em7 | F | C | Dm7 | Am7 | F | G", (harp, "1 i m a m i"), (bass, "1 - -"), (shaker, "x . x? . x? ."),
                (flute with { Volume = 0.09f }, "c5 - e5 | g5 - e5 | a5 - f5 | e5 - - | d5 - f5 | e5 - c5 | a4 - c5 | b4 - -"));
    }

    /// <summary>For slapstick films: something creeps, stumbles and gets up again.</summary>
    static Song Film() => new Song(tempo: 152, swing: 0.3f)
        .Section("C | G7 | C | G7 | F | C | D7 | G7",
            (pizzicato, "1 . i . 5 . i ."), (bass, "1 . . . 5 . . ."), (shaker, "x x? x x? x x? x x?"), (block, ". . . . . . x x?"),
            (marimba, "g5 . e5 . c5 . e5 g5 | a5 . f5 . d5 . b4 . | c5 d5 e5 f5 g5 . e5 . | d5 . . . g4 . . . |"
                + " a5 . f5 . c5 . f5 a5 | g5 . e5 . c5 . . . | f#5 . a5 . d5 . f#5 . | g5 . . . b4 . d5 ."))
        .Section("C | G7 | C | C7 | F | C/G | G7 | C",
            (ukulele, "x . x! . x . x! ."), (bass, "1 . . . 5 . . ."), (drum, Downbeat), (brush, Backbeat),
            (marimba, "c5 e5 g5 . c6 . g5 . | b5 . a5 . f5 . d5 . | e5 g5 c6 . g5 . e5 . | bb5 . . . g5 . . . |"
                + " a5 . c6 . a5 . f5 . | g5 . e5 . c5 . e5 . | d5 . f5 . b4 . d5 . | c5 . g5 . c5 . . ."));
}

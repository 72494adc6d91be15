/*
 * Turns note text into background pieces and registers them under scenery names. Recipes passes
 * each song method, with the names that share it, to Music.ForPlaces. A song method chains Section
 * calls on a new Song, and each section takes a line of chords and parts that pair a musician with
 * a pattern. Melodies spell out as many bars as their section has chord bars, while many
 * accompaniments are a single bar. The four seasonal pieces differ only in what they pass to
 * Season, which sets the hall's tune for them. Key then moves each piece by semitones away from C.
 */
using static Tumbletray.Art.Band;

namespace Tumbletray.Art;

/// <summary>
/// The music of places around the hall, by the names of their sceneries. All pieces are written in C and then transposed to C, F or G, so
/// that they fit the sound effects. <see cref="Song"/> explains how tunes are written.
/// </summary>
static class PlaceMusic
{
    /// <summary>
    /// The song methods are passed by name and not called here. One method can serve several
    /// places: "shop", "shelves" and "island" share StreetOrgan. A new piece needs an entry here
    /// besides its method. The property has no backing field, so each read puts the list together
    /// again.
    /// </summary>
    public static IEnumerable<KeyValuePair<string, Sound>> Recipes =>
    [
        .. Music.ForPlaces(StreetOrgan, "shop", "shelves", "island"), .. Music.ForPlaces(Fairground, "wheel"), .. Music.ForPlaces(PiggyBank, "piggybank"),
        .. Music.ForPlaces(Whistling, "signin", "tasks"), .. Music.ForPlaces(Letters, "mailbox", "profile"), .. Music.ForPlaces(Laurels, "leaderboard"),
        .. Music.ForPlaces(Campfire, "team"), .. Music.ForPlaces(MusicBox, "makeover"),
        .. Music.ForPlaces(Spring, "pass_spring", "egghunt"), .. Music.ForPlaces(Summer, "pass_summer"),
        .. Music.ForPlaces(Autumn, "pass_autumn"), .. Music.ForPlaces(Winter, "pass_winter"),
    ];

    /// <summary>Shops: a small street organ that knows two verses.</summary>
    static Song StreetOrgan()
    {
        // Melody has eight bars of eight symbols, one bar for each chord of the verse. Its first
        // half ends with a bar line and the second half starts without one, so joining them yields
        // exactly eight bars. Without that line, bars four and five would run together. BassLine
        // is one bar for the whole verse.
        const string BassLine = "1 . . . 5 . . .", Melody = "g5 c6 e6 - d6 c6 d6 e6 | d6 - b5 - g5 - . . | g5 c6 e6 - d6 c6 e6 g6 | f6 - d6 - b5 - . . |"
            + " a5 d6 f6 - e6 d6 c6 d6 | e6 - c6 - g5 - e6 g6 | f6 e6 d6 c6 b5 a5 g5 b5 | c6 - g5 - c6 - . .";
        // The with expression makes a changed copy, so the organ that plays the tune keeps its own
        // volume and position while this one accompanies it.
        var quietOrgan = organ with { Volume = 0.035f, Pan = -0.3f, LowestNote = "b3" };
        // Key -5 moves C down five semitones to G. The first and third sections share chords and
        // melody, and the third adds coins, whose notes all belong to the chord of their bar;
        // whoever changes a chord there has to check them too. The middle section drops drum and
        // brush for the block and ends on G7, which leads back to the C of the third.
        return new Song(tempo: 118, key: -5)
            .Section("C | G7 | C | G7 | Dm7 | C/G | G7 | C", (organ, Melody), (quietOrgan, Backbeat), (bass, BassLine), (drum, Downbeat), (brush, Backbeat))
            .Section("F | C | G7 | C | F | C | Dm7 | G7", (quietOrgan, ". x . x . x . x"), (bass, "1 . 5 . 1 . 5 ."), (block, "x . x? . x . x x?"),
                (organ, "a5 - c6 - f6 - e6 d6 | e6 - g6 - c6 - . . | d6 - f6 - b5 - d6 f6 | e6 - - - g5 - . . |"
                    + " a5 - c6 - f6 - g6 a6 | g6 - e6 - c6 - e6 - | f6 - d6 - a5 - c6 - | b5 - d6 - g6 - . ."))
            .Section("C | G7 | C | G7 | Dm7 | C/G | G7 | C",
                (organ, Melody), (quietOrgan, Backbeat), (bass, BassLine), (drum, Downbeat), (brush, Backbeat),
                (coins, ". . g6 . . . g6 . | . . f6 . . . f6 . | . . g6 . . . c7 . | . . b6 . . . f6 . |"
                    + " . . a6 . . . f6 . | . . e6 . . . g6 . | . . d6 . . . f6 . | e6 . g6 . c7 . . ."));
    }

    /// <summary>The lucky wheel: a fast waltz in which something always ticks.</summary>
    static Song Fairground()
    {
        // Sixteen bars of chords for the first section only; the second writes its own sixteen.
        // BassLine and Ticking serve both. In a bar of three beats, BassLine has three symbols and
        // Ticking six, so a tick's place is half as long as a bass note's.
        const string Chords = "C | C | G7 | G7 | G7 | G7 | C | C | C | Am7 | F | F | G7 | G7 | C | C", BassLine = "1 . .", Ticking = "1 . 1? . 1? .";
        // Backing copy of the organ, far quieter than a solo part, for the chords on the second
        // and third beats.
        var quietOrgan = organ with { Volume = 0.03f, Pan = -0.3f, LowestNote = "a3" };
        // Copy of the block with a higher LowestNote for the ticking; the other pieces keep the
        // plain block.
        var highBlock = block with { LowestNote = "f5", Volume = 0.2f };
        // Beats is 3 here, so patterns need three or six symbols in a bar rather than the eight
        // used elsewhere. Key -7 moves C down to F. The whistle has the tune in the first section
        // and the celesta in the second, which closes on G7 and so pulls towards the opening C.
        return new Song(tempo: 184, beats: 3, key: -7)
            .Section(Chords, (quietOrgan, ". x x"), (bass, BassLine), (highBlock, Ticking), (drum, "x . ."),
                (whistle, "e6 d#6 e6 | g6 e6 c6 | d6 c#6 d6 | f6 d6 b5 | g5 a5 b5 | d6 c6 b5 | c6 e6 g6 | e6 - . |"
                    + " e6 d#6 e6 | a6 e6 c6 | f6 e6 f6 | a6 f6 c6 | b5 d6 g6 | f6 d6 b5 | c6 g5 e6 | c6 - ."))
            .Section("F | F | C | C | G7 | G7 | C | C | F | F | C | Am7 | Dm7 | G7 | C | G7",
                (quietOrgan, ". x x"), (bass, BassLine), (highBlock, Ticking), (brush, ". x? x?"),
                (celesta, "a5 c6 f6 a6 f6 c6 | a5 . . . . . | g5 c6 e6 g6 e6 c6 | g5 . . . . . |"
                    + " g5 b5 d6 f6 d6 b5 | g5 . b5 . d6 . | e6 . g6 . e6 . | c6 . . . . . |"
                    + " a5 c6 f6 a6 f6 c6 | a5 . . . . . | g5 c6 e6 g6 e6 c6 | a5 . c6 . e6 . |"
                    + " f6 . d6 . a5 . | g5 . b5 . d6 . | e6 . c6 . e6 . | d6 . b5 . g5 ."));
    }

    /// <summary>The piggy bank: a pig walks about, and coins fall into it.</summary>
    static Song PiggyBank()
    {
        // Both sections use this bass bar, so a change here is heard throughout the piece.
        const string BassLine = "1 . . 5 . . 1? .";
        // Two copies made in one step: a clarinet with its own volume, because it carries the tune
        // down to g2, and a bass whose LowestNote is c2.
        var (loudClarinet, lowBass) = (clarinet with { Volume = 0.2f }, bass with { LowestNote = "c2" });
        // Key -5 puts the piece in G, so the clarinet's opening c3 sounds as g2. In the first
        // section, coins fall in the second half of each bar, after the clarinet has begun its
        // phrase. In the second, the marimba takes over the tune and coins are left to the even
        // bars. They always use notes of the bar's chord, such as e6, g6 and b6 over Em7.
        return new Song(tempo: 104, swing: 0.3f, key: -5)
            .Section("C | G7 | C | G7 | F | C | Dm7 | G7",
                (pizzicato, ". . x? . . . x? ."), (lowBass, BassLine), (shaker, Backbeat),
                (loudClarinet, "c3 . e3 . g3 . e3 . | f3 . d3 . b2 . . . | c3 . e3 . g3 . c4 . | b3 . g3 . . . . . |"
                    + " a3 . f3 . c3 . f3 . | g3 . e3 . c3 . . . | d3 . f3 . a3 . f3 d3 | g3 - . . g2 - . ."),
                (coins, ". . . . . . e6 g6 | . . . . d6 . g6 . | . . . . . . e6 g6 | . . . . d6 f6 b6 . |"
                    + " . . . . . . c6 a6 | . . . . e6 . g6 . | . . . . . . a6 f6 | . . . . d6 g6 b6 ."))
            .Section("C | G7 | Am7 | Em7 | F | C/G | G7 | C",
                (pizzicato, ". . x? . . . x? ."), (lowBass, BassLine), (shaker, Backbeat), (drum, Downbeat),
                (marimba, "e5 . g5 . c5 . e5 . | d5 . f5 . b4 . . . | c5 . e5 . a5 . g5 . | g5 . e5 . b4 . . . |"
                    + " a5 . f5 . c5 . f5 . | e5 . g5 . c6 . . . | b5 . a5 . g5 . f5 d5 | c5 . . . . . . ."),
                (coins, ". . . . . . . . | . . . . g6 . d6 . | . . . . . . . . | . . . . e6 g6 b6 . |"
                    + " . . . . . . . . | . . . . . . e6 g6 | . . . . . . . . | . . e6 g6 c7 . . ."));
    }

    /// <summary>Daily gifts and tasks: whistled with hands in pockets and the whole day ahead.</summary>
    static Song Whistling()
    {
        // Bass bar of the outer sections; the middle one has a pattern of its own.
        const string BassLine = "1 . . 5 1 . 5 .";
        // Eight bars, whistled in the first and last sections over the same chords. Bars two, four
        // and eight begin with a long note, which leaves room for an answer.
        const string Melody = "g5 - e6 - d6 c6 a5 c6 | g5 - - - . . g5 a5 | c6 - d6 - e6 - d6 c6 | d6 - - - . . . . |"
            + " g5 - e6 - d6 c6 a5 c6 | f6 - e6 d6 c6 - a5 - | g5 - b5 - d6 - b5 - | c6 - - - . . . .";
        // Shaker and drum enter in the middle section and stay to the end. In the last section,
        // the marimba plays only in bars two, four and eight, under the whistle's long notes. A
        // lone dot between bar lines is a whole silent bar and must stay, or the later answers
        // would move to the wrong chords.
        return new Song(tempo: 126, swing: 0.3f, key: -5)
            .Section("C | C | Am7 | G7 | C | F | G7 | C", (guitar, Backbeat), (bass, BassLine), (block, ". . x? . . . x? ."),
                (whistle, Melody))
            .Section("F | C | F | C | F | Em7 | Dm7 | G7",
                (guitar, "x . x? x . x? x ."), (bass, "1 . 3 . 5 . 3 ."), (shaker, Shake), (drum, Downbeat),
                (whistle, "a5 - c6 - f6 - e6 f6 | e6 - c6 - g5 - . . | a5 - c6 - f6 - g6 f6 | e6 - - - . . . . |"
                    + " f6 e6 c6 - a5 - c6 - | b5 - g5 - e5 - g5 - | a5 - c6 - d6 - f6 - | g6 - - - d6 - - -"))
            .Section("C | C | Am7 | G7 | C | F | G7 | C",
                (guitar, Backbeat), (bass, BassLine), (block, ". . x? . . . x? ."), (shaker, Shake), (drum, Downbeat),
                (whistle, Melody),
                (marimba, ". | . . e5 . g5 . . . | . | . . b4 . d5 . g5 . | . | . | . | . . e5 g5 c5 . . ."));
    }

    /// <summary>Mail and profile: the hall's tune, as if hummed over a letter.</summary>
    static Song Letters() => new Song(tempo: 84, swing: 0.1f, key: -7)
        .Section(Music.HallChords, (harp, "1 5 i m a m i 5"), (bass, "1 - - - - - - -"), (clarinet, Music.HallTune))
        .Section(Music.HallChordsRepeat,
            (harp, "1 5 i m a m i 5"), (bass, "1 - - - 5 - - -"), (strings, "x - - - x - - -"), (clarinet, Music.HallTuneRepeat),
            (celesta, ". . . . . . c6 . | . . . . b5 . . . | . . . . . . a5 . | . . . . d6 . . . |"
                + " . . . . . . c6 . | . . . . . . . . | . . . . . . . . | . . g5 . c6 . e6 ."));

    /// <summary>
    /// The three pairs after the soloist have the same type, so the compiler can't notice when they
    /// are swapped. Their order decides who plays when: harp and pizzicato throughout, the block
    /// only in the second half. Key 5 moves C up to F.
    /// </summary>
    static Song Spring() =>
        Season(flute with { Volume = 0.14f }, (harp, "1 5 i m a m i 5"), (pizzicato, "1 . . . 5 . . ."), (block, ". . x? . . x? . ."), tempo: 104, key: 5);

    /// <summary>
    /// The fastest season. Key -5 moves C down to G, an octave below Winter's G. The drum waits for
    /// the second half.
    /// </summary>
    static Song Summer() => Season(steelpan, (ukulele, "x . x! x? . x? x x?"), (shaker, Shake), (drum, "x . . x x . . ."), tempo: 124, key: -5);

    /// <summary>
    /// The slowest season. Key -7 gives F like Spring, but an octave lower, since 5 and -7 are
    /// twelve semitones apart.
    /// </summary>
    static Song Autumn() => Season(accordion, (guitar, "1 . x . 5 . x ."), (brush, Backbeat), (block, ". . . x? . . . ."), tempo: 94, key: -7);

    /// <summary>
    /// Key 7 moves C up to G. The celesta is a quieter copy, because it accompanies the music box.
    /// Season adds the bass itself, so no season passes one.
    /// </summary>
    static Song Winter() =>
        Season(musicBox, (celesta with { Volume = 0.1f }, "i . m . a . m ."), (sleighBells, "x . x? . x . x? x?"), (strings, "x - - - x - - -"), tempo: 112, key: 7);

    /// <summary>The hall's tune in the style of a season.</summary>
    static Song Season(Musician soloist, (Musician, string) accompaniment, (Musician, string) rhythm, (Musician, string) secondHalfOnly, float tempo, int key) =>
        new Song(tempo, swing: 0.15f, key: key)
            .Section(Music.HallChords, accompaniment, rhythm, (bass, "1 - . 5 - . 8 -"), (soloist, Music.HallTune))
            .Section(Music.HallChordsRepeat, accompaniment, rhythm, secondHalfOnly, (bass, "1 - . 5 - . 8 -"), (soloist, Music.HallTuneRepeat));

    /// <summary>The leaderboard: slow brass under many stars.</summary>
    static Song Laurels()
    {
        // Four bars with a single note each, placed differently in every bar. Both sections of
        // eight chord bars use them, so the length should divide eight.
        const string Stars = ". . . . . . g5 . | . . e6 . . . . . | . . . . c6 . . . | . . . . . . . a5";
        // One quiet copy for both sections, so that the stars stay equally far behind the trumpet.
        var quietCelesta = celesta with { Volume = 0.1f };
        // Key 5 moves C up to F. The trumpet starts on g4 and climbs to a5, then begins the second
        // section on g5 and reaches c6 as the strings join. "C/G G7" is one bar with two chords:
        // bars are counted by their lines, not by chord names.
        return new Song(tempo: 80, key: 5)
            .Section("C | G/B | Am7 | F | C/G | F | Dm7 | G",
                (horns, "x - - - x - - -"), (timpani, "1 . . . . . 1? 1?"), (bass, "1 - - - - - - -"), (quietCelesta, Stars),
                (trumpet, "g4 - . g4 c5 - - - | d5 - . c5 b4 - g4 - | c5 - . d5 e5 - - - | f5 - e5 d5 c5 - - - |"
                    + " e5 - . e5 g5 - - - | a5 - . g5 f5 - a5 - | g5 - f5 - e5 - d5 - | d5 - - - g4 - . ."))
            .Section("C | Em7 | F | G | Am7 | F | C/G G7 | C",
                (strings, "x - - - x - - -"), (horns, "x - - - x - x -"), (timpani, "1 . . . 5? . 1? 1?"), (bass, "1 - - - 1 - - -"),
                (quietCelesta, Stars),
                (trumpet, "g5 - . e5 c5 - - - | g5 - . e5 b4 - - - | a5 - . g5 f5 - e5 - | d5 - . e5 g5 - - - |"
                    + " c6 - . b5 a5 - e5 - | f5 - a5 - c6 - - - | c6 - g5 - b5 - d5 - | c5 - - - - - . ."));
    }

    /// <summary>The team's camp: a guitar and an accordion at the fire.</summary>
    static Song Campfire()
    {
        // Crackle is three bars long and so doesn't line up with the eight bars of a section,
        // unlike the one-bar Arpeggio.
        const string Arpeggio = "1 i m a 5 m a i", Crackle = ". x? . . . . . x? | . . . x? . . . . | . . . . x? . x? .";
        // The second guitar is a copy moved to one side, so that it stands apart from the one that
        // plays the arpeggio. The accordion later repeats its tune with held notes and a new
        // ending, because the first section stops on G and the second closes on C. There the
        // guitar answers only in bars four and eight, while the accordion rests on a long c5.
        return new Song(tempo: 88, swing: 0.1f, key: -5)
            .Section("C | Em7 | F | C | F | C | Dm7 | G",
                (guitar, Arpeggio), (bass, "1 - - - 5 - - -"), (brush, Crackle),
                (guitar with { Pan = 0.35f, Volume = 0.5f },
                    "e5 . . g5 . . e5 . | d5 . b4 . g4 . . . | a4 . c5 . f5 . e5 . | c5 . . . . . . . |"
                    + " a5 . . g5 f5 . c5 . | e5 . g5 . c6 . . . | a5 . f5 . d5 . f5 . | g5 . . . . . . ."))
            .Section("C | Em7 | F | C | F | C/G | G7 | C",
                (guitar, Arpeggio), (bass, "1 - - - 5 - 1 -"), (brush, Crackle), (shaker, ". . x? . . . x? ."),
                (accordion, "e5 - - g5 g5 - e5 - | d5 - b4 - g4 - - - | a4 - c5 - f5 - e5 - | c5 - - - . . . . |"
                    + " a5 - - g5 f5 - c5 - | e5 - g5 - c6 - - - | b5 - a5 - g5 - d5 - | c5 - - - - - . ."),
                (guitar with { Pan = 0.35f }, ". | . | . | . . e5 . g5 . c6 . | . | . | . | . . g5 . e5 . c5 ."));
    }

    /// <summary>Makeovers: a waltz for an empty room in which the paint is still drying.</summary>
    static Song MusicBox()
    {
        // Quieter copy with LowestNote c4 for the broken chords, which leaves the range from g5
        // upwards to the tune on the plain musicBox.
        var lowMusicBox = musicBox with { Volume = 0.1f, LowestNote = "c4" };
        // Both sections have sixteen bars of three beats. Bars of one melody may differ in their
        // number of symbols: "g5 c6 e6" has one for each beat, "e6 d6 c6 . . ." two, and the final
        // dot fills its bar alone.
        return new Song(tempo: 132, beats: 3, key: 5)
            .Section("C | Am7 | F | G7 | C | Em7 | Dm7 | G7 | C | Am7 | F | Dm7 | C/G | G7 | C | C",
                (lowMusicBox, "1 i m"),
                (musicBox, "g5 c6 e6 | e6 d6 c6 . . . | a5 c6 f6 | f6 e6 d6 . . . | g5 c6 e6 | g6 e6 b5 | a5 d6 f6 | b5 . . |"
                    + " g5 c6 e6 | e6 d6 c6 . . . | a5 c6 f6 | a6 g6 f6 . d6 . | e6 g6 c6 | b5 d6 f6 | e6 c6 . | ."))
            .Section("F | F | C | C | Dm7 | G7 | C | C | F | F | Em7 | Am7 | Dm7 | G7 | C | C",
                (lowMusicBox, "1 i m"), (harp, "1 . ."), (strings, "x - -"),
                (musicBox, "a6 . f6 . c6 . | f6 . . . a5 c6 | g6 . e6 . c6 . | e6 . . . g5 c6 |"
                    + " f6 . d6 . a5 . | d6 . b5 . g5 . | e6 . . g6 . . | c6 . . . . . |"
                    + " a6 . f6 . c6 . | f6 . . . a5 c6 | g6 . e6 . b5 . | e6 . c6 . a5 . |"
                    + " d6 . f6 . a6 . | g6 . d6 . b5 . | c6 . . . . . | ."));
    }
}

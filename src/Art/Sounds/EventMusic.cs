/*
 * Composes the looping music of the event pages and lists it by name. Each song method returns a
 * Song as a chain of Section calls; a section takes a row of chords, with bars divided by |, and
 * pairs of a musician and a pattern. Recipes hands the methods themselves to Music, which turns
 * them into sounds for one or more places. Band supplies the usual musicians, and a with
 * expression makes a changed copy for one song and leaves the shared one as it is. Accompaniments
 * of fewer bars than their section start again.
 */
using static Tumbletray.Art.Band;

namespace Tumbletray.Art;

/// <summary>
/// The music of event pages, by the names of their sceneries. A visit lasts about a minute, so half a minute of music is enough: a tune,
/// its answer, and a sound that no other place has. <see cref="Song"/> explains how tunes are written.
/// </summary>
static class EventMusic
{
    /// <summary>
    /// One Sound serves two names in Recipes, place_fishing and bg_music_fish. Because it is kept
    /// in a field, both names give the same object at each read of Recipes, whereas the loop for
    /// Fight is created anew.
    /// </summary>
    static readonly Sound lake = Music.CreateLoop(Lake);

    /// <summary>
    /// The arrow makes this a computed property: each read builds a new list and calls CreateLoop
    /// for Fight and ForPlaces for the other songs again, so it is best read once and kept.
    /// ForPlaces takes the song's method and then one or more places, which is how vault, goldvault
    /// and gemcave share one composition. The list accepts repeated keys without complaint.
    /// </summary>
    public static IEnumerable<KeyValuePair<string, Sound>> Recipes =>
    [
        // In the fishing event, the music changes while a fish is on the line.
        KeyValuePair.Create("place_fishing", lake), KeyValuePair.Create("bg_music_fish", lake),
        KeyValuePair.Create("bg_music_fishStart", Music.CreateLoop(Fight)),
        .. Music.ForPlaces(Temple, "temple"), .. Music.ForPlaces(Court, "ladder", "ladder1"), .. Music.ForPlaces(Vault, "vault", "goldvault", "gemcave"),
        .. Music.ForPlaces(Balloons, "balloonrace"), .. Music.ForPlaces(Lava, "lavapath"), .. Music.ForPlaces(Floes, "glacier"), .. Music.ForPlaces(Sprout, "seedpath"),
        .. Music.ForPlaces(Puppy, "dogpath"), .. Music.ForPlaces(Shanty, "treasurehunt", "voyage"), .. Music.ForPlaces(Deep, "abyssal"),
        .. Music.ForPlaces(Countdown, "rocket", "racingstar"), .. Music.ForPlaces(Propellers, "skyrace"), .. Music.ForPlaces(ToyTrack, "racecar"),
        .. Music.ForPlaces(BrassBand, "weekrank", "weekclimb", "starcup", "teamleague"), .. Music.ForPlaces(Ring, "arena"),
        .. Music.ForPlaces(Drummers, "teambattle"), .. Music.ForPlaces(JungleCamp, "teamtreasure"), .. Music.ForPlaces(Burglar, "heist"),
        .. Music.ForPlaces(Ragtime, "ticketbattle"), .. Music.ForPlaces(Patients, "minigame", "waitingroom"), .. Music.ForPlaces(Islands, "endless"),
    ];

    /// <summary>The fishing lake, early in the morning.</summary>
    static Song Lake()
    {
        // Six symbols in a bar of three beats put two notes on each beat. The symbols are relative
        // to the chord, so this one bar serves F as well as C/E.
        const string Arpeggio = "1 5 i m a m";
        // The symbols of a bar share its time evenly: six for the guitar, three for the flute and
        // a single dot for a silent celesta bar all fill the same three beats. Where Gm7 and C7
        // share bar 7, the strings play x - x instead of x - -, so that they strike again for the
        // second chord. The flute's tune of the second section returns in the fourth; between them
        // the celesta leads and the flute is silent.
        return new Song(tempo: 92, beats: 3)
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 | C7",
                (guitar, Arpeggio), (bass, "1 - -"), (flute, "c5 f5 a5 | g5 - e5 | f5 - d5 | c5 - - | d5 f5 a5 | c6 - a5 | bb5 - g5 | g5 - -"))
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 C7 | F",
                (guitar, Arpeggio), (bass, "1 - -"), (strings, "x - - | x - - | x - - | x - - | x - - | x - - | x - x | x - -"),
                (flute, "c5 f5 a5 | g5 c6 g5 | a5 - f5 | c5 - f5 | d5 f5 a5 | c6 - a5 | g5 - e5 | f5 - -"))
            .Section("Bb | C | Am7 | Dm7 | Gm7 | C7 | F | F",
                (guitar, Arpeggio), (bass, "1 - -"), (strings, "x - -"), (brush, ". x? x?"),
                (celesta, "d6 . bb5 | c6 . g5 | c6 . a5 | a5 . f5 | bb5 . g5 | g5 . bb5 | a5 . . | . c6 a5"))
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 C7 | F",
                (guitar, Arpeggio), (bass, "1 - -"), (strings, "x - - | x - - | x - - | x - - | x - - | x - - | x - x | x - -"), (brush, ". x? x?"),
                (flute, "c5 f5 a5 | g5 c6 g5 | a5 - f5 | c5 - f5 | d5 f5 a5 | c6 - a5 | g5 - e5 | f5 - -"),
                (celesta, "a5 . . | . | f5 . . | . | d6 . . | . | bb5 . . | . c6 f6"));
    }

    /// <summary>A fish on the line: quick and a little breathless, but never grim.</summary>
    static Song Fight()
    {
        // DrumBeat strikes slots 1, 4 and 7 of eight, in groups of three, three and two, which
        // pushes against the even beat. The block and the rising figures of the twang in the
        // second section use the same grouping, so they should change with it.
        const string Arpeggio = "i m a m i m a m", BassLine = "1 . 1 1? . 1 5 -", ShakerBeat = "x x? x x? x x? x x?", DrumBeat = "x . . x . . x .";
        // The first section is the second without block and twang, so the rhythm stands alone
        // before the tune. The third replaces guitar by ukulele and twang by flute. The last has
        // only four bars, with a drum stroke on each beat, and its Am7 leads back to the opening
        // Dm. Where a tune is joined from two strings, the break comes right after a bar line, so
        // that the joined text has exactly one | between bars.
        return new Song(tempo: 138, key: -5)
            .Section("Dm | Dm | C | C | Bb | Bb | C | Am7",
                (guitar, Arpeggio), (bass, BassLine), (shaker, ShakerBeat), (drum, DrumBeat), (brush, Backbeat))
            .Section("Dm | Dm | C | C | Bb | Bb | C | Am7",
                (guitar, Arpeggio), (bass, BassLine), (shaker, ShakerBeat), (drum, DrumBeat), (brush, Backbeat), (block, "x . . x . . x ."),
                (twang, "d5 . . f5 . . a5 . | g5 . f5 . d5 . . . | c5 . . e5 . . g5 . | f5 . e5 . c5 . . . |"
                    + " d5 . . f5 . . bb5 . | bb5 . f5 . d5 . . . | e5 . . g5 . . c6 . | a5 . g5 . e5 . . ."))
            .Section("Gm7 | Dm | Gm7 | Dm | Bb | C | Dm | Am7",
                (ukulele, "x . x? x . x? x ."), (bass, "1 - . 1 - . 5 -"), (shaker, ShakerBeat), (drum, Downbeat), (strings, "x - - - - - - -"),
                (flute, "bb5 - - a5 g5 - - - | a5 - - f5 d5 - - - | bb5 - - a5 g5 - bb5 - | a5 - - - - - . . |"
                    + " d6 - - c6 bb5 - - - | c6 - - bb5 g5 - - - | a5 - - g5 f5 - d5 - | e5 - - - - - . ."))
            .Section("Dm | C | Bb | Am7",
                (guitar, Arpeggio), (bass, "1 1? 1? 1? 1 1? 1? 1?"), (shaker, ShakerBeat), (drum, "x . x . x . x ."),
                (twang, "d5 . . f5 . . a5 . | e5 . . g5 . . c6 . | d5 . . f5 . . bb5 . | a5 . g5 . e5 . c5 ."));
    }

    /// <summary>The temple: a wooden flute in a forest, with water that drips from the stones.</summary>
    static Song Temple()
    {
        // Drips covers two bars, with strokes on slots 3 and 8 of the first and slot 5 of the
        // second, so the drops seem irregular while the bass repeats in each bar. It runs through
        // all three sections.
        const string Drips = ". . x . . . . x? | . . . . x . . .", BassLine = "1 - - - - - 5 -";
        // The flute leads here, so the copy has a volume of 0.17 instead of 0.12, and its reverb
        // rises from 0.5 to 0.7 for the wide, damp room.
        var woodenFlute = flute with { Volume = 0.17f, Reverb = 0.7f };
        // Lowered from 0.5 to 0.3, because the marimba only accompanies here.
        var quietMarimba = marimba with { Volume = 0.3f };
        // Four bars of accompaniment come first, then eight with the flute, then eight in which
        // the harp replaces the marimba and drum and shaker are silent. There the celesta plays
        // one note in a bar, by turns on slots 3 and 5, like a slower echo of the drips. Both
        // tunes leave the last bar empty with a single dot.
        return new Song(tempo: 88)
            .Section("Dm | Dm | C | Dm",
                (quietMarimba, "1 . 5 . i . 5 ."), (bass, BassLine), (block, Drips), (drum, "x . . x . . . ."))
            .Section("Dm | Dm | C | Am7 | Bb | C | Dm | Dm",
                (quietMarimba, "1 . 5 . i . 5 ."), (bass, BassLine), (block, Drips), (drum, "x . . x . . x? ."), (shaker, ". . x . . . x ."),
                (woodenFlute, "d5 - - f5 a5 - g5 f5 | d5 - - - . . . . | e5 - - g5 c6 - a5 g5 | a5 - - - . . . . |"
                    + " bb5 - - a5 f5 - - - | g5 - - e5 c5 - e5 - | d5 - - - - - - - | ."))
            .Section("Bb | F | Gm7 | Am7 | Bb | C | Dm | Dm",
                (harp, "1 5 i m a m i 5"), (bass, "1 - - - - - - -"), (block, Drips),
                (celesta, ". . d6 . . . . . | . . . . c6 . . . | . . bb5 . . . . . | . . . . e6 . . . |"
                    + " . . d6 . . . . . | . . . . g5 . . . | . . a5 . . . . . | ."),
                (woodenFlute, "f5 - - - d5 - - - | c5 - - - f5 - a5 - | g5 - - - bb5 - - - | a5 - - - - - . . |"
                    + " d6 - - - bb5 - - - | c6 - - bb5 g5 - - - | a5 - - - - - - - | ."));
    }

    /// <summary>The throne room, where a small king gives a small ball.</summary>
    static Song Court()
    {
        const string Arpeggio = "1 i m";
        // Six of the eight tune bars that the first two sections have in common. It ends with a
        // bar line and a space, so that each section can append two bars: the first stops on g5
        // over G7 and stays open, the second comes home to c5 over C. One bar more or less here
        // would shift both tunes against their chords.
        const string Beginning = "e5 - g5 | f5 e5 d5 | c5 - e5 | b4 - d5 | a4 c5 f5 | e5 g5 c6 | ";
        // The harpsichord's second hand: 0.07 instead of 0.16 in volume and panned to -0.3 instead
        // of 0.1, so that the chords stay below the tune and apart from it.
        var leftHand = harpsichord with { Volume = 0.07f, Pan = -0.3f };
        // The third section drops the harpsichord and lets the flute lead over a harp. Its seventh
        // bar needs f#5, because the chord there is D7. The closing G7 leads to the C on which the
        // loop starts again.
        return new Song(tempo: 118, beats: 3)
            .Section("C | G7 | Am7 | Em7 | F | C/E | Dm7 | G7", (leftHand, Arpeggio), (bass, "1 - -"), (harpsichord, Beginning + "a5 f5 d5 | g5 - -"))
            .Section("C | G7 | Am7 | Em7 | F | C/E | G7 | C",
                (leftHand, Arpeggio), (bass, "1 - -"), (strings, "x - -"),
                (harpsichord, Beginning + "d5 g5 b4 | c5 - -"),
                (flute, "g5 - - | b5 - - | c6 - a5 | g5 - - | a5 - - | g5 - e5 | f5 - d5 | e5 - -"))
            .Section("Am7 | Em7 | F | C/E | Dm7 | Am7 | D7 | G7",
                (harp, "1 5 i m i 5"), (bass, "1 - -"),
                (flute, "c6 - a5 | g5 - - | a5 - f5 | e5 - - | f5 a5 d6 | c6 - a5 | f#5 a5 c6 | b5 - -"),
                (brush, ". x? x?"));
    }

    /// <summary>The vaults: on tiptoe among steel doors.</summary>
    static Song Vault()
    {
        // The two bars of Arpeggio begin alike and differ in their second halves, i . 5 . and m .
        // i ., so that the figure takes two bars to come round. Ticking strikes slots 1, 3, 5 and
        // 7 and goes through all sections.
        const string Arpeggio = "1 . 5 . i . 5 . | 1 . 5 . m . i .", Ticking = "x . x? . x . x? .", BassLine = "1 - . . 5 - . .";
        // In bars 1, 3 and 5 the marimba starts its notes on slots 1, 4 and 7, against the even
        // ticking, which gives the tune its cautious step. In the last section the pizzicato fills
        // all eight slots, and the celesta places its notes on slots 3 and 7. The final Dm is also
        // the first chord of the loop.
        return new Song(tempo: 92, swing: 0.2f)
            .Section("Dm | Dm | Gm7 | Dm", (pizzicato, Arpeggio), (bass, BassLine), (block, Ticking))
            .Section("Dm | Dm | Gm7 | Dm | Bb | C | Dm | Am7",
                (pizzicato, Arpeggio), (bass, BassLine), (block, Ticking), (brush, Backbeat),
                (marimba, "d4 . . f4 . . a4 . | g4 . f4 . d4 . . . | bb4 . . a4 . . g4 . | a4 . f4 . d4 . . . |"
                    + " d5 . . bb4 . . f4 . | e4 . g4 . c5 . . . | a4 . f4 . d4 . . . | . . . . e4 . . ."))
            .Section("Bb | C | Am7 | Dm",
                (pizzicato, "1 5 i 5 m 5 i 5"), (bass, "1 - - - - - - -"),
                (celesta, ". . d6 . . . f6 . | . . e6 . . . c6 . | . . c6 . . . e6 . | . . d6 . . . . ."),
                (block, Ticking));
    }

    /// <summary>The balloon race: calm and airy, high above the fields.</summary>
    static Song Balloons()
    {
        // Strum leaves slots 2 and 5 of six empty, and ShakerBeat strikes exactly there, so
        // together they fill the bar without meeting. A change to one calls for a change to the
        // other.
        const string Strum = "x . x? x . x?", ShakerBeat = ". x? . . x? .";
        // The strings are lowered from 0.022 to 0.015 in both sections, as a thin layer under the
        // accordion. The first section ends on C7 and asks for an answer; the second reaches C7 a
        // bar earlier, so that it can close on F. There the marimba spreads the notes of each
        // chord over the three beats, such as f5 a5 c6 for F.
        return new Song(tempo: 84, beats: 3)
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 | C7", (ukulele, Strum), (bass, "1 - -"), (shaker, ShakerBeat), (strings with { Volume = 0.015f }, "x - -"),
                (accordion, "a5 - - | g5 - c6 | a5 - f5 | c5 - - | d5 - f5 | a5 - c6 | bb5 - a5 | g5 - -"))
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | C7 | F",
                (ukulele, Strum), (bass, "1 - -"), (shaker, ShakerBeat), (strings with { Volume = 0.015f }, "x - -"),
                (marimba, "f5 a5 c6 | g5 c6 e6 | f5 a5 d6 | f5 a5 c6 | d5 f5 bb5 | c5 f5 a5 | e5 g5 bb5 | a5 - -"),
                (accordion, "c6 - - | c6 - g5 | a5 - - | f5 - c5 | d5 - bb5 | a5 - f5 | g5 - e5 | f5 - -"));
    }

    /// <summary>The lava path: beats on hollow stone, and bubbles from below.</summary>
    static Song Lava()
    {
        // TimpaniBeat has two bars, so its closing 5 5 comes only in every second bar and pushes
        // into the next one.
        const string TimpaniBeat = "1! . . 1 . . 5 . | 1 . 1? . 5 . 5 5", BassLine = "1 . . 1 . . 5 .";
        // Four bars with strokes on slots 1 and 6, then 4, then 2 and 8, then 5. No two bars are
        // alike, which keeps the bubbles from turning into a beat. The section of eight bars goes
        // through them twice.
        const string Bubbling = "1 . . . . 5? . . | . . . 8? . . . . | . 5 . . . . . 1? | . . . . 8 . . .";
        // Chord notes start from e3 instead of c4, at 0.35 instead of 0.5. The unchanged marimba
        // also plays, with the tune of the last section, so the two have to remain separate
        // musicians.
        var stones = marimba with { LowestNote = "e3", Volume = 0.35f };
        // In the middle section the horns carry the tune, so their copy rises from 0.03 to 0.07 in
        // volume and moves from the left to the right of the middle. The last section leaves out
        // stones and horns for the marimba, and ends on Em, the chord on which the loop begins.
        return new Song(tempo: 126)
            .Section("Em | Em | F | Em", (timpani, TimpaniBeat), (bass, BassLine), (bubbles, Bubbling), (stones, "1 . 5 1 . 5 8 . | 1 . 5 1 . 8 5 ."))
            .Section("Em | Em | F | Em | Am | Em | Dm | Em",
                (timpani, TimpaniBeat), (bass, BassLine), (bubbles, Bubbling), (shaker, "x x? x? x x? x? x x?"), (stones, "1 . 5 1 . 5 8 ."),
                (horns with { LowestNote = "c4", Volume = 0.07f, Pan = 0.1f },
                    "e4 - - f4 e4 - b3 - | e4 - g4 - b4 - - - | c5 - - b4 a4 - f4 - | e4 - - - . . . . |"
                    + " a4 - - b4 c5 - a4 - | b4 - g4 - e4 - - - | d4 - f4 - a4 - f4 - | e4 - - - - - . ."))
            .Section("F | G | Am | Em", (timpani, "1! . 1? 1? 1 . 1? 1?"), (bass, "1 . 1 . 1 . 1 ."), (bubbles, Bubbling), (shaker, "x x? x? x x? x? x x?"),
                (marimba, "a4 c5 f5 . c5 . a4 . | b4 d5 g5 . d5 . b4 . | c5 e5 a5 . e5 . c5 . | b4 . g4 . e4 . . ."));
    }

    /// <summary>The glacier: a sleigh full of penguins, and now and then a crack in the ice.</summary>
    static Song Floes()
    {
        // BassLine plays on slots 1, 3, 5 and 7, and the pizzicato of the outer sections strikes
        // slots 2, 4, 6 and 8 between its notes.
        const string BellBeat = "x! . x? . x . x? .", BassLine = "1 . 5 . 1 . 5 .";
        // The function ignores both of its arguments, so each stroke gives the same glass and
        // crumbs, whatever the chord. That is why the part is written with x strokes and not with
        // notes.
        var cracks = new Musician(static (_, _) => SoundMaterials.Glass(900, 0.3f) + SoundMaterials.Crumbs(4, 0.12f, 1300) * 0.4f)
        {
            Volume = 0.08f, Pan = 0.5f, Reverb = 0.7f,
        };
        // The cracks belong to the ends of phrases. In the first section they come only in bar 4,
        // on slots 5 and 8, when the celesta has played its last note on slot 4. The third section
        // starts like the first, turns away at C7/E in bar 4, and closes on C where the first
        // stays open on G7. The celesta's copy has 0.24 instead of 0.18, because it leads.
        return new Song(tempo: 136, key: 5)
            .Section("C | G7 | C | G | F | Em7 | Dm7 | G7",
                (sleighBells, BellBeat), (bass, BassLine), (pizzicato, ". x? . x? . x? . x?"),
                (cracks, ". | . | . | . . . . x . . x? | . | . | . | ."),
                (celesta with { Volume = 0.24f },
                    "e5 . e5 g5 . e5 . c5 | d5 . d5 f5 . d5 . b4 | c5 . e5 . g5 . c6 . | b5 . . g5 . . . . |"
                    + " a5 . a5 c6 . a5 . f5 | g5 . g5 b5 . g5 . e5 | f5 . a5 . d5 . f5 . | g5 . d5 . b4 . . ."))
            .Section("Am7 | Em7 | F | C | Dm7 | Am7 | F | G7",
                (sleighBells, BellBeat), (bass, "1 - - - 5 - - -"), (strings, "x - - - - - - -"),
                (cracks, ". | . | . | . . . . . . x . | . | . | . | . . . . x . . x?"),
                (flute, "c6 - b5 a5 e5 - - - | g5 - - e5 b4 - - - | a5 - g5 f5 c5 - f5 - | e5 - - - . . . . |"
                    + " f5 - - a5 d6 - c6 - | c6 - a5 - e5 - - - | f5 - a5 - c6 - a5 - | b5 - - - g5 - . ."))
            .Section("C | G7 | C | C7/E | F | C/G | G7 | C",
                (sleighBells, BellBeat), (bass, BassLine), (pizzicato, ". x? . x? . x? . x?"), (drum, Downbeat),
                (celesta with { Volume = 0.24f },
                    "e5 . e5 g5 . e5 . c5 | d5 . d5 f5 . d5 . b4 | c5 . e5 . g5 . c6 . | g5 . . e5 . . . . |"
                    + " a5 . a5 c6 . a5 . f5 | g5 . g5 c6 . g5 . e5 | d5 . f5 . b4 . d5 . | c5 . g5 . c6 . . ."));
    }

    /// <summary>The seed path: begins with a harp alone and grows from section to section.</summary>
    static Song Sprout()
    {
        const string Arpeggio = "1 . 5 . i . m .";
        // The sections have one, four and five musicians. The second has no bass, so a pizzicato
        // copy with f2 as its lowest note plays that part; in the third the bass takes over, and
        // the pizzicato gets the tune at 0.7 instead of 0.5. The ukulele leads the second section,
        // so it rises from 0.25 to 0.7 and moves to the other side. Each copy is made in place and
        // holds for that one section.
        return new Song(tempo: 112, key: -5)
            .Section("F | G | F | C", (harp, Arpeggio))
            .Section("F | G | F | C | Am7 | G | F | F",
                (harp, Arpeggio), (pizzicato with { LowestNote = "f2" }, "1 . . . 5 . . ."), (shaker, ". . x? . . . x? ."),
                (ukulele with { Volume = 0.7f, Pan = 0.2f },
                    "f5 . a5 . c6 . b5 . | a5 . g5 . d5 . . . | f5 . a5 . c6 . d6 . | e6 . c6 . g5 . . . |"
                    + " a5 . c6 . e6 . d6 . | b5 . g5 . d5 . g5 . | a5 . f5 . c5 . e5 . | f5 . . . . . . ."))
            .Section("Dm7 | Em7 | F | G | Am7 | G | F | G",
                (harp, "1 5 i m a m i 5"), (bass, "1 - . 5 - . 8 -"), (shaker, Shake), (strings, "x - - - - - - -"),
                (pizzicato with { Volume = 0.7f },
                    "d5 f5 a5 . f5 . . . | e5 g5 b5 . g5 . . . | f5 a5 c6 . a5 . . . | g5 b5 d6 . b5 . . . |"
                    + " a5 c6 e6 . c6 . e6 . | d6 . b5 . g5 . b5 . | c6 . a5 . f5 . a5 . | g5 . . . . . . ."));
    }

    /// <summary>The dog path: a puppy chases its ball.</summary>
    static Song Puppy()
    {
        // Trot is written in chord notes instead of x strokes, so its pitch follows the chords,
        // and its musician needs a lowest note.
        const string Trot = "1 . 1? 1 1? . 1? 1?", BassLine = "1 . . . 5 . . .";
        // Eight bars for the outer sections, which have the same chords. In bar 7, F and G7 take
        // half a bar each: a5 and c6 belong to F, b5 and d6 to G7. The tune rests after slot 5 of
        // bar 2 and after slot 3 of bar 4, which leaves room for the marimba in the last section.
        const string Melody = "g5 . c6 . e6 . c6 . | d6 e6 d6 c6 a5 . . . | g5 . c6 . e6 . g6 . | e6 . d6 . . . . . |"
            + " f6 . f6 e6 d6 . a5 . | e6 . e6 d6 c6 . g5 . | a5 . c6 . b5 . d6 . | c6 . g5 . c6 . . .";
        // The block of Band has no lowest note, which is enough for x strokes. Trot asks for chord
        // notes, so this copy gets g4.
        var paws = block with { LowestNote = "g4", Volume = 0.3f };
        // The middle section rests the whistle and lets the marimba lead; its closing G7 brings
        // back the C of the last section. There the marimba stays, but plays only in bars 2, 4 and
        // 8, so that it answers the whistle instead of competing with it.
        return new Song(tempo: 144, swing: 0.3f, key: -7)
            .Section("C | F | C | G | Dm7 | C | F G7 | C", (ukulele, ". . x . . . x ."), (bass, BassLine), (paws, Trot), (whistle, Melody))
            .Section("F | F | C | C | D7 | D7 | G | G7",
                (pizzicato, "1 . i . m . i ."), (bass, BassLine), (paws, Trot), (brush, Backbeat),
                (marimba, "a5 . . f5 . . c5 . | f5 a5 c6 . . . . . | g5 . . e5 . . c5 . | e5 g5 c6 . . . . . |"
                    + " f#5 . . a5 . . d6 . | c6 . a5 . f#5 . d5 . | g5 . b5 . d6 . b5 . | g5 . . . . . . ."))
            .Section("C | F | C | G | Dm7 | C | F G7 | C",
                (ukulele, "x? . x . x? . x ."), (bass, BassLine), (paws, Trot), (drum, Downbeat),
                (whistle, Melody),
                (marimba, ". | . . . . . . c5 a4 | . | . . . . b4 d5 g5 . | . | . | . | . . e5 g5 c5 . . ."));
    }

    /// <summary>Treasure hunt and voyage: a shanty for pulling ropes together.</summary>
    static Song Shanty()
    {
        // Six symbols in a bar of two beats make three to a beat, which gives the sway. The accent
        // of DrumBeat is on the first beat, and its stroke on slot 4 is the second.
        const string DrumBeat = "x! . . x . x?", BassLine = "1 - . 5 - .";
        // The tune starts and ends over Dm, so it can follow itself when the loop goes from the
        // last section back to the first.
        const string Melody = "d4 - a4 a4 - g4 | f4 - g4 a4 - . | c4 - g4 g4 - f4 | e4 - f4 g4 - . |"
            + " d4 - a4 a4 - g4 | f4 g4 a4 c5 - a4 | g4 - e4 c4 - e4 | d4 - - - . .";
        // The accordion has two roles: it carries the tune at 0.11 in the outer sections, and in
        // the middle one it only plays chords at 0.025, panned to -0.3, under the whistle. In the
        // last section the flute runs above the tune. It is lowered from 0.12 to 0.07 so that the
        // accordion keeps the lead.
        return new Song(tempo: 92, beats: 2)
            .Section("Dm | F | C | C | Dm | F | C | Dm", (accordion with { Volume = 0.11f }, Melody), (bass, BassLine), (drum, DrumBeat), (guitar, ". . x . . x"))
            .Section("F | C | Dm | Am | F | C | Am | Dm",
                (bass, BassLine), (drum, DrumBeat), (brush, ". . . x! . ."), (guitar, "x . x x . x"),
                (accordion with { Volume = 0.025f, Pan = -0.3f }, "x - . x - ."),
                (whistle, "c6 - c6 c6 - a5 | g5 - a5 g5 - e5 | f5 - f5 f5 - a5 | e5 - - - . . |"
                    + " c6 - c6 c6 - a5 | g5 - a5 g5 - c5 | e5 - g5 a5 - e5 | d5 - - - . ."))
            .Section("Dm | F | C | C | Dm | F | C | Dm",
                (accordion with { Volume = 0.11f }, Melody), (bass, BassLine), (drum, DrumBeat), (brush, ". . . x! . ."),
                (guitar, "x . x x . x"),
                (flute with { Volume = 0.07f },
                    "a5 - d6 d6 - c6 | a5 - c6 c6 - . | g5 - c6 c6 - a5 | g5 - a5 c6 - . |"
                    + " a5 - d6 d6 - c6 | a5 c6 c6 f6 - c6 | c6 - g5 g5 - g5 | a5 - - - . ."));
    }

    /// <summary>The abyssal treasure: a whale sings, and a celesta answers.</summary>
    static Song Deep()
    {
        // The second and fourth bars of Bubbling are silent, so bubbles rise in odd bars, while
        // the celesta answers the whale in even ones.
        const string Arpeggio = "1 5 i m a m i 5", Bubbling = ". . 1? . 5? . 8? . | . . . . . . . . | 1? . 5? . . . . . | . . . . . . . .";
        // The whale ends its phrases on slot 6 of bars 2, 4 and 6, and the celesta plays on slots
        // 7 and 8, in the gap. In the second section the whale's last note is held across a bar
        // line: the final bar begins with a dash, so a4 lasts eight slots and four more. The harp
        // is lowered from 0.6 to 0.35 to leave the whale in front.
        return new Song(tempo: 72, key: -5)
            .Section("Am | F | C | Em | Am | F | Dm | Em",
                (harp with { Volume = 0.35f }, Arpeggio), (bass, "1 - - - - - - -"), (strings with { LowestNote = "c3" }, "x - - - - - - -"),
                (bubbles, Bubbling),
                (whale, "a4 - - - - - e5 - | c5 - - - - - . . | g4 - - - - - c5 - | b4 - - - - - . . |"
                    + " e5 - - - - - c5 - | a4 - - - - - . . | d5 - - - f5 - - - | e5 - - - - - . ."),
                (celesta, ". | . . . . . . c6 a5 | . | . . . . . . g5 b5 | . | . . . . . . f5 c6 | . | . . . . b5 . e6 ."))
            .Section("F | G | Am | Am",
                (harp with { Volume = 0.35f }, Arpeggio), (bass, "1 - - - - - - -"), (strings with { LowestNote = "c3" }, "x - - - - - - -"),
                (bubbles, Bubbling),
                (whale, "f5 - - - - - c5 - | d5 - - - - - b4 - | a4 - - - - - - - | - - - - . . . ."));
    }

    /// <summary>Rocket and racing star: the notes keep climbing.</summary>
    static Song Countdown()
    {
        // BassLine strikes all eight slots, which keeps the song moving under the long notes of
        // the lead.
        const string Arpeggio = "1 5 i m a o a m", BassLine = "1 1? 1? 1? 1 1? 1? 1?";
        // Arpeggio and tune are both played by the synth. The copy is louder, 0.13 against 0.08,
        // and panned to 0.2 against -0.2, so that the ear can separate the two.
        var lead = synth with { Volume = 0.13f, Pan = 0.2f, Reverb = 0.6f };
        // The lead waits for three bars and then climbs from c5 in bar 4, through c6 in bar 6, to
        // g6 in bar 8. The second section starts low again at a4 and adds brush and shaker, so
        // that the climb can be repeated with more force. Its last chord, G, leads back to Am.
        return new Song(tempo: 128)
            .Section("Am | Am | C | C | F | F | G | G",
                (synth, Arpeggio), (bass, BassLine), (drum, Downbeat),
                (lead, ". | . | . | . . . . c5 - e5 - |"
                    + " f5 - - - a5 - - - | c6 - - - . . . . | b5 - - - d6 - - - | g6 - - - . . . ."))
            .Section("Am | Em | F | G | Am | C | F | G",
                (synth, Arpeggio), (bass, BassLine), (drum, Downbeat), (brush, Backbeat), (shaker, Shake),
                (lead, "a4 - c5 - e5 - a5 - | g5 - e5 - b4 - - - | a4 - c5 - f5 - a5 - | b5 - - - g5 - - - |"
                    + " c6 - b5 - a5 - e5 - | g5 - c6 - e6 - - - | f6 - e6 - c6 - a5 - | b5 - - - d6 - - -"));
    }

    /// <summary>The sky race: small motors and thin air.</summary>
    static Song Propellers()
    {
        const string Arpeggio = "i i? m? i? a i? m? i?", BassLine = "1 - . 1 5 - . 5";
        // A tick of noise that lasts 0.05 seconds. Its pattern has sixteen symbols in a bar, which
        // at 152 beats a minute means one about every 0.1 seconds, so the ticks stay separate. The
        // volume of 4 suits this short, filtered noise only; no musician of Band goes above 0.8.
        var motor = new Musician(static (_, _) => Tone.Noise(0.05f).BandPass(700, resonance: 2).Decay(0.05f, 0.01f)) { Volume = 4, Pan = -0.5f, Reverb = 0.1f };
        // The same musicians with short strokes of the bow.
        var shortStrings = strings with
        {
            LowestNote = "d4", Volume = 0.05f, Pan = -0.3f,
            Instrument = static (hz, _) => Tone.Wave(hz, hz, 0.11f, 1, 0.6f, 0.45f, 0.35f, 0.3f, 0.25f).Swell(0.015f, 0.05f),
        };
        // The tones of shortStrings last 0.11 seconds, whatever second argument they get, while
        // the slots of Arpeggio are about 0.2 seconds apart, so the notes are detached. The tune
        // of the first section belongs to another copy of the strings, which keeps the long tone
        // and gets 0.07 instead of 0.022. In the second section the horns take the tune, raised
        // from 0.03 to 0.07.
        return new Song(tempo: 152, key: -5)
            .Section("C | F | Dm7 | G | C | F | G7 | C",
                (shortStrings, Arpeggio), (motor, "x x? x? x? x x? x? x? x x? x? x? x x? x? x?"), (bass, BassLine),
                (strings with { LowestNote = "c4", Volume = 0.07f },
                    "c6 - - g5 e5 - g5 - | a5 - - f5 c5 - - - | d5 - e5 - f5 - a5 - | g5 - - - - - . . |"
                    + " e6 - - d6 c6 - g5 - | a5 - c6 - f5 - a5 - | g5 - f5 e5 d5 - b4 - | c5 - - - - - . ."))
            .Section("Am7 | Em7 | F | C | Am7 | Em7 | F | G",
                (shortStrings, Arpeggio), (motor, "x x? x? x? x x? x? x? x x? x? x? x x? x? x?"), (bass, BassLine), (drum, Downbeat),
                (shaker, Shake),
                (horns with { Volume = 0.07f, Pan = 0.2f },
                    "e5 - c5 - a4 - e5 - | g5 - e5 - b4 - - - | a5 - f5 - c5 - f5 - | e5 - - - - - . . |"
                    + " c6 - a5 - e5 - c6 - | b5 - g5 - e5 - - - | a5 - c6 - f5 - a5 - | g5 - - - d5 - - -"));
    }

    /// <summary>The toy car race: surf rock.</summary>
    static Song ToyTrack()
    {
        // The snare strikes slots 3, 6 and 7 and the drum slots 1, 4 and 5, so they answer each
        // other and never fall together.
        const string BassLine = "1 1? 1 1? 1 1? 5 1?", SnareBeat = ". . x . . x x .";
        // Eight bars for the outer sections. When the chord changes to Dm in bar 5, the opening
        // figure returns a fourth higher: a4 . a4 a4 . c5 . d5 becomes d5 . d5 d5 . f5 . g5. A
        // change to one figure should be carried over to the other.
        const string Melody = "a4 . a4 a4 . c5 . d5 | e5 . . d5 . . c5 . | a4 . a4 a4 . c5 . d5 | c5 . a4 . g4 . . . |"
            + " d5 . d5 d5 . f5 . g5 | a5 . . g5 . . f5 . | e5 . d5 . b4 . g4 . | a4 . . . . . . .";
        // The organ only adds chords under the twang here, so it falls from 0.09 to 0.03 and
        // starts at g3 instead of c5.
        var quietOrgan = organ with { Volume = 0.03f, LowestNote = "g3" };
        // In the middle section the organ plays on the even slots, between the beats, and the
        // shaker is silent, so the shaker's return lifts the last section. Two bars of E7, the
        // first with g#5 and g#4, end the middle and pull back to Am.
        return new Song(tempo: 164, key: -5)
            .Section("Am | Am | Am | Am | Dm | Dm | Em | Am", (bass, BassLine), (drum, "x . . x x . . ."), (snare, SnareBeat), (shaker, "x x? x x? x x? x x?"),
                (twang, Melody))
            .Section("F | G | Am | Am | F | G | E7 | E7",
                (bass, BassLine), (drum, "x . . x x . . ."), (snare, SnareBeat), (quietOrgan, ". x . x . x . x"),
                (twang, "c5 . a4 . f4 . a4 . | d5 . b4 . g4 . b4 . | e5 . c5 . a4 . c5 . | e5 . . . . . . . |"
                    + " f5 . c5 . a4 . c5 . | g5 . d5 . b4 . d5 . | g#5 . e5 . b4 . g#4 . | e4 . . . . . . ."))
            .Section("Am | Am | Am | Am | Dm | Dm | Em | Am",
                (bass, BassLine), (drum, "x . . x x . . ."), (snare, SnareBeat), (shaker, "x x? x x? x x? x x?"), (quietOrgan, "x - . . . . x ."),
                (twang, Melody));
    }

    /// <summary>Rankings: a village's brass band, with a proud tuba.</summary>
    static Song BrassBand()
    {
        // BassLine plays on slots 1 and 5 and the horns' Backbeat on slots 3 and 7, so tuba and
        // horns alternate. SnareBeat takes two bars: both begin alike, and the second fills the
        // rests at its end to drive into the next bar.
        const string BassLine = "1 - . . 5 - . .", SnareBeat = "x . x? x? x . x . | x . x? x? x x? x x?";
        // In bar 7 the chords C/G and G7 take half a bar each: g5 and e5 fit the first, d5 and b4
        // the second. The rest at the end of bar 4 is filled by the flute in the last section.
        const string Melody = "c5 - . c5 e5 - g5 - | a5 - g5 - e5 - . . | f5 - . f5 a5 - c6 - | b5 - a5 - g5 - . . |"
            + " c6 - . g5 e5 - c6 - | a5 - . f5 c5 - a5 - | g5 - e5 - d5 - b4 - | c5 - - - . . . .";
        // The tuba replaces the bass throughout. Under the clarinet it walks 1 3 5 3 on the four
        // beats, instead of its usual two notes. The last section repeats the first and adds a
        // brush stroke on slot 1 and the flute, which plays a5 b5 in the trumpet's rest in bar 4
        // and from bar 5 runs above the tune.
        return new Song(tempo: 118)
            .Section("C | Am7 | F | G | C | F | C/G G7 | C", (tuba, BassLine), (horns, Backbeat), (snare, SnareBeat), (drum, Downbeat), (trumpet, Melody))
            .Section("F | F | C | C | G7 | G7 | C | G7",
                (tuba, "1 - 3 - 5 - 3 -"), (horns, Backbeat), (snare, "x? . x? . x? . x? x?"), (drum, Downbeat),
                (clarinet, "a5 - c6 a5 f5 - . . | c6 - d6 c6 a5 - . . | g5 - c6 g5 e5 - . . | c6 - e6 c6 g5 - . . |"
                    + " f5 - g5 a5 b5 - . . | d6 - c6 b5 g5 - . . | e5 - g5 - c6 - e6 - | d6 - - - b5 - . ."))
            .Section("C | Am7 | F | G | C | F | C/G G7 | C",
                (tuba, BassLine), (horns, Backbeat), (snare, SnareBeat), (drum, Downbeat), (brush, "x . . . . . . ."), (trumpet, Melody),
                (flute, ". . . . . . g5 a5 | c6 - - - . . . . | . . . . . . c6 d6 | d6 - - - . . a5 b5 |"
                    + " g6 - e6 - c6 - . . | f6 - c6 - a5 - . . | e6 - c6 - b5 - d6 - | e6 - - - . . . ."));
    }

    /// <summary>The boxing ring: heavy steps, a gong and a cheering crowd.</summary>
    static Song Ring()
    {
        // Drum and timpani share slots 1, 4 and 6, and the brush joins them on slot 6, so that the
        // strokes land as one heavy step. If only one of the patterns moved, the blow would split.
        const string DrumBeat = "x! . . x . x! . .", BassLine = "1 . . 1 . 5 . .";
        // The function ignores its arguments, so each x gives the same cheer. At 0.035 it stays
        // behind the music.
        var crowd = new Musician(static (_, _) => EventSounds.Crowd(1.6f, 14)) { Volume = 0.035f, Reverb = 0.5f };
        // A tone of 196 Hz that lasts 2.4 seconds. A bar of four beats lasts about 2.3 seconds at
        // this tempo, so one stroke rings through its bar. It is struck once in the loop, at the
        // very beginning.
        var gong = new Musician(static (_, _) => SoundMaterials.Metal(196, 2.4f)) { Volume = 0.12f, Pan = 0.4f, Reverb = 0.6f };
        // In Band the horns are a soft background at 0.03. Here they have the tune, so the copy
        // gets 0.1, starts at c3 instead of f3, and moves from -0.3 to 0.1.
        var lowHorns = horns with { LowestNote = "c3", Volume = 0.1f, Pan = 0.1f };
        // The four bars of the horns return unchanged at the start of the second section, where
        // the trumpet joins, at first only in the second halves of bars 2 and 4. The cheers mark
        // the ends of the phrases, on slot 5 of bar 4 and, in the longer section, again in bar 8.
        return new Song(tempo: 104)
            .Section("Am | Am | C | G",
                (drum, DrumBeat), (timpani, BassLine), (brush, ". . . . . x! . ."), (gong, "x . . . . . . . | . | . | ."),
                (crowd, ". | . | . | . . . . x . . ."),
                (lowHorns, "a3 - . a3 c4 - a3 - | e4 - - - d4 - . . | c4 - . c4 e4 - c4 - | d4 - - - b3 - . ."))
            .Section("Am | Am | C | G | F | C | G | Am",
                (drum, DrumBeat), (timpani, BassLine), (bass, BassLine), (brush, ". . . . . x! . ."), (shaker, Shake),
                (crowd, ". | . | . | . . . . x . . . | . | . | . | . . . . x . . ."),
                (lowHorns, "a3 - . a3 c4 - a3 - | e4 - - - d4 - . . | c4 - . c4 e4 - c4 - | d4 - - - b3 - . . |"
                    + " a3 - . c4 f4 - c4 - | e4 - . c4 g4 - . . | d4 - e4 - d4 - b3 - | a3 - - - - - . ."),
                (trumpet, ". | . . . . a4 - c5 - | . | . . . . b4 - d5 - |"
                    + " c5 - - - a4 - - - | g4 - - - c5 - - - | b4 - c5 - d5 - e5 - | a5 - - - - - . ."));
    }

    /// <summary>The team battle: drums and fifes on the march.</summary>
    static Song Drummers()
    {
        // SnareBeat has sixteen symbols and no bar line, so it is a single bar, twice as dense as
        // the drum's eight slots. A | in its middle would spread it over two bars at half the
        // speed.
        const string SnareBeat = "x! x? x? x x? x? x x? x! x? x? x x x? x x?", BassLine = "1 . . . 5 . . .";
        // Bar 5 repeats bar 1, and bar 6 then rises to g6 instead of falling from e6, so the
        // second half is the climax before the close on d6 over Dm.
        const string Melody = "a5 - d6 - d6 e6 f6 - | e6 - c6 - a5 - . . | g5 - c6 - c6 d6 e6 - | d6 - - - a5 - . . |"
            + " a5 - d6 - d6 e6 f6 - | g6 - e6 - c6 - . . | f6 e6 d6 c6 a5 - c6 - | d6 - - - d6 - . .";
        // Two bars of drums lead in, then the flute has the tune, louder and drier than in Band:
        // 0.15 instead of 0.12, with a reverb of 0.3 instead of 0.5. In the last section the horns
        // lead, and the usual flute only calls on slots 5 to 8 of bars 2, 4 and 6. In bars 2 and 4
        // the horns rest at that moment.
        return new Song(tempo: 112)
            .Section("Dm | Dm", (snare, SnareBeat), (drum, Downbeat), (timpani, BassLine))
            .Section("Dm | C | C | Dm | Dm | C | Am | Dm",
                (snare, SnareBeat), (drum, Downbeat), (timpani, BassLine), (bass, BassLine),
                (flute with { Volume = 0.15f, Reverb = 0.3f }, Melody))
            .Section("F | C | Dm | Am | F | C | Am | Dm",
                (snare, SnareBeat), (drum, "x . x? . x . x? ."), (timpani, "1 . 1? . 5 . 5? ."), (bass, BassLine),
                (flute, ". | . . . . g6 - e6 - | . | . . . . e6 - c6 - | . | . . . . g6 - e6 - | . | ."),
                (horns with { LowestNote = "c4", Volume = 0.08f },
                    "f4 - . f4 a4 - c5 - | g4 - - - . . . . | f4 - . f4 a4 - d5 - | c5 - - - . . . . |"
                    + " f4 - . f4 a4 - c5 - | e5 - d5 - c5 - g4 - | a4 - c5 - e5 - c5 - | d5 - - - - - . ."));
    }

    /// <summary>The team treasure: three players at one marimba, each with a rhythm of their own.</summary>
    static Song JungleCamp()
    {
        // Both patterns have six slots for two beats. BassLine marks only the beats, slots 1 and
        // 4, while Arpeggio leaves out slots 2 and 5.
        const string Arpeggio = "i . a m . a", BassLine = "1 . . 5 . .";
        // The players have the same instrument, so place and register tell them apart: one at
        // -0.5, one at 0.5 with chord notes from c3, and the unchanged marimba near the middle
        // with the tune. The right one also replaces the bass, which is why it is lower and louder
        // than the left.
        var (leftMarimba, rightMarimba) = (marimba with { Pan = -0.5f, Volume = 0.3f }, marimba with { LowestNote = "c3", Pan = 0.5f, Volume = 0.4f });
        // The players enter one after another: left and right first, the third with the tune after
        // four bars. In the last section the flute takes the tune and the third player rests,
        // while the left one changes from i . a m . a to i m a i m a and so fills its two empty
        // slots.
        return new Song(tempo: 100, beats: 2, key: -7)
            .Section("G | F | G | F", (leftMarimba, Arpeggio), (rightMarimba, BassLine), (shaker, "x x? x? x x? x?"))
            .Section("G | F | C | G | G | F | Dm7 | G",
                (leftMarimba, Arpeggio), (rightMarimba, BassLine), (shaker, "x x? x? x x? x?"), (drum, "x . . . x ."),
                (marimba, "d5 . g5 b5 . g5 | a5 . f5 c5 . . | e5 . g5 c6 . g5 | b5 . . g5 . . |"
                    + " d5 . g5 b5 . d6 | c6 . a5 f5 . . | d5 . f5 a5 . f5 | g5 . . . . ."))
            .Section("Am7 | G | F | G | Am7 | G | F | G",
                (leftMarimba, "i m a i m a"), (rightMarimba, BassLine), (shaker, "x x? x? x x? x?"), (drum, "x . . . x ."), (block, ". x x? . x ."),
                (flute, "c6 - - a5 - e5 | d5 - - g5 - - | f5 - - a5 - c6 | b5 - - - . . |"
                    + " c6 - - e6 - c6 | d6 - - b5 - g5 | a5 - c6 f5 - a5 | g5 - - - . ."));
    }

    /// <summary>The museum at night: on velvet paws, with the click of a lock now and then.</summary>
    static Song Burglar()
    {
        // Two bars, up through 1 3 5 7 and down through 8 7 5 3. The digits refer to the chord of
        // their own bar, so the line still fits where the chord changes halfway, as from F to Em7.
        const string BassLine = "1 . 3 . 5 . 7 . | 8 . 7 . 5 . 3 .";
        // The clicks are written as 1 and 5, which are chord notes, so the block needs a lowest
        // note. It is also lowered from 0.35 to 0.22, to stay a detail.
        var clicks = block with { LowestNote = "g5", Volume = 0.22f };
        // The bass rises from 0.3 to 0.4 in all sections, because it has to carry the opening with
        // only the clicks beside it. In the second section the clarinet stops after slot 3 of bars
        // 2 and 4, and the clicks of those bars fill the gap with strokes on slots 6, 7 and 8. The
        // last Em7 leads back to Am7.
        return new Song(tempo: 112, swing: 0.33f, key: -5)
            .Section("Am7 | Am7 | Dm7 | Am7", (bass with { Volume = 0.4f }, BassLine), (clicks, ". . 1 . . . 1 ."))
            .Section("Am7 | Am7 | Dm7 | Am7 | F | Em7 | Dm7 | Em7",
                (bass with { Volume = 0.4f }, BassLine), (clicks, ". . 1 . . . 1 . | . . 1 . . 5? 1 5?"), (brush, Backbeat),
                (clarinet, "a4 . . c5 . . e5 . | d5 c5 a4 . . . . . | d5 . . f5 . . a5 . | g5 e5 c5 . . . . . |"
                    + " f5 . . e5 . . c5 . | b4 . . d5 . . g5 . | f5 e5 d5 . a4 . c5 . | b4 - - - . . . ."))
            .Section("Dm7 | Am7 | Dm7 | Em7",
                (bass with { Volume = 0.4f }, BassLine), (clicks, "1 . . 5? 1 . 5? ."), (pizzicato, ". . x? . . x? . ."),
                (celesta, ". . . . a5 . c6 . | e6 . . . . . . . | . . . . d6 . f6 . | e6 . . b5 . . . ."));
    }

    /// <summary>The ticket battle: a fairground ragtime.</summary>
    static Song Ragtime()
    {
        const string BassLine = "1 . . . 5 . . .";
        // Seven bars that end with a bar line, so each outer section has to add the eighth. The
        // first adds c5 and a rest; the last adds c5, g5 and c6, as a run-up to the repeat. The
        // figure e5 g5 . e5 g5 . a5 g5 groups the slots by threes over the tuba's steady slots 1
        // and 5, and this clash makes the ragtime.
        const string Beginning = "e5 g5 . e5 g5 . a5 g5 | e5 - c5 - . . . . | f5 a5 . f5 a5 . c6 a5 | g5 - e5 - . . . . |"
            + " e5 g5 . e5 g5 . c6 b5 | a5 - f5 - . . d5 e5 | f5 d5 . b4 d5 . g5 f5 |";
        // The tuba stands in for the bass and gets c2 instead of f1 as its lowest note. The
        // clarinet leads the middle section, then drops from 0.15 to 0.07 and only fills the
        // trumpet's rests: slots 5 to 8 in bars 2 and 4, but slots 5 and 6 in bar 6, because the
        // trumpet returns on slot 7.
        return new Song(tempo: 172, swing: 0.15f, key: -7)
            .Section("C | C | F | C | C | F | G7 | C",
                (tuba with { LowestNote = "c2" }, BassLine), (guitar, Backbeat), (snare, ". . x? . . . x x?"),
                (trumpet, Beginning + " c5 - - - . . . ."))
            .Section("Am | E7 | Am | Am | D7 | D7 | G7 | G7",
                (tuba with { LowestNote = "c2" }, BassLine), (guitar, Backbeat), (snare, ". . x? . . . x x?"), (block, "x . x? . x . x? ."),
                (clarinet, "a5 c6 . e6 - c6 a5 . | g#5 b5 . e6 - . . . | a5 c6 . e6 - c6 a5 . | e5 - - - . . . . |"
                    + " f#5 a5 . c6 - a5 f#5 . | d6 - c6 - a5 - . . | g5 b5 . d6 - b5 g5 . | f5 - d5 - b4 - . ."))
            .Section("C | C | F | C | C | F | G7 | C",
                (tuba with { LowestNote = "c2" }, BassLine), (guitar, Backbeat), (snare, "x? . x . x? . x x?"), (drum, Downbeat),
                (trumpet, Beginning + " c5 - - - g5 - c6 -"),
                (clarinet with { Volume = 0.07f },
                    ". | . . . . g5 a5 b5 c6 | . | . . . . c6 b5 a5 g5 |"
                    + " . | . . . . a5 c6 . . | . | ."));
    }

    /// <summary>The clinic: patients hum in the waiting room.</summary>
    static Song Patients()
    {
        // The ukulele moves on slots 1, 3, 5 and 7, and the block joins it on slots 3 and 7.
        const string Arpeggio = "1 . m . a . m .", BlockBeat = ". . x? . . . x? .";
        // The four bars of the bubbles go round twice in each section. Their strokes on slots 7
        // and 8 of bars 2 and 6 fall into rests of the voice, as does the one on slot 5 of bar 4,
        // so the tune needs those gaps. In bar 7 of the first section F and G take half a bar
        // each, with f5 and a4 over F and b4 and d5 over G.
        return new Song(tempo: 92, swing: 0.3f, key: -7)
            .Section("C | Am7 | Dm7 | G7 | C | Am7 | F G | C",
                (ukulele, Arpeggio), (bass, "1 - . . 5 - . ."), (block, BlockBeat), (bubbles, ". | . . . . . . 1? 5? | . | . . . . 8? . . ."),
                (voice, "g4 - e5 - d5 c5 a4 - | c5 - - - . . . . | a4 - f5 - e5 d5 a4 - | b4 - - - . . . . |"
                    + " g4 - e5 - g5 e5 d5 - | c5 - a4 - e5 - . . | f5 - a4 - b4 - d5 - | c5 - - - - - . ."))
            .Section("F | C/E | Dm7 | C | F | C/E | D7 | G7",
                (ukulele, Arpeggio), (bass, "1 - - - 5 - - -"), (shaker, ". x? . x? . x? . x?"), (block, BlockBeat),
                (bubbles, ". | . . . . . . 1? 5? | . | . . . . 8? . . ."),
                (voice, "a4 - c5 - f5 - e5 - | e5 - c5 - g4 - . . | a4 - d5 - f5 - d5 - | e5 - - - . . . . |"
                    + " a4 - c5 - f5 - a5 - | g5 - e5 - c5 - . . | a4 - d5 - f#5 - e5 - | d5 - - - b4 - . ."));
    }

    /// <summary>The endless adventure: one tune over the same four chords, with different instruments in each section.</summary>
    static Song Islands()
    {
        // All sections share both strings, so tune and chords must keep the same number of bars.
        // Each dot comes after a note of its own bar. The last section relies on this when Replace
        // turns dots into holds: c5 . d5 . becomes c5 - d5 -. A dot that is meant as silence would
        // be held there as well.
        const string Melody = "c5 . d5 . e5 . g5 . | e5 . c5 . a4 . . . | f5 . e5 . f5 . a5 . | g5 . d5 . b4 . . .", Chords = "C | Am7 | F | G";
        // The variety comes from the musicians alone. Guitar and steelpan begin; bass and celesta
        // join them; then the shaker enters and the voice replaces the celesta; at last ukulele
        // and clarinet replace guitar and steelpan, and the celesta returns instead of the voice.
        // The closing G leads to C again, between sections as well as at the end of the loop.
        return new Song(tempo: 108)
            .Section(Chords, (guitar, "1 5 i m a m i 5"), (steelpan, Melody))
            .Section(Chords,
                (guitar, "1 5 i m a m i 5"), (bass, "1 - . . 5 - . ."), (steelpan, Melody),
                (celesta, "e5 . . . g5 . . . | c6 . . . a5 . . . | a5 . . . c6 . . . | b5 . . . g5 . . ."))
            .Section(Chords,
                (guitar, "1 5 i m a m i 5"), (bass, "1 - . 5 - . 8 -"), (shaker, Shake), (steelpan, Melody),
                (voice, "g5 - - - e5 - - - | e5 - - - c5 - - - | a5 - - - f5 - - - | d5 - - - g5 - - -"))
            .Section(Chords,
                (ukulele, "x . x? x . x? x ."), (bass, "1 - . 5 - . 8 -"), (shaker, Shake),
                // A steelpan rings on by itself, but a clarinet has to hold each note.
                (clarinet, Melody.Replace('.', '-')),
                (celesta, "e6 . . . . . g5 . | c6 . . . . . e5 . | a5 . . . . . c6 . | b5 . . . . . d6 ."));
    }
}

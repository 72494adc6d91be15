using static Tumbletray.Art.Instruments;

namespace Tumbletray.Art;

/// <summary>
/// The loops behind everything. All keep to keys that the effects fit, to soft instruments, and leave room above: a
/// level may take minutes, and what is played there must not get on anybody's nerves.
/// </summary>
static class Music
{
    static readonly Musician
        marimba = new(Marimba, "c4") { Volume = 0.5f, Side = 0.15f, Room = 0.3f },
        celesta = new(Celesta, "c5") { Volume = 0.18f, Side = -0.35f, Room = 0.5f },
        ukulele = new(Ukulele, "d4") { Volume = 0.25f, Side = -0.3f, Room = 0.15f, Strum = 0.012f },
        harp = new(Harp, "f3") { Volume = 0.6f, Side = -0.2f, Room = 0.4f },
        pizzicato = new(Pizzicato, "g3") { Volume = 0.5f, Side = 0.35f, Room = 0.35f },
        flute = new(Flute, "c5") { Volume = 0.12f, Side = 0.1f, Room = 0.5f },
        strings = new(Strings, "f3") { Volume = 0.022f, Room = 0.4f },
        bass = new(Bass, "e2") { Volume = 0.3f, Room = 0.05f },
        drum = new(Drum) { Volume = 0.45f, Room = 0.05f },
        brush = new(Brush) { Volume = 0.8f, Side = 0.2f, Room = 0.2f },
        shaker = new(Shaker) { Volume = 0.25f, Side = -0.4f, Room = 0.15f },
        block = new(Block) { Volume = 0.35f, Side = 0.5f, Room = 0.4f };

    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        ["bg_music"] = Loop(Hall),
        ["bg_music_in"] = Loop(Level),
        ["bg_music_fish"] = Loop(Lake),
        ["bg_music_fishStart"] = Loop(Fight),
        ["film"] = Loop(Film),
        ["place_temple"] = Loop(Temple),
        ["place_ladder"] = Loop(Court),
        ["place_ladder1"] = Loop(Court),
        ["place_vault"] = Loop(Vault),
        ["place_goldvault"] = Loop(Vault),
        ["place_balloonrace"] = Loop(Balloons),
    };

    static Sound Loop(Func<Song> song) => new(() => song().Render().Drive(1), 0.45f) { Loops = true };

    /// <summary>At home: an easy island song with a tune to whistle.</summary>
    static Song Hall()
    {
        const string Strum = "x . x! x? . x? x x? | x . x! x? . x? x x? | x . x! x? . x? x x? | x . x! . x x? x! .";
        const string Walk = "1 - . 5 - . 8 -", Shake = "x? x x? x x? x x? x";
        const string Tune = "e5 . g5 e5 . g5 a5 . | g5 . . . e5 . d5 . | c5 . d5 c5 . f5 a5 . | g5 . . . . . . .";
        return new Song(tempo: 104, swing: 0.2f)
            .Section("C | Am7 | F | G",
                (ukulele, Strum), (bass, "1 - - - . . 5 -"), (shaker, Shake),
                (celesta, ". . . . g5 . c6 . | . . . . . . . . | . . . . a5 . c6 . | . . . . d6 . b5 ."))
            .Section("C | Em7 | F | G | Am7 | F | Dm7 | G7",
                (ukulele, Strum), (bass, Walk), (shaker, Shake), (drum, "x . . . x . . ."),
                (marimba, $"{Tune} | e5 . g5 e5 . a5 c6 . | a5 . . . g5 . f5 . | f5 . a5 f5 . d5 f5 . | g5 . . b4 . d5 . ."))
            .Section("C | Em7 | F | G | Am7 | F | C/G G7 | C",
                (ukulele, Strum), (bass, Walk), (shaker, Shake), (drum, "x . . . x . . ."), (brush, ". . x . . . x ."),
                (marimba, $"{Tune} | e5 . g5 e5 . a5 c6 . | d6 . c6 . a5 . f5 . | e5 . g5 e5 . d5 b4 . | c5 . . . . . . ."),
                (celesta, ". | . . . . . . b5 d6 | . | . . . . d6 . b5 . | . | . | . | . . g5 . a5 . c6 ."))
            .Section("F | G | Em7 | Am7 | F | G | C | G7",
                (pizzicato, "i . m . a . m ."), (bass, "1 - - - 5 - - -"), (shaker, ". x . x . x . x"), (strings, "x - - - - - - -"),
                (flute, "a5 - - g5 a5 - c6 - | b5 - - a5 g5 - - - | g5 - - e5 g5 - b5 - | a5 - - - - - . . |"
                    + " a5 - - g5 a5 - c6 - | d6 - - c6 b5 - g5 - | c6 - - - - - - - | ."),
                (marimba, ". | . | . | . . . . c5 . e5 . | . | . | . . e5 . g5 . e5 . | d5 . . b4 . d5 . ."))
            .Section("C | Em7 | F | G | Am7 | F | C/G G7 | C",
                (ukulele, Strum), (bass, Walk), (shaker, Shake), (drum, "x . . . x . . ."), (brush, ". . x . . . x ."),
                (strings, "x - | x - | x - | x - | x - | x - | x x | x -"),
                (marimba, $"{Tune} | e5 . g5 e5 . a5 c6 . | d6 . c6 . a5 . f5 . | e5 . g5 e5 . d5 b4 . | c5 . . . . . . ."),
                (celesta, "c6 . . . . . . . | b5 . . . . . . . | a5 . . . . . . . | b5 . . . d6 . . . |"
                    + " c6 . . . . . . . | a5 . . . . . . . | g5 . . . . . . . | . . g5 . a5 . c6 ."));
    }

    /// <summary>While somebody thinks: a light step, a few words now and then, no tune that asks to be followed.</summary>
    static Song Level()
    {
        const string Pluck = "i . m a . m a . | i . a m . a o .", Step = "1 - . 1 . . 5 -", Shake = "x? x x? x x? x x? x";
        const string Slow = "C | C | Am7 | Am7 | Dm7 | Dm7 | G | G";
        const string Words = ". . e5 . g5 . e5 d5 | c5 . . . . . . . | . . e5 . g5 . a5 g5 | e5 . . . . . . . |"
            + " . . f5 . a5 . f5 e5 | d5 . . . . . . . | . . d5 . g5 . d5 . | b4 . d5 . . . . .";
        var quietMarimba = marimba with { Volume = 0.35f };
        return new Song(tempo: 116, swing: 0.1f)
            .Section(Slow,
                (pizzicato, Pluck), (bass, Step), (shaker, Shake), (drum, "x . . . x . . ."))
            .Section(Slow,
                (pizzicato, Pluck), (bass, Step), (shaker, Shake), (drum, "x . . . x . . ."), (block, ". . . x . . x? ."), (quietMarimba, Words))
            .Section("F | F | C/E | C/E | F | F | G | G",
                (celesta, "i . m . a . m . | o . a . m . a ."), (bass, "1 - - - . . 5 -"), (strings, "x - - - - - - -"),
                (shaker, ". x? . x? . x? . x?"))
            .Section("Am7 | Em7 | F | C | Am7 | Em7 | F | G",
                (pizzicato, Pluck), (bass, "1 - 1? . 5 - 8 -"), (shaker, Shake), (drum, "x . . x x . . ."), (brush, ". . x . . . x ."),
                (flute, "e5 - . c5 e5 - a5 - | g5 - . e5 g5 - - - | a5 - . f5 a5 - c6 - | g5 - - - e5 - - - |"
                    + " e5 - . c5 e5 - a5 - | b5 - . g5 b5 - - - | a5 - - c6 - - a5 - | g5 - - - d5 - - -"))
            .Section(Slow,
                (pizzicato, Pluck), (ukulele, ". . x? . . . x? ."), (bass, Step), (shaker, Shake), (drum, "x . . . x . . ."),
                (block, ". . . x . . x? ."), (quietMarimba, Words))
            .Section("F | G | Em7 | Am7 | Dm7 | G",
                (quietMarimba, "i . m . a . m ."), (bass, "1 - - - - - - -"), (strings, "x - - - - - - -"), (shaker, ". x? . x? . x? . x?"));
    }

    /// <summary>By the water, early in the morning.</summary>
    static Song Lake()
    {
        const string Ripple = "1 5 i m a m";
        return new Song(tempo: 92, beats: 3)
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 | C7",
                (harp, Ripple), (bass, "1 - -"), (flute, "c5 f5 a5 | g5 - e5 | f5 - d5 | c5 - - | d5 f5 a5 | c6 - a5 | bb5 - g5 | g5 - -"))
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 C7 | F",
                (harp, Ripple), (bass, "1 - -"), (strings, "x - - | x - - | x - - | x - - | x - - | x - - | x - x | x - -"),
                (flute, "c5 f5 a5 | g5 c6 g5 | a5 - f5 | c5 - f5 | d5 f5 a5 | c6 - a5 | g5 - e5 | f5 - -"))
            .Section("Bb | C | Am7 | Dm7 | Gm7 | C7 | F | F",
                (harp, Ripple), (bass, "1 - -"), (strings, "x - -"), (brush, ". x? x?"),
                (celesta, "d6 . bb5 | c6 . g5 | c6 . a5 | a5 . f5 | bb5 . g5 | g5 . bb5 | a5 . . | . c6 a5"))
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 C7 | F",
                (harp, Ripple), (bass, "1 - -"), (strings, "x - - | x - - | x - - | x - - | x - - | x - - | x - x | x - -"), (brush, ". x? x?"),
                (flute, "c5 f5 a5 | g5 c6 g5 | a5 - f5 | c5 - f5 | d5 f5 a5 | c6 - a5 | g5 - e5 | f5 - -"),
                (celesta, "a5 . . | . | f5 . . | . | d6 . . | . | bb5 . . | . c6 f6"));
    }

    /// <summary>A fish on the line: quick, a little breathless, never grim.</summary>
    static Song Fight()
    {
        const string Run = "i m a m i m a m", Pull = "1 . 1 1? . 1 5 -", Shake = "x x? x x? x x? x x?", Beat = "x . . x . . x .";
        return new Song(tempo: 138)
            .Section("Dm | Dm | C | C | Bb | Bb | C | Am7",
                (pizzicato, Run), (bass, Pull), (shaker, Shake), (drum, Beat), (brush, ". . x . . . x ."))
            .Section("Dm | Dm | C | C | Bb | Bb | C | Am7",
                (pizzicato, Run), (bass, Pull), (shaker, Shake), (drum, Beat), (brush, ". . x . . . x ."), (block, "x . . x . . x ."),
                (marimba, "d5 . . f5 . . a5 . | g5 . f5 . d5 . . . | c5 . . e5 . . g5 . | f5 . e5 . c5 . . . |"
                    + " d5 . . f5 . . bb5 . | bb5 . f5 . d5 . . . | e5 . . g5 . . c6 . | a5 . g5 . e5 . . ."))
            .Section("Gm7 | Dm | Gm7 | Dm | Bb | C | Dm | Am7",
                (ukulele, "x . x? x . x? x ."), (bass, "1 - . 1 - . 5 -"), (shaker, Shake), (drum, "x . . . x . . ."), (strings, "x - - - - - - -"),
                (flute, "bb5 - - a5 g5 - - - | a5 - - f5 d5 - - - | bb5 - - a5 g5 - bb5 - | a5 - - - - - . . |"
                    + " d6 - - c6 bb5 - - - | c6 - - bb5 g5 - - - | a5 - - g5 f5 - d5 - | e5 - - - - - . ."))
            .Section("Dm | C | Bb | Am7",
                (pizzicato, Run), (bass, "1 1? 1? 1? 1 1? 1? 1?"), (shaker, Shake), (drum, "x . x . x . x ."),
                (marimba, "d5 . . f5 . . a5 . | e5 . . g5 . . c6 . | d5 . . f5 . . bb5 . | a5 . g5 . e5 . c5 ."));
    }

    /// <summary>A wooden flute in a forest where it drips from the stones.</summary>
    static Song Temple()
    {
        const string Drips = ". . x . . . . x? | . . . . x . . .", Roots = "1 - - - - - 5 -";
        var wood = flute with { Volume = 0.17f, Room = 0.7f };
        var low = marimba with { Volume = 0.3f };
        return new Song(tempo: 88)
            .Section("Dm | Dm | C | Dm",
                (low, "1 . 5 . i . 5 ."), (bass, Roots), (block, Drips), (drum, "x . . x . . . ."))
            .Section("Dm | Dm | C | Am7 | Bb | C | Dm | Dm",
                (low, "1 . 5 . i . 5 ."), (bass, Roots), (block, Drips), (drum, "x . . x . . x? ."), (shaker, ". . x . . . x ."),
                (wood, "d5 - - f5 a5 - g5 f5 | d5 - - - . . . . | e5 - - g5 c6 - a5 g5 | a5 - - - . . . . |"
                    + " bb5 - - a5 f5 - - - | g5 - - e5 c5 - e5 - | d5 - - - - - - - | ."))
            .Section("Bb | F | Gm7 | Am7 | Bb | C | Dm | Dm",
                (harp, "1 5 i m a m i 5"), (bass, "1 - - - - - - -"), (block, Drips),
                (celesta, ". . d6 . . . . . | . . . . c6 . . . | . . bb5 . . . . . | . . . . e6 . . . | . . d6 . . . . . | . . . . g5 . . . | . . a5 . . . . . | ."),
                (wood, "f5 - - - d5 - - - | c5 - - - f5 - a5 - | g5 - - - bb5 - - - | a5 - - - - - . . | d6 - - - bb5 - - - | c6 - - bb5 g5 - - - | a5 - - - - - - - | ."));
    }

    /// <summary>A small king gives a small ball.</summary>
    static Song Court()
    {
        const string Step = "1 i m", Bow = "x - -";
        const string First = "e5 - g5 | f5 e5 d5 | c5 - e5 | b4 - d5 | a4 c5 f5 | e5 g5 c6 | a5 f5 d5 | g5 - -";
        return new Song(tempo: 118, beats: 3)
            .Section("C | G7 | Am7 | Em7 | F | C/E | Dm7 | G7", (pizzicato, Step), (bass, "1 - -"), (celesta, First))
            .Section("C | G7 | Am7 | Em7 | F | C/E | G7 | C", (pizzicato, Step), (bass, "1 - -"), (strings, Bow), (celesta, First.Replace("a5 f5 d5 | g5 - -", "d5 g5 b4 | c5 - -", StringComparison.Ordinal)), (flute, "g5 - - | b5 - - | c6 - a5 | g5 - - | a5 - - | g5 - e5 | f5 - d5 | e5 - -"))
            .Section("Am7 | Em7 | F | C/E | Dm7 | Am7 | D7 | G7", (harp, "1 5 i m i 5"), (bass, "1 - -"), (flute, "c6 - a5 | g5 - - | a5 - f5 | e5 - - | f5 a5 d6 | c6 - a5 | f#5 a5 c6 | b5 - -"), (brush, ". x? x?"));
    }

    /// <summary>On tiptoe among steel doors.</summary>
    static Song Vault()
    {
        const string Tiptoe = "1 . 5 . i . 5 . | 1 . 5 . m . i .", Tick = "x . x? . x . x? .", Low = "1 - . . 5 - . .";
        return new Song(tempo: 92, swing: 0.2f)
            .Section("Dm | Dm | Gm7 | Dm", (pizzicato, Tiptoe), (bass, Low), (block, Tick))
            .Section("Dm | Dm | Gm7 | Dm | Bb | C | Dm | Am7", (pizzicato, Tiptoe), (bass, Low), (block, Tick), (brush, ". . x . . . x ."),
                (marimba, "d4 . . f4 . . a4 . | g4 . f4 . d4 . . . | bb4 . . a4 . . g4 . | a4 . f4 . d4 . . . | d5 . . bb4 . . f4 . | e4 . g4 . c5 . . . | a4 . f4 . d4 . . . | . . . . e4 . . ."))
            .Section("Bb | C | Am7 | Dm", (pizzicato, "1 5 i 5 m 5 i 5"), (bass, "1 - - - - - - -"), (celesta, ". . d6 . . . f6 . | . . e6 . . . c6 . | . . c6 . . . e6 . | . . d6 . . . . ."), (block, Tick));
    }

    /// <summary>High above the fields, with a long breath.</summary>
    static Song Balloons()
    {
        const string Sway = "x . x? x . x?", Air = ". x? . . x? .";
        return new Song(tempo: 84, beats: 3)
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | Gm7 | C7", (ukulele, Sway), (bass, "1 - -"), (shaker, Air), (strings, "x - -"),
                (flute, "a5 - - | g5 - c6 | a5 - f5 | c5 - - | d5 - f5 | a5 - c6 | bb5 - a5 | g5 - -"))
            .Section("F | C/E | Dm7 | F/C | Bb | F/A | C7 | F", (ukulele, Sway), (bass, "1 - -"), (shaker, Air), (strings, "x - -"), (marimba, "f5 a5 c6 | g5 c6 e6 | f5 a5 d6 | f5 a5 c6 | d5 f5 bb5 | c5 f5 a5 | e5 g5 bb5 | a5 - -"),
                (flute, "c6 - - | c6 - g5 | a5 - - | f5 - c5 | d5 - bb5 | a5 - f5 | g5 - e5 | f5 - -"));
    }

    /// <summary>For slapstick: something creeps, stumbles and gets up again.</summary>
    static Song Film() => new Song(tempo: 152, swing: 0.3f)
        .Section("C | G7 | C | G7 | F | C | D7 | G7",
            (pizzicato, "1 . i . 5 . i ."), (bass, "1 . . . 5 . . ."), (shaker, "x x? x x? x x? x x?"), (block, ". . . . . . x x?"),
            (marimba, "g5 . e5 . c5 . e5 g5 | a5 . f5 . d5 . b4 . | c5 d5 e5 f5 g5 . e5 . | d5 . . . g4 . . . |"
                + " a5 . f5 . c5 . f5 a5 | g5 . e5 . c5 . . . | f#5 . a5 . d5 . f#5 . | g5 . . . b4 . d5 ."))
        .Section("C | G7 | C | C7 | F | C/G | G7 | C",
            (ukulele, "x . x! . x . x! ."), (bass, "1 . . . 5 . . ."), (drum, "x . . . x . . ."), (brush, ". . x . . . x ."),
            (marimba, "c5 e5 g5 . c6 . g5 . | b5 . a5 . f5 . d5 . | e5 g5 c6 . g5 . e5 . | bb5 . . . g5 . . . |"
                + " a5 . c6 . a5 . f5 . | g5 . e5 . c5 . e5 . | d5 . f5 . b4 . d5 . | c5 . g5 . c5 . . ."));
}

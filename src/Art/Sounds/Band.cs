/*
 * Defines the shared musicians that songs combine with written patterns. Each pairs an instrument
 * function with a volume, a stereo position and a reverb, and those that play chord notes also
 * have a lowest note. A song that needs another balance makes a changed copy with a with
 * expression, so an edit here reaches each song that uses the musician unchanged.
 */
using static Tumbletray.Art.Instruments;

namespace Tumbletray.Art;

/// <summary>
/// All musicians, with a stereo position and a volume that fit the others, and the usual rhythms of drum, brush and shaker, in the
/// notation of <see cref="Song"/>. The note is the lowest one that a musician plays in chords. Musicians are in lower case, because their
/// <see cref="Instruments"/> have the same names.
/// </summary>
static class Band
{
    /// <summary>
    /// Each rhythm is one bar of eight slots. Downbeat strikes slots 1 and 5 and Backbeat slots 3
    /// and 7, so the two alternate without meeting when drum and brush play them together.
    /// </summary>
    public const string Downbeat = "x . . . x . . .", Backbeat = ". . x . . . x .", Shake = "x? x x? x x? x x? x";

    /// <summary>
    /// Volumes balance instruments against each other and range from 0.022 for the strings to 0.8
    /// for the brush, so a value can't simply be moved to another instrument. Trumpet, horns and
    /// tuba share Brass and differ in lowest note, volume and place. Drum, snare, brush, shaker,
    /// sleigh bells and block have no lowest note, so a song that gives one of them chord notes
    /// first makes a copy with one.
    /// </summary>
    public static readonly Musician
        marimba = new(Marimba, "c4") { Volume = 0.5f, Pan = 0.15f, Reverb = 0.3f },
        celesta = new(Celesta, "c5") { Volume = 0.18f, Pan = -0.35f, Reverb = 0.5f },
        musicBox = new(MusicBox, "c5") { Volume = 0.22f, Pan = -0.1f, Reverb = 0.5f },
        steelpan = new(Steelpan, "c4") { Volume = 0.3f, Pan = 0.1f, Reverb = 0.3f },
        coins = new(static (hz, _) => SoundMaterials.Bell(hz, 0.35f), "c6") { Volume = 0.2f, Pan = 0.3f, Reverb = 0.35f },
        ukulele = new(Ukulele, "d4") { Volume = 0.25f, Pan = -0.3f, Reverb = 0.15f, StrumSeconds = 0.012f },
        guitar = new(Guitar, "e3") { Volume = 0.3f, Pan = -0.25f, Reverb = 0.25f, StrumSeconds = 0.015f },
        harpsichord = new(Harpsichord, "c4") { Volume = 0.16f, Pan = 0.1f, Reverb = 0.35f },
        twang = new(Twang, "e3") { Volume = 0.3f, Pan = -0.1f, Reverb = 0.5f },
        harp = new(Harp, "f3") { Volume = 0.6f, Pan = -0.2f, Reverb = 0.4f },
        pizzicato = new(Pizzicato, "g3") { Volume = 0.5f, Pan = 0.35f, Reverb = 0.35f },
        flute = new(Flute, "c5") { Volume = 0.12f, Pan = 0.1f, Reverb = 0.5f },
        whistle = new(Whistle, "c5") { Volume = 0.17f, Pan = 0.1f, Reverb = 0.4f },
        clarinet = new(Clarinet, "c4") { Volume = 0.15f, Pan = 0.1f, Reverb = 0.35f },
        organ = new(Organ, "c5") { Volume = 0.09f, Pan = 0.05f, Reverb = 0.3f },
        accordion = new(Accordion, "c4") { Volume = 0.08f, Pan = 0.1f, Reverb = 0.25f },
        trumpet = new(Brass, "c5") { Volume = 0.1f, Pan = 0.15f, Reverb = 0.4f },
        horns = new(Brass, "f3") { Volume = 0.03f, Pan = -0.3f, Reverb = 0.5f },
        tuba = new(Brass, "f1") { Volume = 0.08f, Pan = -0.1f, Reverb = 0.2f },
        synth = new(Synth, "c4") { Volume = 0.08f, Pan = -0.2f, Reverb = 0.4f },
        voice = new(Hum, "c4") { Volume = 0.16f, Pan = 0.05f, Reverb = 0.4f },
        whale = new(Whale, "c4") { Volume = 0.14f, Pan = 0.2f, Reverb = 1 },
        strings = new(Strings, "f3") { Volume = 0.022f, Reverb = 0.4f },
        bass = new(Bass, "e2") { Volume = 0.3f, Reverb = 0.05f },
        timpani = new(Timpani, "f2") { Volume = 0.35f, Pan = 0.1f, Reverb = 0.35f },
        drum = new(Drum) { Volume = 0.45f, Reverb = 0.05f },
        snare = new(Snare) { Volume = 0.5f, Pan = 0.15f, Reverb = 0.3f },
        brush = new(Brush) { Volume = 0.8f, Pan = 0.2f, Reverb = 0.2f },
        shaker = new(Shaker) { Volume = 0.25f, Pan = -0.4f, Reverb = 0.15f },
        sleighBells = new(SleighBells) { Volume = 0.06f, Pan = -0.3f, Reverb = 0.3f },
        block = new(Block) { Volume = 0.35f, Pan = 0.5f, Reverb = 0.4f },
        bubbles = new(static (hz, _) => SoundMaterials.Bubble(hz, 0.12f), "e4") { Volume = 0.5f, Pan = -0.3f, Reverb = 0.6f };
}

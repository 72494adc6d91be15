using static Tumbletray.Art.SoundMaterials;
using static Tumbletray.Engine.Tone;

namespace Tumbletray.Art;

/// <summary>Sounds of buttons, pop-ups and lists. See <see cref="GameSounds"/> for their odd names.</summary>
static class InterfaceSounds
{
    public static readonly Dictionary<string, Sound> Recipes = new()
    {
        ["click"] = new(() => Wood(Note(step: 0), fade: 0.07f) + Bubble(480, seconds: 0.05f) * 0.6f, volume: 0.55f),
        ["toggle"] = new(() => Wood(Note(0), 0.05f) + Wood(Note(3), 0.07f).Delay(0.06f), 0.5f),
        ["pop"] = new(() => Pop(460), 0.5f),
        ["whoosh"] = new(() => Air(0.35f, 500, 2200), 0.5f),

        // Something new appears: the next home, an offer, or another task on a card that turns around.
        ["appear_2"] = new(() =>
            Air(0.2f, 500, 2000) * 0.4f + Pop(380).Delay(0.05f) + Tune(Instruments.Celesta, 0.06f, 10, 12, 15).Delay(0.07f), 0.7f),
        ["RemoveAdViewOpen"] = new(() => Cloth(0.4f) + Air(0.4f, 400, 1800) * 0.6f + Tune(0.09f, 3, 5, 7).Delay(0.35f), 0.7f),
        ["SpinShuffle"] = new(() =>
            Repeat(6, 0.06f, i => (Cloth(0.07f, i + 1) + Wood(Note(i % 3), 0.03f) * 0.3f).Pan(i % 2 - 0.5f)) + Wood(Note(0), 0.1f).Delay(0.38f), 0.55f),

        // The player climbs a ranking, place by place.
        ["WeekrankUp"] = new(() => Wood(Note(4), 0.06f) + Bell(Note(6), 0.12f) * 0.3f, 0.35f),
        ["weekRankTop"] = new(() => Thud(85, 0.25f) + Tune(Instruments.Brass, 0.1f, 3, 5, 8) * 0.15f + Sparkle(5, 0.4f).Delay(0.2f) * 0.3f, 0.8f),
    };
}

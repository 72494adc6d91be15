/*
 * Shows the particle settings and flying effects side by side, above three counters that serve as
 * goals. Show adds the background and the counters first and starts the effects 1.3 seconds later
 * on the host's clock. Play and Add place an effect by its offset, and Add hands it back with its
 * own type so that FlyTo can be chained.
 */
namespace Tumbletray.Art;

/// <summary>A picture scene with rewards that fly to their counters. They move, so take several pictures in a row.</summary>
static class FlightSheet
{
    [PictureScene("flights")]
    static void Show(Host host)
    {
        host.Screen.Add(new Sky());
        RectNode coins = CreateCounter("coin", -360, "1,240"), lives = CreateCounter("heart", 0, "4"), stars = CreateCounter("star", 360, "17");
        host.Clock.After(1.3f, () =>
        {
            Play(-400, -800, ParticleEffects.Flash, ParticleEffects.Wave, ParticleEffects.Merge);
            Play(-130, -800, ParticleEffects.Bolt, ParticleEffects.Flash, ParticleEffects.Sparks);
            Play(130, -800, ParticleEffects.Pull);
            Play(400, -800, ParticleEffects.Wave, ParticleEffects.Puff);
            Add(new ShiningRays(), 0, 450);
            Add(new LightStreaks(), 0, -550).FlyTo(lives);
            Add(new CoinShower(), 0, -100).FlyTo(coins);
            Add(new FlyingReward(Things.SpriteOf("heart")), -250, -500).FlyTo(lives);
            Add(new FlyingReward(Things.SpriteOf("star")), 250, -500).FlyTo(stars);
        });

        RectNode CreateCounter(string thing, float x, string count)
        {
            Image icon;
            host.Screen.Add(new Image(Skins.Pill)
            {
                Anchor = Anchor.Top, Offset = new(x, -120), Size = new(300, 92),
                Children =
                [
                    icon = new Image(Things.SpriteOf(thing)) { Offset = new(-120, 4), Size = new(130) },
                    new Label(count, TextStyles.OnBlue) { Offset = new(30, 4) },
                ],
            });
            // The icon is the goal, not the pill, so effects land 120 units left of the pill's
            // middle and only the icon pulses.
            return icon;
        }

        void Play(float x, float y, params ParticleSettings[] settingsOfParts) => Add(new ParticleEffect(settingsOfParts), x, y);

        T Add<T>(T effect, float x, float y) where T : RectNode
        {
            // Must be set before a caller chains FlyTo, because LightStreaks and FlyingReward read
            // their world position there at once to plan the curve.
            effect.Offset = new(x, y);
            return host.Screen.Add(effect);
        }
    }
}

/*
 * Shows layered sprites, particle effects and translucent models together in one scene. The
 * sprites and particles go to the screen, while the row of models goes to the world and gets its
 * own camera. A local function places each particle effect on a node of its own.
 */
namespace Tumbletray.Art;

/// <summary>A picture scene with effects. They move, so take several pictures in a row.</summary>
static class EffectSheet
{
    [PictureScene("effects")]
    static void Show(Host host)
    {
        host.Screen.Add(new Image(Skins.Pill) { Inset = new(-60) }); // a blue background, whose round ends lie outside the screen
        var turningRays = host.Screen.Add(new Image(EffectSprites.Rays) { Offset = new(0, 250), Tint = new(1, 0.9f, 0.55f, 0.8f) });
        // A full turn ends where it began, and linear easing keeps the speed constant, so the loop
        // has no visible jump.
        turningRays.TurnTo(360, 20, Ease.Linear).Loop();
        host.Screen.Add(new Image(EffectSprites.Glow) { Offset = new(0, 250), Size = new(700), Tint = new(1, 0.85f, 0.4f, 0.7f) });
        host.Screen.Add(new Image(EffectSprites.Star)
        {
            Offset = new(0, 250), Size = new(300), Tint = 0xFFD23E, Components = [new Particles(ParticleEffects.Glitter)],
        });
        Play(ParticleEffects.Merge, -330, -350);
        Play(ParticleEffects.Puff, 0, -350);
        Play(ParticleEffects.Popper, 330, -700);
        Play(ParticleEffects.Confetti, 0, 1120);

        var models = Things.AllModels();
        // Replaces the sprites with models. White as the only colour is there to keep the models'
        // own colours.
        Play(ParticleEffects.Popper with
        {
            Models = [models["donut"], models["cherry"]], Sprites = [], Colours = [Colour.White], Burst = 20, Size = (0.4f, 0.7f),
        }, -330, -800);
        host.World.Add(new Node("Camera") { Position = new(0, 0, -10), Components = [new Camera { Order = 1 }] });
        // Four models in a row, each less transparent than the one before
        float x = -1.8f;
        foreach (string name in (string[])["duck", "grapes", "octopus", "strawberry"])
        {
            // The step comes before the first use, so the models stand at -1.05, -0.3, 0.45 and
            // 1.2.
            x += 0.75f;
            // Opacity follows from the position: about 0.34, 0.53, 0.71 and 0.9. A fifth model at
            // 1.95 would exceed 1, so adjust this formula together with the start or step.
            float opacity = 0.25f * (x + 2.4f);
            host.World.Add(new Node(name)
            {
                Position = new(x, -4.2f, 0),
                Components = [new Model(models[name]) { Scale = 0.5f, Tint = Colour.White.Fade(opacity) }],
            });
        }

        void Play(ParticleSettings settings, float x, float y) =>
            host.Screen.Add(new RectNode { Offset = new(x, y), Components = [new Particles(settings)] });
    }
}

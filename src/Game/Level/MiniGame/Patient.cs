namespace Tumbletray.Game;

/// <summary>A touch; rubbing for as long as it takes; or the same with two fingers.</summary>
enum Gesture { Tap, Drag, Squeeze }

/// <summary>
/// One thing to do, in one line: <c>Drag("tiaojieshi902", "find_bottle", Way.Hook, "zuiliquyiwu")</c>. Mostly it takes the thing away, and
/// what lies below comes to light.
/// </summary>
/// <param name="Name">What players do is counted under it, and other steps refer to it.</param>
/// <param name="Sounds">Of the clinic ("Ear_…"), one after another while it goes on.</param>
/// <param name="X">From the trouble's own place.</param>
/// <param name="Size">Times that of the trouble.</param>
sealed record Step(Gesture Gesture, string Name, string Thing, Way Way, string Sounds, float X, float Y, float Size)
{
    /// <summary>The thing isn't there before this step is done: null from the beginning, its own name when its turn comes.</summary>
    public string? Since { get; private init; }

    /// <summary>It goes on with what that step has brought.</summary>
    public string? Of { get; private init; }

    /// <summary>How near one looks while it is due, and at what.</summary>
    public Vector3? View { get; private init; }

    public bool IsSqueezed => Gesture == Gesture.Squeeze;

    public Step Later() => After(Name);

    public Step After(string step) => this with { Since = step };

    public Step Takes(string step) => this with { Of = step };

    public Step Near(float x, float y, float zoom) => this with { View = new(x, y, zoom) };
}

/// <summary>A pile of things at a place of the close-up, the uppermost first.</summary>
sealed record Trouble(float X, float Y, float Size, params Step[] Steps)
{
    /// <summary>What a step is about, as it lies on the patient.</summary>
    public Image Lay(Step step)
    {
        float size = Size * step.Size;
        var thing = new Image { Active = step.Since is null && !step.Way.Brings, Size = new(size) };
        if (step.Way.Crumbs == 0) thing.Sprite = PictureOf(step);
        // Like the seeds of a sunflower, none turned so far that its light would come from below.
        else
            for (int i = 0; i < step.Way.Crumbs; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                thing.Add(new Image
                {
                    Sprite = PictureOf(step),
                    Size = new(size * (0.44f + 0.12f * (i % 3))),
                    Offset = new Vector2(cos, sin) * size * 0.42f * MathF.Sqrt((i + 0.4f) / step.Way.Crumbs),
                    Angles = new(0, 0, i * 77 % 70 - 35),
                });
            }
        return thing;
    }

    public Sprite PictureOf(Step step) => ClinicArt.Has(step.Thing) ? ClinicArt.CloseUp(step.Thing, Size * step.Size) : Things.LargePortrait(step.Thing);
}

/// <summary>A part of the patient that lives: it swings along with everything that is done to him.</summary>
/// <param name="Name">Among the close-ups.</param>
/// <param name="X">Where it has grown on.</param>
/// <param name="Pivot">The same point as a part of its picture.</param>
/// <param name="IsBehind">The rest of him hides its end.</param>
sealed record Limb(string Name, float X, float Y, float Size, Vector2 Pivot, float Turn, bool IsBehind = true);

/// <summary>
/// Somebody to be treated: a clean close-up (<see cref="ClinicArt"/>), where his eyes are, and his troubles by the names that the
/// table calls them. Places are units from the middle of the close-up, which is 1500 wide. A new patient is a model and a list.
/// </summary>
/// <param name="Paw">What holds on to the tub.</param>
sealed partial record Patient(string Paw, Colour Brow, float EyeX, float EyeY, float EyeSize, Limb Limb, Dictionary<string, Trouble> Troubles)
{
    public const float PawSize = 330;

    /// <summary>What takes a while to be drawn the first time that he is treated: himself before all else.</summary>
    public IEnumerable<Sprite> PicturesOf(string name)
    {
        yield return ClinicArt.CloseUp(name);
        if (Lid is not null) yield return ClinicArt.CloseUp(Lid.Name, Lid.Size);
        yield return ClinicArt.CloseUp(Limb.Name, Limb.Size);
        yield return ClinicArt.CloseUp(Paw, PawSize);
        foreach (var trouble in Troubles.Values)
            foreach (var step in trouble.Steps)
            {
                yield return trouble.PictureOf(step);
                yield return Things.LargePortrait(step.Way.Tool);
            }
    }

    /// <summary>Lies over his mouth until he has come near and says "Aaah".</summary>
    public Limb? Lid { get; private init; }

    static Step Tap(string name, string thing, Way way, string sounds, float x = 0, float y = 0, float size = 1) =>
        new(Gesture.Tap, name, thing, way, sounds, x, y, size);

    static Step Drag(string name, string thing, Way way, string sounds, float x = 0, float y = 0, float size = 1) =>
        new(Gesture.Drag, name, thing, way, sounds, x, y, size);

    static Step Squeeze(string name, string thing, string sounds = "jidoudoudan", float x = 0, float y = 0, float size = 1) =>
        new(Gesture.Squeeze, name, thing, Way.Fingers, sounds, x, y, size);
}

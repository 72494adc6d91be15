namespace Tumbletray.Game;

/// <summary>How the player treats something: with a tap, by rubbing, or by squeezing it with two fingers.</summary>
enum Gesture { Tap, Rub, Squeeze }

/// <summary>
/// One step of a treatment, in one line: <c>Rub("tiaojieshi902", "find_bottle", ToolMotion.Hook, "zuiliquyiwu")</c>. Most steps remove an object
/// and reveal what lies below.
/// </summary>
/// <param name="Name">The step's name, by which other steps refer to it.</param>
/// <param name="Sounds">Names of the clinic's sounds (without "Ear_"), separated by spaces. They play one after another during the
/// step.</param>
/// <param name="X">The offset from the ailment's position, in units.</param>
/// <param name="Size">A factor on the ailment's size.</param>
sealed record TreatmentStep(Gesture Gesture, string Name, string Picture, ToolMotion Motion, string Sounds, float X, float Y, float Size)
{
    /// <summary>Whether the object isn't there from the beginning. It appears when this step begins, or earlier.</summary>
    public bool IsHiddenAtFirst { get; private init; }

    /// <summary>The name of an earlier step that reveals the object, if any.</summary>
    public string? RevealingStep { get; private init; }

    /// <summary>The name of an earlier step whose object this step continues with.</summary>
    public string? ContinuedStep { get; private init; }

    /// <summary>The point that the view zooms in on during the step (X, Y), and the zoom factor (Z).</summary>
    public Vector3? Zoom { get; private init; }

    public bool NeedsTwoFingers => Gesture == Gesture.Squeeze;

    public TreatmentStep AppearsWhenStepBegins() => this with { IsHiddenAtFirst = true };

    public TreatmentStep AppearsAfter(string step) => this with { IsHiddenAtFirst = true, RevealingStep = step };

    public TreatmentStep Continues(string step) => this with { ContinuedStep = step };

    public TreatmentStep ZoomedTo(float x, float y, float zoom) => this with { Zoom = new(x, y, zoom) };
}

/// <summary>A pile of objects at a point of the close-up, the top one first.</summary>
sealed record Ailment(float X, float Y, float Size, params TreatmentStep[] Steps)
{
    /// <summary>Makes the picture of the object that a step treats.</summary>
    public Image CreateImage(TreatmentStep step)
    {
        float imageSize = Size * step.Size;
        var image = new Image { Active = !step.IsHiddenAtFirst && !step.Motion.AddsObject, Size = new(imageSize) };
        if (step.Motion.CrumbCount == 0)
        {
            image.Sprite = PictureOf(step);
            return image;
        }
        // Arrange the crumbs like the seeds of a sunflower. None is turned so far that its light would seem to come from below.
        const float goldenAngle = 2.4f;
        for (int i = 0; i < step.Motion.CrumbCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * goldenAngle);
            image.Add(new Image
            {
                Sprite = PictureOf(step),
                Size = new(imageSize * (0.44f + 0.12f * (i % 3))),
                Offset = new Vector2(cos, sin) * imageSize * 0.42f * MathF.Sqrt((i + 0.4f) / step.Motion.CrumbCount),
                Angles = new(0, 0, i * 77 % 70 - 35),
            });
        }
        return image;
    }

    public Sprite PictureOf(TreatmentStep step) =>
        ClinicArt.HasCloseUp(step.Picture) ? ClinicArt.CloseUp(step.Picture, Size * step.Size) : Things.LargeSpriteOf(step.Picture);
}

/// <summary>A moving part of the patient, such as an ear. It swings along with every treatment.</summary>
/// <param name="Name">The name of its close-up.</param>
/// <param name="X">The point where it is attached, in units from the middle of the patient's close-up.</param>
/// <param name="Pivot">The same point in its own picture, from (0, 0) to (1, 1).</param>
/// <param name="IsBehind">Whether the patient is drawn in front of it and hides its end.</param>
sealed record Limb(string Name, float X, float Y, float Size, Vector2 Pivot, float Angle, bool IsBehind = true);

/// <summary>
/// A patient of the clinic: a clean close-up (<see cref="ClinicArt"/>), the position of his eyes, and his ailments by the names that the
/// table uses. Positions are in units from the middle of the close-up, which is 1500 wide. A new patient takes a model and an entry in
/// <see cref="All"/>.
/// </summary>
/// <param name="Paw">The picture of a paw. He sits in a tub of foam and rests both paws on its edge.</param>
sealed partial record Patient(string Paw, Colour BrowColour, float EyeX, float EyeY, float EyeSize, Limb Limb, Dictionary<string, Ailment> Ailments)
{
    public const float PawSize = 330;

    /// <summary>Returns the pictures that take a while to draw the first time. The patient himself comes first.</summary>
    /// <param name="name">The patient's name in <see cref="All"/>.</param>
    public IEnumerable<Sprite> PicturesToPreload(string name)
    {
        yield return ClinicArt.CloseUp(name);
        if (ClosedMouth is not null) yield return ClinicArt.CloseUp(ClosedMouth.Name, ClosedMouth.Size);
        yield return ClinicArt.CloseUp(Limb.Name, Limb.Size);
        yield return ClinicArt.CloseUp(Paw, PawSize);
        foreach (var ailment in Ailments.Values)
            foreach (var step in ailment.Steps)
            {
                yield return ailment.PictureOf(step);
                yield return Things.LargeSpriteOf(step.Motion.Tool);
                if (step.Motion.Spray != "") yield return Things.LargeSpriteOf(step.Motion.Spray);
                // The object that comes out and sits in the tub
                if (step.Motion.FreesObject) yield return Things.LargeSpriteOf(step.Picture);
            }
    }

    /// <summary>Covers his mouth until he has come near and says "Aaah".</summary>
    public Limb? ClosedMouth { get; private init; }

    static TreatmentStep Tap(string name, string picture, ToolMotion motion, string sounds, float x = 0, float y = 0, float size = 1) =>
        new(Gesture.Tap, name, picture, motion, sounds, x, y, size);

    static TreatmentStep Rub(string name, string picture, ToolMotion motion, string sounds, float x = 0, float y = 0, float size = 1) =>
        new(Gesture.Rub, name, picture, motion, sounds, x, y, size);

    static TreatmentStep Squeeze(string name, string picture, string sounds = "jidoudoudan", float x = 0, float y = 0, float size = 1) =>
        new(Gesture.Squeeze, name, picture, ToolMotion.Fingers, sounds, x, y, size);
}

/*
 * Runs the treatment of one patient. OnShow stores the row, Refresh builds a Bedside from it, and
 * the Bedside's Done event leads to OnStep, which adds to the count of finished steps, seats a
 * freed thing in the bath and has Show redraw the cells and the bar. OnUpdate only copies the
 * rubbing progress to the slider. The picture scenes open the page in the same way and then jump
 * ahead with Bedside.Skip.
 */
namespace Tumbletray.Game;

/// <summary>The touch game: a patient from near. Whoever has moved out of him sits in the bath and waves.</summary>
public sealed class UIEarGameView : UIPage
{
    readonly RectNode tasks, room, bath, paws;
    readonly ProgressBar bar;
    readonly Slider rubbed;
    /// <summary>
    /// Set by the callback in OnShow, because the constructor takes no arguments. Refresh reads it
    /// unchecked, so it must be there before.
    /// </summary>
    EarGameConfigDB row = null!;
    /// <summary>
    /// Null until the first Refresh, which is why OnUpdate asks before reading it.
    /// </summary>
    Bedside? bedside;

    /// <summary>Steps of all targets.</summary>
    int done;

    protected override bool EntersAgain => true;

    public static void OnShow(EarGameConfigDB row) => UIManager.Instance.Show<UIEarGameView>(view => view.row = row);

    /// <summary>
    /// Builds only the frame that is the same for all patients; what depends on the row waits for
    /// Refresh.
    /// </summary>
    public UIEarGameView() : base("minigame", 0x2FBFAE, "ID8")
    {
        (Title.Size, Title.Offset) = (new(420, 124), new(0, -88));
        Content =
        [
            room = new RectNode("patient") { Offset = new(0, -40) },
            bath = new RectNode("bath") { Anchor = Anchor.Bottom, Offset = new(0, 330) },
            new Image(ClinicArt.CloseUp("bath")) { Anchor = Anchor.Bottom, Offset = new(0, 190), TouchThrough = true, IsBackground = true },
            paws = new RectNode("paws") { Anchor = Anchor.Bottom, Offset = new(0, 196) },
            rubbed = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Bottom, Offset = new(0, 66), Size = new(560, 48) },
            tasks = new RectNode("tasks") { Anchor = Anchor.Top, Offset = new(0, -246) },
            bar = new ProgressBar { Anchor = Anchor.Top, Offset = new(0, -362), Size = new(560, 54) },
            new ButtonAnimation(Skins.BlueButton, SetModel.Instance.ChangeShake)
            {
                Anchor = Anchor.TopLeft, Size = new(112, 116), Offset = new(90, -86), Children = [new Image { Sprite = Things.Portrait("vibration"), Size = new(84), Offset = new(0, 8) }],
            },
        ];
    }

    protected override void Refresh()
    {
        // Leftovers of an earlier visit must go: Welcome derives a guest's seat from the number of
        // children in the bath. The cells are missing here because Show clears them itself.
        foreach (var part in (RectNode[])[room, bath, paws]) part.DestroyChildren();
        // The bedside gets the names of all parts, even those with a ModelNum of 0, which Show
        // gives no cell.
        bedside = room.Add(new Bedside(row.ShowModelName, row.EarTargetMdl.Select(static part => part.ModelName)));
        bedside.Done += OnStep;
        foreach (int side in (int[])[-1, 1])
            paws.Add(new Image(ClinicArt.CloseUp(bedside.Paw, 330)) { Offset = new(side * 420, 0), Angles = new(0, 0, side * -8) });
        Title.GetBelow<TextI18N>().First().SetKeyId("ID30007", row.Level);
        Show(0);
    }

    protected override void OnUpdate()
    {
        // Rubbed is null while nothing is being rubbed, and the slider is hidden then.
        rubbed.Active = bedside?.Rubbed is not null;
        rubbed.Value = bedside?.Rubbed ?? 0;
    }

    void OnStep(Step step)
    {
        if (step.Way.Frees) Welcome(step.Thing);
        // Counts one step per Done event. The cells are right only if steps finish in the order of
        // the row's targets.
        Show(done + 1);
    }

    /// <summary>One cell for each target, the present one larger.</summary>
    void Show(int done)
    {
        this.done = done;
        tasks.DestroyChildren();
        var targets = row.EarTargetMdl.FindAll(static part => part.ModelNum > 0);
        // Up to four targets keep the full 200; nine get 100 each, and their cells shrink by
        // 100/170 to fit.
        float width = MathF.Min(200, 900f / targets.Count);
        // Steps of the targets already walked through, and the number of finished targets.
        int before = 0, passed = 0;
        for (int i = 0; i < targets.Count; i++)
        {
            var steps = Patient.All[row.ShowModelName].Troubles[targets[i].ModelName].Steps;
            // With targets of 2, 3 and 4 steps and done = 3, the cells get 2, 1 and 0: the first
            // is ticked, the second shows 1/3, the third 0/4.
            int here = Math.Clamp(done - before, 0, steps.Length);
            // Only the first unfinished target can be the present one, since for those after it
            // "before" exceeds done.
            bool isDone = here == steps.Length, isNow = !isDone && done >= before;
            if (isDone) passed++;
            before += steps.Length;
            tasks.Add(new Image(isNow ? Skins.OwnRow : Skins.Row)
            {
                Offset = new((i - (targets.Count - 1) / 2f) * width, 0), Size = new(150), Scale = new((isNow ? 1.14f : 0.92f) * MathF.Min(1, width / 170)),
                Children =
                [
                    new Image { Sprite = Things.Portrait((steps.LastOrDefault(static step => step.Way.Frees) ?? steps[0]).Thing), Size = new(112), Offset = new(0, 18), Alpha = isDone ? 0.45f : 1 },
                    isDone ? new Image { Sprite = Things.Portrait("tick"), Size = new(92), Offset = new(0, 10) }
                        : new Label($"{here}/{steps.Length}", Lettering.OnScene with { Size = 44 }) { Offset = new(0, -42) },
                ],
            });
        }
        // The bar advances by whole targets, so the 1/3 in a half-treated one doesn't move it.
        bar.ShowPart((float)passed / targets.Count);
    }

    /// <summary>Somebody comes to the others in the foam.</summary>
    void Welcome(string thing)
    {
        int place = bath.Children.Count;
        // Guests sit left and right in turn, each pair 160 nearer the middle: -250, 250, -90, 90.
        // The fifth and sixth cross over to 70 and -70.
        float x = (place % 2 == 0 ? -1 : 1) * (250 - place / 2 * 160);
        bath.Add(new Image { Sprite = Things.LargePortrait(thing), Size = new(200), Offset = new(x, 36) }.Repeat(Wave));
    }

    /// <summary>
    /// Ends at the angle where it began, so that the repetition shows no jump.
    /// </summary>
    static Sequence Wave(Image guest) => new Sequence().Append(guest.TurnTo(9, 0.4f, Ease.InOutSine).From(-9)).Append(guest.TurnTo(-9, 0.4f, Ease.InOutSine));

    [PictureScene("clinic")]
    static void Bear(Host host) => Show(host, 4, 3, 0.48f, "snail");

    [PictureScene("clinic-ear")]
    static void Rabbit(Host host) => Show(host, 1, 0, 0);

    /// <summary>
    /// In the table's order the fox's first three steps free the ladybug and the burr but not the
    /// bubblegum. Guests are listed by hand, so they have to match the steps skipped.
    /// </summary>
    [PictureScene("clinic-fox")]
    static void Fox(Host host) => Show(host, 3, 3, 0, "ladybug", "burr");

    /// <summary>A finger treats the bear from beginning to end.</summary>
    [PictureScene("clinic-play")]
    static void Play(Host host)
    {
        var view = Show(host, 4, 0, 0);
        view.Run(Treat(host.Input, view.bedside!));
    }

    static IEnumerator<Wait> Treat(Input finger, Bedside bedside)
    {
        // One round for each step of the bear; a change to his steps in Patient.All needs a new
        // number here.
        for (int step = 0; step < 9; step++)
        {
            yield return 0.3f;
            // Read again in every round, because the place to touch changes with the step.
            var at = bedside.ToScreen(bedside.Aim);
            finger.Press(at);
            // Asked after the press. Rubbing gets more frames than holding.
            int frames = bedside.Rubbed is null ? 80 : 140;
            for (int i = 0; i < frames; i++)
            {
                yield return 0;
                // Swings up to 60 to either side of the aim, as a finger at rest would pause a
                // rubbing step.
                finger.Move(at + new Vector2(60 * MathF.Sin(i / 3f), 0));
            }
            finger.Release();
        }
    }

    static UIEarGameView Show(Host host, int level, int done, float part, params string[] guests)
    {
        GameStart.Skip(host);
        // Levels count from 1 and the list from 0, so this relies on rows sorted by level without
        // gaps.
        OnShow(EarGameController.Instance.GetEarGameDB()[level - 1]);
        var view = UIManager.Instance.GetUIPanle<UIEarGameView>()!;
        view.bedside!.Skip(done, part);
        // Skip moves the bedside on; this sets the count and the cells to the same step.
        view.Show(done);
        foreach (string guest in guests) view.Welcome(guest);
        return view;
    }
}

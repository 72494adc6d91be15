/*
 * Shows the clinic's patients as a scene and lets the player open one for treatment. Refresh
 * empties the room and builds it anew from the patient table and the saved progress, adding the
 * cabins first, then the cured patients, then the next one. Static methods make these nodes. The
 * buttons on them all lead to Open, which checks the player's level and the order of the patients
 * before the mini-game replaces this page.
 */
namespace Tumbletray.Game;

/// <summary>
/// The clinic's waiting room. The next patient sits in the chair, and the last two that were cured stand beside it. All others look over
/// the doors of their cabins.
/// </summary>
public sealed partial class UIOtherGameView : UIPage // alias UIWaitingRoomView
{
    /// <summary>The cabins, from the nearest to the farthest: the middle and the width of the opening.</summary>
    static readonly (float X, float Y, float Width)[] cabins =
        [(-360, 232, 292), (0, 232, 292), (360, 232, 292), (-405, 664, 216), (-135, 664, 216), (135, 664, 216), (405, 664, 216)];

    /// <summary>
    /// The colours of the doors, by the index of the cabin. Another cabin needs another colour
    /// here, or CreateCabin would read past the end.
    /// </summary>
    static readonly Colour[] doorColours = [0xFF9DB2, 0x8CCBFF, 0xFFD67A, 0xC8E8B4, 0xDCC8FA, 0xFFD2B4, 0xB8EADF];

    const string ToyClinic = "ID35000", ReachLevel = "ID724", CureThePreviousPatient = "ID733";

    readonly RectNode room;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIWaitingRoomView>(onClosed: onClosed);

    public UIOtherGameView() : base("waitingroom", 0x2FBFAE, ToyClinic)
    {
        Title.Size = new(640, 132);
        Title.Offset = new(0, -92);
        Content = [room = new RectNode("room") { Anchor = Anchor.Fill }];
    }

    /// <summary>
    /// Places the patients by their distance from the next one. If that is index 5, patients 3 and
    /// 4 stand in the room, 5 sits in the chair, and 0 to 2 and 6 to 9 get the seven cabins.
    /// </summary>
    protected override void Refresh()
    {
        var patients = PatientTable.Instance.Patients;
        // The table has to contain this level, because the index picks the patient for the chair.
        int next = patients.FindIndex(static patient => patient.Level == Clinic.GetEarLevel());
        room.DestroyChildren();
        int usedCabins = 0;
        for (int i = 0; i < patients.Count; i++)
        {
            // The next patient and the last two that were cured are in the room, not in a cabin.
            bool isOutside = i >= next - 2 && i <= next;
            // Cabins are counted apart from patients, so those in the room leave no gap. When all
            // are taken, the rest get none: with next at 12, patients 7 to 9 don't appear.
            if (isOutside || usedCabins == cabins.Length) continue;
            room.Add(CreateCabin(usedCabins, patients[i]));
            usedCabins++;
        }
        // With next at 1, only patient 0 appears, on the right. With next at 0, the loop doesn't
        // run.
        for (int i = Math.Max(next - 2, 0); i < next; i++) room.Add(CreateCuredPatient(patients[i], isRight: i == next - 1));
        room.Add(CreateNextPatient(patients[next]));
        // The start button depends on the same condition. Without it, there is nothing to prepare
        // for.
        if (!Clinic.CanTreat(patients[next])) return;
        // Draw the next patient's pictures before the player opens the game, hidden behind everything else.
        string name = patients[next].ShowModelName;
        var pictures = Patient.All[name].PicturesToPreload(name).Distinct();
        room.Add(new SpritePreloader([Sceneries.Create("minigame").Landscape!, .. pictures, ClinicArt.Tub, ClinicArt.Foam]) { Order = 0 });
    }

    static ClinicModel Clinic => ClinicModel.Instance;

    /// <summary>Returns the model that has come as a patient, such as "rabbit" for "rabbit_ear".</summary>
    internal static string ModelOf(PatientConfig patient) => patient.ShowModelName.Split('_')[0];

    /// <summary>
    /// Builds a cabin from back to front: the patient in a clipping frame, the door, a badge and a
    /// button over the whole opening. Exactly one badge shows: a tick for a cured patient, whose
    /// door is gone, a pill such as "31/32" if the player's level is too low, and otherwise a plain
    /// lock.
    /// </summary>
    static RectNode CreateCabin(int index, PatientConfig patient)
    {
        var (x, y, width) = cabins[index];
        bool isCured = Clinic.IsCured(patient.Level), isTooEarly = UserModel.Instance.CurLevel < patient.UnLockNum;
        // Both heights grow with the width, so small cabins show the same part of their patient.
        // At a width of 292, the picture moves between about 47 and 67.
        float hiddenY = width * 0.16f, peepingY = width * 0.23f;
        var picture = new Image
        {
            Sprite = Things.LargeSpriteOf(ModelOf(patient)), Size = new(width * 0.94f), Offset = new(0, hiddenY),
            Tint = isCured ? Colour.White : new(0.84f, 0.86f, 0.94f),
        };
        // The first wait is part of the loop, so the cabins drift out of step: one round takes 5
        // seconds at index 0 and 9.2 at index 6.
        picture.Repeat(peeping => new Sequence()
            .Wait(index * 0.7f)
            .Append(peeping.OffsetToY(peepingY, 0.5f, Ease.OutBack))
            .Wait(1.6f)
            .Append(peeping.OffsetToY(hiddenY, 0.4f, Ease.InOutSine))
            .Wait(2.5f));
        return new()
        {
            Offset = new(x, y),
            Children =
            [
                new RectNode { Size = new(width * 0.94f, width * 1.4f), ClipsContent = true, Children = [picture] },
                new Image(ClinicArt.CloseUp("cabindoor", width * 1.12f))
                {
                    Offset = new(0, -width * 0.34f), Tint = doorColours[index], Active = !isCured,
                },
                new Image(Skins.Pill)
                {
                    Size = new(width * 0.82f, 66), Offset = new(0, -width * 0.36f), Active = isTooEarly && !isCured,
                    Children =
                    [
                        new Image { Sprite = Things.SpriteOf("lock"), Anchor = Anchor.Left, Size = new(74), Offset = new(12, 6) },
                        new Label($"{UserModel.Instance.CurLevel}/{patient.UnLockNum}", TextStyles.OnBlue with { Size = 38 })
                        {
                            Inset = new(54, 0, 14, 4), SmallestSize = 28, Wrap = false,
                        },
                    ],
                },
                // The player's level is high enough, but other patients come first.
                new Image { Sprite = Things.SpriteOf("lock"), Size = new(width * 0.36f), Offset = new(0, -width * 0.36f), Active = !isTooEarly && !isCured },
                new Image { Sprite = Things.SpriteOf("tick"), Size = new(width * 0.36f), Offset = new(width * 0.3f, -width * 0.3f), Active = isCured },
                new Button { Size = new(width, width * 1.4f), Tapped = () => Open(patient) },
            ],
        };
    }

    /// <summary>
    /// Builds a cured patient beside the chair. The side mirrors the positions and also changes the
    /// pauses, so that the two don't move in step: a heart's round takes 1.4 + 0.25 + 0.7 = 2.35
    /// seconds on the right and 2.85 on the left. The scaling joined to the rise adds no time.
    /// </summary>
    static RectNode CreateCuredPatient(PatientConfig patient, bool isRight) => new()
    {
        Offset = new(isRight ? 373 : -373, -240),
        Children =
        [
            new Image { Sprite = Things.LargeSpriteOf(ModelOf(patient)), Size = new(330) }
                .Hop(height: 46, riseSeconds: 0.24f, pause: isRight ? 0.9f : 1.3f),
            new RectNode { Components = [new Particles(ParticleEffects.Glitter with { EmitterSize = new(300, 300), Rate = 4, Size = (0.7f, 1.6f) })] },
            new Image { Sprite = Things.SpriteOf("tick"), Size = new(110), Offset = new(isRight ? 110 : -110, -110) },
            new Button { Size = new(330), Tapped = () => Open(patient) },
            new Image { Sprite = Things.SpriteOf("heart"), Size = new(84) }.Repeat(heart => new Sequence()
                .Append(heart.OffsetTo(new Vector2(isRight ? 60 : -60, 226), 1.4f, Ease.OutSine).From(new Vector2(isRight ? 20 : -20, 130)))
                .Join(heart.ScaleTo(1, 0.4f, Ease.OutBack).From(0))
                .Append(heart.ScaleTo(0, 0.25f, Ease.InBack))
                .Wait(isRight ? 0.7f : 1.2f)),
        ],
    };

    /// <summary>
    /// Builds the patient in the chair. If he is already cured, the objects on him are left out and
    /// the reward is marked as claimed. His best progress shows only from 1 to 99 percent.
    /// </summary>
    static RectNode CreateNextPatient(PatientConfig patient)
    {
        bool isCured = Clinic.IsCured(patient.Level);
        int best = Clinic.GetEarGameData(patient.Level).maxProgress;
        var reward = new RewardCell(new(patient.RewardID, patient.RewardNum), 190) { IsClaimed = isCured, Offset = new(0, 14) };
        return new()
        {
            Offset = new(0, -480),
            Children =
            [
                new Image { Sprite = Things.LargeSpriteOf(ModelOf(patient)), Size = new(660), Offset = new(0, 130) },
                .. isCured ? [] : ObjectsOn(patient),
                new Stack
                {
                    Offset = new(0, -236), Gap = 24,
                    Children =
                    [
                        new TextI18N(TextId.Level, TextStyles.OnRed with { Size = 60 }, patient.Level),
                        new Label($"{best}%", TextStyles.OnRed with { Size = 60, Fill = 0xFFF2A0 }) { Active = best is > 0 and < 100 },
                    ],
                },
                new Image(Skins.Bubble) { Size = new(230, 200), Offset = new(392, -250), Children = [reward] },
                Clinic.CanTreat(patient)
                    ? new TextButton(TextId.Start, () => Open(patient)) { Size = new(520, 180), Offset = new(0, -440) }
                    : new Image(Skins.Pill)
                    {
                        Size = new(600, 110), Offset = new(0, -430),
                        Children =
                        [
                            new Image { Sprite = Things.SpriteOf("lock"), Anchor = Anchor.Left, Size = new(110), Offset = new(24, 10) },
                            new TextI18N(ReachLevel, TextStyles.OnBlue with { Size = 52 }, patient.UnLockNum) { Inset = new(88, 6, 34, 12), Wrap = false },
                        ],
                    },
            ],
        };
    }

    /// <summary>Pictures of what has moved into the patient and already peeps out.</summary>
    static IEnumerable<Image> ObjectsOn(PatientConfig patient)
    {
        (float X, float Y, float Size)[] positions = [(150, 400, 150), (-78, 436, 170)];
        // A picture counts once, however many steps free it, so that it can't take both positions.
        var pictures = Patient.All[patient.ShowModelName].Ailments.Values
            .SelectMany(static ailment => ailment.Steps)
            .Where(static step => step.Motion.FreesObject)
            .Select(static step => step.Picture)
            .Distinct();
        // Zip ends with the shorter list, so at most two objects appear. The plaster follows even
        // if there are none.
        foreach (var (picture, (x, y, size)) in pictures.Zip(positions))
            yield return new() { Sprite = Things.LargeSpriteOf(picture), Offset = new(x, y), Size = new(size) };
        yield return new() { Sprite = Things.LargeSpriteOf("plaster"), Offset = new(-64, 318), Size = new(110) };
    }

    /// <summary>
    /// Opens the mini-game or explains in a toast why it can't. The start button is shown only if
    /// CanTreat allows it, but cabins can be tapped regardless, so the checks belong here. The
    /// level is tested first, and a patient who fails both tests gets only that message.
    /// </summary>
    static void Open(PatientConfig patient)
    {
        if (UserModel.Instance.CurLevel < patient.UnLockNum) UIToast.OnShow(I18N.Format(ReachLevel, patient.UnLockNum));
        else if (!Clinic.IsLastPassLEvel(patient.Level)) UIToast.OnShow(I18N.GetText(CureThePreviousPatient));
        else
        {
            UITreatmentView.OnShow(patient);
            UIManager.Instance.Hide<UIWaitingRoomView>();
        }
    }
}

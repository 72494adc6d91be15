/*
 * Two pop-ups end a treatment: one after a cure, one when the player wants to stop early. In both,
 * the static OnShow hands the patient to the view, the constructor builds the fixed layout, and
 * Refresh fills in whatever depends on the patient. Refresh reads the fields that OnShow's
 * callback sets, so the callback has to run first. Both lead out through UITreatmentView.Leave,
 * the cured view on every exit, the other only from its Leave button.
 */
namespace Tumbletray.Game;

/// <summary>Shown when a patient has been cured. The first time, the reward is already granted and flies to its counter in the hall.</summary>
public sealed partial class UIOteherWinView : UIPopUp // alias UIPatientCuredView
{
    const string HealthyAgain = "ID35002";

    readonly PopUpPanel panel;
    readonly RewardCell reward;
    readonly TextI18N healthyAgain;
    PatientConfig patient = null!;
    /// <summary>
    /// Decides both what Refresh shows and what OnExit sends flying; empty means there is nothing
    /// to pay out.
    /// </summary>
    IReadOnlyList<RewardFlight> rewardFlights = [];

    /// <param name="rewardFlights">The reward; empty if the patient was well before.</param>
    public static void OnShow(PatientConfig patient, IReadOnlyList<RewardFlight> rewardFlights) => UIManager.Instance.Show<UIPatientCuredView>(view =>
    {
        view.patient = patient;
        view.rewardFlights = rewardFlights;
    });

    public UIOteherWinView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(TextId.WellDone)
        {
            Size = new(900, 1180),
            Content =
            [
                reward = new RewardCell(width: 260) { Anchor = Anchor.Bottom, Offset = new(0, 400) },
                healthyAgain = new TextI18N(HealthyAgain, TextStyles.OnPanel with { Size = 60, Weight = TextWeight.Black })
                {
                    Anchor = Anchor.Bottom, Size = new(740, 130), Offset = new(0, 334), SmallestSize = 34,
                },
                new TextButton(TextId.Continue, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Scene = new("clinic", groundDistance: 460)
        {
            Figures =
            [
                PopUpScene.Figure("toothbrush", size: 230, x: -250),
                PopUpScene.Figure(UIWaitingRoomView.ModelOf(patient), size: 400),
                PopUpScene.Figure("sponge", size: 190, x: 260),
            ],
        };
        // A patient pays only once.
        reward.Active = rewardFlights.Count > 0;
        // The opposite of the condition for the reward, so exactly one of the two is visible in
        // the space above the button.
        healthyAgain.Active = rewardFlights.Count == 0;
        // Without the reward the panel is 120 lower. The content is anchored to the bottom, so the
        // button and text keep their places.
        panel.Size = new(900, healthyAgain.Active ? 1060 : 1180);
        // The cell takes its amount from the patient's table entry, not from the flights, and is
        // filled even while hidden.
        reward.Init(new(patient.RewardID, patient.RewardNum));
    }

    /// <summary>Returns the player to the hall, however the view closes.</summary>
    protected override void OnExit()
    {
        foreach (var flight in rewardFlights) UIFlyRewardView.AddReward(flight);
        // Emptied so that another exit can't send the same rewards again before OnShow sets new
        // ones.
        rewardFlights = [];
        UITreatmentView.Leave();
    }
}

/// <summary>Asks whether the player really wants to leave the patient.</summary>
public sealed partial class UIOteherExitView : UIPopUp // alias UIStopTreatmentView
{
    const string LeaveTheLevel = "ID30252";

    readonly PopUpPanel panel;
    readonly ProgressBar progress;
    PatientConfig patient = null!;

    public static void OnShow(PatientConfig patient) => UIManager.Instance.Show<UIStopTreatmentView>(view => view.patient = patient);

    /// <summary>
    /// The panel and the play-on button share OnCloseClick, which only closes the pop-up; the red
    /// button alone abandons the treatment.
    /// </summary>
    public UIOteherExitView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(LeaveTheLevel, OnCloseClick)
        {
            Size = new(900, 1180),
            Content =
            [
                progress = new ProgressBar { Anchor = Anchor.Bottom, Offset = new(0, 430), Size = new(560, 66) },
                new TextButton(TextId.PlayOn, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(600, 170), Offset = new(0, 280) },
                new TextButton(TextId.Leave, OnExitTapped) { Style = ButtonStyle.Red, Anchor = Anchor.Bottom, Offset = new(0, 90) },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Scene = new("clinic", groundDistance: 460)
        {
            Figures = [PopUpScene.Figure(UIWaitingRoomView.ModelOf(patient), size: 400), PopUpScene.Figure("plaster", size: 150, x: 210)],
        };
        // Progress is saved as a percentage and the bar takes a fraction: 48 gives 0.48.
        progress.ShowFraction(ClinicModel.Instance.GetEarGameData(patient.Level).maxProgress / 100f);
    }

    void OnExitTapped()
    {
        // Closing doesn't leave the treatment here, since this view has no OnExit of its own, so
        // Leave has to follow explicitly.
        Close();
        UITreatmentView.Leave();
    }
}

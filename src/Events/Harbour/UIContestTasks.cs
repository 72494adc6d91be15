/*
 * Lists an event's tasks and lets the player claim their rewards. ShowRows takes the lines from
 * the Harbour's Tasks, and each ContestTask draws one of them in a size that depends on its
 * status. A tap on a row's button reaches Claim, which has the rewards granted, redraws that one
 * row as claimed and lets the rewards fly out. The whole list is read again only after that
 * animation.
 */
namespace Tumbletray.Game;

/// <summary>The task page of an event: <c>UIContestTasks&lt;FishModel&gt;.OnShow(closed)</c></summary>
public sealed class UIContestTasks<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    readonly ListView<ContestTask> rows;
    readonly Image keeper;
    /// <summary>
    /// The lines that the list shows now, looked up by index for heights and content. A claim
    /// doesn't change them, so the row keeps its large height until ShowRows replaces them.
    /// </summary>
    IReadOnlyList<TaskLine> lines = [];

    static IContest Contest => Singleton<T>.Instance;

    static HarbourLook Look => Contest.Harbour.Look;

    public static void OnShow(Action? closed = null) => ContestPages.OpenWhileOn<UIContestTasks<T>>(Contest, closed);

    public UIContestTasks() : base(Look.Place, Look.Colour, "ID36000", headerHeight: 330, secondsLeft: static () => Contest.RoundLeft)
    {
        Header.Children =
        [
            keeper = new Image { Size = new(380), Offset = new(-360, -24), KeepsShape = true }.Repeat(UIResultAwardView.Breathe),
            new SpeechBubble(Look.TasksId) { Size = new(660, 190), Offset = new(160, 30) },
        ];
        rows = List.Add(new ListView<ContestTask>(_ => new(Claim), (row, i) => row.Show(lines[i]))
        {
            Anchor = Anchor.Fill, HeightOf = i => ContestTask.HighOf(lines[i].Status), Gap = 18, Margin = 20,
        });
    }

    protected override void Refresh()
    {
        // Comes first, so that a ShowRows still waiting after a claim doesn't run on top of this
        // refresh.
        StopRoutines();
        rows.ScrollTo(0);
        ShowRows();
    }

    void ShowRows()
    {
        lines = Contest.Harbour.Tasks.Lines;
        rows.Count = lines.Count;
        // Only the first line decides: the keeper is glad if it can be claimed. An empty list
        // gives the usual portrait.
        keeper.Sprite = Things.LargePortrait(lines is [{ Status: AwardStatus.InReceive }, ..] ? Look.GladKeeper : Look.Keeper);
    }

    /// <summary>
    /// Does nothing if the row hasn't been filled or if Tasks returns null for the claim.
    /// </summary>
    void Claim(ContestTask row)
    {
        if (row.Line is not { } line || Contest.Harbour.Tasks.Claim(line.Rung.TaskType) is not { } rewards) return;
        SoundManager.Instance.PlaySound("appear_2.mp3");
        // Changes a copy for this row alone. The row is laid out first, since the rewards start
        // from its stack.
        row.Show(line with { Status = AwardStatus.ReceiveOver }, isFresh: true);
        row.Rise(rewards);
        // Waits for the rewards before the row shrinks. Three of them take 3 × 0.3 + 1 = 1.9
        // seconds, and the last one starts after 0.6. The list isn't scrolled.
        After(rewards.Count * ContestTask.EachRises + 1, ShowRows);
    }
}

/// <summary>A task with its progress and rewards.</summary>
sealed class ContestTask : Image
{
    /// <summary>Seconds between two rewards that fly out of a row.</summary>
    public const float EachRises = 0.3f;

    /// <summary>The left edge of titles and progress bars, the same in rows of any height.</summary>
    const float Left = 212;

    readonly Image icon, tick;
    readonly TextI18N title;
    readonly ProgressBar bar;
    readonly Stack rewards;

    public ContestTask(Action<ContestTask> claim) => Children =
    [
        icon = new Image { Anchor = Anchor.Left, KeepsShape = true },
        title = new TextI18N("", Lettering.Reading) { SmallestSize = 28, Align = TextAlign.Start },
        bar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Size = new(326, 56) },
        rewards = new Stack { Anchor = Anchor.Right, Gap = 4 },
        ClaimBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", () => claim(this))
        {
            Anchor = Anchor.Right, Size = new(250, 144), Offset = new(-146, 4),
        },
        tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(92), Offset = new(-70, 2) },
    ];

    internal TextButton ClaimBtn { get; }

    /// <summary>
    /// Null until the first Show. Claim reads it at the time of the tap, so a refilled row claims
    /// the task it shows now.
    /// </summary>
    public TaskLine? Line { get; private set; }

    /// <summary>
    /// Must suit the sizes and offsets that Show picks for the same status.
    /// </summary>
    public static float HighOf(AwardStatus status) => status switch { AwardStatus.InReceive => 240, AwardStatus.UnderWay => 176, _ => 110 };

    /// <param name="isFresh">Whether the task was claimed just now. Its row then stays large.</param>
    public void Show(TaskLine line, bool isFresh = false)
    {
        Line = line;
        // Tasks that can be claimed are large, those claimed earlier are small.
        bool isTaken = line.Status == AwardStatus.ReceiveOver;
        // A task claimed just now is both taken and large: it gets the blue card and the tick but
        // keeps the large layout. Without isFresh it would be small at once, in a row that is
        // still 240 high.
        bool isLarge = line.Status == AwardStatus.InReceive || isFresh, isSmall = isTaken && !isLarge;
        Sprite = isTaken ? Skins.BlueCard : isLarge ? Skins.OwnRow : Skins.Row;
        icon.Sprite = Things.Portrait(TaskLadders.ThingOf(line.Rung.TaskType));
        (icon.Size, icon.Offset, icon.Alpha) = (new(isLarge ? 160 : isSmall ? 84 : 130), new(112, 2), isSmall ? 0.6f : 1);
        title.SetKeyId(TaskLadders.TitleOf(line.Rung.TaskType));
        title.Style = Lettering.Reading with { Size = isLarge ? 46 : isSmall ? 36 : 42 };
        (bar.Active, bar.Offset) = (!isSmall, new(Left, isLarge ? 66 : 52));
        // Don't show more progress than the goal needs.
        bar.Show(Math.Min(line.Done, line.Rung.TaskNum), line.Rung.TaskNum);
        float cell = isLarge ? 170 : isSmall ? 84 : 130;
        rewards.Children = [.. PropsClass.Pair(line.Rung.RewardType, line.Rung.RewardCount).Select(reward => new UIAwardLay(reward, cell))];
        (rewards.Pivot, rewards.Offset, rewards.Alpha) = (new(1, 0.5f), new(isLarge ? -276 : isSmall ? -124 : -36, 4), isSmall ? 0.55f : 1);
        // The title takes all the space that the rewards leave.
        float right = MathF.Min(16 - rewards.Offset.X + rewards.Children.Count * (cell + rewards.Gap), 430);
        title.Inset = isSmall ? new(Left, 8, right, 12) : new(Left, 14, right, isLarge ? 100 : 82);
        (ClaimBtn.Active, tick.Active) = (line.Status == AwardStatus.InReceive, isTaken);
    }

    /// <summary>Lets the granted rewards fly out of the row one after another.</summary>
    public void Rise(IReadOnlyList<RewardFlight> paid)
    {
        // The loop doesn't wait. Each animation gets its own delay of 0, 0.3, 0.6 seconds and so
        // on, while Land is called for each reward in the same pass.
        for (int i = 0; i < paid.Count; i++)
        {
            UIAwardLay.ShowAni(paid[i].Reward, rewards, i * EachRises);
            paid[i].Land();
        }
    }
}

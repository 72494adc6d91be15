namespace Tumbletray.Game;

/// <summary>The task page of an event: <c>UIContestTasks&lt;FishModel&gt;.OnShow(onClosed)</c></summary>
public sealed class UIContestTasks<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    const string Tasks = "ID36000";

    readonly ListView<ContestTaskRow> rows;

    /// <summary>The character who presents the event. It looks happy while a reward can be claimed.</summary>
    readonly Image characterPicture;

    IReadOnlyList<ContestTask> tasks = [];

    static IContest Contest => Singleton<T>.Instance;

    static HubTheme Theme => Contest.Hub.Theme;

    public static void OnShow(Action? onClosed = null) => ContestPages.OpenIfRunning<UIContestTasks<T>>(Contest, onClosed);

    public UIContestTasks() : base(Theme.PageSceneryName, Theme.Colour, Tasks, headerHeight: 330, secondsLeft: static () => Contest.RoundSecondsLeft)
    {
        Header.Children =
        [
            characterPicture = new Image { Size = new(380), Offset = new(-360, -24), KeepsAspectRatio = true }.Repeat(Reactions.SlowPulse),
            new SpeechBubble(Theme.TasksTextId) { Size = new(660, 190), Offset = new(160, 30) },
        ];
        rows = List.Add(new ListView<ContestTaskRow>(_ => new(Claim), (row, i) => row.Show(tasks[i]))
        {
            Anchor = Anchor.Fill, HeightOf = i => ContestTaskRow.HeightOf(tasks[i].Status), Gap = 18, Margin = 20,
        });
    }

    protected override void Refresh()
    {
        StopRoutines();
        rows.ScrollTo(0);
        ShowRows();
    }

    void ShowRows()
    {
        tasks = Contest.Hub.Tasks.All;
        rows.Count = tasks.Count;
        bool isAnyClaimable = tasks.Any(static task => task.Status.IsClaimable);
        characterPicture.Sprite = Things.LargeSpriteOf(isAnyClaimable ? Theme.HappyCharacterPicture : Theme.CharacterPicture);
    }

    void Claim(ContestTaskRow row)
    {
        if (row.Task is not { } task || Contest.Hub.Tasks.Claim(task.Goal.TaskType) is not { } rewards) return;
        SoundManager.Instance.PlaySound("appear_2.mp3");
        row.Show(task with { Status = AwardStatus.ReceiveOver }, isJustClaimed: true);
        row.FlyRewards(rewards);
        // The row stays in its place until its rewards have flown.
        After(rewards.Count * ContestTaskRow.FlightInterval + 1, ShowRows);
    }
}

/// <summary>A task with its progress and rewards.</summary>
sealed class ContestTaskRow : Image
{
    /// <summary>Seconds between two rewards that fly out of a row.</summary>
    public const float FlightInterval = 0.3f;

    /// <summary>The left edge of titles and progress bars, the same in rows of any height.</summary>
    const float ContentLeft = 212;

    /// <summary>The sizes in a row of one height. <paramref name="RewardsX"/> is the right edge of the rewards.</summary>
    readonly record struct RowLayout(float IconSize, int TextSize, float RewardSize, float RewardsX);

    static readonly RowLayout
        large = new(IconSize: 160, TextSize: 46, RewardSize: 170, RewardsX: -276),
        medium = new(IconSize: 130, TextSize: 42, RewardSize: 130, RewardsX: -36),
        small = new(IconSize: 84, TextSize: 36, RewardSize: 84, RewardsX: -124);

    readonly Image icon, tick;
    readonly TextI18N title;
    readonly ProgressBar bar;
    readonly Stack rewards;

    public ContestTaskRow(Action<ContestTaskRow> claim) => Children =
    [
        icon = new Image { Anchor = Anchor.Left, KeepsAspectRatio = true },
        title = new TextI18N("", TextStyles.OnPanel) { SmallestSize = 28, Align = TextAlign.Start },
        bar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Size = new(326, 56) },
        rewards = new Stack { Anchor = Anchor.Right, Gap = 4 },
        ClaimButton = new TextButton(TextId.Claim, () => claim(this))
        {
            Anchor = Anchor.Right, Size = new(250, 144), Offset = new(-146, 4),
        },
        tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(92), Offset = new(-70, 2) },
    ];

    internal TextButton ClaimButton { get; }

    public ContestTask? Task { get; private set; }

    /// <summary>Returns the height of a row: large if its reward can be claimed, small if the task is done.</summary>
    public static float HeightOf(AwardStatus status) => status switch { AwardStatus.InReceive => 240, AwardStatus.UnderWay => 176, _ => 110 };

    /// <param name="isJustClaimed">Whether the task was claimed just now. Its row then stays large.</param>
    public void Show(ContestTask task, bool isJustClaimed = false)
    {
        Task = task;
        // Tasks that can be claimed are large, those claimed earlier are small.
        bool isClaimed = task.Status.IsClaimed;
        bool isLarge = task.Status.IsClaimable || isJustClaimed;
        bool isSmall = isClaimed && !isLarge;
        var layout = medium;
        if (isLarge) layout = large;
        else if (isSmall) layout = small;
        if (isClaimed) Sprite = Skins.BlueCard;
        else Sprite = isLarge ? Skins.GoldRow : Skins.Row;
        icon.Sprite = Things.SpriteOf(ContestTasks.PictureOf(task.Goal.TaskType));
        icon.Size = new(layout.IconSize);
        icon.Offset = new(112, 2);
        icon.Alpha = isSmall ? 0.6f : 1;
        title.SetText(ContestTasks.TitleIdOf(task.Goal.TaskType));
        title.Style = TextStyles.OnPanel with { Size = layout.TextSize };
        bar.Active = !isSmall;
        bar.Offset = new(ContentLeft, isLarge ? 66 : 52);
        // Don't show more progress than the goal needs.
        bar.Show(Math.Min(task.Progress, task.Goal.TaskNum), task.Goal.TaskNum);
        var rewardItems = ItemAmount.Pair(task.Goal.RewardType, task.Goal.RewardCount);
        rewards.Children = [.. rewardItems.Select(reward => new RewardCell(reward, layout.RewardSize))];
        rewards.Pivot = new(1, 0.5f);
        rewards.Offset = new(layout.RewardsX, 4);
        rewards.Alpha = isSmall ? 0.55f : 1;
        // The title takes all the space that the rewards leave, but always keeps some.
        const float gap = 16, maxRightInset = 430;
        float rightInset = MathF.Min(gap - layout.RewardsX + rewardItems.Count * (layout.RewardSize + rewards.Gap), maxRightInset);
        if (isSmall) title.Inset = new(ContentLeft, 8, rightInset, 12);
        else title.Inset = new(ContentLeft, 14, rightInset, isLarge ? 100 : 82);
        ClaimButton.Active = task.Status.IsClaimable;
        tick.Active = isClaimed;
    }

    /// <summary>Lets the granted rewards fly out of the row one after another.</summary>
    public void FlyRewards(IReadOnlyList<RewardFlight> flights)
    {
        for (int i = 0; i < flights.Count; i++)
        {
            RewardCell.ShowAni(flights[i].Reward, rewards, i * FlightInterval);
            // These rewards float up and fade instead of flying to their counters, so the counters needn't wait for them.
            flights[i].ShowAllInCounter();
        }
    }
}

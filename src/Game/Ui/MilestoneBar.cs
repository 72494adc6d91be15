namespace Tumbletray.Game;

/// <summary>A reward on a <see cref="MilestoneBar"/>: the points that earn it, the name of its picture, and its contents.</summary>
public sealed record Milestone(long Points, string Picture, IReadOnlyList<ItemAmount> Rewards);

/// <summary>
/// A long progress bar with rewards on it. A tap on a reward shows its contents. A reward that is reached jumps until a tap claims it.
/// </summary>
public sealed class MilestoneBar : RectNode
{
    readonly Slider bar;
    readonly Image emblem;
    readonly Label number;
    readonly Action<int> onClaim;
    Milestone[] milestones = [];
    RewardMark[] marks = [];
    long shownPoints;
    Tween filling;

    /// <param name="picture">The icon of what earns the points. It stands at the beginning of the bar, with the current number.</param>
    /// <param name="onClaim">Called with the index of the reward to claim.</param>
    public MilestoneBar(string picture, Action<int> onClaim)
    {
        this.onClaim = onClaim;
        Size = new(900, 58);
        Children =
        [
            bar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Fill },
            emblem = new Image { Sprite = Things.SpriteOf(picture), Anchor = Anchor.Left, Size = new(130), Offset = new(0, 4) },
            number = new Label("", TextStyles.OnScene with { Size = 48 }) { Anchor = Anchor.Left, Offset = new(0, -64) },
        ];
    }

    /// <summary>The icon that collected things fly to.</summary>
    public RectNode Emblem => emblem;

    /// <param name="claimed">The number of rewards that are already claimed.</param>
    /// <param name="seconds">How long the bar takes to fill up, counting along. 0 sets it at once.</param>
    public void Show(long points, int claimed, IReadOnlyList<Milestone> newMilestones, float seconds = 0)
    {
        if (!milestones.SequenceEqual(newMilestones))
        {
            foreach (var mark in marks) mark.Destroy();
            milestones = [.. newMilestones];
            marks = [.. milestones.Select(CreateMark)];
        }
        filling.Stop();
        if (seconds > 0) filling = this.TweenNumber(shownPoints, points, seconds, SetPoints, Ease.OutQuad);
        else SetPoints(points);
        shownPoints = points;
        for (int i = 0; i < marks.Length; i++) marks[i].Show(points, isClaimed: i < claimed);
    }

    RewardMark CreateMark(Milestone milestone, int i) =>
        Add(new RewardMark(milestone, () => OnRewardTapped(i)) { Anchor = Anchor.At((i + 1f) / milestones.Length, 0.5f) });

    void SetPoints(float points)
    {
        number.Text = I18N.FormatNumber((long)MathF.Round(points));
        bar.Value = FractionAt(points);
    }

    /// <summary>Returns how far the bar is filled. The rewards stand at equal distances, whatever points they take.</summary>
    float FractionAt(float points)
    {
        long previousPoints = 0;
        for (int i = 0; i < milestones.Length; i++)
        {
            long nextPoints = milestones[i].Points;
            if (points < nextPoints) return (i + (points - previousPoints) / (nextPoints - previousPoints)) / milestones.Length;
            previousPoints = nextPoints;
        }
        return 1;
    }

    void OnRewardTapped(int index)
    {
        if (marks[index].IsClaimable) onClaim(index);
        else RewardTooltip.OnShow(marks[index], milestones[index].Rewards);
    }

    sealed class RewardMark : GameButton
    {
        readonly Milestone milestone;
        readonly Image resting, jumping, tick;

        public RewardMark(Milestone milestone, Action onTapped)
        {
            this.milestone = milestone;
            Tapped = onTapped;
            Size = new(130);
            Children =
            [
                resting = CreateIcon(),
                jumping = CreateIcon().Repeat(static icon => RewardPath.JumpToAttract(icon, ground: 10, height: 44)),
                new Label($"{milestone.Points}", TextStyles.OnScene with { Size = 44 }) { Offset = new(0, -64) },
                tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(70), Offset = new(34, -12) },
            ];

            Image CreateIcon() => new() { Sprite = Things.SpriteOf(milestone.Picture), Size = new(130), Offset = new(0, 10) };
        }

        public bool IsClaimable => jumping.Active;

        public void Show(long points, bool isClaimed)
        {
            tick.Active = isClaimed;
            resting.Alpha = isClaimed ? 0.6f : 1;
            jumping.Active = !isClaimed && points >= milestone.Points;
            resting.Active = !jumping.Active;
        }
    }
}

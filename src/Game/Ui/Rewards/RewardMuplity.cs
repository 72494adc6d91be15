namespace Tumbletray.Game;

/// <summary>Rewards in rows of three or four, for light backgrounds. Rewards of the same kind are added up.</summary>
public sealed class RewardMuplity : Stack
{
    readonly float width;

    public RewardMuplity(IEnumerable<PropsClass>? rewards = null, float width = 170)
    {
        this.width = width;
        Vertical = true;
        Gap = width * 0.14f;
        Init(rewards ?? []);
    }

    public void Init(IEnumerable<PropsClass> rewards)
    {
        var all = PropsClass.AddUp(rewards);
        bool fillsLinesOfThree = all.Count % 3 == 0 || all.Count % 5 == 0;
        Children = [.. UIAwardLay.Lines(all, perLine: fillsLinesOfThree ? 3 : 4, width, gap: width * 0.14f)];
    }
}

namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>The first step of the first level, and which of the targets it is about.</summary>
    const int FirstTap = 1100000, GuidedTarget = 2;

    MatchModel? guided;

    /// <summary>The only thing that can be taken while a tutorial shows it; all others step back.</summary>
    internal MatchModel? Guided
    {
        set
        {
            if (guided == value) return;
            guided = value;
            foreach (var thing in itemdesktop) thing.SetGuideEffect(value);
        }
    }

    internal bool IsOffered(MatchModel thing) => guided is null || guided == thing;

    internal MatchModel? NextGuided() => itemdesktop.Find(thing => thing.Name == ListTaget.ElementAtOrDefault(GuidedTarget)?.Name);

    /// <summary>Teaches what the level is there for.</summary>
    void AddGuide()
    {
        if (UserModel.Instance.CurLevel == 1) GuideModel.Instance.ShowGuideId(FirstTap);
    }
}

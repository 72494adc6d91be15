namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    const int FirstTap = 1100000, Box = 1100011, Crown = 1000021, BuildStar = 1100016;

    /// <summary>Players learn to undo in this level, and need something to undo.</summary>
    const LevelItemType NeedsATaken = LevelItemType.LevelItemType_Recall;

    /// <summary>Seconds in which the heap comes to rest before something is taught.</summary>
    const float GuideDelay = 1.5f;

    /// <summary>Seconds after which the first level helps on whoever has taken a thing and hesitates.</summary>
    const float LostAfter = 2.5f;

    int firstTaps;
    MatchModel? guided;

    /// <summary>The only thing that can be taken while a tutorial shows it; all others step back.</summary>
    internal MatchModel? Guided
    {
        get => guided;
        set
        {
            if (guided == value) return;
            guided = value;
            foreach (var thing in itemdesktop) thing.SetGuideEffect(value);
        }
    }

    /// <summary>What the key opens that a tutorial shows; the words are about both.</summary>
    internal MatchModel? GuidedBox => guided is { Kind: CollectType.CollectType_BoxContionalModel } ? boxes.FirstOrDefault() : null;

    internal bool IsOffered(MatchModel thing) => guided is null || guided == thing;

    /// <summary>What a step means by its path: a kind of thing, in the first level one of its three rows, or a box's key.</summary>
    internal MatchModel? FindGuided(GuideConfigDB step)
    {
        const int firstRow = 2;
        string? name = step.Path != "" ? step.Path[(step.Path.LastIndexOf('/') + 1)..].ToLowerInvariant()
            : step.ID == Box ? plan.Boxes.FirstOrDefault()?.Key
            : ListTaget.ElementAtOrDefault(firstRow)?.Name;
        // What events hide wears the look of the week, by a number behind its name.
        var alike = itemdesktop.FindAll(thing => (thing.Find is null ? thing.Name : thing.Name.TrimEnd('1', '2', '3')) == name);
        // Beside its box, the words about a key would hide it.
        if (boxes.Count > 0) alike.Sort((a, b) => FromBox(b).CompareTo(FromBox(a)));
        // Nobody knows yet what events hide: the one that lies on top shows most of itself.
        else if (alike is [{ Find: not null }, ..]) alike.Sort(static (a, b) => b.Node.WorldPosition.Y.CompareTo(a.Node.WorldPosition.Y));
        return alike.Find(static thing => LevelPlayer.SpotOf(thing) is not null) ?? alike.FirstOrDefault();

        float FromBox(MatchModel thing) => Vector3.Distance(thing.Node.WorldPosition, boxes[0].Node.WorldPosition);
    }

    static bool IsNew(int step) => !GuideModel.Instance.CheckFinish(step);

    void HelpOn(string taken)
    {
        if (UserModel.Instance.CurLevel != 1) return;
        int tap = ++firstTaps;
        gameItems.After(LostAfter, () =>
        {
            if (tap == firstTaps && IsCanClick && itemdesktop.Exists(thing => thing.Name == taken)) GuideModel.Instance.LevelGuid(taken);
        });
    }

    /// <summary>Teaches what the level is there for.</summary>
    void AddGuide()
    {
        if (UserModel.Instance.CurLevel == 1)
        {
            GuideModel.Instance.ShowGuideId(FirstTap);
            return;
        }
        if (UILevel.Instance!.Boosters.Free is { Type: NeedsATaken } && itemdesktop.Find(IsUnwanted) is { } wrong)
            OnClickItem(wrong, ClearType.ClickClear);
        gameItems.Run(Teach());

        IEnumerator<Wait> Teach()
        {
            yield return GuideDelay;
            yield return Wait.Until(() => IsCanCLickSet);
            // Fast players may have taken the key by now.
            if (plan.Boxes.FirstOrDefault() is { } box && itemdesktop.Exists(thing => thing.Name == box.Key) && IsNew(Box)) Show(Box);
            else if (Lies(CollectType.CollectType_Collect) && IsNew(Crown)) Show(Crown);
            else if (Lies(CollectType.CollectType_HomeStar) && IsNew(BuildStar)) Show(BuildStar);
            else if (UILevel.Instance!.Boosters.Free is { } booster && IsNew(booster.Guide)) Show(booster.Guide);
        }

        bool IsUnwanted(MatchModel thing) => thing.Kind == CollectType.CollectType_NONE && !_listTaget.ContainsKey(thing.Name);

        bool Lies(CollectType find) => itemdesktop.Exists(thing => thing.Kind == find);

        static void Show(int step) => GuideModel.Instance.ShowGuideId(step);
    }
}

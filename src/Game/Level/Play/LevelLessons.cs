namespace Tumbletray.Game;

/// <summary>
/// What a level teaches. <see cref="GuideModel"/> knows the steps and <see cref="UIGuideView"/> shows them; here it is decided which of them
/// a board is good for, and which of its things they mean.
/// </summary>
sealed class LevelLessons(LevelGameContoller level)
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

    /// <summary>The only thing that can be taken while a step shows it; all others step back.</summary>
    public MatchModel? Guided
    {
        get => guided;
        set
        {
            if (guided == value) return;
            guided = value;
            foreach (var thing in level.Items) thing.SetGuideEffect(value);
        }
    }

    /// <summary>What the key opens that a step shows; the words are about both.</summary>
    public MatchModel? GuidedBox => guided is { Kind: CollectType.CollectType_BoxContionalModel } ? level.Boxes.FirstOrDefault() : null;

    /// <summary>What opens the box on the board, while the player still has to learn that.</summary>
    public string? NewKey => IsNew(Box) ? level.KeysWanted.FirstOrDefault() : null;

    public bool IsOffered(MatchModel thing) => guided is null || guided == thing;

    /// <summary>What a step means by its path: a kind of thing, in the first level one of its three rows, or a box's key.</summary>
    public MatchModel? Find(GuideConfigDB step)
    {
        const int firstRow = 2;
        string? name = step.Path != "" ? step.Path[(step.Path.LastIndexOf('/') + 1)..].ToLowerInvariant()
            : step.ID == Box ? level.KeysWanted.FirstOrDefault()
            : level.ListTaget.ElementAtOrDefault(firstRow)?.Name;
        // What events hide wears the look of the week, by a number behind its name.
        var alike = level.Items.Where(thing => (thing.Find is null ? thing.Name : thing.Name.TrimEnd('1', '2', '3')) == name).ToList();
        // Beside its box, the words about a key would hide it.
        if (level.Boxes is [var box, ..]) alike.Sort((a, b) => Distance(b, box).CompareTo(Distance(a, box)));
        // Nobody knows yet what events hide: the one that lies on top shows most of itself.
        else if (alike is [{ Find: not null }, ..]) alike.Sort(static (a, b) => b.Node.WorldPosition.Y.CompareTo(a.Node.WorldPosition.Y));
        return alike.Find(static thing => LevelPlayer.SpotOf(thing) is not null) ?? alike.FirstOrDefault();

        static float Distance(MatchModel thing, MatchModel box) => Vector3.Distance(thing.Node.WorldPosition, box.Node.WorldPosition);
    }

    /// <summary>In the first level: who has taken such a thing and then hesitates is shown the next one.</summary>
    public void HelpOn(string taken)
    {
        if (UserModel.Instance.CurLevel != 1) return;
        int tap = ++firstTaps;
        level.Things.After(LostAfter, () =>
        {
            if (tap == firstTaps && level.IsCanClick && level.Items.Any(thing => thing.Name == taken)) GuideModel.Instance.LevelGuid(taken);
        });
    }

    /// <summary>Teaches what the level is there for.</summary>
    public void AddGuide()
    {
        if (UserModel.Instance.CurLevel == 1)
        {
            // Who looked elsewhere while the things fell finds the level paused.
            level.Things.Run(Welcome());
            return;
        }
        if (UILevel.Instance!.Boosters.Free is { Type: NeedsATaken } && level.Items.FirstOrDefault(IsUnwanted) is { } wrong)
            level.OnClickItem(wrong, ClearType.ClickClear);
        level.Things.Run(Teach());

        IEnumerator<Wait> Welcome()
        {
            yield return Wait.Until(() => level.IsCanCLickSet);
            Show(FirstTap);
        }

        IEnumerator<Wait> Teach()
        {
            yield return GuideDelay;
            yield return Wait.Until(() => level.IsCanCLickSet);
            // Fast players may have taken the key by now.
            if (NewKey is { } key && level.Items.Any(thing => thing.Name == key)) Show(Box);
            else if (Lies(CollectType.CollectType_Collect) && IsNew(Crown)) Show(Crown);
            else if (Lies(CollectType.CollectType_HomeStar) && IsNew(BuildStar)) Show(BuildStar);
            else if (UILevel.Instance!.Boosters.Free is { } booster && IsNew(booster.Guide)) Show(booster.Guide);
        }

        bool IsUnwanted(MatchModel thing) =>
            thing.Kind == CollectType.CollectType_NONE && level.ListTaget.All(target => target.Name != thing.Name);

        bool Lies(CollectType find) => level.Items.Any(thing => thing.Kind == find);

        static void Show(int step) => GuideModel.Instance.ShowGuideId(step);
    }

    static bool IsNew(int step) => !GuideModel.Instance.CheckFinish(step);
}

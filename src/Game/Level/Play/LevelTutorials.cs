namespace Tumbletray.Game;

/// <summary>
/// The tutorials in levels. <see cref="TutorialModel"/> knows the steps and <see cref="UIGuideView"/> shows them. This class decides which
/// steps suit a board, and which of its objects they point at.
/// </summary>
sealed class LevelTutorials(RunningLevel level)
{
    // The ids of tutorial steps
    const int FirstTap = 1100000, Box = 1100011, Crown = 1000021, BuildStar = 1100016;

    /// <summary>The boosters of a level, with the tutorial steps that introduce them.</summary>
    static readonly (BoosterType Type, int Guide)[] boosters =
        [(Booster.Magnet, 1000010), (Booster.Undo, 1000011), (Booster.Wind, 1000012), (Booster.Freeze, 1000013)];

    /// <summary>Seconds in which the heap comes to rest before a tutorial begins.</summary>
    const float GuideDelay = 1.5f;

    /// <summary>Seconds after which the first level helps a player who has picked an object and then hesitates.</summary>
    const float HesitationDelay = 2.5f;

    int tapCount;
    BoardObject? guidedObject;

    /// <summary>
    /// The object that a tutorial step points at, if any. Only this object can be picked meanwhile, and all others are dimmed.
    /// </summary>
    public BoardObject? GuidedObject
    {
        get => guidedObject;
        set
        {
            if (guidedObject == value) return;
            guidedObject = value;
            foreach (var boardObject in level.Objects) boardObject.UpdateGuidance(value);
        }
    }

    /// <summary>The box that belongs to the key that a step points at. The step's text is about both.</summary>
    public BoardObject? GuidedBox => guidedObject is { Kind: ObjectKind.BoxKey } ? level.Boxes.FirstOrDefault() : null;

    /// <summary>The key of the box on the board, while the player still has to learn about boxes; otherwise null.</summary>
    public string? NewKey => IsNew(Box) ? level.NeededKeys.FirstOrDefault() : null;

    public bool CanPick(BoardObject boardObject) => guidedObject is null || guidedObject == boardObject;

    /// <summary>
    /// Finds the object that a tutorial step points at. The step's path ends with the object's name. Without a path, the step points at the
    /// key of a box or, in the first level, at an object in the lowest of the three rows.
    /// </summary>
    public BoardObject? FindTarget(GuideConfigDB step)
    {
        string? name = TargetNameOf(step);
        var alike = level.Objects.Where(boardObject => NameWithoutLook(boardObject) == name).ToList();
        // Prefer a key far from its box, because the tutorial's text would hide a box beside it.
        if (level.Boxes is [var box, ..]) alike.Sort((a, b) => Distance(b, box).CompareTo(Distance(a, box)));
        // The player doesn't know objects hidden by events yet. Prefer the highest one, since it is the most visible.
        else if (alike is [{ HiddenGroup: not null }, ..]) alike.Sort(static (a, b) => b.Node.WorldPosition.Y.CompareTo(a.Node.WorldPosition.Y));
        return alike.Find(static boardObject => LevelPlayer.TapPointOf(boardObject) is not null) ?? alike.FirstOrDefault();

        // Crowns have several looks. The number of the look is appended to their name.
        static string NameWithoutLook(BoardObject boardObject) =>
            boardObject.HiddenGroup is null ? boardObject.Name : boardObject.Name.TrimEnd('1', '2', '3');

        static float Distance(BoardObject key, BoardObject box) => Vector3.Distance(key.Node.WorldPosition, box.Node.WorldPosition);
    }

    string? TargetNameOf(GuideConfigDB step)
    {
        const int lowestRow = 2;
        if (step.Path != "") return step.Path[(step.Path.LastIndexOf('/') + 1)..].ToLowerInvariant();
        return step.ID == Box ? level.NeededKeys.FirstOrDefault() : level.Targets.ElementAtOrDefault(lowestRow)?.Name;
    }

    /// <summary>
    /// In the first level, helps a player who has picked an object and then hesitates: points at the next one like it.
    /// </summary>
    public void HelpAfterHesitation(string pickedName)
    {
        if (UserModel.Instance.CurLevel != 1) return;
        int tap = ++tapCount;
        level.After(HesitationDelay, () =>
        {
            if (tap == tapCount && level.CanPickObjects && level.Objects.Any(boardObject => boardObject.Name == pickedName)) TutorialModel.Instance.ShowNextStepAbout(pickedName);
        });
    }

    /// <summary>Starts the tutorials that this level needs.</summary>
    public void AddGuide()
    {
        if (UserModel.Instance.CurLevel == 1)
        {
            level.Run(Welcome());
            return;
        }
        // The tutorial of the undo booster needs an object in the tray.
        if (BoosterModel.Instance.IsFirstFree(Booster.Undo) && level.Objects.FirstOrDefault(IsUnwanted) is { } unwanted)
            level.SendToTray(unwanted, ClearType.ClickClear);
        level.Run(Teach());

        IEnumerator<Wait> Welcome()
        {
            // The level is paused if the player switched to another window while the objects fell.
            yield return Wait.Until(() => level.AcceptsTouches);
            Show(FirstTap);
        }

        IEnumerator<Wait> Teach()
        {
            yield return GuideDelay;
            yield return Wait.Until(() => level.AcceptsTouches);
            // Fast players may have picked the key by now.
            if (NewKey is { } key && level.Objects.Any(boardObject => boardObject.Name == key)) Show(Box);
            else if (IsOnBoard(ObjectKind.Crown) && IsNew(Crown)) Show(Crown);
            else if (IsOnBoard(ObjectKind.BuildStar) && IsNew(BuildStar)) Show(BuildStar);
            else
            {
                foreach (var booster in boosters)
                    if (BoosterModel.Instance.IsFirstFree(booster.Type) && IsNew(booster.Guide)) Show(booster.Guide);
            }
        }

        bool IsUnwanted(BoardObject boardObject) =>
            boardObject.Kind == ObjectKind.Ordinary && level.Targets.All(target => target.Name != boardObject.Name);

        bool IsOnBoard(CollectType kind) => level.Objects.Any(boardObject => boardObject.Kind == kind);

        static void Show(int step) => TutorialModel.Instance.ShowStep(step);
    }

    static bool IsNew(int step) => !TutorialModel.Instance.IsDone(step);
}

namespace Tumbletray.Game;

/// <summary>Fetches what is missing for a set of three of a target, even from under the heap and out of closed boxes.</summary>
sealed class MagnetBooster(RunningLevel level) : LevelBooster(level)
{
    const string NotNow = TextId.NotRightNow, NoRoom = "ID938";
    const int SetSize = Tray<BoardObject>.SetSize;

    /// <summary>The positions of the magnet, over the lower half of the board, and of its poles, above the tray.</summary>
    static readonly Vector3 pullPosition = new(0, -0.5f, 3), polesPosition = new(0, -1.55f, 0.5f);

    bool isPulling;

    public override string? RefusalTextId => isPulling ? NotNow : FindTargets().RefusalTextId;

    /// <summary>
    /// Returns the targets that can be fetched now, or why there are none. If the tray already holds some, only those count.
    /// </summary>
    (string[] Names, string? RefusalTextId) FindTargets()
    {
        int freeSlots = TrayDisplay.SlotCount - Level.Tray.SingleCount;
        string[] openTargets = [.. Level.Targets.Where(static target => !target.IsComplete).Select(static target => target.Name)];
        string[] choices = [.. openTargets.Where(name => MissingCount(name) < SetSize)];
        if (choices.Length == 0) choices = [.. openTargets.Intersect(Level.Objects.Select(static boardObject => boardObject.Name))];
        // Targets that aren't on the board are in closed boxes.
        if (choices.Length == 0) choices = openTargets;
        if (choices.Length == 0) return ([], NotNow);
        string[] fitting = [.. choices.Where(name => MissingCount(name) <= freeSlots)];
        return (fitting, fitting.Length > 0 ? null : NoRoom);
    }

    /// <summary>Returns how many objects the tray needs to complete a set.</summary>
    int MissingCount(string name)
    {
        var tray = Level.Tray;
        return SetSize - tray.Objects.Count(boardObject => boardObject.Name == name && !tray.IsInSet(boardObject));
    }

    public override void Use(RectNode button)
    {
        string name = FindTargets().Names.PickRandom()!;
        var fetched = Level.FetchObjects(name, MissingCount(name));
        SoundManager.Instance.PlaySound("magnet.mp3");
        for (int i = 0; i < fetched.Count; i++)
        {
            var boardObject = fetched[i];
            float delay = 0.22f + 0.09f * i;
            var detour = new Detour(polesPosition + new Vector3(0.42f * (i - 1), 0, 0.1f * i), delay);
            Level.SendToTray(boardObject, ClearType.MagnetClear, detour);
            Effects.AddOverlay(new Thunder(() => Effects.PositionOf(boardObject.Node), () => polesPosition, seconds: delay + 0.45f));
        }
        isPulling = true;
        Effects.Dim(seconds: 1.1f);
        Effects.AddProp("magnet", Effects.PositionOf(button) with { Z = 3 }, magnet => magnet.Run(Pull(magnet)));
    }

    IEnumerator<Wait> Pull(Node magnet)
    {
        magnet.Scale = new(0.6f);
        magnet.Rotation = Node.FromAngles(new(0, 0, 32));
        magnet.MoveTo(pullPosition, 0.22f, Ease.OutBack);
        magnet.ScaleTo(3, 0.25f, Ease.OutBack);
        yield return 0.24f;
        Effects.Burst(polesPosition, 1.1f, ParticleEffects.Pull with { Duration = 0.4f });
        magnet.ShakeAngles(new(0, 0, 5), 0.55f, swingsPerSecond: 30, fade: false);
        yield return 0.5f;
        // The fetched objects hit the poles.
        Effects.Shake(strength: 9, seconds: 0.25f);
        magnet.ScaleTo(new Vector3(3.3f, 2.7f, 3), 0.07f);
        yield return 0.1f;
        magnet.ScaleTo(0, 0.25f, Ease.InBack);
        magnet.MoveTo(pullPosition + Vector3.UnitY, 0.25f, Ease.InQuad);
        isPulling = false;
        yield return 0.3f;
        magnet.Destroy();
    }
}

namespace Tumbletray.Game;

/// <summary>Fetches what is missing for a set of three of a target, even from under the heap and out of closed boxes.</summary>
sealed class MagnetBooster(LevelGameContoller level) : LevelBooster(level)
{
    const string Busy = "ID764", NoRoom = "ID938";

    /// <summary>The positions of the magnet, over the lower half of the board, and of its poles, above the tray.</summary>
    static readonly Vector3 place = new(0, -0.5f, 3), poles = new(0, -1.55f, 0.5f);

    bool isPulling;

    public override string? Refusal => isPulling ? Busy : Choose().Refusal;

    /// <summary>Chooses what to fetch. Targets that the tray already holds come first.</summary>
    (string Name, int Count, string? Refusal) Choose()
    {
        const int set = Tray<MatchModel>.GroupSize;
        var tray = Level.GameChechItems;
        int free = GameCheckItems.Slots - tray.CountFail;
        string[] open = [.. Level.ListTaget.Where(static target => !target.IsFinshed).Select(static target => target.Name)];
        var begun = tray.Things.Where(thing => !tray.IsCleaing(thing) && open.Contains(thing.Name)).ToLookup(static thing => thing.Name);
        if (begun.Count > 0)
        {
            var fitting = begun.Where(kind => set - kind.Count() <= free).ToArray();
            return fitting.Draw() is { } chosen ? (chosen.Key, set - chosen.Count(), null) : ("", 0, NoRoom);
        }
        if (free < set) return ("", 0, NoRoom);
        string[] onBoard = [.. Level.Items.Select(static thing => thing.Name).Distinct().Intersect(open)];
        return (onBoard.Length > 0 ? onBoard : open).Draw() is { } name ? (name, set, null) : ("", 0, Busy);
    }

    public override void Use(RectNode button)
    {
        var (name, count, _) = Choose();
        var fetched = Level.Fetch(name, count);
        SoundManager.Instance.PlaySound("magnet.mp3");
        for (int i = 0; i < fetched.Count; i++)
        {
            var thing = fetched[i];
            float delay = 0.22f + 0.09f * i;
            Level.OnClickItem(thing, ClearType.MagnetClear, new(poles + new Vector3(0.42f * (i - 1), 0, 0.1f * i), delay));
            Show.Light(new Thunder(() => Show.PlaceOf(thing.Node), () => poles, delay + 0.45f));
        }
        isPulling = true;
        Show.Dim(1.1f);
        Show.Prop("magnet", Show.PlaceOf(button) with { Z = 3 }, magnet => magnet.Run(Pull(magnet)));
    }

    IEnumerator<Wait> Pull(Node magnet)
    {
        magnet.Scale = new(0.6f);
        magnet.Rotation = Node.FromAngles(new(0, 0, 32));
        magnet.MoveTo(place, 0.22f, Ease.OutBack);
        magnet.ScaleTo(3, 0.25f, Ease.OutBack);
        yield return 0.24f;
        Show.Burst(poles, 1.1f, Bursts.Pull with { Seconds = 0.4f });
        magnet.ShakeAngles(new(0, 0, 5), 0.55f, swings: 30, fade: false);
        yield return 0.5f;
        // The fetched objects hit the poles.
        Show.Shake(9, 0.25f);
        magnet.ScaleTo(new Vector3(3.3f, 2.7f, 3), 0.07f);
        yield return 0.1f;
        magnet.ScaleTo(0, 0.25f, Ease.InBack);
        magnet.MoveTo(place + Vector3.UnitY, 0.25f, Ease.InQuad);
        isPulling = false;
        yield return 0.3f;
        magnet.Destroy();
    }
}

namespace Tumbletray.Game;

/// <summary>
/// Handles touches on the board. The object under a finger glows and grows at once. Sliding the finger moves on to another object, sliding
/// it off lets go, and lifting it picks the object. A finger between objects gets the nearest one.
/// </summary>
public sealed class SelectController(LevelGameContoller level) : Component
{
    const uint Layers = 1 << Board.ItemLayer | 1 << Board.TrayLayer;
    const float SoundGap = 0.05f;

    MatchModel? target;
    int _fingerId;
    bool hasPicked;
    float selectSoundGap;

    protected override void OnUpdate()
    {
        selectSoundGap -= Host.Current.Clock.RealDelta;
        if (target is { IsDestroyed: true } or { IsOnBoard: false }) target = null;
        if (!level.IsCanCLickSet)
        {
            Switch(null);
            return;
        }
        var touches = Host.Current.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
            if (touches[i].Target is null && !IsTooMuch(touches[i])) Follow(touches[i]);
    }

    /// <summary>
    /// Whether a touch is the second half of a double click that has already picked an object. It would pick whatever lay below.
    /// </summary>
    bool IsTooMuch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began) hasPicked &= touch.IsSecondClick;
        return touch.IsSecondClick && hasPicked;
    }

    void Follow(Touch touch)
    {
        // While one finger holds an object, another one can only tap.
        bool isFirst = target is null || touch.Finger == _fingerId;
        switch (touch.Phase)
        {
            case TouchPhase.Began or TouchPhase.Moved when isFirst:
                _fingerId = touch.Finger;
                if (target is null || !IsUnder(touch.Position, target)) Switch(Pick(touch.Position));
                break;
            case TouchPhase.Ended:
                // Objects may have moved under the finger, so the one that glows counts.
                var picked = isFirst ? target : Pick(touch.Position);
                if (isFirst) Switch(null);
                if (picked is null) break;
                hasPicked = true;
                level.MouseUp(picked);
                break;
            case TouchPhase.Cancelled when isFirst:
                Switch(null);
                break;
        }
    }

    void Switch(MatchModel? thing)
    {
        if (thing is not null && !level.Lessons.IsOffered(thing)) thing = null;
        if (thing == target) return;
        target?.OnMouseExits();
        target = thing;
        if (thing is null) return;
        thing.OnMouseOvers();
        if (selectSoundGap > 0) return;
        selectSoundGap = SoundGap;
        SoundManager.Instance.PlaySound("select_mode_down.mp3");
    }

    /// <summary>
    /// Returns the object at a point of the screen or, if there is none, the nearest one within a finger's width. An object that a tutorial
    /// points at comes first.
    /// </summary>
    internal static MatchModel? Pick(Vector2 point)
    {
        const float shownSize = 80;
        var camera = GameController.Instance.ItemCamera!;
        var shown = LevelGameContoller.Instance.Lessons.Guided;
        if (shown is not null && Vector2.Distance(camera.ToScreen(shown.Node.WorldPosition), point) < shownSize) return shown;
        foreach (var hit in Cast(0))
            if (ThingOf(hit) is { } thing && IsUnder(point, thing)) return thing;
        MatchModel? nearest = null;
        float least = float.MaxValue;
        foreach (var hit in Cast(LevelGameContoller.Instance.FingerWidth))
        {
            float away = Vector2.Distance(camera.ToScreen(hit.Point), point);
            if (away >= least) continue;
            (least, nearest) = (away, ThingOf(hit));
        }
        return nearest;

        ReadOnlySpan<Hit> Cast(float radius) => Host.Current.Physics.Cast(camera.FromScreen(point, 0), camera.Forward, Layers, radius);

        static MatchModel? ThingOf(in Hit hit) => hit.Body.Node.Get<MatchModel>();
    }

    /// <summary>Whether the object itself is at a point, and not only the simpler hull that it collides with.</summary>
    static bool IsUnder(Vector2 point, MatchModel thing)
    {
        var camera = GameController.Instance.ItemCamera!;
        return thing.Node.Get<Model>()!.IsMetBy(camera.FromScreen(point, 0), camera.Forward);
    }
}

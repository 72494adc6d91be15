namespace Tumbletray.Game;

/// <summary>
/// Fingers on the board: what lies under one glows and grows at once, sliding changes it, sliding off lets go, lifting
/// takes it. A finger between things gets the nearest.
/// </summary>
public sealed class SelectController(LevelGameContoller level) : Component
{
    const float FingerWidth = 0.3f, SoundGap = 0.05f;

    MatchModel? target;
    int _fingerId;
    float selectSoundGap;
    bool _isStart;

    /// <summary>From now on things can be picked.</summary>
    public void StartSelet() => _isStart = true;

    public void CloseStart()
    {
        _isStart = false;
        CloseAll();
    }

    public void CloseAll() => Switch(null);

    protected override void OnUpdate()
    {
        if (!_isStart) return;
        selectSoundGap -= Host.Current.Clock.RealDelta;
        if (target is { IsDestroyed: true } or { IsInGameCheckItems: true }) target = null;
        var touches = Host.Current.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
            if (touches[i].Target is null) Follow(touches[i]);
    }

    void Follow(Touch touch)
    {
        if (target is not null && touch.Finger != _fingerId && touch.Phase != TouchPhase.Ended) return;
        switch (touch.Phase)
        {
            case TouchPhase.Began or TouchPhase.Moved:
                _fingerId = touch.Finger;
                Switch(Pick(touch.Position));
                break;
            case TouchPhase.Ended:
                var picked = Pick(touch.Position);
                if (touch.Finger == _fingerId) Switch(null);
                if (picked is not null) level.MouseUp(picked);
                break;
            case TouchPhase.Cancelled:
                Switch(null);
                break;
        }
    }

    void Switch(MatchModel? thing)
    {
        if (thing is not null && !level.IsOffered(thing)) thing = null;
        if (thing == target) return;
        target?.OnMouseExits();
        target = thing;
        if (thing is null) return;
        thing.OnMouseOvers();
        if (selectSoundGap > 0) return;
        selectSoundGap = SoundGap;
        SoundManager.Instance.PlaySound("select_mode_down.mp3");
    }

    /// <summary>What lies under a point of the screen or, if nothing does, nearest to it.</summary>
    internal static MatchModel? Pick(Vector2 point)
    {
        var camera = GameController.Instance.ItemCamera!;
        Vector3 from = camera.FromScreen(point, 0), along = camera.Forward;
        foreach (var hit in Host.Current.Physics.Cast(from, along, camera.Layers))
            if (hit.Body.Node.Get<Model>() is { } seen && seen.IsMetBy(from, along)) return hit.Body.Node.Get<MatchModel>();
        MatchModel? nearest = null;
        float least = float.MaxValue;
        foreach (var hit in Host.Current.Physics.Cast(from, along, camera.Layers, FingerWidth))
        {
            float away = Vector2.Distance(camera.ToScreen(hit.Point), point);
            if (away >= least) continue;
            (least, nearest) = (away, hit.Body.Node.Get<MatchModel>());
        }
        return nearest;
    }
}

namespace Tumbletray.Game;

/// <summary>
/// Handles touches on the board. The object under a finger glows and grows at once. Sliding the finger moves on to another object, sliding
/// it off lets go, and lifting it picks the object. A finger between objects gets the nearest one.
/// </summary>
public sealed class SelectController(RunningLevel level) : Component
{
    const uint Layers = 1 << Board.ItemLayer | 1 << Board.TrayLayer;

    /// <summary>The minimum time between two sounds of touching an object, in seconds.</summary>
    const float MinSoundInterval = 0.05f;

    BoardObject? touchedItem;
    int firstFinger;

    /// <summary>Whether the last click has picked an object, so that a double click's second half must not pick another one.</summary>
    bool hasPicked;

    /// <summary>The remaining seconds in which the sound of touching an object isn't repeated.</summary>
    float soundCooldown;

    protected override void OnUpdate()
    {
        soundCooldown -= Host.Current.Clock.RealDelta;
        if (touchedItem is { IsDestroyed: true } or { IsOnBoard: false }) touchedItem = null;
        if (!level.AcceptsTouches)
        {
            SetTouchedItem(null);
            return;
        }
        var touches = Host.Current.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            // Touches with a target belong to the interface.
            if (touch.Target is not null) continue;
            if (touch.Phase == TouchPhase.Began && !touch.IsSecondClick) hasPicked = false;
            // After the first half of a double click has picked an object, the second half would pick whatever lay below.
            if (!touch.IsSecondClick || !hasPicked) HandleTouch(touch);
        }
    }

    void HandleTouch(Touch touch)
    {
        // While one finger holds an object, another one can only tap.
        bool isFirstFinger = touchedItem is null || touch.Finger == firstFinger;
        switch (touch.Phase)
        {
            case TouchPhase.Began or TouchPhase.Moved when isFirstFinger:
                firstFinger = touch.Finger;
                if (touchedItem is null || !IsAt(touch.Position, touchedItem)) SetTouchedItem(ItemAt(touch.Position));
                break;
            case TouchPhase.Ended:
                // Objects may have moved under the finger, so the one that glows counts.
                var picked = isFirstFinger ? touchedItem : ItemAt(touch.Position);
                if (isFirstFinger) SetTouchedItem(null);
                if (picked is null) break;
                hasPicked = true;
                level.MouseUp(picked);
                break;
            case TouchPhase.Cancelled when isFirstFinger:
                SetTouchedItem(null);
                break;
        }
    }

    void SetTouchedItem(BoardObject? item)
    {
        if (item is not null && !level.Tutorials.CanPick(item)) item = null;
        if (item == touchedItem) return;
        touchedItem?.EndHighlight();
        touchedItem = item;
        if (item is null) return;
        item.Highlight();
        if (soundCooldown > 0) return;
        soundCooldown = MinSoundInterval;
        SoundManager.Instance.PlaySound("select_mode_down.mp3");
    }

    /// <summary>
    /// Returns the object at a point of the screen or, if there is none, the nearest one within a finger's width. An object that a tutorial
    /// points at comes first.
    /// </summary>
    internal static BoardObject? ItemAt(Vector2 point)
    {
        const float guidedRadius = 80;
        var camera = GameController.Instance.ItemCamera!;
        var guided = RunningLevel.Instance.Tutorials.GuidedItem;
        if (guided is not null && Vector2.Distance(camera.ToScreen(guided.Node.WorldPosition), point) < guidedRadius) return guided;
        foreach (var hit in Cast(radius: 0))
            if (ItemOf(hit) is { } item && IsAt(point, item)) return item;
        BoardObject? nearest = null;
        float nearestDistance = float.MaxValue;
        foreach (var hit in Cast(LevelFeel.Instance.TouchTolerance))
        {
            float distance = Vector2.Distance(camera.ToScreen(hit.Point), point);
            if (distance >= nearestDistance) continue;
            nearestDistance = distance;
            nearest = ItemOf(hit);
        }
        return nearest;

        ReadOnlySpan<Hit> Cast(float radius) => Host.Current.Physics.Cast(camera.FromScreen(point, 0), camera.Forward, Layers, radius);

        static BoardObject? ItemOf(in Hit hit) => hit.Body.Node.Get<BoardObject>();
    }

    /// <summary>Whether the object itself is at a point, and not only the simpler hull that it collides with.</summary>
    static bool IsAt(Vector2 point, BoardObject item)
    {
        var camera = GameController.Instance.ItemCamera!;
        return item.Node.Get<Model>()!.IsHitBy(camera.FromScreen(point, 0), camera.Forward);
    }
}

namespace Tumbletray.Game;

/// <summary>
/// Handles touches on the board. The object under a finger glows and grows at once. Sliding the finger moves on to another object, sliding
/// it off lets go, and lifting it picks the object. A finger between objects gets the nearest one.
/// </summary>
public sealed class SelectController(RunningLevel level) : Component
{
    const uint Layers = 1 << Board.ObjectLayer | 1 << Board.FrontLayer;

    /// <summary>The minimum time between two sounds of touching an object, in seconds.</summary>
    const float MinSoundInterval = 0.05f;

    BoardObject? touchedObject;
    int firstFinger;

    /// <summary>Whether the last tap has picked an object, so that a double tap's second half must not pick another one.</summary>
    bool hasPicked;

    /// <summary>The remaining seconds in which the sound of touching an object isn't repeated.</summary>
    float soundCooldown;

    protected override void OnUpdate()
    {
        soundCooldown -= Host.Current.Clock.RealDelta;
        if (touchedObject is { IsDestroyed: true } or { IsOnBoard: false }) touchedObject = null;
        if (!level.AcceptsTouches)
        {
            SetTouchedObject(null);
            return;
        }
        var touches = Host.Current.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            // Touches with a target belong to the interface.
            if (touch.Target is not null) continue;
            if (touch.Phase == TouchPhase.Began && !touch.IsSecondTap) hasPicked = false;
            // After the first half of a double tap has picked an object, the second half would pick whatever lay below.
            if (!touch.IsSecondTap || !hasPicked) HandleTouch(touch);
        }
    }

    void HandleTouch(Touch touch)
    {
        // While one finger holds an object, another one can only tap.
        bool isFirstFinger = touchedObject is null || touch.Finger == firstFinger;
        switch (touch.Phase)
        {
            case TouchPhase.Began or TouchPhase.Moved when isFirstFinger:
                firstFinger = touch.Finger;
                if (touchedObject is null || !IsAt(touch.Position, touchedObject)) SetTouchedObject(ObjectAt(touch.Position));
                break;
            case TouchPhase.Ended:
                // Objects may have moved under the finger, so the one that glows counts.
                var picked = isFirstFinger ? touchedObject : ObjectAt(touch.Position);
                if (isFirstFinger) SetTouchedObject(null);
                if (picked is null) break;
                hasPicked = true;
                level.OnObjectTapped(picked);
                break;
            case TouchPhase.Cancelled when isFirstFinger:
                SetTouchedObject(null);
                break;
        }
    }

    void SetTouchedObject(BoardObject? boardObject)
    {
        if (boardObject is not null && !level.Tutorials.CanPick(boardObject)) boardObject = null;
        if (boardObject == touchedObject) return;
        touchedObject?.EndHighlight();
        touchedObject = boardObject;
        if (boardObject is null) return;
        boardObject.Highlight();
        if (soundCooldown > 0) return;
        soundCooldown = MinSoundInterval;
        SoundManager.Instance.PlaySound("select_mode_down.mp3");
    }

    /// <summary>
    /// Returns the object at a point of the screen or, if there is none, the nearest one within a finger's width. An object that a tutorial
    /// points at comes first.
    /// </summary>
    internal static BoardObject? ObjectAt(Vector2 point)
    {
        const float guidedRadius = 80;
        var camera = GameController.Instance.ObjectCamera!;
        var guided = RunningLevel.Instance.Tutorials.GuidedObject;
        if (guided is not null && Vector2.Distance(camera.ToScreen(guided.Node.WorldPosition), point) < guidedRadius) return guided;
        foreach (var hit in Cast(radius: 0))
            if (ObjectOf(hit) is { } boardObject && IsAt(point, boardObject)) return boardObject;
        BoardObject? nearest = null;
        float nearestDistance = float.MaxValue;
        foreach (var hit in Cast(LevelFeel.Instance.TouchTolerance))
        {
            float distance = Vector2.Distance(camera.ToScreen(hit.Point), point);
            if (distance >= nearestDistance) continue;
            nearestDistance = distance;
            nearest = ObjectOf(hit);
        }
        return nearest;

        ReadOnlySpan<Hit> Cast(float radius) => Host.Current.Physics.Cast(camera.FromScreen(point, 0), camera.Forward, Layers, radius);

        static BoardObject? ObjectOf(in Hit hit) => hit.Body.Node.Get<BoardObject>();
    }

    /// <summary>Whether the object itself is at a point, and not only the simpler hull that it collides with.</summary>
    static bool IsAt(Vector2 point, BoardObject boardObject)
    {
        var camera = GameController.Instance.ObjectCamera!;
        return boardObject.Node.Get<Model>()!.IsHitBy(camera.FromScreen(point, 0), camera.Forward);
    }
}

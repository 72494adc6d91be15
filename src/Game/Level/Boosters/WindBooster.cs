namespace Tumbletray.Game;

/// <summary>Blows the heap up and stirs it, so that buried objects come to light.</summary>
sealed class WindBooster(LevelGameContoller level) : LevelBooster(level)
{
    /// <summary>Seconds in which the fan speeds up, and in which it blows.</summary>
    const float Start = 0.45f, Storm = 1.5f;

    bool isBlowing;

    public override string? Refusal => isBlowing ? "ID764" : null;

    public override void Use(RectNode button)
    {
        isBlowing = true;
        SoundManager.Instance.PlaySound("Item_Feng.mp3");
        Level.Things.Run(Blow());
        var from = Show.PlaceOf(button) with { Z = 4 };
        Show.Prop("wind_frame", from, frame => frame.Run(Turn(frame, turns: 0)));
        Show.Prop("wind_rotor", from, rotor => rotor.Run(Turn(rotor, turns: 9)));
    }

    IEnumerator<Wait> Blow()
    {
        const float lift = 3, high = 13, whirl = 8;
        yield return Start;
        var random = Host.Current.Random;
        var covered = Level.Items.Where(IsCovered).ToArray();
        foreach (var thing in Level.Items) thing.Throw(new(0, lift + 2 * random.NextSingle(), 0), new Vector3(Any(), Any(), Any()) * 9);
        // Covered objects rise higher, so that they fall last and lie on top.
        foreach (var thing in covered) thing.Rise(high + 2 * random.NextSingle());
        Show.Light(new WindStreaks(Storm) { Position = LevelShow.OnScreen(Show.PlaceOf(Level.Middle)) });
        Show.Shake(10, 0.5f);
        for (float time = 0; time < Storm; time += Clock.Step)
        {
            foreach (var thing in Level.Items)
            {
                var from = thing.Node.WorldPosition - Level.Middle;
                thing.Push(new Vector3(-whirl * from.Z, 0, whirl * from.X));
            }
            yield return Wait.Step;
        }
        isBlowing = false;

        float Any() => random.NextSingle() * 2 - 1;
    }

    static bool IsCovered(MatchModel thing)
    {
        var camera = GameController.Instance.ItemCamera!;
        foreach (var hit in Host.Current.Physics.Cast(camera.FromScreen(camera.ToScreen(thing.Node.WorldPosition), 0), camera.Forward, 1 << Board.ItemLayer))
            if (hit.Body.Node.Get<MatchModel>() is { } first) return first != thing;
        return false;
    }

    /// <summary>Moves a part of the fan to the middle of the board and spins it.</summary>
    IEnumerator<Wait> Turn(Node part, int turns)
    {
        part.Scale = new(0.6f);
        part.Rotation = Quaternion.Identity;
        part.MoveTo(Show.PlaceOf(Level.Middle) with { Z = 4 }, 0.35f, Ease.OutBack);
        part.ScaleTo(2.6f, 0.4f, Ease.OutBack);
        part.TurnTo(-360 * turns, Start + Storm, Ease.InOutQuad);
        yield return Start + Storm;
        part.ScaleTo(0, 0.3f, Ease.InBack);
        yield return 0.3f;
        part.Destroy();
    }
}

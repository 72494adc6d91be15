namespace Tumbletray.Game;

/// <summary>Blows the heap up and stirs it, so that buried objects come to light.</summary>
sealed class WindBooster(RunningLevel level) : LevelBooster(level)
{
    /// <summary>Seconds in which the fan speeds up, and in which it blows.</summary>
    const float SpeedUpSeconds = 0.45f, BlowSeconds = 1.5f;

    bool isBlowing;

    public override string? RefusalTextId => isBlowing ? TextId.NotRightNow : null;

    public override void Use(RectNode button)
    {
        isBlowing = true;
        SoundManager.Instance.PlaySound("Item_Feng.mp3");
        Level.Run(Blow());
        var start = Effects.PositionOf(button) with { Z = 4 };
        Effects.AddProp("wind_frame", start, frame => frame.Run(SpinPart(frame, turns: 0)));
        Effects.AddProp("wind_rotor", start, rotor => rotor.Run(SpinPart(rotor, turns: 9)));
    }

    IEnumerator<Wait> Blow()
    {
        const float liftSpeed = 3, coveredLiftSpeed = 13, whirlForce = 8;
        yield return SpeedUpSeconds;
        var random = Host.Current.Random;
        var covered = Level.Objects.Where(IsCovered).ToArray();
        foreach (var boardObject in Level.Objects)
            boardObject.Throw(velocity: new(0, liftSpeed + 2 * random.NextSingle(), 0), spin: new Vector3(RandomSigned(), RandomSigned(), RandomSigned()) * 9);
        // Covered objects rise higher, so that they fall last and lie on top.
        foreach (var boardObject in covered) boardObject.LiftOut(coveredLiftSpeed + 2 * random.NextSingle());
        Effects.AddOverlay(new WindStreaks(BlowSeconds) { Position = LevelEffects.ToInterface(Effects.PositionOf(Level.Board.Middle)) });
        Effects.Shake(strength: 10, seconds: 0.5f);
        for (float time = 0; time < BlowSeconds; time += Clock.Step)
        {
            foreach (var boardObject in Level.Objects)
            {
                // Push the object around the middle of the board.
                var offset = boardObject.Node.WorldPosition - Level.Board.Middle;
                boardObject.Push(new Vector3(-whirlForce * offset.Z, 0, whirlForce * offset.X));
            }
            yield return Wait.Step;
        }
        isBlowing = false;

        float RandomSigned() => random.NextSingle() * 2 - 1;
    }

    static bool IsCovered(BoardObject boardObject)
    {
        var camera = GameController.Instance.ObjectCamera!;
        var screenPoint = camera.ToScreen(boardObject.Node.WorldPosition);
        foreach (var hit in Host.Current.Physics.Cast(camera.FromScreen(screenPoint, 0), camera.Forward, 1 << Board.ObjectLayer))
            if (hit.Body.Node.Get<BoardObject>() is { } first) return first != boardObject;
        return false;
    }

    /// <summary>Moves a part of the fan to the middle of the board and spins it.</summary>
    IEnumerator<Wait> SpinPart(Node part, int turns)
    {
        part.Scale = new(0.6f);
        part.Rotation = Quaternion.Identity;
        part.MoveTo(Effects.PositionOf(Level.Board.Middle) with { Z = 4 }, 0.35f, Ease.OutBack);
        part.ScaleTo(2.6f, 0.4f, Ease.OutBack);
        part.TurnTo(-360 * turns, SpeedUpSeconds + BlowSeconds, Ease.InOutQuad);
        yield return SpeedUpSeconds + BlowSeconds;
        part.ScaleTo(0, 0.3f, Ease.InBack);
        yield return 0.3f;
        part.Destroy();
    }
}

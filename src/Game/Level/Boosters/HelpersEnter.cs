namespace Tumbletray.Game;

/// <summary>
/// Lightning and clock boosters that help at the start of a level, after a loss or from a gift parcel. They run onto the board, do their
/// work and disappear. The level waits for them.
/// </summary>
sealed class HelpersEnter(LevelGameContoller level)
{
    const float Outside = 4, Aside = 1.15f, Run = 0.5f, Height = 0.35f;

    LevelShow Show => level.Show;

    /// <param name="seconds">The seconds that the clock adds; 0 leaves it out.</param>
    /// <param name="strikes">For each strike of lightning, the number of sets to clear, and the number if only targets are left.</param>
    public IEnumerator<Wait> Play(int seconds, IReadOnlyList<(int Sets, int TargetSets)> strikes, bool isSuper = false, bool isStorm = false)
    {
        bool hasClock = seconds > 0, hasLightning = strikes.Count > 0;
        if (!hasClock && !hasLightning) yield break;
        var cover = level.Things.Add(new Node("Helpers"));
        cover.HoldsLevel();
        float place = hasClock && hasLightning ? Aside : 0;
        string lightning = isSuper ? "rocket" : isStorm ? "flashgift" : "lightning";
        Show.Dim(hasLightning ? 2.1f : 1.5f);
        int busy = 0;
        if (hasClock) Enter("clock", Outside, place, clock => BringTime(clock, seconds));
        if (hasLightning) Enter(lightning, -Outside, -place, figure => Discharge(figure, strikes, isSuper, isStorm));
        yield return Wait.Until(() => busy == 0);
        cover.Destroy();

        void Enter(string thing, float from, float to, Func<Node, IEnumerator<Wait>> act)
        {
            busy++;
            Show.Prop(thing, new(from, Height - 0.6f, 2), figure => figure.Run(Act(figure)));

            IEnumerator<Wait> Act(Node figure)
            {
                figure.Scale = new(2.6f);
                // It runs in leaning forward, then brakes and straightens up.
                var upright = MatchModel.Facing;
                figure.Rotation = Node.FromAngles(new(0, 0, from > 0 ? 18 : -18)) * upright;
                figure.JumpTo(new(to, Height, 2), 0.35f, Run, hops: 3);
                yield return Run;
                figure.TurnTo(upright, 0.12f);
                figure.ScaleTo(new Vector3(3, 2.2f, 2.6f), 0.07f);
                yield return 0.07f;
                figure.ScaleTo(2.8f, 0.25f, Ease.OutBack);
                yield return 0.2f;
                yield return Wait.For(act(figure));
                busy--;
                figure.Destroy();
            }
        }
    }

    IEnumerator<Wait> BringTime(Node clock, int seconds)
    {
        clock.ShakeAngles(new(0, 0, 14), 0.55f, swings: 18, fade: false);
        clock.ScaleTo(3.2f, 0.5f, Ease.InSine);
        yield return 0.55f;
        var place = Show.PlaceOf(clock);
        Show.Burst(place, 1.3f, Bursts.Flash, Bursts.Merge);
        clock.ScaleTo(0, 0.15f, Ease.InBack);
        level.BringTime(place, seconds);
        yield return 0.35f;
    }

    IEnumerator<Wait> Discharge(Node figure, IReadOnlyList<(int Sets, int TargetSets)> strikes, bool isSuper, bool isStorm)
    {
        float charge = isSuper ? 1.1f : 0.8f;
        SoundManager.Instance.PlaySound(isSuper ? "superBeforeRocket.mp3" : "beforeRocket.mp3");
        figure.ShakePosition(new(0.05f, 0.05f, 0), charge, swings: 40, fade: false);
        figure.ScaleTo(3.7f, charge, Ease.InQuad);
        for (int spark = 0; spark < 4; spark++)
        {
            Show.Burst(Show.PlaceOf(figure), 0.8f, Bursts.Sparks);
            yield return charge / 4;
        }
        var place = Show.PlaceOf(figure);
        Show.Burst(place, 1.8f, Bursts.Flash, Bursts.Wave, Bursts.Sparks);
        Show.Shake(14, 0.3f);
        figure.ScaleTo(0, 0.18f, Ease.InBack);
        foreach (var (sets, targetSets) in strikes)
            if (isStorm) level.Lightning.Storm(sets);
            else yield return level.Lightning.Strike(sets, targetSets, place) * 0.6f;
        yield return 0.2f;
    }
}

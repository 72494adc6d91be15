namespace Tumbletray.Game;

/// <summary>A piece of work on a part of a home.</summary>
/// <param name="Part">The index of the part in <see cref="Home.Parts"/>.</param>
/// <param name="Variant">The number of the part's variant that replaces the previous one; 0 is how the player finds the part.</param>
/// <param name="Sound">The name of the sound; "" for none.</param>
readonly record struct BuildTask(int Part, int Variant, string Sound);

/// <summary>
/// Replays the construction of a whole home. A tap skips to the end. This belongs in front of the home, but behind everything that can
/// still be tapped.
/// </summary>
sealed class HomeReplay : RectNode
{
    const float TaskInterval = 0.45f, EndPause = 1;

    readonly Button skip;
    bool isSkipped;

    public HomeReplay()
    {
        Anchor = Anchor.Fill;
        Children = [skip = new Button { Anchor = Anchor.Fill, Active = false, Tapped = () => isSkipped = true }];
    }

    internal bool IsPlaying => skip.IsLive;

    /// <summary>Replays a permanent home.</summary>
    public IEnumerator<Wait> Play(Home home, int homeId) =>
        Play(home, (HomeTables.Instance.GetSteps(homeId) ?? []).Select(static (step, i) => new BuildTask(i, Variant: 1, step.Audio)));

    public IEnumerator<Wait> Play(Home home, IEnumerable<BuildTask> tasks)
    {
        skip.Active = true;
        isSkipped = false;
        for (int i = 0; i < home.Parts.Count; i++) home.ShowPart(i, variant: 0);
        foreach (var (part, variant, sound) in tasks)
        {
            if (isSkipped)
            {
                home.ShowPart(part, variant);
                continue;
            }
            home.Build(part, variant);
            if (sound != "") SoundManager.Instance.PlaySound(sound);
            yield return Pause(TaskInterval);
        }
        if (!isSkipped) yield return Pause(HomeStep.BuildSeconds);
        skip.Active = false;
        SoundManager.Instance.PlaySound("appear_2.mp3");
        Add(new RectNode { Offset = new(0, 300), Components = [new Particles(ParticleEffects.Confetti)] }).Destroy(delay: 5);
        home.Cheer();
        yield return EndPause;
    }

    Wait Pause(float seconds)
    {
        double end = Host.Current.Clock.Now + seconds;
        return Wait.Until(() => isSkipped || Host.Current.Clock.Now >= end);
    }
}

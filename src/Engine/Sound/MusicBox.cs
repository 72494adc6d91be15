namespace Tumbletray.Engine;

/// <summary>Keeps one track of music going. The latest request wins, however long each takes to render.</summary>
sealed class MusicBox(Mixer mixer)
{
    const int RenderedTracks = 3;

    readonly List<Sound> rendered = [];
    Sound? playing, wanted;

    /// <summary>Until the new track is ready the old one plays on, and so it does when it is asked for again.</summary>
    public void Play(Sound track) => wanted = track;

    public void Update()
    {
        if (wanted is not { Rendering.IsCompleted: true } next) return;
        wanted = null;
        if (next == playing) return;
        playing = next;
        mixer.ChangeTrack(next);

        // A track takes 5 to 15 MB. The hall's, a level's and that of a place take turns.
        rendered.Remove(next);
        rendered.Add(next);
        if (rendered.Count <= RenderedTracks) return;
        rendered[0].Forget();
        rendered.RemoveAt(0);
    }
}

namespace Tumbletray.Engine;

/// <summary>Keeps one track of music playing. The latest request wins, however long each track takes to render.</summary>
sealed class MusicPlayer(Mixer mixer)
{
    const int MaxKeptTracks = 3;

    readonly List<Sound> keptTracks = [];
    Sound? playing, requested;

    /// <summary>
    /// Requests a track. The present one plays on until the new one is ready, and isn't interrupted if it is requested again.
    /// </summary>
    public void Play(Sound track) => requested = track;

    public void Update()
    {
        // Reading Rendering also starts it.
        if (requested is not { Rendering.IsCompleted: true } next) return;
        requested = null;
        if (next == playing) return;
        playing = next;
        mixer.ChangeTrack(next);

        // A track takes 5 to 15 MB. The ones kept are usually those of the hall, of a level and of one other place.
        keptTracks.Remove(next);
        keptTracks.Add(next);
        if (keptTracks.Count <= MaxKeptTracks) return;
        keptTracks[0].ReleaseSamples();
        keptTracks.RemoveAt(0);
    }
}

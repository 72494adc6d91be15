namespace Tumbletray.Game;

/// <summary>Plays the game's own short films as the videos of the schedule.</summary>
sealed class FilmPlayer : Singleton<FilmPlayer>, IModel, IVideoPlayer
{
    void IModel.Init() { }

    void IVideoPlayer.Prepare() => UIFilmView.Prepare();

    void IVideoPlayer.Close() => UIManager.Instance.Hide<UIFilmView>();

    void IVideoPlayer.Play(bool mustWatchToEnd, Action<bool> done) => UIFilmView.OnShow(mustWatchToEnd, done);
}

/*
 * Registers picture scenes that each open the view on a chosen film, given by its index in the
 * films array.
 */
namespace Tumbletray.Game;

public sealed partial class UIFilmView
{
    static void Show(Host host, int film)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // Must precede OnShow, because the view's constructor takes its film by this number.
        host.Store.SetInt(FilmQueue.Key, film);
        OnShow(mustWatchToEnd: true, _ => { });
    }

    [PictureScene("film-fishing")]
    static void Fishing(Host host) => Show(host, film: 0);

    [PictureScene("film-leave")]
    static void Leaving(Host host)
    {
        Show(host, film: 2);
        // The film must be watched to the end, so this opens the question instead of closing.
        UIManager.Instance.GetView<UIFilmView>()!.OnCloseClick();
    }

    [PictureScene("film-morning")]
    static void Morning(Host host) => Show(host, film: 1);

    [PictureScene("film-seed")]
    static void Seed(Host host) => Show(host, film: 2);

    [PictureScene("film-hats")]
    static void Hats(Host host) => Show(host, film: 3);

    [PictureScene("film-race")]
    static void Race(Host host) => Show(host, film: 4);
}

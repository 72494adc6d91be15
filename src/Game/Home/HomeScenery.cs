namespace Tumbletray.Game;

/// <summary>
/// The player's home behind the hall, as far as it is built. It is fetched when it is first seen, so that headless play never
/// waits for it.
/// </summary>
public sealed class HomeScenery : RectNode
{
    const float FadeTime = 0.25f;

    Showpiece? place;
    int number;

    public HomeScenery() => this.Follow(ShowProgress, EventEnum.UpdateAreaLight);

    /// <summary>Null while it is on its way.</summary>
    public Home? Home { get; private set; }

    public bool IsComing => place is { IsComing: true };

    /// <summary>Steps are shown as they are built, not as soon as they are paid.</summary>
    public bool IsBuilding { get; set; }

    /// <summary>Asks for it ahead of time.</summary>
    public void Fetch()
    {
        if (place is null) ShowProgress();
        place!.Fetch();
    }

    /// <summary>Shows the home that the player has come to, and what is built of it.</summary>
    public void ShowProgress()
    {
        var home = HomeModel.Instance.Data;
        if (home.CurHomeLv != number) Change(home.CurHomeLv);
        if (!IsBuilding) Home?.Show(home.CurHomeProcess);
    }

    void Change(int to)
    {
        number = to;
        Home = null;
        if (place is { IsAsked: true } old) old.Destroy(delay: FadeTime);
        else place?.Destroy();
        place = Add(new Showpiece(show => AreaManger.Instance.Load(to, come =>
        {
            if (to != number) return;
            Home = come;
            come.Show(HomeModel.Instance.Data.CurHomeProcess);
            show(come);
        })));
    }
}

/*
 * Shows Maple House alone in two picture scenes, one passing int.MaxValue to its Show method and
 * one passing 0, over the home's own sky or a default one.
 */
namespace Tumbletray.Art;

/// <summary>The homes to look at by themselves.</summary>
static class HomeSheet
{
    [PictureScene("home")]
    static void Done(Host host) => Show(host, new MapleHouse());

    [PictureScene("home-empty")]
    static void Empty(Host host) => Show(host, new MapleHouse(), 0);

    static void Show(Host host, Home home, int built = int.MaxValue)
    {
        host.Screen.Add(new RectNode { Anchor = Anchor.Fill, Order = -1, Children = [home.Sky ?? new Sky()] });
        host.World.Add(home);
        home.Show(built);
    }
}

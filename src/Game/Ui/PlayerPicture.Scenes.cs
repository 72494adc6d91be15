/*
 * Lays out sample faces, team logos and names on one screen to compare their looks. Picture builds
 * the stack from four local functions, which create a node, call its Show and return it. The faces
 * cover all twelve avatars, then the three frames that a player can choose, in a large and a small
 * size.
 */
namespace Tumbletray.Game;

public sealed partial class FrameCom // alias PlayerPicture
{
    [PictureScene("faces")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        host.Screen.Add(new Scenery(0xA9C4FF, 0xE6EEFF) { Order = 5 });
        host.Screen.Add(new Stack
        {
            Order = 6, Vertical = true, Gap = 40,
            Children =
            [
                new Stack
                {
                    Columns = 4, Gap = 40,
                    Children = [.. Enumerable.Range(1, 12).Select(i => Face(PlayerLook.Plain with { Icon = $"{i}" }, size: 200))],
                },
                new Stack { Columns = 3, Gap = 40, Children = [.. Enumerable.Range(0, 3).Select(i => DecoratedFace(i + 4, frame: i, size: 280))] },
                new Stack
                {
                    Gap = 40,
                    Children =
                    [
                        .. Enumerable.Range(0, 3).Select(i => DecoratedFace(i + 7, frame: i, size: 116)),
                        .. Enumerable.Range(1, 5).Select(TeamLogo),
                    ],
                },
                .. Enumerable.Range(0, 3).Select(Name),
            ],
        });

        // The badge follows from the frame, so three faces cover both: frame 0 comes with medal 1,
        // frame 2 with medal 3.
        static PlayerPicture DecoratedFace(int icon, int frame, float size) =>
            Face(new($"{icon}", frame, NameStyle: 0, Badge: frame + 1), size);

        static PlayerPicture Face(PlayerLook look, float size)
        {
            // The size must be set before Show, which picks the finer pictures by the width at
            // that moment. From 230 units on they are used, so by 280 here but not by 200 or 116.
            var face = new PlayerPicture { Size = new(size) };
            face.Show(look);
            return face;
        }

        static TeamLogo TeamLogo(int league)
        {
            var picture = new TeamLogo { Size = new(116) };
            // Leagues 1 to 5 give the logos 3, 6, 9, 12 and 15.
            int logo = 3 * league;    // any five different ones
            picture.Show($"ui_gh_gicon_{logo}", league);
            return picture;
        }

        static NameLabel Name(int nameStyle)
        {
            var name = new NameLabel { LetterSize = 60 };
            // Players choose their names, so tags in them must appear as text.
            name.Show("<b>123</b>", nameStyle);
            return name;
        }
    }
}

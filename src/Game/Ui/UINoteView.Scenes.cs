/*
 * Sets up the "note" picture scene: the hall first, then the note over it.
 */
namespace Tumbletray.Game;

public sealed partial class UINoteView
{
    [PictureScene("note")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow(TextId.Help, Schedule.HelpWhenStuck, "questionmark");
    }
}

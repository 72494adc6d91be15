/*
 * Stages the older areas for pictures, each with a fixed area and step count.
 */
namespace Tumbletray.Game;

public sealed partial class AreaPrefab
{
    [PictureScene("hall-area")]
    static void Picture(Host host) => BeginScene(host, area: 4, built: 5);

    [PictureScene("hall-area-night")]
    static void NightPicture(Host host) => BeginScene(host, area: 5, built: 10);

    /// <summary>A step while it is being built.</summary>
    [PictureScene("hall-area-step")]
    static void StepPicture(Host host)
    {
        BeginScene(host, area: 1, built: 4);
        // With four steps built, this tries to buy the fifth.
        Model.TryBuild();
        OnShow();
    }
}

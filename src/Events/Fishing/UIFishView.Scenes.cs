/*
 * Puts the fishing page into set moments for pictures: at rest, aiming, throwing, fighting or in
 * the tutorial. The helpers set the game's data first, then open the page, then play the cast
 * through the page's own methods.
 */
namespace Tumbletray.Game;

public sealed partial class UIFishView
{
    [PictureScene("fishing-cast")]
    static void Resting(Host host) => FishScenes.Begin(host, static () => OnShow());

    [PictureScene("fishing-aim")]
    static void Aiming(Host host) => BeginInArea(host, area: 1, static view => view.StartCast());

    /// <summary>The throw, the bite and the start of the fight, for a series of pictures.</summary>
    [PictureScene("fishing-throw")]
    static void Throwing(Host host) => BeginInArea(host, area: 1, static view =>
    {
        view.StartCast();
        // By then the rod has swung to about cos(75°), or 26%, of MaxAngle. The bite and the fight
        // follow by themselves.
        view.After(0.5f, view.Throw);
    });

    [PictureScene("fishing")]
    static void Fierce(Host host) => BeginFight(host, area: 1, FishModel.Fierce, distance: 30, tension: 780);

    [PictureScene("fishing-river")]
    static void Lively(Host host) => BeginFight(host, area: 2, FishModel.Lively, distance: 62, tension: 420);

    [PictureScene("fishing-lake")]
    static void Tired(Host host) => BeginFight(host, area: 3, FishModel.Tired, distance: 18, tension: 200);

    [PictureScene("fishing-bay")]
    static void AtTheBay(Host host) => BeginInArea(host, area: 4, static _ => { });

    [PictureScene("fishing-guide")]
    static void Guided(Host host) => FishScenes.Begin(host, static () =>
    {
        Fishing.Data.IsShowGuide = false;
        OnShow();
    });

    static void BeginInArea(Host host, int area, Action<UIFishView> then) => FishScenes.Begin(host, () =>
    {
        Fishing.Data.MaxAreaNum = area;
        // The scene has colours only for rods 1 to 3, but areas go up to 4.
        Fishing.Data.RodType = Math.Min(area, FishModel.BestRod);
        Fishing.ChangeAreaId(area);
        OnShow();
        then(UIManager.Instance.GetView<UIFishView>()!);
    });

    static void BeginFight(Host host, int area, int mood, float distance, float tension) => BeginInArea(host, area, view =>
    {
        // Each StopRoutines cancels the next step, which would follow by itself, so that the picture always shows the same moment.
        view.StartCast();
        view.Throw();
        view.StopRoutines();
        // The float lands after 0.75 seconds and only then sets the position where Bite shows the
        // fish.
        view.After(0.9f, () =>
        {
            view.Bite();
            view.StopRoutines();
            view.StartFight();
            // OnUpdate keeps showing these values, while isInTutorial stops OnFixedUpdate from
            // changing them. Set before StartFight, that flag would also dispatch a tutorial
            // event.
            Cast.Mood = mood;
            Cast.Distance = distance;
            Cast.TensionData = tension;
            // Freezes the fight for the picture.
            view.isInTutorial = true;
        });
    });
}

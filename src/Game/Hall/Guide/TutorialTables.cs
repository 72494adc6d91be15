namespace Tumbletray.Game;

/// <summary>Loads the steps of the tutorial and those of the events' introductions.</summary>
public sealed class GuideController : BaseController<GuideController> // alias TutorialTables
{
    List<GuideConfigDB> tutorialSteps = [];

    /// <summary>The steps of each event's introduction, by the introduction's name.</summary>
    Dictionary<string, List<ActiveGuideConfigDB>> introductions = [];

    public void LoadGuideConfig() => LoadTable<List<GuideConfigDB>>("GuideConfig.json", table => tutorialSteps = table);

    public void LoadGuideConfigActivite() =>
        LoadTable<Dictionary<string, List<ActiveGuideConfigDB>>>("ActiveGuideActive.json", table => introductions = table);

    public List<GuideConfigDB> GetGuideConfigDbs() => tutorialSteps;

    public GuideConfigDB? GetGuideConfigDB(int id) => tutorialSteps.Find(step => step.ID == id);

    /// <summary>Returns the steps of an event's introduction by its name, such as "LavaAdvModel", or null.</summary>
    public List<ActiveGuideConfigDB>? GetConfigActiveDB(string name) => introductions.GetValueOrDefault(name);
}

using System.Reflection;

namespace Tumbletray.Game;

/// <summary>
/// The features of one project: their tables and models, and the order in which the models are called. Everything else that a feature takes
/// part in is declared by its model, see Interfaces.cs.
/// </summary>
public abstract class FeatureList
{
    /// <summary>
    /// The lists of all projects. Those with features reference the core game, not the other way round. So the game looks for their assemblies
    /// at run time, and works without them.
    /// </summary>
    internal static IReadOnlyList<FeatureList> All { get; } =
        [new CoreFeatures(), .. ((string[])["Tumbletray.Features", "Tumbletray.Events"]).Select(Find).OfType<FeatureList>()];

    /// <summary>
    /// Actions that start loading tables. All tables have been loaded or have failed before the first model is initialised.
    /// </summary>
    public abstract IReadOnlyList<Action> Tables { get; }

    /// <summary>
    /// The models, in the order in which they are initialised. A model may rely on those before it, and on those of earlier lists.
    /// </summary>
    public abstract IReadOnlyList<Func<IModel>> Models { get; }

    /// <summary>Preparations that run once all models are initialised.</summary>
    public virtual IReadOnlyList<Action> WarmUps => [];

    /// <summary>
    /// When the player comes to the hall, one model after another shows its news, phase by phase. For each phase, this has the models that come
    /// first, in this order. Those of the next list follow, and then all other models.
    /// </summary>
    public virtual IReadOnlyDictionary<HallPhase, Type[]> HallOrder { get; } = new Dictionary<HallPhase, Type[]>();

    /// <summary>
    /// The models whose cards come first on the win screen, in this order. Those of the next list follow, and then all other models.
    /// </summary>
    public virtual Type[] WinCardOrder => [];

    /// <summary>Returns the list of a project, or null if its assembly doesn't exist.</summary>
    static FeatureList? Find(string project)
    {
        try
        {
            var list = Assembly.Load(project).GetTypes().Single(static type => type.IsSubclassOf(typeof(FeatureList)));
            return (FeatureList)Activator.CreateInstance(list)!;
        }
        catch (FileNotFoundException)
        {
            Log.Info("start-up", $"{project} doesn't exist, so the game runs without its features");
            return null;
        }
    }
}

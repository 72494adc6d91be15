using System.Reflection;

namespace Tumbletray.Game;

/// <summary>
/// The features of a separate project. Such a project references the core game, not the other way round: the game looks for its assembly at
/// run time and works without it. A pack lists the features' tables and models, and the order in which the models are called. Everything else
/// is declared by the models, see Interfaces.cs.
/// </summary>
public abstract class FeaturePack
{
    /// <summary>The features around the core game and the live events, as far as their assemblies exist.</summary>
    internal static IReadOnlyList<FeaturePack> All { get; } =
        [.. ((string[])["Tumbletray.Features", "Tumbletray.Events"]).Select(Find).OfType<FeaturePack>()];

    /// <summary>Actions that start loading tables.</summary>
    public abstract IReadOnlyList<Action> Tables { get; }

    /// <summary>The models, in the order in which they are initialised. They follow those of the core game and of earlier packs.</summary>
    public abstract IReadOnlyList<Func<IModel>> Models { get; }

    /// <summary>Preparations that run once all models are initialised.</summary>
    public virtual IReadOnlyList<Action> WarmUps => [];

    /// <summary>
    /// When the player comes to the hall, one model after another shows its news, phase by phase. For each phase, this has the models that come
    /// first, in this order. Those of the next pack follow, and then all other models.
    /// </summary>
    public virtual IReadOnlyDictionary<HallPhase, Type[]> HallOrder { get; } = new Dictionary<HallPhase, Type[]>();

    /// <summary>
    /// The models whose cards come first on the win screen, in this order. Those of the next pack follow, and then all other models.
    /// </summary>
    public virtual Type[] WinCardOrder => [];

    /// <summary>Returns the features of a project, or null if its assembly doesn't exist.</summary>
    static FeaturePack? Find(string project)
    {
        try
        {
            var pack = Assembly.Load(project).GetTypes().Single(static type => type.IsSubclassOf(typeof(FeaturePack)));
            return (FeaturePack)Activator.CreateInstance(pack)!;
        }
        catch (FileNotFoundException)
        {
            Log.Info("start-up", $"{project} doesn't exist, so the game runs without its features");
            return null;
        }
    }
}

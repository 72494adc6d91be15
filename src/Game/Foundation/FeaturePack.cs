using System.Reflection;

namespace Tumbletray.Game;

/// <summary>
/// Features in a project of their own, such as all live events. They know the game, the game doesn't know them: it looks whether the
/// project lies beside it, and is whole without it. What else they take part in their models say themselves (see Participants.cs).
/// </summary>
public abstract class FeaturePack
{
    /// <summary>Each starts loading tables and returns.</summary>
    public abstract IReadOnlyList<Action> Tables { get; }

    /// <summary>They begin when the game's own are there, in this order.</summary>
    public abstract IReadOnlyList<Func<IModel>> Models { get; }

    /// <summary>Whose turn comes first in the hall, among all models. Whoever isn't here comes after them.</summary>
    public abstract IReadOnlyDictionary<HallPhase, Type[]> Hall { get; }

    /// <summary>Who hears first that a level has begun, was won or lost; the same among all models.</summary>
    public abstract Type[] Started { get; }

    public abstract Type[] Won { get; }

    public abstract Type[] Lost { get; }

    /// <summary>Null when there is no such project.</summary>
    internal static FeaturePack? Find(string project)
    {
        try
        {
            var pack = Assembly.Load(project).GetTypes().Single(static type => type.IsSubclassOf(typeof(FeaturePack)));
            return (FeaturePack)Activator.CreateInstance(pack)!;
        }
        catch (FileNotFoundException)
        {
            return null;
        }
    }
}

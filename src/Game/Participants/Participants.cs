namespace Tumbletray.Game;

/// <summary>
/// Finds the features of the running game by the interfaces that their models implement. Most of these interfaces are in Interfaces.cs.
/// </summary>
static class Participants
{
    /// <summary>Returns all models that implement an interface, in the order in which they were initialised.</summary>
    public static IReadOnlyList<T> All<T>() where T : class
    {
        var cache = Host.Current.Service<ParticipantCache<T>>();
        return cache.Models ??= [.. GameController.Instance.Models.Select(static model => model()).OfType<T>()];
    }

    /// <summary>Returns the model with an interface that only one feature implements, or null if the game runs without that feature.</summary>
    public static T? Find<T>() where T : class => All<T>().FirstOrDefault();

    /// <summary>
    /// Collects what all models that implement an interface return. If a model throws, only its own results are missing, and the error is
    /// logged under <paramref name="area"/>.
    /// </summary>
    public static List<TResult> Collect<T, TResult>(string area, Func<T, IEnumerable<TResult>> getResults) where T : class
    {
        List<TResult> results = [];
        foreach (var feature in All<T>()) Guarded.Run(area, () => results.AddRange(getResults(feature)));
        return results;
    }

    /// <summary>Sorts models: first those of the given types, in that order, then all others.</summary>
    public static IEnumerable<T> InOrder<T>(this IEnumerable<T> models, Type[] firstTypes) where T : class
    {
        return models.OrderBy(PositionOf);

        int PositionOf(T model)
        {
            int index = Array.IndexOf(firstTypes, model.GetType());
            return index < 0 ? int.MaxValue : index;
        }
    }

    sealed class ParticipantCache<T>
    {
        public T[]? Models;
    }
}

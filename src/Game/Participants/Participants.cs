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
    /// Collects items from all models that implement an interface. If a model throws, only its own items are missing, and the error is
    /// logged under <paramref name="area"/>.
    /// </summary>
    public static List<TItem> Collect<T, TItem>(string area, Func<T, IEnumerable<TItem>> getItems) where T : class
    {
        List<TItem> items = [];
        foreach (var feature in All<T>()) Guarded.Run(area, () => items.AddRange(getItems(feature)));
        return items;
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

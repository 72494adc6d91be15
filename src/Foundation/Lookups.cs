namespace Tumbletray.Game;

/// <summary>Lookups in tables beyond <see cref="List{T}.Find"/>. In an empty table they find nothing.</summary>
static class Lookups
{
    /// <summary>Returns the first matching row, or the last row if none matches.</summary>
    public static T? FindOrLast<T>(this List<T> rows, Predicate<T> isMatch) where T : class => rows.Find(isMatch) ?? rows.LastOrDefault();

    /// <summary>Returns a random row. All rows are equally likely.</summary>
    public static T? PickRandom<T>(this IReadOnlyList<T> rows) where T : class => rows.Count == 0 ? null : rows[Host.Current.Random.Next(rows.Count)];

    /// <summary>Returns a random row by weight, or null if all weights are 0.</summary>
    public static T? PickRandom<T>(this IReadOnlyList<T> rows, Func<T, int> weight) where T : class =>
        rows.ElementAtOrDefault(PickRandomIndex(rows.Select(weight)));

    /// <summary>Returns a random index by weight, or -1 if all weights are 0.</summary>
    public static int PickRandomIndex(IEnumerable<int> weights)
    {
        int[] all = [.. weights];
        int sum = all.Sum();
        return sum > 0 ? IndexAt(Host.Current.Random.Next(sum), all) : -1;
    }

    /// <summary>Returns the index whose share of the total weight contains a number from 0 to below the total.</summary>
    internal static int IndexAt(int number, IReadOnlyList<int> weights)
    {
        int index = 0;
        while (number >= weights[index])
        {
            number -= weights[index];
            index++;
        }
        return index;
    }
}

using System.Collections.Concurrent;

namespace Tumbletray.Engine;

/// <summary>
/// Keeps large arrays for the next model or picture. They are so large that new ones each time would soon cause a garbage collection, which
/// stops the game. A collection may free these too.
/// </summary>
static class ReusableArrays<T>
{
    const int MaxCount = 8;

    static readonly ConcurrentBag<WeakReference<T[]>> arrays = [];

    /// <summary>Returns an array with this length or a greater one. It may still have its old content.</summary>
    public static T[] Take(int minLength)
    {
        while (arrays.TryTake(out var reference))
            if (reference.TryGetTarget(out var array) && array.Length >= minLength) return array;
        return new T[minLength];
    }

    /// <summary>Passes an array on. The caller mustn't use it afterwards.</summary>
    public static void Return(T[] array)
    {
        if (arrays.Count < MaxCount) arrays.Add(new(array));
    }
}

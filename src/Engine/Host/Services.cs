using System.Runtime.CompilerServices;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>One object of each asked-for type, made when it is first asked for.</summary>
sealed class Services
{
    static int types;

    object?[] made = new object?[64];
    readonly List<object> inOrder = [];

    public T Get<T>(Action<T>? begin) where T : class, new()
    {
        int place = Place<T>.Index;
        if (place < made.Length && made[place] is { } found) return Unsafe.As<T>(found);
        return Make(place, begin);
    }

    T Make<T>(int place, Action<T>? begin) where T : class, new()
    {
        var service = new T();
        if (place >= made.Length) Array.Resize(ref made, place * 2);
        made[place] = service;
        inOrder.Add(service);
        try
        {
            begin?.Invoke(service);
        }
        catch
        {
            // The next one who asks tries again instead of getting something half made.
            made[place] = null;
            inOrder.Remove(service);
            throw;
        }
        return service;
    }

    public void End()
    {
        for (int i = inOrder.Count - 1; i >= 0; i--)
            if (inOrder[i] is IDisposable ending) Guarded.Run("host", ending.Dispose);
    }

    /// <summary>Where a type's object stands in every game: looking it up costs no more than an array.</summary>
    static class Place<T>
    {
        public static readonly int Index = Interlocked.Increment(ref types) - 1;
    }
}

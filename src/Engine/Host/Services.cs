using System.Runtime.CompilerServices;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>Holds one instance per type, created on first use.</summary>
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
            // The next call tries again instead of returning a half-initialised instance.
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

    /// <summary>The array index of a type's instance, the same in every game, which makes look-ups cheap.</summary>
    static class Place<T>
    {
        public static readonly int Index = Interlocked.Increment(ref types) - 1;
    }
}

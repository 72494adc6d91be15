using System.Runtime.CompilerServices;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>Holds one instance per type, created on first use.</summary>
sealed class ServiceContainer
{
    static int typeCount;

    object?[] instances = new object?[64];
    readonly List<object> inCreationOrder = [];

    public T Get<T>(Action<T>? initialise) where T : class, new()
    {
        int index = TypeIndex<T>.Value;
        if (index < instances.Length && instances[index] is { } found) return Unsafe.As<T>(found);
        return Create(index, initialise);
    }

    T Create<T>(int index, Action<T>? initialise) where T : class, new()
    {
        var service = new T();
        if (index >= instances.Length) Array.Resize(ref instances, index * 2);
        // Code that initialise runs may already ask for this service.
        instances[index] = service;
        inCreationOrder.Add(service);
        try
        {
            initialise?.Invoke(service);
        }
        catch
        {
            // The next call tries again instead of returning a half-initialised instance.
            instances[index] = null;
            inCreationOrder.Remove(service);
            throw;
        }
        return service;
    }

    public void DisposeAll()
    {
        for (int i = inCreationOrder.Count - 1; i >= 0; i--)
            if (inCreationOrder[i] is IDisposable disposable) Guarded.Run("host", disposable.Dispose);
    }

    /// <summary>The array index of a type's instance, the same in every game, which makes look-ups cheap.</summary>
    static class TypeIndex<T>
    {
        public static readonly int Value = Interlocked.Increment(ref typeCount) - 1;
    }
}

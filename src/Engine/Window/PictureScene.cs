using System.Reflection;

namespace Tumbletray.Engine;

/// <summary>
/// Marks a static method that brings a fresh <see cref="Host"/> to a moment worth a picture. The picture tool finds it by this name. Write
/// it next to the view that it shows: <c>[PictureScene("shop")] static void Picture(Host host)</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PictureSceneAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Finds all picture scenes of the given assemblies, by name.</summary>
    public static SortedDictionary<string, Action<Host>> FindAll(params IEnumerable<Assembly> assemblies)
    {
        var scenes = new SortedDictionary<string, Action<Host>>(StringComparer.Ordinal);
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()))
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
                if (method.GetCustomAttribute<PictureSceneAttribute>() is { } scene && !scenes.TryAdd(scene.Name, method.CreateDelegate<Action<Host>>()))
                    throw new InvalidOperationException($"{type} has a picture scene \"{scene.Name}\", and so has {scenes[scene.Name].Method.DeclaringType}.");
        return scenes;
    }
}

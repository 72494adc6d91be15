using System.Text.RegularExpressions;

namespace Tumbletray.Tools;

/// <summary>
/// Creates a new view, a picture scene in a file beside it and its line in the tests. Either everything is written or nothing.
/// </summary>
/// <param name="root">The project's folder.</param>
public sealed partial class TempScript(string root)
{
    /// <summary>The line of the tests above which new views are inserted.</summary>
    const string InsertionMark = "        // New views above";

    /// <summary>The projects of features. Without one of them, the folder is one of the core game.</summary>
    static readonly string[] featureProjects = ["Features", "Events"];

    /// <summary>The view from which new ones are made.</summary>
    const string Template = nameof(UINewView);

    readonly string sources = Path.Combine(root, "src"), tests = Path.Combine(root, "tests", "Game.Tests", "Ui", "ClosingTests.cs");

    /// <summary>Creates a view. Returns a message that says where it is and how to look at it.</summary>
    /// <exception cref="ArgumentException">The name or the folder is invalid, or the view already exists.</exception>
    public string OnStart(string customName, string folder, UILayer layer)
    {
        if (!ViewName().IsMatch(customName)) throw new ArgumentException($"\"{customName}\" is no name for a view: UIPigeonView is one.");
        if (!FolderName().IsMatch(folder)) throw new ArgumentException($"\"{folder}\" is no folder of a feature: Events/Pigeon is one.");
        var files = Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories);
        if (files.FirstOrDefault(file => Regex.IsMatch(File.ReadAllText(file), $@"\bclass {customName}\b")) is { } existing)
            throw new ArgumentException($"There is a {customName} already, in {Path.GetRelativePath(root, existing)}. Please choose another name.");
        string testCode = File.ReadAllText(tests);
        int insertionIndex = testCode.IndexOf(InsertionMark, StringComparison.Ordinal);
        if (insertionIndex < 0) throw new IOException($"{Path.GetRelativePath(root, tests)} has lost its line \"{InsertionMark.Trim()}\".");

        string project = featureProjects.Contains(folder.Split('/')[0]) ? "" : "Game";
        string viewFile = Path.Combine(sources, project, folder, $"{customName}.cs"), sceneFile = Path.ChangeExtension(viewFile, ".Scenes.cs");
        string scene = SceneOf(customName);
        // Levels, objects and pages have scenes as well, and two scenes with the same name would keep all others from being drawn.
        if (files.Any(file => File.ReadAllText(file).Contains($"[PictureScene(\"{scene}\")]", StringComparison.Ordinal))) scene += "-view";
        try
        {
            Write(viewFile, View(customName, layer));
            Write(sceneFile, Scene(customName, scene));
            Write(tests, testCode.Insert(insertionIndex, $"        [nameof({customName})] = {customName}.OnShow,\n"));
        }
        catch
        {
            File.Delete(viewFile);
            File.Delete(sceneFile);
            throw;
        }
        return $"{Path.GetRelativePath(root, viewFile)} is there. Look at it: dotnet run --project tools/Pictures -- {scene}";
    }

    /// <summary>Returns the name of a view's scene, such as "pigeon-race" for UIPigeonRaceView.</summary>
    static string SceneOf(string view) => WordStart().Replace(Regex.Replace(view, "^UI|View$", ""), "-").ToLowerInvariant();

    static void Write(string file, string text) => AtomicFile.Write(file, draft => File.WriteAllText(draft, text));

    /// <summary>Returns a template's code. The templates are compiled with this tool, so that they stay correct.</summary>
    static string ReadTemplate(string extension)
    {
        using var reader = new StreamReader(typeof(TempScript).Assembly.GetManifestResourceStream(Template + extension)!);
        return reader.ReadToEnd();
    }

    static string View(string name, UILayer layer)
    {
        const string firstMember = "    public static void OnShow";
        string layerLine = layer == UILayer.Dialog ? "" : $"    public override UILayer UILayer => UILayer.{layer};\n\n";
        return ReadTemplate(".cs").Replace(firstMember, layerLine + firstMember).Replace(Template, name);
    }

    static string Scene(string viewName, string scene) =>
        ReadTemplate(".Scenes.cs").Replace("PictureScene(\"new\")", $"PictureScene(\"{scene}\")").Replace(Template, viewName);

    [GeneratedRegex(@"^UI[A-Z][A-Za-z0-9]*$")]
    private static partial Regex ViewName();

    [GeneratedRegex(@"^[A-Z][A-Za-z0-9]*(/[A-Z][A-Za-z0-9]*)*$")]
    private static partial Regex FolderName();

    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])")]
    private static partial Regex WordStart();
}

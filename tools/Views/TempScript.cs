using System.Text.RegularExpressions;
using Tumbletray.Engine;

namespace Tumbletray.Tools;

/// <summary>
/// Creates a new view, a picture scene in a file beside it and its line in the tests. Either everything is written or nothing.
/// </summary>
/// <param name="root">The project's folder.</param>
public sealed partial class TempScript(string root)
{
    /// <summary>The line of the tests above which new views are inserted.</summary>
    const string LastLine = "        // New views above";

    /// <summary>The folder of events, which are a project of their own beside the game.</summary>
    const string Events = "Events";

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
        int insertionIndex = testCode.IndexOf(LastLine, StringComparison.Ordinal);
        if (insertionIndex < 0) throw new IOException($"{Path.GetRelativePath(root, tests)} has lost its line \"{LastLine.Trim()}\".");

        string project = folder.Split('/')[0] == Events ? "" : "Game";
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

    static string View(string name, UILayer layer) => $$"""
        namespace Tumbletray.Game;

        /// <summary>Shows …</summary>
        public sealed partial class {{name}} : UIEffectPanel
        {
        {{LayerLine(layer)}}    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<{{name}}>(onClosed: onClosed);

            public {{name}}() => Children =
            [
                PopUpBk(),
                PopUp = new PopUpPanel("ID274", OnCloseClick)
                {
                    Scene = new("garden", 450) { Figures = [PopUpScene.Figure("gift", 370)] }, Size = new(900, 1180),
                    Content =
                    [
                        new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.Continue, OnCloseClick)
                        {
                            Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110),
                        },
                    ],
                },
            ];

            protected override void Refresh()
            {
            }
        }

        """;

    static string Scene(string viewName, string scene) => $$"""
        namespace Tumbletray.Game;

        public sealed partial class {{viewName}}
        {
            [PictureScene("{{scene}}")]
            static void Picture(Host host)
            {
                GameStart.StartWithoutLoadingScreen(host);
                OnShow();
            }
        }

        """;

    static string LayerLine(UILayer layer) => layer == UILayer.Dialog ? "" : $"    public override UILayer UILayer => UILayer.{layer};\n\n";

    [GeneratedRegex(@"^UI[A-Z][A-Za-z0-9]*$")]
    private static partial Regex ViewName();

    [GeneratedRegex(@"^[A-Z][A-Za-z0-9]*(/[A-Z][A-Za-z0-9]*)*$")]
    private static partial Regex FolderName();

    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])")]
    private static partial Regex WordStart();
}

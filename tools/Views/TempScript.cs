using System.Text.RegularExpressions;
using Tumbletray.Engine;

namespace Tumbletray.Tools;

/// <summary>Writes what every new view begins with. Either all of it is written or nothing.</summary>
/// <param name="root">The project's folder.</param>
public sealed partial class TempScript(string root)
{
    /// <summary>Above this line of the tests a new one goes.</summary>
    const string LastLine = "        // New views above";

    /// <summary>Events are a project beside the game.</summary>
    const string Events = "Events";

    readonly string sources = Path.Combine(root, "src"), tests = Path.Combine(root, "tests", "Game.Tests", "Ui", "ClosingTests.cs");

    /// <summary>Answers what was made and how to see it.</summary>
    /// <exception cref="ArgumentException">Name or folder won't do, or there is such a view.</exception>
    public string OnStart(string customName, string folder, UILayer layer)
    {
        if (!ViewName().IsMatch(customName)) throw new ArgumentException($"\"{customName}\" is no name for a view: UIPigeonView is one.");
        if (!FolderName().IsMatch(folder)) throw new ArgumentException($"\"{folder}\" is no folder of a feature: Events/Pigeon is one.");
        var files = Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories);
        if (files.FirstOrDefault(file => Regex.IsMatch(File.ReadAllText(file), $@"\bclass {customName}\b")) is { } taken)
            throw new ArgumentException($"There is a {customName} already, in {Path.GetRelativePath(root, taken)}. Please choose another name.");
        string lines = File.ReadAllText(tests);
        int place = lines.IndexOf(LastLine, StringComparison.Ordinal);
        if (place < 0) throw new IOException($"{Path.GetRelativePath(root, tests)} has lost its line \"{LastLine.Trim()}\".");

        string file = Path.Combine(sources, folder.Split('/')[0] == Events ? "" : "Game", folder, $"{customName}.cs"), scene = SceneOf(customName);
        // Levels, things and pages have scenes as well, and two of one name would keep all others from being drawn.
        if (files.Any(other => File.ReadAllText(other).Contains($"[PictureScene(\"{scene}\")]", StringComparison.Ordinal))) scene += "-view";
        Write(file, View(customName, scene, layer));
        try
        {
            Write(tests, lines.Insert(place, $"        [nameof({customName})] = {customName}.OnShow,\n"));
        }
        catch
        {
            File.Delete(file);
            throw;
        }
        return $"{Path.GetRelativePath(root, file)} is there. Look at it: dotnet run --project tools/Pictures -- {scene}";
    }

    /// <summary>UIPigeonRaceView is the scene "pigeon-race".</summary>
    static string SceneOf(string view) => WordBegin().Replace(Regex.Replace(view, "^UI|View$", ""), "-").ToLowerInvariant();

    static void Write(string file, string text) => WholeFile.Write(file, draft => File.WriteAllText(draft, text));

    static string View(string name, string scene, UILayer layer) => $$"""
        namespace Tumbletray.Game;

        /// <summary>What it is for.</summary>
        public sealed class {{name}} : UIEffectPanel
        {
        {{LayerLine(layer)}}    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<{{name}}>(closed: closed);

            public {{name}}() => Children =
            [
                PopUpBk(),
                PopUp = new PopUpPanel("ID274", OnCloseClick)
                {
                    Stage = new("garden", 450) { Crowd = [Stage.Standing("gift", 370)] }, Size = new(900, 1180),
                    Content =
                    [
                        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
                        {
                            Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110),
                        },
                    ],
                },
            ];

            protected override void Refresh()
            {
            }

            [PictureScene("{{scene}}")]
            static void Picture(Host host)
            {
                GameStart.Skip(host);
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
    private static partial Regex WordBegin();
}

/*
 * Tests the script that adds a new view to the source tree, on a small copy of that tree in a
 * temporary folder. The constructor writes one existing view and a test file with a marker line,
 * and OnStart then adds files and an entry beside them. xUnit makes a new instance for each test
 * case, so every case starts from the same two files.
 */
namespace Tumbletray.Tools.Tests;

public sealed class NewViewTests : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("views").FullName;

    string TestFile => Path.Combine(root, "tests/Game.Tests/Ui/ClosingTests.cs");

    public NewViewTests()
    {
        Directory.CreateDirectory(Path.Combine(root, "src/Features/Shop"));
        File.WriteAllText(Path.Combine(root, "src/Features/Shop/ShopViews.cs"), "class UIShopView;");
        Directory.CreateDirectory(Path.GetDirectoryName(TestFile)!);
        // The script inserts its entry above this marker and keeps the marker, with its
        // indentation, for the next view.
        File.WriteAllText(TestFile, "    {\n        // New views above\n    };\n");
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void NewViewGetsAClassAPictureSceneAndATest()
    {
        new TempScript(root).OnStart("UIShop", "Events/Pigeon", UILayer.Tips);    // another view's name starts with it
        string view = File.ReadAllText(Path.Combine(root, "src/Events/Pigeon/UIShop.cs"));
        Assert.Contains("public sealed partial class UIShop : UIPopUp", view);
        Assert.Contains("UILayer => UILayer.Tips;", view);
        Assert.Contains("""[PictureScene("shop")]""", File.ReadAllText(Path.Combine(root, "src/Events/Pigeon/UIShop.Scenes.cs")));
        // Comparing the whole text also shows that nothing else in the file has moved.
        Assert.Equal("    {\n        [nameof(UIShop)] = UIShop.OnShow,\n        // New views above\n    };\n", File.ReadAllText(TestFile));
    }

    [Fact]
    public void NewSceneGetsAnotherNameIfItsNameIsTaken()
    {
        // The scene name comes from the class name without UI and View, so UIParcelView would be
        // "parcel". With that taken, it becomes "parcel-view".
        File.AppendAllText(Path.Combine(root, "src/Features/Shop/ShopViews.cs"), """[PictureScene("parcel")]""");
        Assert.EndsWith(" parcel-view", new TempScript(root).OnStart("UIParcelView", "Features/Shop", UILayer.Dialog));
        Assert.Contains("""[PictureScene("parcel-view")]""", File.ReadAllText(Path.Combine(root, "src/Features/Shop/UIParcelView.Scenes.cs")));
    }

    [Theory]
    [InlineData("UIShopView", "Events/Pigeon")]
    [InlineData("ShopView", "Events/Pigeon")]
    [InlineData("UI../Shop", "Events/Pigeon")]
    [InlineData("UIPigeonView", "../../etc")]
    public void InvalidNamesAndFoldersChangeNothing(string name, string folder)
    {
        string before = File.ReadAllText(TestFile);
        Assert.Throws<ArgumentException>(() => new TempScript(root).OnStart(name, folder, UILayer.Dialog));
        Assert.Equal(before, File.ReadAllText(TestFile));
        // The single file left is ShopViews.cs from the constructor, so a rejected call has
        // created no source file.
        Assert.Single(Directory.GetFiles(Path.Combine(root, "src"), "*", SearchOption.AllDirectories));
    }
}

/*
 * Tests loading from a temporary content folder with one JSON file in it, and from loaders
 * registered under a full name or a prefix. xUnit creates the class anew for each case, so each
 * one has its own folder and host. A test starts a load, then runs frames through a Driver, which
 * is when the answer has to arrive.
 */
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine.Tests;

public sealed class AssetManagerTests : IDisposable
{
    readonly DirectoryInfo content = Directory.CreateTempSubdirectory("content");
    readonly Host host;

    public AssetManagerTests()
    {
        Directory.CreateDirectory(Path.Combine(content.FullName, "Res"));
        File.WriteAllText(Path.Combine(content.FullName, "Res", "table.json"), "[1]");
        host = new(new() { ContentFolder = content.FullName });
        host.Assets.Register("Res/one", () => "the one");
        host.Assets.RegisterPrefix("Res/Models/", name => name == "apple" ? "an apple" : null);
        // Answers only while Host.IsRunning is false, so the pie case depends on that state too.
        host.Assets.RegisterPrefix("Res/Baked/", name => !Host.IsRunning && name == "pie" ? "a pie" : null);
    }

    public void Dispose()
    {
        host.Dispose();
        content.Delete(true);
    }

    [Theory]
    [InlineData("Res/one", "the one")]
    [InlineData("Res/Models/apple", "an apple")]
    [InlineData("Res/Baked/pie", "a pie")]
    [InlineData("Res/table.json", "[1]")]
    [InlineData("Res/Models/pear", null)]
    [InlineData("../../../../../etc/hostname", null)]
    [InlineData("/etc/hostname", null)]
    public void EveryLoadIsAnsweredOnceOnALaterFrame(string address, string? expected)
    {
        int answers = 0;
        var loading = host.Assets.Load(address, _ => answers++);
        Assert.Equal(0, answers);
        // Running more than one frame also reveals a callback that comes twice.
        new Driver(host).RunFrames(3);
        Assert.Equal(1, answers);
        // The file arrives as bytes and is decoded, while a registered asset is the very object
        // its loader returned.
        Assert.Equal(expected, loading.Result is byte[] bytes ? Encoding.UTF8.GetString(bytes) : loading.Result);
        Assert.Equal(expected is null, loading.HasFailed);
    }

    [Fact]
    public void ProgressIsReportedWhileAnAssetOfManyPartsLoads()
    {
        using ManualResetEventSlim half = new(), rest = new();
        host.Assets.RegisterPrefix("Res/Large/", _ =>
        {
            AssetRequest.AnnounceParts(4);
            Parallel.For(0, 2, static _ => AssetRequest.FinishPart());
            half.Set();
            // Holds the loader at two of four parts until the test has read 0.5. The loader has to
            // run on another thread than the test, or rest.Set would never be reached.
            rest.Wait();
            return "a house";
        });
        var loading = host.Assets.Load("Res/Large/house");
        half.Wait();
        Assert.Equal(0.5f, loading.Progress);
        rest.Set();
        new Driver(host).RunFrames(3);
        Assert.Equal(1, loading.Progress);
    }
}

/*
 * Tests that baked models are kept in a folder and baked again only when their recipe changes or
 * the file is damaged. Load passes one recipe through the cache, wrapped so that its evaluations
 * are counted, and the count tells a bake from a mere check. The folder is the only thing the test
 * hands from one load to the next, and the counter starts at zero each time.
 */
using System.Threading;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Engine.Tests;

public sealed class ClayMeshCacheTests : IDisposable
{
    /// <summary>Checking whether a cached model is still valid takes fewer evaluations than this, baking takes more.</summary>
    const int MinBakeEvaluations = 60_000;

    readonly string folder = Directory.CreateTempSubdirectory("clay").FullName;
    int evaluations;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Single throws unless the folder holds exactly one file, so this also checks that a new bake
    /// leaves no second file behind.
    /// </summary>
    string CacheFile => Directory.GetFiles(folder).Single();

    /// <summary>Wraps a recipe and counts its evaluations.</summary>
    Clay CountEvaluations(Clay clay) => new(p =>
    {
        // Recipes may be sampled on several threads at once, where a plain increment could lose
        // counts.
        Interlocked.Increment(ref evaluations);
        return clay.Sample(p);
    });

    /// <summary>Loads a single recipe through the cache. Returns its model and whether it had to be baked.</summary>
    (ClayModel Model, bool Baked) Load(Clay clay)
    {
        evaluations = 0;
        var model = ClayMeshCache.Load(folder, new Dictionary<string, Clay> { ["thing"] = CountEvaluations(clay) })["thing"];
        return (model, evaluations > MinBakeEvaluations);
    }

    static Clay Thing(float eye = 0.05f, uint cheeks = 0xFF8080) =>
        Ball(0.7f, 0x20C040)
            .Paint(cheeks, p => (p - new Vector3(0.3f, 0, 0.6f)).Length() < 0.08f)
            .Add(Ball(eye, 0x101010).Move(0.2f, 0.3f, 0.6f));

    [Fact]
    public void OnlyChangedRecipesAreBakedAgain()
    {
        var (first, baked) = Load(Thing());
        Assert.True(baked);

        var (second, bakedAgain) = Load(Thing());
        Assert.False(bakedAgain);
        Assert.Equal(first.FullMesh.Positions, second.FullMesh.Positions);
        Assert.Equal(first.SimpleMesh.Colours, second.SimpleMesh.Colours);
        Assert.Equal(first.Hull, second.Hull);

        Assert.True(Load(Thing(eye: 0.055f)).Baked);
        // The eye keeps the size from the load before, so only the paint differs and a change of
        // colour alone has to cause a bake.
        Assert.True(Load(Thing(eye: 0.055f, cheeks: 0xFF8090)).Baked);
    }

    [Theory]
    [InlineData("half written")]
    [InlineData("one wrong byte")]
    [InlineData("empty")]
    public void DamagedCacheFileIsReplacedByANewBake(string damage)
    {
        Load(Thing());
        byte[] content = File.ReadAllBytes(CacheFile);
        // Flips the lowest bit of the middle byte. Only the last case sees it, because the half
        // file ends just before this byte.
        content[content.Length / 2] ^= 1;
        File.WriteAllBytes(CacheFile, damage switch { "half written" => content[..(content.Length / 2)], "empty" => [], _ => content });

        Assert.True(Load(Thing()).Baked);
        // Without a new bake here, the load before must have stored a usable file.
        Assert.False(Load(Thing()).Baked);
    }

    [Fact]
    public void BrokenRecipeGetsAPlaceholderModelOnEveryLoad()
    {
        Log.Target = new LogBook(usesConsole: false);
        var broken = new Clay(p => throw new InvalidOperationException());
        // The first ball has radius 0.1 and lies 5 units off the centre. The throwing recipe comes
        // twice, so that the second load meets whatever the first one left in the folder.
        foreach (var clay in new[] { Ball(0.1f, 0xFF0000).Move(5, 0, 0), broken, broken })
            Assert.NotEmpty(Load(clay).Model.FullMesh.Indices);
    }
}

namespace Tumbletray.Engine.Tests;

public class AtomicFileTests
{
    [Fact]
    public void FailedWriteKeepsTheOldFileAndLeavesNoDraft()
    {
        using var folder = new ScratchFolder();
        string path = folder["new/file"];
        AtomicFile.Write(path, [1, 2]);
        Assert.Throws<IOException>(() => AtomicFile.Write(path, draft =>
        {
            File.WriteAllBytes(draft, [3]);
            throw new IOException("disk full");
        }));
        Assert.Equal([1, 2], File.ReadAllBytes(path));
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
    }
}

/*
 * Gives a test a fresh temporary directory, and Dispose deletes it with everything inside.
 */
namespace Tumbletray.Engine.Tests;

sealed class ScratchFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("tumbletray-test-").FullName;

    public string this[string name] => System.IO.Path.Combine(Path, name);

    public void Dispose() => Directory.Delete(Path, recursive: true);
}

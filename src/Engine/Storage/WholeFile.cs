namespace Tumbletray.Engine;

/// <summary>Replaces a file in one step: whoever reads it meanwhile gets the old content or the new one.</summary>
public static class WholeFile
{
    public static void Write(string path, byte[] content) => Write(path, draft => File.WriteAllBytes(draft, content));

    /// <param name="write">Fills the file at the path it gets, which then takes its place.</param>
    public static void Write(string path, Action<string> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string draft = $"{path}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
        try
        {
            write(draft);
            File.Move(draft, path, overwrite: true);
        }
        finally
        {
            // Does nothing after the move; a full disk must not fill up with drafts.
            File.Delete(draft);
        }
    }
}

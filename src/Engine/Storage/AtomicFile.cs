namespace Tumbletray.Engine;

/// <summary>Replaces a file in one step, so that readers get either the old content or the new one.</summary>
public static class AtomicFile
{
    public static void Write(string path, byte[] content) => Write(path, draft => File.WriteAllBytes(draft, content));

    /// <param name="write">Writes the new content to the path that it gets. That file then replaces the old one.</param>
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
            // Deletes the draft if something failed, so that drafts don't pile up on a full disk. After the move it does nothing.
            File.Delete(draft);
        }
    }
}

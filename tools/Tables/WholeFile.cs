namespace Tumbletray.Tables;

public static class WholeFile
{
    /// <summary>Replaces a file in one step: whoever reads it meanwhile gets the old content or the new one.</summary>
    public static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string fresh = $"{path}.{Environment.ProcessId}";
        File.WriteAllBytes(fresh, content);
        File.Move(fresh, path, overwrite: true);
    }
}

using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Tumbletray.Engine;

namespace Tumbletray.Tables;

/// <summary>
/// Base class of all table builders. They read the first sheet of a workbook in the assets folder, and replace their output only if all of
/// it is valid.
/// </summary>
public abstract partial class TableBuilder(string assets)
{
    static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Whether to delete the workbook after its output was written.</summary>
    public bool IsDeleteFile { get; init; }

    /// <summary>Converts a workbook. Returns false if the workbook doesn't exist.</summary>
    protected bool Convert(string workbook, string name, Action<Sheet> write)
    {
        // The name becomes part of a path.
        if (!Identifier().IsMatch(name)) throw new ArgumentException($"\"{name}\" is no name for a table");
        string path = Path.Combine(assets, workbook);
        if (!File.Exists(path))
        {
            Console.WriteLine($"请选中xlsx: {workbook}");
            return false;
        }
        write(new Sheet(path));
        if (IsDeleteFile) File.Delete(path);
        return true;
    }

    /// <summary>Writes one record or entry per line, so that changes are easy to read.</summary>
    protected void WriteJson(string path, char open, IReadOnlyList<string> parts, char close) =>
        WriteText(path, parts.Count == 0 ? $"{open}{close}" : $"{open}\n{string.Join(",\n", parts)}\n{close}");

    protected void WriteText(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    protected void Write(string path, byte[] content)
    {
        string target = Path.Combine(assets, path);
        Console.WriteLine($"{(File.Exists(target) ? "更新Json" : "创建Json")}: {path}");
        AtomicFile.Write(target, content);
        Console.WriteLine("Json操作成功!");
    }

    protected static string Json(JsonNode value) => value.ToJsonString(Plain);

    [GeneratedRegex(@"^\w+$")]
    private static partial Regex Identifier();
}

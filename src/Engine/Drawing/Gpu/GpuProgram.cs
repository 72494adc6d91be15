using System.Text;

namespace Tumbletray.Engine;

/// <summary>A vertex and a fragment shader, linked. Attributes have fixed places, written in the shaders' own text.</summary>
sealed unsafe class GpuProgram : IDisposable
{
    const string Header = "#version 330 core\n";

    /// <summary>Covers the whole target with one triangle, drawn by <see cref="DrawWhole"/>; gives the place in it as "at".</summary>
    public const string WholeVertex = """
        out vec2 at;
        void main() {
            at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
            gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    readonly uint id = Gl.CreateProgram();
    readonly Dictionary<string, int> uniforms = [];

    public GpuProgram(string name, string vertex, string fragment)
    {
        uint first = Compile(Gl.VERTEX_SHADER, vertex), second = Compile(Gl.FRAGMENT_SHADER, fragment);
        Gl.LinkProgram(id);
        int linked;
        Gl.GetProgramiv(id, Gl.LINK_STATUS, &linked);
        if (linked == 0) throw new InvalidOperationException($"The {name} shader doesn't work: {LogOf(Gl.GetShaderInfoLog, first)}{LogOf(Gl.GetShaderInfoLog, second)}{LogOf(Gl.GetProgramInfoLog, id)}");
        Gl.DeleteShader(first);
        Gl.DeleteShader(second);
    }

    public void Use() => Gl.UseProgram(id);

    /// <summary>Sets a vec4; the program has to be in use, here as everywhere.</summary>
    public void Set(string uniform, Vector4 value) => Gl.Uniform4f(Find(uniform), value.X, value.Y, value.Z, value.W);

    /// <summary>Tells a sampler which texture slot it reads.</summary>
    public void SetSlot(string sampler, int slot) => Gl.Uniform1i(Find(sampler), slot);

    public static void DrawWhole() => Gl.DrawArrays(Gl.TRIANGLES, 0, 3);

    public void Dispose() => Gl.DeleteProgram(id);

    int Find(string uniform)
    {
        if (uniforms.TryGetValue(uniform, out int place)) return place;
        fixed (byte* text = Encoding.ASCII.GetBytes(uniform + '\0')) place = Gl.GetUniformLocation(id, text);
        uniforms.Add(uniform, place);
        return place;
    }

    uint Compile(int kind, string source)
    {
        uint shader = Gl.CreateShader(kind);
        byte[] bytes = Encoding.ASCII.GetBytes(Header + source);
        fixed (byte* text = bytes)
        {
            int length = bytes.Length;
            Gl.ShaderSource(shader, 1, &text, &length);
        }
        Gl.CompileShader(shader);
        Gl.AttachShader(id, shader);
        return shader;
    }

    static string LogOf(delegate* unmanaged<uint, int, int*, byte*, void> read, uint thing)
    {
        int length;
        var text = stackalloc byte[1000];
        read(thing, 1000, &length, text);
        return Encoding.ASCII.GetString(text, length);
    }
}

using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;
using GLEnum = Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>A vertex and a fragment shader, linked. The locations of attributes are fixed in the shaders' source.</summary>
sealed class GpuProgram : IDisposable
{
    const string Header = "#version 330 core\n";

    /// <summary>
    /// Covers the whole target with one triangle, drawn by <see cref="DrawWhole"/>. It passes on the position in the target, from 0 to 1,
    /// as "at".
    /// </summary>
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
        uint first = Compile(VertexShader, vertex), second = Compile(FragmentShader, fragment);
        Gl.LinkProgram(id);
        if (Gl.GetProgram(id, LinkStatus) == 0)
        {
            string complaints = Gl.GetShaderInfoLog(first) + Gl.GetShaderInfoLog(second) + Gl.GetProgramInfoLog(id);
            throw new InvalidOperationException($"The {name} shader doesn't work: {complaints}");
        }
        Forget(first);
        Forget(second);
    }

    public void Use() => Gl.UseProgram(id);

    /// <summary>Sets a vec4. The program has to be in use, as for all these methods.</summary>
    public void Set(string uniform, Vector4 value) => Gl.Uniform4(Find(uniform), value);

    /// <summary>Sets three vec4, the rows of an affine transform.</summary>
    public void Set(string uniform, in Matrix4x4 map) =>
        Gl.Uniform4(Find(uniform),
        [
            map.M11, map.M21, map.M31, map.M41,
            map.M12, map.M22, map.M32, map.M42,
            map.M13, map.M23, map.M33, map.M43,
        ]);

    /// <summary>Sets the texture slot that a sampler reads.</summary>
    public void SetSlot(string sampler, int slot) => Gl.Uniform1(Find(sampler), slot);

    public static void DrawWhole() => Gl.DrawArrays(Triangles, 0, 3);

    public void Dispose() => Gl.DeleteProgram(id);

    int Find(string uniform)
    {
        if (!uniforms.TryGetValue(uniform, out int place)) uniforms.Add(uniform, place = Gl.GetUniformLocation(id, uniform));
        return place;
    }

    uint Compile(GLEnum kind, string source)
    {
        uint shader = Gl.CreateShader(kind);
        Gl.ShaderSource(shader, Header + source);
        Gl.CompileShader(shader);
        Gl.AttachShader(id, shader);
        return shader;
    }

    /// <summary>Releases a shader after linking. The driver would keep its data for as long as it is attached.</summary>
    void Forget(uint shader)
    {
        Gl.DetachShader(id, shader);
        Gl.DeleteShader(shader);
    }
}

using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;
using GLEnum = Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>A vertex and a fragment shader, linked. The locations of attributes are fixed in the shaders' source.</summary>
sealed class GpuProgram : IDisposable
{
    const string Header = "#version 330 core\n";

    /// <summary>
    /// Covers the whole target with one triangle, drawn by <see cref="DrawFullTarget"/>. It passes on the position in the target, from 0 to
    /// 1, as "at".
    /// </summary>
    public const string FullTargetVertex = """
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
        uint vertexShader = Compile(VertexShader, vertex), fragmentShader = Compile(FragmentShader, fragment);
        Gl.LinkProgram(id);
        if (Gl.GetProgram(id, LinkStatus) == 0)
        {
            string errors = Gl.GetShaderInfoLog(vertexShader) + Gl.GetShaderInfoLog(fragmentShader) + Gl.GetProgramInfoLog(id);
            throw new InvalidOperationException($"The {name} shader doesn't work: {errors}");
        }
        ReleaseShader(vertexShader);
        ReleaseShader(fragmentShader);
    }

    public void Use() => Gl.UseProgram(id);

    /// <summary>Sets a vec4. The program has to be in use, as for all these methods.</summary>
    public void Set(string uniform, Vector4 value) => Gl.Uniform4(LocationOf(uniform), value);

    /// <summary>Sets three vec4, the rows of an affine transform.</summary>
    public void Set(string uniform, in Matrix4x4 transform) =>
        Gl.Uniform4(LocationOf(uniform),
        [
            transform.M11, transform.M21, transform.M31, transform.M41,
            transform.M12, transform.M22, transform.M32, transform.M42,
            transform.M13, transform.M23, transform.M33, transform.M43,
        ]);

    /// <summary>Sets the texture slot that a sampler reads.</summary>
    public void SetSlot(string sampler, int slot) => Gl.Uniform1(LocationOf(sampler), slot);

    public static void DrawFullTarget() => Gl.DrawArrays(Triangles, 0, 3);

    public void Dispose() => Gl.DeleteProgram(id);

    int LocationOf(string uniform)
    {
        if (!uniforms.TryGetValue(uniform, out int location)) uniforms.Add(uniform, location = Gl.GetUniformLocation(id, uniform));
        return location;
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
    void ReleaseShader(uint shader)
    {
        Gl.DetachShader(id, shader);
        Gl.DeleteShader(shader);
    }
}

using System.Text;

namespace Tumbletray.Engine;

/// <summary>A vertex and a fragment shader, linked. Attributes have fixed places, written in the shaders' own text.</summary>
sealed unsafe class GpuProgram : IDisposable
{
    const string Header = "#version 330 core\n";

    readonly uint id = Gl.CreateProgram();

    public GpuProgram(string name, string vertex, string fragment)
    {
        uint first = Compile(Gl.VERTEX_SHADER, vertex), second = Compile(Gl.FRAGMENT_SHADER, fragment);
        Gl.LinkProgram(id);
        int linked;
        Gl.GetProgramiv(id, Gl.LINK_STATUS, &linked);
        if (linked == 0) throw new InvalidOperationException($"The {name} shader doesn't work: {LogOf(first)}{LogOf(second)}{LogOf(id, program: true)}");
        Gl.DeleteShader(first);
        Gl.DeleteShader(second);
    }

    public void Use() => Gl.UseProgram(id);

    public int Uniform(string name)
    {
        fixed (byte* text = Encoding.ASCII.GetBytes(name + '\0')) return Gl.GetUniformLocation(id, text);
    }

    public void Dispose() => Gl.DeleteProgram(id);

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

    static string LogOf(uint thing, bool program = false)
    {
        int length;
        var text = stackalloc byte[1000];
        if (program) Gl.GetProgramInfoLog(thing, 1000, &length, text);
        else Gl.GetShaderInfoLog(thing, 1000, &length, text);
        return Encoding.ASCII.GetString(text, length);
    }
}

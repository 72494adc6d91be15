using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>A clay mesh on the graphics card. One call draws many instances of it.</summary>
sealed unsafe class GpuMesh : IDisposable
{
    /// <summary>The first attribute with data that differs from one instance to the next.</summary>
    const uint FirstInstanceAttribute = 10;

    readonly uint vertexArray, vertexBuffer, indexBuffer;
    readonly int indexCount;

    public GpuMesh(ClayMesh mesh)
    {
        indexCount = mesh.Indices.Length;
        vertexBuffer = Gl.GenBuffer();
        indexBuffer = Gl.GenBuffer();
        vertexArray = Gl.GenVertexArray();

        Gl.BindVertexArray(vertexArray);
        Gl.BindBuffer(ElementArrayBuffer, indexBuffer);
        Gl.BufferData<ushort>(ElementArrayBuffer, mesh.Indices, StaticDraw);

        var packed = new Vertex[mesh.Positions.Length];
        for (int i = 0; i < packed.Length; i++) packed[i] = new(mesh.Positions[i], mesh.Normals[i], BitConverter.ToUInt32(mesh.Colours, i * 4));
        Gl.BindBuffer(ArrayBuffer, vertexBuffer);
        Gl.BufferData<Vertex>(ArrayBuffer, packed, StaticDraw);
        Gl.VertexAttribPointer(0, 3, Float, false, (uint)sizeof(Vertex), 0);
        Gl.VertexAttribPointer(1, 3, Float, false, (uint)sizeof(Vertex), 12);
        Gl.VertexAttribPointer(2, 4, UnsignedByte, true, (uint)sizeof(Vertex), 24);
        for (uint i = 0; i < 3; i++) Gl.EnableVertexAttribArray(i);
        for (uint i = 0; i < ModelInstance.VectorCount; i++)
        {
            Gl.EnableVertexAttribArray(FirstInstanceAttribute + i);
            Gl.VertexAttribDivisor(FirstInstanceAttribute + i, 1);
        }
    }

    record struct Vertex(Vector3 Position, Vector3 Normal, uint Colour);

    /// <summary>Draws instances whose data is stored in sequence in a buffer.</summary>
    public void Draw(uint instanceBuffer, int first, int count)
    {
        Gl.BindVertexArray(vertexArray);
        Gl.BindBuffer(ArrayBuffer, instanceBuffer);
        for (uint i = 0; i < ModelInstance.VectorCount; i++)
        {
            nint offset = (nint)(first * sizeof(ModelInstance) + i * sizeof(Vector4));
            Gl.VertexAttribPointer(FirstInstanceAttribute + i, 4, Float, false, (uint)sizeof(ModelInstance), offset);
        }
        Gl.DrawElementsInstanced(Triangles, (uint)indexCount, UnsignedShort, null, (uint)count);
    }

    public void Dispose()
    {
        Gl.DeleteBuffer(vertexBuffer);
        Gl.DeleteBuffer(indexBuffer);
        Gl.DeleteVertexArray(vertexArray);
    }
}

/// <summary>
/// One drawn instance of a mesh: the three rows of its matrix to camera space, its tint and its parameters. These are whether shadows fall
/// on it (x), how far it is expanded along its normals (y), its bounding radius (z) and the number of its model (w). The model's number isn't
/// needed for drawing: <see cref="CameraPicture"/> compares instances with those of the last frame, and redraws only if something has changed.
/// </summary>
readonly record struct ModelInstance(Vector4 X, Vector4 Y, Vector4 Z, Vector4 Tint, Vector4 Parameters)
{
    public const int VectorCount = 5;

    public bool ReceivesShadow
    {
        get => Parameters.X > 0;
        init => Parameters = Parameters with { X = value ? 1 : 0 };
    }

    public float OutlineWidth
    {
        get => Parameters.Y;
        init => Parameters = Parameters with { Y = value };
    }

    public float Radius
    {
        get => Parameters.Z;
        init => Parameters = Parameters with { Z = value };
    }

    public int ModelNumber
    {
        init => Parameters = Parameters with { W = value };
    }

    /// <summary>The centre in camera space.</summary>
    public Vector3 Centre => new(X.W, Y.W, Z.W);
}

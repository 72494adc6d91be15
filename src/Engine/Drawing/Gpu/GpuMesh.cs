namespace Tumbletray.Engine;

/// <summary>A clay mesh on the graphics card, drawn many times at once.</summary>
sealed unsafe class GpuMesh : IDisposable
{
    /// <summary>Where shaders find what differs from one drawn copy to the next.</summary>
    const int FirstInstanceAttribute = 10;

    readonly uint array, vertices, indices;
    readonly int corners;

    public GpuMesh(ClayMesh mesh)
    {
        corners = mesh.Indices.Length;
        (vertices, indices, array) = (Gl.Make(Gl.GenBuffers), Gl.Make(Gl.GenBuffers), Gl.Make(Gl.GenVertexArrays));

        Gl.BindVertexArray(array);
        Gl.BindBuffer(Gl.ELEMENT_ARRAY_BUFFER, indices);
        fixed (ushort* data = mesh.Indices) Gl.BufferData(Gl.ELEMENT_ARRAY_BUFFER, corners * sizeof(ushort), data, Gl.STATIC_DRAW);

        var packed = new Vertex[mesh.Positions.Length];
        for (int i = 0; i < packed.Length; i++) packed[i] = new(mesh.Positions[i], mesh.Normals[i], BitConverter.ToUInt32(mesh.Colours, i * 4));
        Gl.BindBuffer(Gl.ARRAY_BUFFER, vertices);
        fixed (Vertex* data = packed) Gl.BufferData(Gl.ARRAY_BUFFER, packed.Length * sizeof(Vertex), data, Gl.STATIC_DRAW);
        Gl.VertexAttribPointer(0, 3, Gl.FLOAT, 0, sizeof(Vertex), 0);
        Gl.VertexAttribPointer(1, 3, Gl.FLOAT, 0, sizeof(Vertex), 12);
        Gl.VertexAttribPointer(2, 4, Gl.UNSIGNED_BYTE, 1, sizeof(Vertex), 24);
        for (int i = 0; i < 3; i++) Gl.EnableVertexAttribArray(i);
        for (int i = 0; i < ModelCopy.Vectors; i++)
        {
            Gl.EnableVertexAttribArray(FirstInstanceAttribute + i);
            Gl.VertexAttribDivisor(FirstInstanceAttribute + i, 1);
        }
    }

    record struct Vertex(Vector3 Position, Vector3 Normal, uint Colour);

    /// <summary>Draws copies whose data lie one after the other in a buffer.</summary>
    public void Draw(uint copies, int first, int count)
    {
        Gl.BindVertexArray(array);
        Gl.BindBuffer(Gl.ARRAY_BUFFER, copies);
        for (int i = 0; i < ModelCopy.Vectors; i++)
            Gl.VertexAttribPointer(FirstInstanceAttribute + i, 4, Gl.FLOAT, 0, sizeof(ModelCopy), first * sizeof(ModelCopy) + i * sizeof(Vector4));
        Gl.DrawElementsInstanced(Gl.TRIANGLES, corners, Gl.UNSIGNED_SHORT, 0, count);
    }

    public void Dispose()
    {
        fixed (uint* buffers = (ReadOnlySpan<uint>)[vertices, indices]) Gl.DeleteBuffers(2, buffers);
        fixed (uint* gone = &array) Gl.DeleteVertexArrays(1, gone);
    }
}

/// <summary>
/// One drawn copy of a mesh: the three rows of its matrix into the camera's space, its tint, and whether shadows show
/// on it (x), how far it is blown up along its normals (y), the radius of the ball that holds it (z) and which
/// model it shows (w), so that equal copies make equal pictures.
/// </summary>
readonly record struct ModelCopy(Vector4 X, Vector4 Y, Vector4 Z, Vector4 Tint, Vector4 Look)
{
    public const int Vectors = 5;
}

using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// Draws moving scenes on all processors at once, for machines without a fast graphics card. Software drivers draw one triangle after the
/// other, and for small ones they calculate many more pixels than are visible. For hundreds of small round things this is several times
/// faster. The result looks like that of <see cref="ScenePainter"/>, with simpler meshes and without smooth edges.
/// </summary>
sealed class SoftwarePainter
{
    /// <summary>The number of rows that one thread draws at a time.</summary>
    const int RowsPerStrip = 36;

    /// <summary>An instance of a model, with its transformed vertices and the triangles to draw.</summary>
    sealed class TransformedModel
    {
        public ModelInstance Instance;
        public ModelSorter.Pass Pass;
        public ClayMesh Mesh = null!;
        public RasterVertex[] Vertices = [];
        public ushort[] Indices = [];
        public int IndexCount;

        /// <summary>The height of the lowest and the highest vertex, in pixels.</summary>
        public float Bottom, Top;
    }

    /// <summary>The models of the present picture, in the order in which they are drawn.</summary>
    readonly List<TransformedModel> models = [];

    /// <summary>
    /// These never get shorter, because their arrays are reused. A camera that shows only a few models mustn't make the next one, with
    /// hundreds, create them anew in each frame.
    /// </summary>
    readonly List<TransformedModel> reusableModels = [], shadowCasters = [];

    readonly SoftwareShadowMap shadowMap = new();
    Canvas canvas = new(0, 0), outlineMask = new(0, 0);

    /// <param name="toPicture">The transform from camera space to the picture, from (-1, -1) to (1, 1).</param>
    /// <param name="pixelToCamera">The transform from the picture's pixels and their depths back to camera space.</param>
    public void Paint(ModelSorter scene, CameraPicture picture, in Matrix4x4 toPicture, in Matrix4x4 pixelToCamera)
    {
        // The canvas has only the rows with content.
        int bottom = picture.ContentBounds.Bottom, rows = picture.ContentBounds.Height;
        var toSun = ShadowProjection.TransformFor(scene);
        Matrix4x4 toSunPixels = toSun * ToPixels(ShadowProjection.Width, ShadowProjection.Height),
            toPixels = toPicture * ToPixels(picture.Width, picture.Height) * Matrix4x4.CreateTranslation(0, -bottom, 0);
        var sampler = new ShadowMapSampler(shadowMap, Matrix4x4.CreateTranslation(0, bottom, 0) * pixelToCamera * toSunPixels);
        int casterCount = CollectCasters(scene);
        CollectModels(scene);
        ResizeBuffers(picture.Width, rows);
        shadowMap.SetProjection(toSun);
        RenderWorkers.RunSteps(
            (casterCount, i => TransformCaster(shadowCasters[i], toSunPixels)),
            (StripCount(ShadowProjection.Height), strip => CastShadows(casterCount, strip * RowsPerStrip)),
            (SoftwareShadowMap.BlurParts, shadowMap.Blur),
            (models.Count, i => TransformModel(models[i], toPixels, toSunPixels)),
            (StripCount(rows), strip => Draw(sampler, strip * RowsPerStrip, Math.Min((strip + 1) * RowsPerStrip, rows))));
        picture.Texture.Write(0, bottom - picture.TextureBounds.Bottom, picture.Width, rows, MemoryMarshal.AsBytes(canvas.Colours.AsSpan()), canvas.Stride);
    }

    static int StripCount(int rows) => (rows + RowsPerStrip - 1) / RowsPerStrip;

    /// <summary>Frees the buffers. The next picture creates them again.</summary>
    public void TidyUp()
    {
        canvas = outlineMask = new(0, 0);
        shadowMap.TidyUp();
        models.Clear();
        reusableModels.Clear();
        shadowCasters.Clear();
    }

    void ResizeBuffers(int width, int rows)
    {
        // The height is rounded up, so that a few more rows don't need a new canvas.
        const int heightStep = 128;
        int height = (rows + heightStep - 1) / heightStep * heightStep;
        if (canvas.Width != width || canvas.Height < height) canvas = new(width, height, hasColours: true);
        bool needsMask = models.Exists(static model => model.Pass == ModelSorter.Pass.Outline);
        if (needsMask && (outlineMask.Width != width || outlineMask.Height < height)) outlineMask = new(width, height);
    }

    static Matrix4x4 ToPixels(int width, int height)
    {
        var half = new Vector3(width, height, 1) / 2;
        return Matrix4x4.CreateScale(half) * Matrix4x4.CreateTranslation(half);
    }

    static TransformedModel GetOrAdd(List<TransformedModel> models, int index)
    {
        if (index == models.Count) models.Add(new());
        return models[index];
    }

    /// <summary>Lists the models that cast shadows and returns their number.</summary>
    int CollectCasters(ModelSorter scene)
    {
        int count = 0;
        foreach (ref readonly var group in scene.Groups)
            for (int i = group.First; i < group.First + group.ShadowCasters; i++)
            {
                var caster = GetOrAdd(shadowCasters, count++);
                caster.Instance = scene.Instances[i];
                caster.Mesh = group.Model.Shape.ShadowMesh;
            }
        return count;
    }

    static void TransformCaster(TransformedModel caster, in Matrix4x4 toSunPixels)
    {
        var transform = ToCamera(caster.Instance) * toSunPixels;
        EnsureCapacity(caster);
        for (int i = 0; i < caster.Mesh.Positions.Length; i++)
            caster.Vertices[i].Position = Vector3.Transform(caster.Mesh.Positions[i], transform);
        // Only the back faces of things cast shadows, so that surfaces in the sun never shade themselves.
        SelectTriangles(caster, facingAway: true);
        MeasureHeight(caster);
    }

    /// <summary>Draws some rows of the shadow map.</summary>
    void CastShadows(int casterCount, int firstRow)
    {
        int endRow = Math.Min(firstRow + RowsPerStrip, ShadowProjection.Height);
        shadowMap.Canvas.Depths.AsSpan(firstRow * shadowMap.Canvas.Stride, (endRow - firstRow) * shadowMap.Canvas.Stride).Fill(1);
        var shader = new DepthPixelShader();
        for (int i = 0; i < casterCount; i++) Fill(shadowMap.Canvas, shadowCasters[i], firstRow, endRow, ref shader);
    }

    /// <summary>Lists the scene's models in the order in which they are drawn.</summary>
    void CollectModels(ModelSorter scene)
    {
        models.Clear();
        foreach (ref readonly var group in scene.Groups)
            for (int i = group.First; i < group.First + group.Count; i++)
            {
                var model = GetOrAdd(reusableModels, models.Count);
                model.Instance = scene.Instances[i];
                model.Pass = group.Pass;
                model.Mesh = group.Model.Shape.SimpleMesh;
                models.Add(model);
            }
        // Solid things are drawn from front to back, so that no colours are calculated for hidden ones.
        int solid = 0;
        while (solid < models.Count && models[solid].Pass == ModelSorter.Pass.Solid) solid++;
        CollectionsMarshal.AsSpan(models)[..solid].Sort(static (a, b) => a.Instance.Centre.Z.CompareTo(b.Instance.Centre.Z));
    }

    /// <summary>Returns the transform to camera space. Instances hold it transposed, as the shaders need it.</summary>
    static Matrix4x4 ToCamera(in ModelInstance instance) => new(
        instance.X.X, instance.Y.X, instance.Z.X, 0,
        instance.X.Y, instance.Y.Y, instance.Z.Y, 0,
        instance.X.Z, instance.Y.Z, instance.Z.Z, 0,
        instance.X.W, instance.Y.W, instance.Z.W, 1);

    static void EnsureCapacity(TransformedModel model)
    {
        if (model.Vertices.Length < model.Mesh.Positions.Length) model.Vertices = new RasterVertex[model.Mesh.Positions.Length];
        if (model.Indices.Length < model.Mesh.Indices.Length) model.Indices = new ushort[model.Mesh.Indices.Length];
    }

    void TransformModel(TransformedModel model, in Matrix4x4 toPixels, in Matrix4x4 toSunPixels)
    {
        EnsureCapacity(model);
        ref readonly var instance = ref model.Instance;
        var toCamera = ToCamera(instance);
        bool receivesShadow = instance.ReceivesShadow;
        float outlineWidth = instance.OutlineWidth;
        var mesh = model.Mesh;
        var vertices = model.Vertices;
        // Positions come first, because they decide which triangles are visible. A sky visibility of NaN marks vertices without a colour.
        for (int i = 0; i < mesh.Positions.Length; i++)
        {
            var position = Vector3.Transform(mesh.Positions[i], toCamera);
            if (outlineWidth > 0)
            {
                var normal = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], toCamera));
                position += new Vector3(normal.AsVector2() * outlineWidth, 0);
            }
            vertices[i] = new(Vector3.Transform(position, toPixels), default, default, SkyVisibility: float.NaN);
        }
        SelectTriangles(model, facingAway: false);
        MeasureHeight(model);

        // Only visible vertices need a colour. The light's z axis points toward the viewer.
        Matrix4x4 toLight = toCamera * Matrix4x4.CreateScale(1, 1, -1), toSun = toCamera * toSunPixels;
        foreach (ushort i in model.Indices.AsSpan(0, model.IndexCount))
        {
            ref var vertex = ref vertices[i];
            if (!float.IsNaN(vertex.SkyVisibility)) continue;
            vertex.Normal = Vector3.TransformNormal(mesh.Normals[i], toLight);
            vertex.Colour = new Vector3(mesh.Colours[i * 4], mesh.Colours[i * 4 + 1], mesh.Colours[i * 4 + 2]) / 255 * instance.Tint.AsVector3();
            vertex.SkyVisibility = mesh.Colours[i * 4 + 3] / 255f;
            // Things nearby hide at most three quarters of the sky.
            if (receivesShadow) vertex.SkyVisibility *= 0.25f + 0.75f * shadowMap.SkyVisibilityAt(Vector3.Transform(mesh.Positions[i], toSun));
        }
    }

    /// <summary>
    /// Keeps only the triangles that face the viewer or, with <paramref name="facingAway"/>, those that face away. All of them run
    /// counter-clockwise.
    /// </summary>
    static void SelectTriangles(TransformedModel model, bool facingAway)
    {
        ushort[] all = model.Mesh.Indices, selected = model.Indices;
        var vertices = model.Vertices;
        int count = 0;
        for (int i = 0; i < all.Length; i += 3)
        {
            Vector3 a = vertices[all[i]].Position, ab = vertices[all[i + 1]].Position - a, ac = vertices[all[i + 2]].Position - a;
            // Positive if the corners run counter-clockwise, as they do on the front.
            float signedArea = ab.X * ac.Y - ab.Y * ac.X;
            if (facingAway ? signedArea >= 0 : signedArea <= 0) continue;
            selected[count] = all[i];
            selected[count + 1] = all[facingAway ? i + 2 : i + 1];
            selected[count + 2] = all[facingAway ? i + 1 : i + 2];
            count += 3;
        }
        model.IndexCount = count;
    }

    static void MeasureHeight(TransformedModel model)
    {
        model.Bottom = float.MaxValue;
        model.Top = float.MinValue;
        foreach (ref readonly var vertex in model.Vertices.AsSpan(0, model.Mesh.Positions.Length))
        {
            model.Bottom = MathF.Min(model.Bottom, vertex.Position.Y);
            model.Top = MathF.Max(model.Top, vertex.Position.Y);
        }
    }

    void Draw(ShadowMapSampler sampler, int firstRow, int endRow)
    {
        canvas.Depths.AsSpan(firstRow * canvas.Stride, (endRow - firstRow) * canvas.Stride).Fill(1);
        canvas.Colours.AsSpan(firstRow * canvas.Stride, (endRow - firstRow) * canvas.Stride).Clear();
        bool hasMask = false;
        foreach (var model in models)
        {
            if (model.Top < firstRow || model.Bottom > endRow) continue;
            switch (model.Pass)
            {
                case ModelSorter.Pass.Solid:
                    DrawClay(model, sampler, firstRow, endRow);
                    break;
                case ModelSorter.Pass.Outline:
                    if (!hasMask) DrawOutlineMask(firstRow, endRow);
                    hasMask = true;
                    var outlineShader = new OutlinePixelShader(outlineMask, model.Instance.Tint);
                    Fill(canvas, model, firstRow, endRow, ref outlineShader);
                    break;
                case ModelSorter.Pass.ShadowPlane:
                    var shadowShader = new ShadowPixelShader(sampler, model.Instance.Tint);
                    Fill(canvas, model, firstRow, endRow, ref shadowShader);
                    break;
                case ModelSorter.Pass.Transparent:
                    // Only the nearest surface of a transparent thing is visible.
                    var depthShader = new DepthPixelShader();
                    Fill(canvas, model, firstRow, endRow, ref depthShader);
                    DrawClay(model, sampler, firstRow, endRow);
                    break;
            }
        }
    }

    /// <summary>Marks the things that have an outline. The outline is drawn only outside them.</summary>
    void DrawOutlineMask(int firstRow, int endRow)
    {
        outlineMask.Depths.AsSpan(firstRow * outlineMask.Stride, (endRow - firstRow) * outlineMask.Stride).Fill(1);
        var shader = new MaskPixelShader();
        // An outline belongs to the model with the same transform.
        foreach (var outline in models)
            if (outline.Pass == ModelSorter.Pass.Outline)
                foreach (var model in models)
                    if (model.Pass is ModelSorter.Pass.Solid or ModelSorter.Pass.Transparent && HaveSameTransform(model.Instance, outline.Instance))
                        Fill(outlineMask, model, firstRow, endRow, ref shader);

        static bool HaveSameTransform(in ModelInstance a, in ModelInstance b) => a.X == b.X && a.Y == b.Y && a.Z == b.Z;
    }

    void DrawClay(TransformedModel model, in ShadowMapSampler sampler, int firstRow, int endRow)
    {
        var vertices = model.Vertices;
        ushort[] indices = model.Indices;
        for (int i = 0; i < model.IndexCount; i += 3)
        {
            ref readonly var a = ref vertices[indices[i]];
            ref readonly var b = ref vertices[indices[i + 1]];
            ref readonly var c = ref vertices[indices[i + 2]];
            float top = MathF.Max(a.Position.Y, MathF.Max(b.Position.Y, c.Position.Y));
            float bottom = MathF.Min(a.Position.Y, MathF.Min(b.Position.Y, c.Position.Y));
            if (top < firstRow || bottom > endRow) continue;
            var shader = new ClayPixelShader(sampler, model.Instance.ReceivesShadow, model.Instance.Tint.W, a, b, c);
            canvas.FillTriangle(a.Position, b.Position, c.Position, firstRow, endRow, ref shader);
        }
    }

    static void Fill<T>(Canvas canvas, TransformedModel model, int firstRow, int endRow, ref T shader) where T : struct, IPixelShader
    {
        if (model.Top < firstRow || model.Bottom > endRow) return;
        for (int i = 0; i < model.IndexCount; i += 3)
        {
            Vector3 a = model.Vertices[model.Indices[i]].Position, b = model.Vertices[model.Indices[i + 1]].Position,
                c = model.Vertices[model.Indices[i + 2]].Position;
            canvas.FillTriangle(a, b, c, firstRow, endRow, ref shader);
        }
    }
}

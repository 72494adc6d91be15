using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>Operations on eight pixels that several shaders share.</summary>
static class PixelOperations
{
    /// <summary>Returns the pixels on which a triangle is nearer than everything drawn so far, and writes their depths.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<float> TestDepth(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth)
    {
        ref float target = ref canvas.DepthAt(index);
        var before = Vector256.LoadUnsafe(ref target);
        var mask = inside & Vector256.LessThanOrEqual(depth, before);
        Vector256.ConditionalSelect(mask, depth, before).StoreUnsafe(ref target);
        return mask;
    }

    /// <summary>Draws colours, premultiplied by alpha, over the existing ones.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void WriteColour(
        Canvas canvas, int index, Vector256<float> mask,
        Vector256<float> red, Vector256<float> green, Vector256<float> blue, Vector256<float> alpha, bool isTransparent)
    {
        ref uint target = ref canvas.ColourAt(index);
        var before = Vector256.LoadUnsafe(ref target);
        if (isTransparent)
        {
            var remaining = Vector256<float>.One - alpha;
            red += Unpack(before, 0) * remaining;
            green += Unpack(before, 8) * remaining;
            blue += Unpack(before, 16) * remaining;
            alpha += Unpack(before, 24) * remaining;
        }
        var colour = Pack(red) | Vector256.ShiftLeft(Pack(green), 8) | Vector256.ShiftLeft(Pack(blue), 16) | Vector256.ShiftLeft(Pack(alpha), 24);
        Vector256.ConditionalSelect(mask.AsUInt32(), colour, before).StoreUnsafe(ref target);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<float> Unpack(Vector256<uint> colour, int shift) =>
            Vector256.ConvertToSingle(Vector256.ShiftRightLogical(colour, shift).AsInt32() & Vector256.Create(255)) * (1 / 255f);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<uint> Pack(Vector256<float> part) => Vector256.ConvertToInt32Native(part * 255 + Vector256.Create(0.5f)).AsUInt32();
    }
}

/// <summary>Writes only depths.</summary>
readonly struct DepthPixelShader : IPixelShader
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector256<float> Test(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth) =>
        PixelOperations.TestDepth(canvas, index, inside, depth);

    public void Write(
        Canvas canvas, int index, Vector256<float> mask, Vector256<float> x, float y, Vector256<float> depth,
        Vector256<float> weightB, Vector256<float> weightC) { }
}

/// <summary>Marks the pixels of a model, visible or hidden, with a depth of 0. The canvas is a mask, on which nothing else is drawn.</summary>
readonly struct MaskPixelShader : IPixelShader
{
    public Vector256<float> Test(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth) => inside;

    public void Write(
        Canvas canvas, int index, Vector256<float> mask, Vector256<float> x, float y, Vector256<float> depth,
        Vector256<float> weightB, Vector256<float> weightC)
    {
        ref float target = ref canvas.DepthAt(index);
        Vector256.ConditionalSelect(mask, Vector256<float>.Zero, Vector256.LoadUnsafe(ref target)).StoreUnsafe(ref target);
    }
}

/// <summary>Draws a plain colour outside the marked pixels.</summary>
readonly struct OutlinePixelShader(Canvas outlineMask, Vector4 colour) : IPixelShader
{
    public Vector256<float> Test(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth)
    {
        var isUnmarked = Vector256.GreaterThan(Vector256.LoadUnsafe(ref outlineMask.DepthAt(index)), Vector256<float>.Zero);
        return PixelOperations.TestDepth(canvas, index, inside & isUnmarked, depth);
    }

    public void Write(
        Canvas canvas, int index, Vector256<float> mask, Vector256<float> x, float y, Vector256<float> depth,
        Vector256<float> weightB, Vector256<float> weightC) =>
        PixelOperations.WriteColour(
            canvas, index, mask, Vector256.Create(colour.X * colour.W), Vector256.Create(colour.Y * colour.W), Vector256.Create(colour.Z * colour.W),
            Vector256.Create(colour.W), isTransparent: true);
}

/// <summary>Converts pixels to positions in the shadow map.</summary>
readonly struct ShadowMapSampler(SoftwareShadowMap shadowMap, in Matrix4x4 pixelToSun)
{
    // The columns of the matrix: each calculates one coordinate in the shadow map.
    readonly Vector4 x = new(pixelToSun.M11, pixelToSun.M21, pixelToSun.M31, pixelToSun.M41),
        y = new(pixelToSun.M12, pixelToSun.M22, pixelToSun.M32, pixelToSun.M42),
        z = new(pixelToSun.M13, pixelToSun.M23, pixelToSun.M33, pixelToSun.M43);

    public SoftwareShadowMap ShadowMap => shadowMap;

    public Vector3 ToShadowMap(float column, float row, float depth)
    {
        var p = new Vector4(column, row, depth, 1);
        return new(Vector4.Dot(x, p), Vector4.Dot(y, p), Vector4.Dot(z, p));
    }

    /// <summary>
    /// Returns the fraction of the sun's light that reaches each of eight pixels, if it is drawn. Shadows are so soft that two neighbours
    /// can share a look-up.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector256<float> SunVisibilityAt(Vector256<float> mask, Vector256<float> column, float row, Vector256<float> depth)
    {
        uint drawnPixels = Vector256.ExtractMostSignificantBits(mask);
        Vector256<float> across = column * x.X + depth * x.Z + Vector256.Create(row * x.Y + x.W),
            up = column * y.X + depth * y.Z + Vector256.Create(row * y.Y + y.W),
            depths = column * z.X + depth * z.Z + Vector256.Create(row * z.Y + z.W);
        Span<float> visibility = stackalloc float[Canvas.Lanes];
        for (int i = 0; i < Canvas.Lanes; i += 2)
        {
            bool isPairDrawn = (drawnPixels >> i & 0b11) != 0;
            visibility[i] = visibility[i + 1] = isPairDrawn
                ? shadowMap.SunVisibilityAt((across[i] + across[i + 1]) / 2, (up[i] + up[i + 1]) / 2, (depths[i] + depths[i + 1]) / 2)
                : 0;
        }
        return Vector256.Create<float>(visibility);
    }
}

/// <summary>Draws clay in the light. This is <see cref="ClayLight.Shade"/>, line by line, for eight pixels.</summary>
readonly struct ClayPixelShader(
    ShadowMapSampler sampler, bool receivesShadow, float alpha, in RasterVertex a, in RasterVertex b, in RasterVertex c) : IPixelShader
{
    // The values at the first corner, and the differences from there to the other two.
    readonly Vector3 normal = a.Normal, normalToB = b.Normal - a.Normal, normalToC = c.Normal - a.Normal;
    readonly Vector3 colour = a.Colour, colourToB = b.Colour - a.Colour, colourToC = c.Colour - a.Colour;
    readonly float skyVisibility = a.SkyVisibility, skyVisibilityToB = b.SkyVisibility - a.SkyVisibility,
        skyVisibilityToC = c.SkyVisibility - a.SkyVisibility;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector256<float> Test(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth)
    {
        // A transparent thing has already written its depth, so it is drawn slightly in front of that.
        if (alpha < 1) depth -= Vector256.Create(1e-6f);
        return PixelOperations.TestDepth(canvas, index, inside, depth);
    }

    public void Write(
        Canvas canvas, int index, Vector256<float> mask, Vector256<float> x, float y, Vector256<float> depth,
        Vector256<float> weightB, Vector256<float> weightC)
    {
        var one = Vector256<float>.One;
        var zero = Vector256<float>.Zero;
        Vector256<float> nx = Interpolate(normal.X, normalToB.X, normalToC.X, weightB, weightC),
            ny = Interpolate(normal.Y, normalToB.Y, normalToC.Y, weightB, weightC),
            nz = Interpolate(normal.Z, normalToB.Z, normalToC.Z, weightB, weightC);
        var inverseLength = one / Vector256.Sqrt(nx * nx + ny * ny + nz * nz);
        nx *= inverseLength;
        ny *= inverseLength;
        nz *= inverseLength;
        var sky = Vector256.MaxNative(Interpolate(skyVisibility, skyVisibilityToB, skyVisibilityToC, weightB, weightC), zero);

        var facing = (Dot(nx, ny, nz, ClayLight.SunDirection) + Vector256.Create(ClayLight.Wrap)) * (1 / (1 + ClayLight.Wrap));
        facing = Vector256.MinNative(Vector256.MaxNative(facing, zero), one);
        // Surfaces that face away from the sun need no look-up in the shadow map.
        var sunVisibility = receivesShadow ? sampler.SunVisibilityAt(mask & Vector256.GreaterThan(facing, zero), x, y, depth) : one;
        facing *= sunVisibility;
        Vector256<float> direct = facing * facing, scattered = facing * (one - facing) * sky * 4, up = ny * 0.5f + Vector256.Create(0.5f);

        var edge = one - Vector256.MaxNative(nz, zero);
        var rim = edge * edge * Vector256.MaxNative(Dot(nx, ny, nz, ClayLight.RimDirection), zero) * sky;
        // To the power of 56, which is ClayLight.GlossPower: 8 + 3 * 16.
        var gloss = Vector256.MaxNative(Dot(nx, ny, nz, ClayLight.HalfVector), zero);
        gloss *= gloss;
        gloss *= gloss;
        gloss *= gloss;
        var power16 = gloss * gloss;
        gloss = gloss * power16 * power16 * power16 * sunVisibility * ClayLight.Gloss;

        var red = Shade(Interpolate(colour.X, colourToB.X, colourToC.X, weightB, weightC), direct, scattered, up, sky, rim, gloss,
            ClayLight.SunColour.X, ClayLight.ScatterColour.X, ClayLight.GroundColour.X, ClayLight.SkyColour.X, ClayLight.RimColour.X);
        var green = Shade(Interpolate(colour.Y, colourToB.Y, colourToC.Y, weightB, weightC), direct, scattered, up, sky, rim, gloss,
            ClayLight.SunColour.Y, ClayLight.ScatterColour.Y, ClayLight.GroundColour.Y, ClayLight.SkyColour.Y, ClayLight.RimColour.Y);
        var blue = Shade(Interpolate(colour.Z, colourToB.Z, colourToC.Z, weightB, weightC), direct, scattered, up, sky, rim, gloss,
            ClayLight.SunColour.Z, ClayLight.ScatterColour.Z, ClayLight.GroundColour.Z, ClayLight.SkyColour.Z, ClayLight.RimColour.Z);
        PixelOperations.WriteColour(
            canvas, index, mask, red * alpha, green * alpha, blue * alpha, Vector256.Create(alpha), isTransparent: alpha < 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Interpolate(float first, float toB, float toC, Vector256<float> weightB, Vector256<float> weightC) =>
        weightB * toB + weightC * toC + Vector256.Create(first);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Dot(Vector256<float> x, Vector256<float> y, Vector256<float> z, Vector3 direction) =>
        x * direction.X + y * direction.Y + z * direction.Z;

    /// <summary>Calculates one of the three colours.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Shade(
        Vector256<float> paint, Vector256<float> direct, Vector256<float> scattered, Vector256<float> up, Vector256<float> sky,
        Vector256<float> rim, Vector256<float> gloss, float sunColour, float scatterColour, float groundColour, float skyColour, float rimColour)
    {
        var albedo = paint * paint;
        var light = direct * sunColour + scattered * scatterColour + (up * (skyColour - groundColour) + Vector256.Create(groundColour)) * sky;
        var sum = albedo * light + rim * rimColour * (albedo + Vector256.Create(0.15f)) + gloss;
        return Vector256.Sqrt(Vector256.MinNative(Vector256.MaxNative(sum, Vector256<float>.Zero), Vector256<float>.One));
    }
}

/// <summary>Draws a plane on which only shadows are visible. The alpha of <paramref name="colour"/> is that of the darkest shadow.</summary>
readonly struct ShadowPixelShader(ShadowMapSampler sampler, Vector4 colour) : IPixelShader
{
    /// <summary>The plane's two triangles overlap very slightly. Without this test the shadow would be twice as dark there.</summary>
    public Vector256<float> Test(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth)
    {
        var isNearer = Vector256.LessThan(depth + Vector256.Create(1e-5f), Vector256.LoadUnsafe(ref canvas.DepthAt(index)));
        return PixelOperations.TestDepth(canvas, index, inside & isNearer, depth);
    }

    public void Write(
        Canvas canvas, int index, Vector256<float> mask, Vector256<float> x, float y, Vector256<float> depth,
        Vector256<float> weightB, Vector256<float> weightC)
    {
        Span<float> dark = stackalloc float[Canvas.Lanes];
        uint pixels = Vector256.ExtractMostSignificantBits(mask);
        // Shadows are so soft that every other pixel is enough. Those in between get the mean of their neighbours, so
        // a pixel is calculated if it or a neighbour is drawn.
        for (int i = 0; i < Canvas.Lanes; i += 2)
        {
            uint pixelAndNeighbours = 0b111u << i >> 1;
            dark[i] = (pixels & pixelAndNeighbours) != 0 ? DarknessAt(sampler.ToShadowMap(x[i], y, depth[i])) : 0;
        }
        for (int i = 1; i < Canvas.Lanes; i += 2) dark[i] = i + 1 < Canvas.Lanes ? (dark[i - 1] + dark[i + 1]) / 2 : dark[i - 1];
        var alpha = Vector256.Create<float>(dark);
        PixelOperations.WriteColour(canvas, index, mask, alpha * colour.X, alpha * colour.Y, alpha * colour.Z, alpha, isTransparent: true);
    }

    float DarknessAt(Vector3 position)
    {
        const float blurRadius = 1.2f;
        var shadowMap = sampler.ShadowMap;
        float skyVisibility = shadowMap.SkyVisibilityAt(position, out bool isUncovered);
        if (isUncovered) return 0;
        float left = position.X - blurRadius, right = position.X + blurRadius, bottom = position.Y - blurRadius, top = position.Y + blurRadius;
        float sunVisibility = (shadowMap.SunVisibilityAt(left, bottom, position.Z) + shadowMap.SunVisibilityAt(right, bottom, position.Z)
            + shadowMap.SunVisibilityAt(left, top, position.Z) + shadowMap.SunVisibilityAt(right, top, position.Z)) / 4;
        // Sunny ground close to things is slightly dark as well, because they hide a part of the sky.
        return colour.W * (1 - sunVisibility * (0.4f + 0.6f * skyVisibility));
    }
}

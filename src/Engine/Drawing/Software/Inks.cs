/*
 * Decides which of eight neighbouring pixels a triangle changes, and blends their colours into a
 * canvas. Each ink works in two steps: Test returns a mask of the pixels to draw and, except in
 * MarkInk, stores their depths; Lay then takes such a mask and draws. Nearest and Put in DepthInk
 * are the depth test and the blending that the other inks share. MarkInk has to fill the marks
 * before LineInk reads them, while ClayInk and ShadeInk find their sunlight through SunRays.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>Writes only depths.</summary>
readonly struct DepthInk : IInk
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector256<float> Test(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth) => Nearest(canvas, at, inside, depth);

    public void Lay(
        Canvas canvas, int at, Vector256<float> shown, Vector256<float> x, float y, Vector256<float> depth, Vector256<float> b, Vector256<float> c) { }

    /// <summary>Returns the pixels on which a triangle is nearer than everything before, and writes their depths.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<float> Nearest(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth)
    {
        // DepthAt checks no bounds, so all eight places from here on must exist. The extra pixels
        // at the end of each row provide them for the last group.
        ref float place = ref canvas.DepthAt(at);
        var before = Vector256.LoadUnsafe(ref place);
        // Smaller is nearer. An equal depth passes too, so of two triangles at the same depth the
        // later one is drawn.
        var shown = inside & Vector256.LessThanOrEqual(depth, before);
        // All eight depths are written back, the hidden ones with their old value, so two threads
        // must not work on the same group at once.
        Vector256.ConditionalSelect(shown, depth, before).StoreUnsafe(ref place);
        return shown;
    }

    /// <summary>Draws colours, premultiplied by alpha, over the existing ones.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Put(
        Canvas canvas, int at, Vector256<float> shown,
        Vector256<float> red, Vector256<float> green, Vector256<float> blue, Vector256<float> alpha, bool clear)
    {
        // The canvas must have been created with colours, because ColourAt doesn't check the
        // length of the array.
        ref uint place = ref canvas.ColourAt(at);
        var before = Vector256.LoadUnsafe(ref place);
        if (clear)
        {
            // The new colour is already multiplied by alpha, so only the old one is scaled. With
            // an alpha of 0.25, a red of 0.1 over an old 0.8 gives 0.1 + 0.8 * 0.75 = 0.7.
            var left = Vector256<float>.One - alpha;
            red += Old(before, 0) * left;
            green += Old(before, 8) * left;
            blue += Old(before, 16) * left;
            alpha += Old(before, 24) * left;
        }
        // Red is in the lowest byte: red 1, green 0.5, blue 0 and alpha 1 become 0xFF0080FF.
        // Nothing is clamped here, so parts must stay within 0 to 1, or they spill into the next
        // byte.
        var colour = New(red) | Vector256.ShiftLeft(New(green), 8) | Vector256.ShiftLeft(New(blue), 16) | Vector256.ShiftLeft(New(alpha), 24);
        Vector256.ConditionalSelect(shown.AsUInt32(), colour, before).StoreUnsafe(ref place);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<float> Old(Vector256<uint> colour, int shift) =>
            Vector256.ConvertToSingle(Vector256.ShiftRightLogical(colour, shift).AsInt32() & Vector256.Create(255)) * (1 / 255f);

        // The conversion cuts off the fraction, so the added half rounds to the nearest step: 0.5
        // becomes 128.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<uint> New(Vector256<float> part) => Vector256.ConvertToInt32Native(part * 255 + Vector256.Create(0.5f)).AsUInt32();
    }
}

/// <summary>Marks the pixels of a thing, visible or hidden, with a depth of 0.</summary>
readonly struct MarkInk(Canvas marks) : IInk
{
    public Vector256<float> Test(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth) => inside;

    public void Lay(Canvas canvas, int at, Vector256<float> shown, Vector256<float> x, float y, Vector256<float> depth, Vector256<float> b, Vector256<float> c)
    {
        // The marks are written to the canvas from the constructor, not to the one passed in, at
        // the same index. Both therefore need the same stride.
        ref float place = ref marks.DepthAt(at);
        Vector256.ConditionalSelect(shown, Vector256<float>.Zero, Vector256.LoadUnsafe(ref place)).StoreUnsafe(ref place);
    }
}

/// <summary>Draws a plain colour wherever there is no mark.</summary>
readonly struct LineInk(Canvas marks, Vector4 colour) : IInk
{
    /// <summary>
    /// Only a depth above 0 counts as unmarked, so the marks have to be filled with a positive
    /// depth beforehand. A fresh array of zeros would hide the whole line.
    /// </summary>
    public Vector256<float> Test(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth) =>
        DepthInk.Nearest(canvas, at, inside & Vector256.GreaterThan(Vector256.LoadUnsafe(ref marks.DepthAt(at)), Vector256<float>.Zero), depth);

    public void Lay(
        Canvas canvas, int at, Vector256<float> shown, Vector256<float> x, float y, Vector256<float> depth, Vector256<float> b, Vector256<float> c) =>
        DepthInk.Put(canvas, at, shown, Vector256.Create(colour.X * colour.W), Vector256.Create(colour.Y * colour.W), Vector256.Create(colour.Z * colour.W),
            Vector256.Create(colour.W), clear: true);
}

/// <summary>Converts pixels to places in the shadow map.</summary>
readonly struct SunRays(SoftwareSun sun, in Matrix4x4 pixelToSun)
{
    /// <summary>
    /// These are the first three columns of the matrix, each giving one coordinate as a dot product
    /// with (column, row, depth, 1). The fourth column is ignored and nothing is divided by w, so
    /// the matrix must be affine.
    /// </summary>
    readonly Vector4 x = new(pixelToSun.M11, pixelToSun.M21, pixelToSun.M31, pixelToSun.M41),
        y = new(pixelToSun.M12, pixelToSun.M22, pixelToSun.M32, pixelToSun.M42),
        z = new(pixelToSun.M13, pixelToSun.M23, pixelToSun.M33, pixelToSun.M43);

    public SoftwareSun Sun => sun;

    public Vector3 At(float column, float row, float depth)
    {
        var p = new Vector4(column, row, depth, 1);
        return new(Vector4.Dot(x, p), Vector4.Dot(y, p), Vector4.Dot(z, p));
    }

    /// <summary>
    /// Returns the fraction of the sun's light that reaches each of eight pixels, if it is drawn. Shadows are so soft that two neighbours
    /// can share a look-up.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector256<float> Sunlit(Vector256<float> shown, Vector256<float> column, float row, Vector256<float> depth)
    {
        uint places = Vector256.ExtractMostSignificantBits(shown);
        // This is the same conversion as in At. The terms with the row are equal for all eight
        // pixels and are calculated once.
        Vector256<float> across = column * x.X + depth * x.Z + Vector256.Create(row * x.Y + x.W),
            up = column * y.X + depth * y.Z + Vector256.Create(row * y.Y + y.W),
            deep = column * z.X + depth * z.Z + Vector256.Create(row * z.Y + z.W);
        Span<float> lit = stackalloc float[Canvas.Lanes];
        // A pair is looked up at its midpoint if either pixel is shown. If only pixel 3 is shown,
        // pixels 2 and 3 share one look-up and the other six get 0.
        for (int i = 0; i < Canvas.Lanes; i += 2)
            lit[i] = lit[i + 1] = (places >> i & 3) == 0 ? 0
                : sun.Sunlit((across[i] + across[i + 1]) / 2, (up[i] + up[i + 1]) / 2, (deep[i] + deep[i + 1]) / 2);
        return Vector256.Create<float>(lit);
    }
}

/// <summary>Draws clay in the light. This is <see cref="ClayLight.Shade"/>, line by line, for eight pixels.</summary>
readonly struct ClayInk(SunRays rays, bool showsShadow, float alpha, in Corner a, in Corner b, in Corner c) : IInk
{
    /// <summary>
    /// Each value is kept as that of the first corner plus the differences to the other two. As the
    /// three weights add up to 1, the first corner's weight isn't needed.
    /// </summary>
    readonly Vector3 facing = a.Facing, facingB = b.Facing - a.Facing, facingC = c.Facing - a.Facing;
    readonly Vector3 paint = a.Paint, paintB = b.Paint - a.Paint, paintC = c.Paint - a.Paint;
    readonly float open = a.Open, openB = b.Open - a.Open, openC = c.Open - a.Open;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector256<float> Test(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth)
    {
        // A transparent thing has already written its depth, so it is drawn slightly in front of that.
        if (alpha < 1) depth -= Vector256.Create(1e-6f);
        return DepthInk.Nearest(canvas, at, inside, depth);
    }

    public void Lay(Canvas canvas, int at, Vector256<float> shown, Vector256<float> x, float y, Vector256<float> depth, Vector256<float> b, Vector256<float> c)
    {
        var one = Vector256<float>.One;
        var zero = Vector256<float>.Zero;
        Vector256<float> nx = Spread(facing.X, facingB.X, facingC.X, b, c),
            ny = Spread(facing.Y, facingB.Y, facingC.Y, b, c),
            nz = Spread(facing.Z, facingB.Z, facingC.Z, b, c);
        // A mean of unit normals is shorter than 1: halfway between two at right angles it is
        // about 0.71.
        var length = one / Vector256.Sqrt(nx * nx + ny * ny + nz * nz);
        (nx, ny, nz) = (nx * length, ny * length, nz * length);
        // Pixels at the very edge can have slightly negative weights, which could push this below
        // 0.
        var sky = Vector256.MaxNative(Spread(open, openB, openC, b, c), zero);

        // Light reaches a little around to the far side: dot products from -Wrap to 1 are
        // stretched to 0 to 1. If Wrap were 0.25, a surface edge-on to the sun would get 0.25 /
        // 1.25 = 0.2.
        var toSun = (Dot(nx, ny, nz, ClayLight.Sun) + Vector256.Create(ClayLight.Wrap)) * (1 / (1 + ClayLight.Wrap));
        toSun = Vector256.MinNative(Vector256.MaxNative(toSun, zero), one);
        // Surfaces that face away from the sun need no look-up in the shadow map.
        var sunlit = showsShadow ? rays.Sunlit(shown & Vector256.GreaterThan(toSun, zero), x, y, depth) : one;
        toSun *= sunlit;
        // The glow is strongest at a toSun of 0.5, where the factor 4 brings it to 1 under open
        // sky, and vanishes in full light and full shadow. Since toSun already includes the
        // shadow, soft shadow edges glow as well.
        Vector256<float> direct = toSun * toSun, glow = toSun * (one - toSun) * sky * 4, up = ny * 0.5f + Vector256.Create(0.5f);

        // This is 0 where the normal points along z and 1 where it is at right angles to it or
        // points away. Squaring it keeps the rim narrow.
        var edge = one - Vector256.MaxNative(nz, zero);
        var rim = edge * edge * Vector256.MaxNative(Dot(nx, ny, nz, ClayLight.Rim), zero) * sky;
        // To the power of 56.
        var gloss = Vector256.MaxNative(Dot(nx, ny, nz, ClayLight.Half), zero);
        gloss *= gloss;
        gloss *= gloss;
        gloss *= gloss;
        // Three squarings made the power of 8, so this is 16, and 8 + 3 * 16 = 56.
        var sixteen = gloss * gloss;
        gloss = gloss * sixteen * sixteen * sixteen * sunlit * ClayLight.Gloss;

        var red = Shade(Spread(paint.X, paintB.X, paintC.X, b, c), direct, glow, up, sky, rim, gloss,
            ClayLight.SunColour.X, ClayLight.GlowColour.X, ClayLight.GroundColour.X, ClayLight.SkyColour.X, ClayLight.RimColour.X);
        var green = Shade(Spread(paint.Y, paintB.Y, paintC.Y, b, c), direct, glow, up, sky, rim, gloss,
            ClayLight.SunColour.Y, ClayLight.GlowColour.Y, ClayLight.GroundColour.Y, ClayLight.SkyColour.Y, ClayLight.RimColour.Y);
        var blue = Shade(Spread(paint.Z, paintB.Z, paintC.Z, b, c), direct, glow, up, sky, rim, gloss,
            ClayLight.SunColour.Z, ClayLight.GlowColour.Z, ClayLight.GroundColour.Z, ClayLight.SkyColour.Z, ClayLight.RimColour.Z);
        DepthInk.Put(canvas, at, shown, red * alpha, green * alpha, blue * alpha, Vector256.Create(alpha), alpha < 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Spread(float first, float toB, float toC, Vector256<float> b, Vector256<float> c) => b * toB + c * toC + Vector256.Create(first);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Dot(Vector256<float> x, Vector256<float> y, Vector256<float> z, Vector3 way) => x * way.X + y * way.Y + z * way.Z;

    /// <summary>Calculates one of the three colours.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Shade(
        Vector256<float> paint, Vector256<float> direct, Vector256<float> glow, Vector256<float> up, Vector256<float> sky,
        Vector256<float> rim, Vector256<float> gloss, float sunColour, float glowColour, float groundColour, float skyColour, float rimColour)
    {
        // Light is added up on squared colours and the root at the end undoes this. A paint of 0.5
        // in a light of 1, without rim and gloss, gives 0.25 and then 0.5 again.
        var clay = paint * paint;
        var light = direct * sunColour + glow * glowColour + (up * (skyColour - groundColour) + Vector256.Create(groundColour)) * sky;
        // The 0.15 lets the rim show even on black paint. Gloss isn't multiplied by the paint, so
        // it keeps its own colour.
        var sum = clay * light + rim * rimColour * (clay + Vector256.Create(0.15f)) + gloss;
        // The limits protect the root from negative numbers and the packing in Put from values
        // above 1.
        return Vector256.Sqrt(Vector256.MinNative(Vector256.MaxNative(sum, Vector256<float>.Zero), Vector256<float>.One));
    }
}

/// <summary>Draws a plane on which only shadows are visible.</summary>
readonly struct ShadeInk(SunRays rays, Vector4 shade) : IInk
{
    /// <summary>The plane's two triangles overlap very slightly. Without this test the shadow would be twice as dark there.</summary>
    public Vector256<float> Test(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth) =>
        DepthInk.Nearest(canvas, at, inside & Vector256.LessThan(depth + Vector256.Create(1e-5f), Vector256.LoadUnsafe(ref canvas.DepthAt(at))), depth);

    public void Lay(Canvas canvas, int at, Vector256<float> shown, Vector256<float> x, float y, Vector256<float> depth, Vector256<float> b, Vector256<float> c)
    {
        Span<float> dark = stackalloc float[Canvas.Lanes];
        // An even pixel is also needed by its odd neighbours, so the mask below covers all three:
        // for i = 4 it is 0b111000, which is pixels 3 to 5.
        uint places = Vector256.ExtractMostSignificantBits(shown);
        // Shadows are so soft that every other pixel is enough. Those in between get the mean of their neighbours.
        for (int i = 0; i < Canvas.Lanes; i += 2) dark[i] = (places & 7u << i >> 1) != 0 ? DarknessAt(rays.At(x[i], y, depth[i])) : 0;
        // Pixel 7 has no right neighbour in this group and copies pixel 6.
        for (int i = 1; i < Canvas.Lanes; i += 2) dark[i] = i + 1 < Canvas.Lanes ? (dark[i - 1] + dark[i + 1]) / 2 : dark[i - 1];
        var alpha = Vector256.Create<float>(dark);
        DepthInk.Put(canvas, at, shown, alpha * shade.X, alpha * shade.Y, alpha * shade.Z, alpha, clear: true);
    }

    float DarknessAt(Vector3 place)
    {
        const float wide = 1.2f;
        var sun = rays.Sun;
        float open = sun.Unburied(place, out bool alone);
        if (alone) return 0;
        // Four look-ups at the corners of a square soften the shadow further; their sum is divided
        // by 4 below.
        float lit = sun.Sunlit(place.X - wide, place.Y - wide, place.Z) + sun.Sunlit(place.X + wide, place.Y - wide, place.Z)
            + sun.Sunlit(place.X - wide, place.Y + wide, place.Z) + sun.Sunlit(place.X + wide, place.Y + wide, place.Z);
        // With no sunlight the result is the full shade.W, whatever open is. In full sunlight an
        // open of 1 gives 0, and 0.5 gives 1 - 0.7 = 0.3 of shade.W.
        return shade.W * (1 - lit / 4 * (0.4f + 0.6f * open));
    }
}

/*
 * Holds the GLSL source for drawing instanced clay: a depth-only pass for the shadow map, the blur
 * of that map, outlines, lit surfaces and a plane that shows only shadows. Each shader is plain
 * text, joined from shared blocks of declarations and functions followed by its own main. None of
 * them has a version line, because GpuProgram puts one in front when it compiles them. A vertex
 * and a fragment shader fit together only if their "out" and "in" variables agree in name and
 * type. The shadow pass fills the depths that the blur averages, and ShadowFunctions then reads
 * both textures.
 */
using System.Globalization;

namespace Tumbletray.Engine;

/// <summary>
/// The shaders for clay. They work in camera space: x to the right, y up, z away from the viewer, in world units. The shadow map is an
/// oblique projection: it looks along the sun's rays, but its plane is parallel to the screen.
/// </summary>
static class ClayShaders
{
    /// <summary>Affine transforms are given as three rows.</summary>
    const string TransformFunction = """
        vec3 transform(vec4 rows[3], vec3 p) { vec4 q = vec4(p, 1.0); return vec3(dot(rows[0], q), dot(rows[1], q), dot(rows[2], q)); }

        """;

    /// <summary>
    /// The locations are a contract with GpuMesh: 0 to 2 come from its vertex buffer, and 10 to 14
    /// are the five vectors of a ModelInstance in field order, advancing once per instance.
    /// Changing one side alone feeds the wrong data without an error. normalToCamera leaves out the
    /// translation in w and keeps the matrix's scale, so its result has to be normalised before
    /// use. toClipSpace sets w to 1, so there is no perspective division and depth stays linear;
    /// that is why an affine pixelToSun can lead back from a pixel.
    /// </summary>
    const string InstanceFunctions = TransformFunction + """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec4 colour;
        layout(location = 10) in vec4 rowX;
        layout(location = 11) in vec4 rowY;
        layout(location = 12) in vec4 rowZ;
        layout(location = 13) in vec4 tint;
        layout(location = 14) in vec4 parameters; // x: whether shadows fall on it, y: the width of its outline
        uniform vec4 toPicture[3]; // from camera space

        vec3 toCamera() { return transform(vec4[3](rowX, rowY, rowZ), position); }

        vec3 normalToCamera() { return vec3(dot(rowX.xyz, normal), dot(rowY.xyz, normal), dot(rowZ.xyz, normal)); }

        vec4 toClipSpace(vec3 at) { return vec4(transform(toPicture, at), 1.0); }

        """;

    /// <summary>Functions for the shadows on a pixel.</summary>
    const string ShadowFunctions = TransformFunction + """
        uniform sampler2DShadow sunDepths;
        uniform sampler2D blurredDepths; // x: the mean of the depths around a place, y: the mean of their squares
        uniform vec4 pixelToSun[3];  // from pixels and their depths to the shadow map
        uniform vec4 shadowSettings; // xy: the size of the shadow map in pixels, z: the depth bias, w: the smallest variance

        // The fraction of the sun's light that reaches a place: the mean of 16 samples of the shadow map, weighted for soft and even edges.
        // The weights a to d are those of a cubic B-spline. A look-up between pixels combines several samples, so four look-ups are enough.
        float sunVisibility(vec3 at) {
            vec2 p = at.xy * shadowSettings.xy - 0.5, whole = floor(p), f = p - whole, g = 1.0 - f;
            vec2 a = g * g * g / 6.0, b = 2.0 / 3.0 - 0.5 * f * f * (2.0 - f), c = 2.0 / 3.0 - 0.5 * g * g * (2.0 - g), d = f * f * f / 6.0;
            vec2 low = a + b, high = c + d, first = (whole - 0.5 + b / low) / shadowSettings.xy, second = (whole + 1.5 + d / high) / shadowSettings.xy;
            float depth = at.z - shadowSettings.z;
            return low.y * (low.x * texture(sunDepths, vec3(first, depth)) + high.x * texture(sunDepths, vec3(second.x, first.y, depth)))
                + high.y * (low.x * texture(sunDepths, vec3(first.x, second.y, depth)) + high.x * texture(sunDepths, vec3(second, depth)));
        }

        // Ambient occlusion: the fraction of the sky that is visible, estimated by Chebyshev's inequality as in variance shadow maps.
        float skyVisibility(vec3 at) {
            vec2 depths = texture(blurredDepths, at.xy).xy;
            float deeper = max(min(at.z, 1.0) - shadowSettings.z - depths.x, 0.0), variance = max(depths.y - depths.x * depths.x, shadowSettings.w);
            return variance / (variance + deeper * deeper);
        }

        """;

    /// <summary>
    /// GpuShadowMap sets toPicture to its transform from camera space to the sun's map, so the same
    /// vertex code serves the view from the sun. It has no outputs, and thus fits only fragment
    /// shaders without inputs.
    /// </summary>
    public const string ShapeVertex = InstanceFunctions + "void main() { gl_Position = toClipSpace(toCamera()); }";

    /// <summary>
    /// Nothing needs to be written here: the depth test stores the depth by itself, and the shadow
    /// map's target has only a depth texture attached.
    /// </summary>
    public const string DepthFragment = "void main() { }";

    /// <summary>Blurs the shadow map: the mean of the depths, and the mean of their squares.</summary>
    public const string BlurFragment = """
        in vec2 at;
        uniform sampler2D sunDepths;
        uniform vec4 blurRadius; // xy: the radius of the blur, as a fraction of the shadow map
        out vec4 result;
        void main() {
            vec2 sum = vec2(0.0);
            for (int y = 0; y < 8; y++)
                for (int x = 0; x < 8; x++) {
                    float depth = texture(sunDepths, at + (vec2(x, y) / 3.5 - 1.0) * blurRadius.xy).x;
                    sum += vec2(depth, depth * depth);
                }
            result = vec4(sum / 64.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// Widens the shape on the screen and leaves its depth alone. The normal gets length 1 before
    /// its z is dropped, so vertices at the silhouette move by the full width and those facing the
    /// viewer hardly at all: a normal of (0.6, 0, 0.8) with width 0.05 moves x by 0.03. The paint
    /// is multiplied by its alpha here, so a tint of (1, 0.5, 0, 0.5) becomes (0.5, 0.25, 0, 0.5).
    /// </summary>
    public const string OutlineVertex = InstanceFunctions + """
        out vec4 paint;
        void main() {
            vec3 at = toCamera();
            at.xy += normalize(normalToCamera()).xy * parameters.y;
            paint = vec4(tint.rgb * tint.a, tint.a);
            gl_Position = toClipSpace(at);
        }
        """;

    /// <summary>
    /// The colour arrives already multiplied by its alpha, and must not be multiplied again.
    /// </summary>
    public const string OutlineFragment = """
        in vec4 paint;
        out vec4 result;
        void main() { result = paint; }
        """;

    /// <summary>
    /// The alpha of a vertex colour isn't opacity: it travels in paint.a as the share of the sky
    /// that reaches the vertex. Opacity comes from the tint alone. parameters.x is the same for a
    /// whole instance, so it is still 0 or 1 after interpolation, and the fragment shader can
    /// compare it with 0.5.
    /// </summary>
    public const string ClayVertex = InstanceFunctions + """
        out vec4 surfaceNormal; // w: whether shadows fall on it
        out vec4 paint;  // w: how much of the sky reaches it
        out float alpha;
        void main() {
            vec3 at = toCamera();
            surfaceNormal = vec4(normalToCamera() * vec3(1.0, 1.0, -1.0), parameters.x); // the light's z axis points toward the viewer
            paint = vec4(colour.rgb * tint.rgb, colour.a);
            alpha = tint.a;
            gl_Position = toClipSpace(at);
        }
        """;

    /// <summary>The same calculation as in <see cref="ClayLight.Shade"/>, line by line.</summary>
    static readonly string LightFunction = $$"""
        vec3 shade(vec3 paint, vec3 normal, float skyVisibility, float sunVisibility) {
            vec3 albedo = paint * paint;
            float towardSun = dot(normal, {{ToGlsl(ClayLight.SunDirection)}});
            float facing = clamp((towardSun + {{ToGlsl(ClayLight.Wrap)}}) / {{ToGlsl(1 + ClayLight.Wrap)}}, 0.0, 1.0) * sunVisibility;
            vec3 light = {{ToGlsl(ClayLight.SunColour)}} * (facing * facing)
                + {{ToGlsl(ClayLight.ScatterColour)}} * (4.0 * facing * (1.0 - facing) * skyVisibility)
                + mix({{ToGlsl(ClayLight.GroundColour)}}, {{ToGlsl(ClayLight.SkyColour)}}, 0.5 + 0.5 * normal.y) * skyVisibility;

            float edge = 1.0 - max(normal.z, 0.0);
            float rim = edge * edge * max(dot(normal, {{ToGlsl(ClayLight.RimDirection)}}), 0.0) * skyVisibility;
            float highlight = pow(max(dot(normal, {{ToGlsl(ClayLight.HalfVector)}}), 0.0), {{ToGlsl(ClayLight.GlossPower)}});
            float gloss = {{ToGlsl(ClayLight.Gloss)}} * sunVisibility * highlight;

            return sqrt(clamp(albedo * light + {{ToGlsl(ClayLight.RimColour)}} * (rim * (albedo + 0.15)) + gloss, 0.0, 1.0));
        }

        """;

    /// <summary>
    /// This can't be const, because LightFunction formats its numbers at run time. Static fields
    /// are initialised in textual order, so LightFunction has to stay above it, or null would be
    /// joined in as empty text. Where shadows fall, a paint.a of 0.8 and a skyVisibility of 0.4
    /// give a sky of 0.8 * (0.25 + 0.3) = 0.44; elsewhere the sky is paint.a and the sun is 1.
    /// shade squares the paint and takes the root at the end, so paint of 0.5 under a light of 1,
    /// without rim or gloss, stays 0.5.
    /// </summary>
    public static readonly string ClayFragment = ShadowFunctions + LightFunction + """
        in vec4 surfaceNormal;
        in vec4 paint;
        in float alpha;
        out vec4 result;

        void main() {
            float sky = paint.a, sun = 1.0;
            if (surfaceNormal.w > 0.5) {
                vec3 at = transform(pixelToSun, gl_FragCoord.xyz);
                sky *= 0.25 + 0.75 * skyVisibility(at); // things nearby hide at most three quarters of the sky
                sun = sunVisibility(at);
            }
            result = vec4(shade(paint.rgb, normalize(surfaceNormal.xyz), sky, sun) * alpha, alpha);
        }
        """;

    /// <summary>The fragment shader for a plane that shows nothing but shadows, with wider soft edges.</summary>
    public const string PlaneFragment = ShadowFunctions + """
        in vec4 paint;
        in float alpha;
        out vec4 result;
        void main() {
            vec3 at = transform(pixelToSun, gl_FragCoord.xyz);
            vec2 radius = 1.2 / shadowSettings.xy;
            // the sum of four samples, each from 0 to 1
            float sun = sunVisibility(at + vec3(radius, 0.0)) + sunVisibility(at - vec3(radius, 0.0))
                + sunVisibility(at + vec3(radius.x, -radius.y, 0.0)) + sunVisibility(at + vec3(-radius.x, radius.y, 0.0));
            float dark = alpha * (1.0 - 0.25 * sun * (0.4 + 0.6 * skyVisibility(at)));
            result = vec4(paint.rgb * dark, dark);
        }
        """;

    /// <summary>
    /// Writes a constructor call that GLSL can read, so (0, 1, -0.5) becomes "vec3(0.0, 1.0,
    /// -0.5)".
    /// </summary>
    static string ToGlsl(Vector3 v) => $"vec3({ToGlsl(v.X)}, {ToGlsl(v.Y)}, {ToGlsl(v.Z)})";

    /// <summary>
    /// The format keeps at least one decimal, since 1 alone is an integer in GLSL: 1 becomes "1.0"
    /// and 0.25 stays "0.25". It never uses an exponent, and rounds to eight decimals. The
    /// invariant culture matters because a decimal comma would split one number into two arguments.
    /// </summary>
    static string ToGlsl(float value) => value.ToString("0.0#######", CultureInfo.InvariantCulture);
}

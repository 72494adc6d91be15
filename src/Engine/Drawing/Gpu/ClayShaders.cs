using System.Globalization;

namespace Tumbletray.Engine;

/// <summary>
/// How the graphics card draws clay. Space is the camera's: x to the right, y up, z away from the viewer, in world units.
/// Shadows are drawn along the sun's rays, but onto the picture's own plane, so that their texture fits the screen.
/// </summary>
static class ClayShaders
{
    const string Copies = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec4 colour;
        layout(location = 10) in vec4 toX;
        layout(location = 11) in vec4 toY;
        layout(location = 12) in vec4 toZ;
        layout(location = 13) in vec4 tint;
        layout(location = 14) in vec4 look;
        uniform vec4 view;    // from space to picture: scale and shift
        uniform vec4 depth;   // scale and shift
        uniform vec4 sun;     // how far sideways its rays go for each unit of depth; scale and shift of its depths
        uniform vec4 sunView; // from rays to the sun's picture: scale and shift

        vec3 inSpace() {
            vec4 p = vec4(position, 1.0);
            return vec3(dot(toX, p), dot(toY, p), dot(toZ, p));
        }

        vec3 facingInSpace() { return vec3(dot(toX.xyz, normal), dot(toY.xyz, normal), dot(toZ.xyz, normal)); }

        vec4 inPicture(vec3 at) { return vec4(at.xy * view.xy + view.zw, at.z * depth.x + depth.y, 1.0); }

        vec3 inSunPicture(vec3 at) { return vec3((at.xy - sun.xy * at.z) * sunView.xy + sunView.zw, at.z * sun.z + sun.w); }

        """;

    /// <summary>What shadows do to a point. A tap is one look at the sun's picture; many make soft edges.</summary>
    static string Shadows(int taps) => $$"""
        in vec3 shaded;
        uniform sampler2DShadow sunDepths;
        uniform sampler2D surroundings;
        uniform vec4 soft; // how wide shadows' edges are, in parts of their picture; how much deeper a shaded thing lies

        float sunlit(float width) {
            vec3 at = vec3(shaded.xy, shaded.z - soft.z);
            if ({{taps}} == 1) return texture(sunDepths, at);
            float sum = 0.0;
            for (int i = 0; i < {{taps}}; i++) {
                float angle = float(i) * 2.39996, reach = sqrt((float(i) + 0.5) / {{taps}}.0);
                sum += texture(sunDepths, at + vec3(vec2(cos(angle), sin(angle)) * reach * width * soft.xy, 0.0));
            }
            return sum / {{taps}}.0;
        }

        // How much of the sky is left by what lies higher around here.
        float unburied() {
            vec2 depths = texture(surroundings, shaded.xy).xy;
            float deeper = max(min(shaded.z, 1.0) - soft.z - depths.x, 0.0), spread = max(depths.y - depths.x * depths.x, soft.w);
            return spread / (spread + deeper * deeper);
        }

        """;

    public const string ShadowVertex = Copies + """
        void main() { gl_Position = vec4(inSunPicture(inSpace()), 1.0); }
        """;

    public const string ShapeVertex = Copies + "void main() { gl_Position = inPicture(inSpace()); }";

    public const string DepthOnly = "void main() { }";

    /// <summary>Smears the sun's depths: their mean, and the mean of their squares.</summary>
    public const string SurroundingsFragment = """
        in vec2 at;
        uniform sampler2D sunDepths;
        uniform vec4 reach; // how far around, in parts of the picture
        out vec4 smeared;
        void main() {
            vec2 sum = vec2(0.0);
            for (int y = 0; y < 8; y++)
                for (int x = 0; x < 8; x++) {
                    float depth = texture(sunDepths, at + (vec2(x, y) / 3.5 - 1.0) * reach.xy).x;
                    sum += vec2(depth, depth * depth);
                }
            smeared = vec4(sum / 64.0, 0.0, 1.0);
        }
        """;

    public const string OutlineVertex = Copies + """
        out vec4 paint;
        void main() {
            vec3 at = inSpace();
            at.xy += normalize(facingInSpace()).xy * look.y;
            paint = vec4(tint.rgb * tint.a, tint.a);
            gl_Position = inPicture(at);
        }
        """;

    public const string OutlineFragment = """
        in vec4 paint;
        out vec4 shown;
        void main() { shown = paint; }
        """;

    public const string Vertex = Copies + """
        out vec3 facing;
        out vec4 paint;
        out vec2 sky; // how open the place is, whether shadows show
        out vec3 shaded;
        void main() {
            vec3 at = inSpace();
            facing = facingInSpace() * vec3(1.0, 1.0, -1.0); // light is reckoned with z toward the viewer
            paint = vec4(colour.rgb * tint.rgb, tint.a);
            sky = vec2(colour.a, look.x);
            gl_Position = inPicture(at);
            shaded = inSunPicture(at) * 0.5 + 0.5;
        }
        """;

    public static string Fragment(int taps) => Shadows(taps) + Light + """
        in vec3 facing;
        in vec4 paint;
        in vec2 sky;
        out vec4 shown;

        void main() {
            float open = sky.x, lit = 1.0;
            if (sky.y > 0.0) {
                open *= 0.25 + 0.75 * unburied();
                lit = sunlit(1.0);
            }
            shown = vec4(shade(paint.rgb, normalize(facing), open, lit) * paint.a, paint.a);
        }
        """;

    /// <summary>The same as <see cref="ClayLight.Shade"/>, line by line.</summary>
    static readonly string Light = $$"""
        vec3 shade(vec3 paint, vec3 normal, float open, float sunlit) {
            vec3 clay = paint * paint;
            float facing = clamp((dot(normal, {{Text(ClayLight.Sun)}}) + {{Text(ClayLight.Wrap)}}) / {{Text(1 + ClayLight.Wrap)}}, 0.0, 1.0) * sunlit;
            vec3 light = {{Text(ClayLight.SunColour)}} * (facing * facing)
                + {{Text(ClayLight.GlowColour)}} * (4.0 * facing * (1.0 - facing) * open)
                + mix({{Text(ClayLight.GroundColour)}}, {{Text(ClayLight.SkyColour)}}, 0.5 + 0.5 * normal.y) * open;

            float edge = 1.0 - max(normal.z, 0.0);
            float rim = edge * edge * max(dot(normal, {{Text(ClayLight.Rim)}}), 0.0) * open;
            float gloss = {{Text(ClayLight.Gloss)}} * sunlit * pow(max(dot(normal, {{Text(ClayLight.Half)}}), 0.0), {{Text(ClayLight.GlossPower)}});

            return sqrt(clamp(clay * light + {{Text(ClayLight.RimColour)}} * (rim * (clay + 0.15)) + gloss, 0.0, 1.0));
        }

        """;

    /// <summary>Of a plane that shows nothing but shadows.</summary>
    public static string PlaneFragment(int taps) => Shadows(taps) + """
        in vec4 paint;
        out vec4 shown;
        void main() {
            float dark = paint.a * (1.0 - sunlit(2.0) * (0.4 + 0.6 * unburied()));
            shown = vec4(paint.rgb * dark, dark);
        }
        """;

    static string Text(Vector3 v) => $"vec3({Text(v.X)}, {Text(v.Y)}, {Text(v.Z)})";

    static string Text(float value) => value.ToString("0.0#######", CultureInfo.InvariantCulture);
}

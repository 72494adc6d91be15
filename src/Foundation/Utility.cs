using System.Globalization;
using System.Text.RegularExpressions;

namespace Tumbletray.Game;

// The game doesn't use these methods at present
public static partial class Utility
{
    /// <summary>Whether a text consists of Latin letters and digits only and isn't empty.</summary>
    public static bool IsCan(string text) => LettersAndDigits().IsMatch(text);

    /// <summary>Reads a point that is written as "(1.5,2,0)".</summary>
    public static Vector3 Parse(string text)
    {
        string[] parts = text.Trim('(', ')', ' ').Split(',');
        return new(Part(0), Part(1), Part(2));

        float Part(int i) => float.Parse(parts[i], CultureInfo.InvariantCulture);
    }

    /// <summary>Returns <paramref name="rate"/> + 1 points of the Bézier curve with these control points.</summary>
    public static Vector3[] GetBesierPoint(Vector3[] pathPoints, int rate) =>
        [.. Enumerable.Range(0, rate + 1).Select(i => Curve.Bezier(pathPoints, rate == 0 ? 0 : (float)i / rate))];

    [GeneratedRegex("^[A-Za-z0-9]+\\z")]
    private static partial Regex LettersAndDigits();
}

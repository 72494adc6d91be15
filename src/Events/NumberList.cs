using System.Globalization;

namespace Tumbletray.Game;

/// <summary>Saved lists of numbers, such as claimed steps, in the form "0,2,".</summary>
static class NumberList
{
    public static bool Contains(string? list, int number) => list?.Split(',').Contains(number.ToString(CultureInfo.InvariantCulture)) == true;

    public static string Append(string? list, int number) => string.Create(CultureInfo.InvariantCulture, $"{list}{number},");
}

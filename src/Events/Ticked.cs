using System.Globalization;

namespace Tumbletray.Game;

/// <summary>Saved lists of numbers, such as claimed steps, in the form "0,2,".</summary>
static class Ticked
{
    public static bool Has(string? ticked, int number) => ticked?.Split(',').Contains(number.ToString(CultureInfo.InvariantCulture)) == true;

    public static string With(string? ticked, int number) => string.Create(CultureInfo.InvariantCulture, $"{ticked}{number},");
}

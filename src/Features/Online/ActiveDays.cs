using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>
/// The player's activity on each of the last days, kept in the public profile. <see cref="Utility.GetBeforeDay"/> has the keys of the days.
/// </summary>
public static class ActiveDays
{
    extension(Utility)
    {
        /// <summary>Removes all entries except those of the last days.</summary>
        public static JObject DeleuserTimeOutData(int dayCount, JObject days)
        {
            var kept = KeysOfLastDays(dayCount).ToHashSet();
            foreach (var day in days.Properties().Where(day => !kept.Contains(day.Name)).ToArray()) day.Remove();
            return days;
        }

        /// <summary>Returns the sum of the last days, today included.</summary>
        public static int GetuserTimeData(int dayCount, JObject days) => KeysOfLastDays(dayCount).Sum(day => CountOnDay(days, day));

        /// <summary>Returns the sum for those of the last days that lie in this week.</summary>
        public static int GetuserWeekTimeData(int dayCount, JObject days) => KeysOfLastDays(dayCount)
            .Where(day => Utility.IsTimestampInCurrentWeek(long.Parse(day, CultureInfo.InvariantCulture))).Sum(day => CountOnDay(days, day));
    }

    /// <summary>
    /// Returns the count of one day, limited to 0 to 10,000, because the profiles of other players may contain invalid values.
    /// </summary>
    static int CountOnDay(JObject days, string dayKey) => Math.Clamp(days.Number(dayKey), 0, 10_000);

    static IEnumerable<string> KeysOfLastDays(int count) => Enumerable.Range(0, Math.Max(count, 0)).Select(Utility.DayKey);
}

using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The names of avatars and team icons, which saved records and other players use.</summary>
public static class IconNames
{
    extension(Utility)
    {
        /// <summary>The number of avatars.</summary>
        public static int HeadIconCount => 12;

        /// <summary>The number of team icons.</summary>
        public static int TeamIcons => 69;

        /// <summary>Whether an avatar has this name. Avatars are called "1" to "12".</summary>
        public static bool CheckHeadIconValidity(string name) => IsNumberUpTo(name, Utility.HeadIconCount);

        /// <summary>Whether a team icon has this name. Team icons are called "ui_gh_gicon_1" to "ui_gh_gicon_69".</summary>
        public static bool CheckTeamIconValidity(string name) =>
            name.StartsWith("ui_gh_gicon_", StringComparison.Ordinal) && IsNumberUpTo(name["ui_gh_gicon_".Length..], Utility.TeamIcons);
    }

    static bool IsNumberUpTo(string name, int last) =>
        int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= 1 && number <= last;
}

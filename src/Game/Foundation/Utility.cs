using System.Globalization;
using System.Text.RegularExpressions;

namespace Tumbletray.Game;

public static partial class Utility
{
    /// <summary>The number of avatars.</summary>
    public const int HeadIconCount = 12;

    /// <summary>The number of team icons.</summary>
    public const int TeamIcons = 69;

    /// <summary>Whether items of this type are counted in seconds.</summary>
    public static bool IsTimed(RewardType type) => type is RewardType.RewardType_WxPower or RewardType.RewardType_DoubleCollect
        or RewardType.RewardType_WxGlass or RewardType.RewardType_WuSkilltem or RewardType.RewardType_FreeAdTime;

    /// <summary>
    /// Returns the amount below an item's picture: "2h", "50" for coins, "x3". Returns an empty string for unknown items.
    /// </summary>
    /// <param name="proId">The item's id.</param>
    /// <param name="proNum">The amount, in seconds for timed items.</param>
    public static string GetAwardStr(int proId, int proNum)
    {
        if (ItemContoller.Instance.ItemConfigDB(proId) is not { } item) return "";
        var type = (RewardType)item.ItemType;
        if (IsTimed(type)) return TimePowerStr(proNum);
        return type == RewardType.RewardType_Coin ? $"{proNum}" : $"x{proNum}";
    }

    /// <summary>Whether an avatar has this name. Avatars are called "1" to "12".</summary>
    public static bool CheckHeadIconValidity(string name) => IsNumberUpTo(name, HeadIconCount);

    /// <summary>Whether a team icon has this name. Team icons are called "ui_gh_gicon_1" to "ui_gh_gicon_69".</summary>
    public static bool CheckTeamIconValidity(string name) =>
        name.StartsWith("ui_gh_gicon_", StringComparison.Ordinal) && IsNumberUpTo(name["ui_gh_gicon_".Length..], TeamIcons);

    /// <summary>Whether a text consists of Latin letters and digits only and isn't empty.</summary>
    public static bool IsCan(string text) => LettersAndDigits().IsMatch(text);

    /// <summary>Reads a point that is written as "(1.5,2,0)".</summary>
    public static Vector3 Parse(string text)
    {
        string[] parts = text.Trim('(', ')', ' ').Split(',');
        return new(Part(0), Part(1), Part(2));

        float Part(int i) => float.Parse(parts[i], CultureInfo.InvariantCulture);
    }

    /// <summary>Whether the online services can be reached. If not, this closes the waiting screen.</summary>
    public static bool IsNetworkReachability()
    {
        if (GameController.Instance.netWorkState != NetWorkState.ConnectionLost) return true;
        // The log says that there is no connection.
        Log.Info("game", "当前网络异常");
        UIManager.Instance.CloseWait();
        return false;
    }

    static bool IsNumberUpTo(string name, int last) =>
        int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= 1 && number <= last;

    [GeneratedRegex("^[A-Za-z0-9]+\\z")]
    private static partial Regex LettersAndDigits();
}

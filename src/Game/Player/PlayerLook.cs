using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>How a player looks, whoever it is. Picture "" is none; frame, name plate and badge 0 are everybody's.</summary>
public sealed record PlayerLook(string Icon, int Frame, int Front, int Badge)
{
    public static readonly PlayerLook Plain = new("", 0, 0, 0);

    /// <summary>As the player at this machine looks now.</summary>
    public static PlayerLook Own
    {
        get
        {
            var player = UserModel.Instance;
            return new(player.UserIcon ?? "", player.UserFarm, player.UserFront, Math.Min(player.UserBadge, 3));
        }
    }

    public static PlayerLook Of(RankData row) => new(row.Icon ?? "", row.HeadFrame, row.NameFront, row.UserBadge);

    /// <summary>From the extension that the other player's game has written, encrypted or not. It may be anything; what can't be read is plain.</summary>
    public static PlayerLook Read(string? extension)
    {
        if (string.IsNullOrEmpty(extension)) return Plain;
        try
        {
            var settings = MVCManager.Instance;
            var look = JObject.Parse(extension.StartsWith('{') ? extension : AESUtil.Decrypt(extension, settings.AesIv, settings.AesKey));
            return new($"{look["userIcon"]}", Number("HeadFrameIcon"), Number("FrontNameSolt"), Number("UserBadge"));

            int Number(string key) => int.TryParse($"{look[key]}", out int number) ? number : 0;
        }
        catch (Exception e) when (e is JsonException or FormatException or CryptographicException)
        {
            Log.Warning("player", $"Another player's look can't be read: {e.Message}");
            return Plain;
        }
    }
}

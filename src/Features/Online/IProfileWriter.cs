using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>A feature that adds something to the player's public profile.</summary>
public interface IProfileWriter
{
    /// <summary>
    /// Adds the feature's entries to the extension of the profile. Their keys must never change, because other players' games read them.
    /// </summary>
    void WriteTo(JObject extension);
}

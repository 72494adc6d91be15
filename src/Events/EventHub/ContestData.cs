using System.Runtime.CompilerServices;
using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The saved state that all contest events share. Each event derives its own record from it. Times are in seconds since 1970.</summary>
public abstract class ContestData
{
    /// <summary>
    /// The progress in this round by task type, which is a number of <see cref="TaskKind"/>. Claiming a reward doesn't reset it.
    /// </summary>
    public Dictionary<int, int> TaskInCollect { get; set; } = [];

    /// <summary>The last claimed goal by task type.</summary>
    public Dictionary<int, int> TaskCollect { get; set; } = [];

    /// <summary>The IDs of the album items found in this round, in the order in which they were found.</summary>
    public List<int> PropIdList { get; set; } = [];

    /// <summary>The numbers of the album sets whose box has been opened, each followed by a comma: "1,3,".</summary>
    public string? CollectAwardStr { get; set; }

    /// <summary>How often each exchange offer was bought, by the offer's ID.</summary>
    public Dictionary<int, int> ExchangeDicLimit { get; set; } = [];

    /// <summary>When a visit last counted for the daily visit task.</summary>
    public long BeforeOpenTime { get; set; }

    /// <summary>When the daily packs were last refilled.</summary>
    public long BeforeInitGift { get; set; }

    /// <summary>When the player's round ends; 0 if that isn't known. The schedule may already have moved on to the next round.</summary>
    public long ActEndTime { get; set; }

    /// <summary>The last leaderboard received. Replace this list instead of changing it, because its JSON is cached.</summary>
    [JsonConverter(typeof(CachedRowsConverter))]
    public List<RankData> RankListData { get; set; } = [];

    /// <summary>The player's place on that leaderboard, from 1; -1 without a place.</summary>
    public int SelfRank { get; set; }

    /// <summary>The place that the player saw last.</summary>
    public int BeforeRankNum { get; set; }

    /// <summary>Whether the player has made the last visit after the end of the round, or doesn't need one.</summary>
    public bool IsShowExchange { get; set; }

    /// <summary>Whether the round has been settled: the prize for the place, if there is one, is in the mailbox.</summary>
    public bool IsRankResult { get; set; }

    /// <summary>
    /// A converter that caches the JSON of the leaderboard. Its thousand rows change every few minutes, but the record is saved after each
    /// player action.
    /// </summary>
    sealed class CachedRowsConverter : JsonConverter<List<RankData>>
    {
        readonly ConditionalWeakTable<List<RankData>, string> texts = [];

        public override bool CanRead => false;

        public override void WriteJson(JsonWriter writer, List<RankData>? value, JsonSerializer serializer)
        {
            if (value is null) writer.WriteNull();
            else writer.WriteRawValue(texts.GetValue(value, static rows => JsonUtil.ToJson(rows)));
        }

        public override List<RankData> ReadJson(
            JsonReader reader, Type objectType, List<RankData>? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}

using System.Runtime.CompilerServices;
using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>What an event with a contest saves of its round. The event's own record adds to it.</summary>
public abstract class ContestData
{
    /// <summary>How much the player has done, by the numbers of <see cref="VaultType"/>. It never begins anew within a round.</summary>
    public Dictionary<int, int> TaskInCollect { get; set; } = [];

    /// <summary>By the same numbers: the goal that was rewarded last.</summary>
    public Dictionary<int, int> TaskCollect { get; set; } = [];

    /// <summary>The album: each find once, in the order in which they came.</summary>
    public List<int> PropIdList { get; set; } = [];

    /// <summary>The album's boxes that were taken: "1,3,".</summary>
    public string? CollectAwardStr { get; set; }

    /// <summary>How often each offer was exchanged.</summary>
    public Dictionary<int, int> ExchangeDicLimit { get; set; } = [];

    /// <summary>The last visit that counted as a day.</summary>
    public long BeforeOpenTime { get; set; }

    /// <summary>When packs were last filled up for a day.</summary>
    public long BeforeInitGift { get; set; }

    /// <summary>When the round ends. The schedule may be at the next one already.</summary>
    public long ActEndTime { get; set; }

    /// <summary>The board as it was answered last. A new answer is a new list; nobody changes this one.</summary>
    [JsonConverter(typeof(WrittenOnce))]
    public List<RankData> RankListData { get; set; } = [];

    /// <summary>The player's place there, from 1; -1 has none.</summary>
    public int SelfRank { get; set; }

    /// <summary>The place that the player has seen last.</summary>
    public int BeforeRankNum { get; set; }

    /// <summary>The player has been there once more after the end.</summary>
    public bool IsShowExchange { get; set; }

    /// <summary>The prize for the place is on its way.</summary>
    public bool IsRankResult { get; set; }

    /// <summary>A thousand rows change every few minutes, but the record is saved with each deed: so their text is kept.</summary>
    sealed class WrittenOnce : JsonConverter<List<RankData>>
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

/*
 * Holds the saved record of the collect event: a counter for each thing, and one CollectData for
 * each step, keyed by its rank. NewRecord builds both from the config rows and opens the first
 * step.
 */
namespace Tumbletray.Game;

public enum CollectState { CollectState_NONE, CollectState_LOCK, CollectState_GOING, CollectState_FINSHED, CollectState_REWARDED }

/// <summary>One step: so many of one thing.</summary>
public class CollectData
{
    public int CollectId { get; set; }
    public string? ModelName { get; set; }
    public int Process { get; set; }
    public CollectState State { get; set; }
}

/// <summary>The collect event, step after step.</summary>
public class CollectDatas
{
    /// <summary>How many of each thing were collected.</summary>
    public Dictionary<string, int> CollectPros { get; set; } = [];
    public Dictionary<int, CollectData> CollectDataDic { get; set; } = [];
    public int CurCollectid { get; set; }
    public long StartTimes { get; set; }
    public int UnLockLv { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsOpenCollectHlep { get; set; }
    public int Collectnum { get; set; }
}

public sealed class CollectModel : BaseModel<CollectModel, CollectDatas>
{
    protected override CollectDatas NewRecord()
    {
        CollectDatas record = new() { CurCollectid = 1 };
        // Names are lowered so that "Crown" and "crown" share one counter. Several steps may ask
        // for the same thing, and TryAdd lets the name repeat where Add would throw. If a rank
        // repeats, its first row wins. Only rank 1 starts as GOING; the others are locked.
        foreach (var row in CollectController.Instance.CollectConfigDBs())
        {
            string name = row.ModelName.ToLowerInvariant();
            record.CollectPros.TryAdd(name, 0);
            record.CollectDataDic.TryAdd(row.rank, new()
            {
                CollectId = row.rank,
                ModelName = name,
                State = row.rank == record.CurCollectid ? CollectState.CollectState_GOING : CollectState.CollectState_LOCK,
            });
        }
        return record;
    }
}

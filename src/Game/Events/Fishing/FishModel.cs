/*
 * Keeps the saved state of the fishing event and opens part of it to reward code through
 * ICurrencyHolder. Held reads and Change writes, each choosing the field by RewardType. Points and
 * bait are amounts, while rod and frame are either owned or not. Change saves after each call, so
 * callers need not do it.
 */
namespace Tumbletray.Game;

/// <summary>The fishing event.</summary>
public class FishData
{
    /// <summary>How often the rod was cast.</summary>
    public int TotalStartTime { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }

    /// <summary>Which of the lures is on the hook.</summary>
    public int FishLure { get; set; }

    /// <summary>The fish caught, and the boxes taken for them: "1,3,".</summary>
    public List<int> PropIdList { get; set; } = [];
    public string? CollectAwardStr { get; set; }
    public int PointScore { get; set; }
    public int BaitNum { get; set; }

    /// <summary>Kilograms.</summary>
    public float TotalWidgh { get; set; }
    public Dictionary<int, int> ExchangeDicLimit { get; set; } = [];

    /// <summary>1 to 3.</summary>
    public int RodType { get; set; }
    public int ShowRodType { get; set; }
    public Dictionary<int, int> TaskInCollect { get; set; } = [];
    public long BeforeOpenTime { get; set; }
    public long BeforeInitGift { get; set; }
    public Dictionary<int, int> TaskCollect { get; set; } = [];

    /// <summary>The weight to reach next; 0 is not chosen yet, -1 none is left.</summary>
    public int UnLockTaskId { get; set; }
    public int MaxAreaNum { get; set; }
    public int ShowAreaNum { get; set; }
    public long ActEndTime { get; set; }
    public List<RankData> RankListData { get; set; } = [];
    public int SelfRank { get; set; }
    public bool IsShowExchange { get; set; }
    public bool IsRankResult { get; set; }

    /// <summary>The angler's frame is the player's for good.</summary>
    public bool IsGetFrame { get; set; }
    public int BeforeRankNum { get; set; }
    public bool IsShowGuide { get; set; }
}

public sealed class FishModel : BaseModel<FishModel, FishData>, ICurrencyHolder
{
    /// <summary>
    /// BestRod is the top of RodType's range; AnglersFrame is the number written to UserFarm when
    /// the frame is won.
    /// </summary>
    const int BestRod = 3, AnglersFrame = 2;

    /// <summary>
    /// Null means that the type isn't one of this event's, which differs from owning 0 of it. Only
    /// the best rod counts as held: RodType 2 gives 0.
    /// </summary>
    public long? Held(RewardType type) => type switch
    {
        RewardType.RewardType_FishPoint => Data.PointScore,
        RewardType.RewardType_FishBait => Data.BaitNum,
        RewardType.RewardType_FishRod => Data.RodType == BestRod ? 1 : 0,
        RewardType.RewardType_FishFrame => Data.IsGetFrame ? 1 : 0,
        _ => null,
    };

    /// <summary>
    /// Amounts are added with their sign, so BaitNum 10 changed by -3 becomes 7. Rod and frame
    /// ignore the amount.
    /// </summary>
    public void Change(RewardType type, long by)
    {
        switch (type)
        {
            case RewardType.RewardType_FishPoint:
                Data.PointScore += (int)by;
                break;
            case RewardType.RewardType_FishBait:
                Data.BaitNum += (int)by;
                break;
            case RewardType.RewardType_FishRod:
                // Goes straight to the best rod, whichever the player had before.
                Data.RodType = BestRod;
                break;
            case RewardType.RewardType_FishFrame:
                Data.IsGetFrame = true;
                UserModel.Instance.UserFarm = AnglersFrame;
                // Sent after UserFarm is set, so that listeners read the new frame.
                EventGlobal.DispatchEvent(EventEnum.UpdateUserFrame);
                break;
        }
        SaveData();
    }
}

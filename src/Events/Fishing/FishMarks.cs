/*
 * Reports casts and the end of a round to analytics, with the cast count and the total weight read
 * from the fishing data at the moment of the call.
 */
namespace Tumbletray.Game;

/// <summary>What casts report.</summary>
static class FishMarks
{
    extension(VanteoEventMark)
    {
        /// <param name="about">Area, rod, bait, strength, weight and how often the player went on.</param>
        public static void FishPro(bool isSuc, params ReadOnlySpan<(string, object)> about)
        {
            var fishing = FishModel.Instance.Data;
            VanteoEventMark.Process(KXCString.taskCycle_fishingEvent,
            [
                ("task_process", fishing.TotalStartTime), ("task_score", $"{fishing.TotalWidgh:F2}"), ("success", isSuc), .. about,
            ]);
        }

        // Has to run before ClearRound sets the total weight to 0, because the score comes from
        // the saved data.
        public static void FishResult(int RankNum)
        {
            var fishing = FishModel.Instance.Data;
            VanteoEventMark.End(KXCString.taskCycle_fishingEvent,
                ("task_process", fishing.TotalStartTime), ("task_score", fishing.TotalWidgh), ("task_rank", RankNum));
        }
    }
}

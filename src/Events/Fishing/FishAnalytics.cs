namespace Tumbletray.Game;

/// <summary>Analytics events of the fishing event.</summary>
static class FishAnalytics
{
    extension(Statistics)
    {
        /// <summary>Reports the end of a cast.</summary>
        /// <param name="isLanded">Whether the player has caught the fish.</param>
        /// <param name="details">Details of the cast: area, rod, bait, quality of the throw, weight, and how often the player lost the fish
        /// and paid to go on.</param>
        public static void FishPro(bool isLanded, params ReadOnlySpan<(string, object)> details)
        {
            var fishing = FishModel.Instance;
            Statistics.Process(StatisticsSubject.taskCycle_fishingEvent,
            [
                ("task_process", fishing.CastsInRound), ("task_score", $"{fishing.Data.TotalWeight:F2}"), ("success", isLanded), .. details,
            ]);
        }

        /// <summary>Reports the player's place at the end of a round.</summary>
        public static void FishResult(int rank)
        {
            var fishing = FishModel.Instance;
            Statistics.End(StatisticsSubject.taskCycle_fishingEvent,
                ("task_process", fishing.CastsInRound), ("task_score", fishing.Data.TotalWeight), ("task_rank", rank));
        }
    }
}

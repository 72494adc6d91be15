namespace Tumbletray.Game;

/// <summary>Analytics events about dives.</summary>
static class AbyssAnalytics
{
    extension(Statistics)
    {
        /// <summary>Reports the end of a dive, with the value of everything won on it.</summary>
        /// <param name="ticket">The kind of ticket: "Gold" or, misspelt, "Sliver".</param>
        /// <param name="meetings">How often the player met the octopus.</param>
        /// <param name="payments">How often the player paid the octopus.</param>
        public static void AbyAssaltreasurePro(string ticket, int meetings, int payments)
        {
            var dive = DiveModel.Instance.Data;
            Statistics.Process(StatisticsSubject.taskCycle_abyssalTreasure, ("task_process", dive.UserTick), ("task_score", dive.RountScore),
                ("ticket_type", ticket), ("failed_times", meetings), ("revive_times", payments), ("stage", dive.CurLevel));
        }

        /// <summary>Reports the end of a round, with the points that the player has brought home from all its dives.</summary>
        public static void AbyAssalTreasureEnd()
        {
            var dive = DiveModel.Instance.Data;
            Statistics.End(StatisticsSubject.taskCycle_abyssalTreasure,
                ("task_process", dive.UserTick), ("task_score", AbyssalActivityModel.Instance.Score));
        }
    }
}

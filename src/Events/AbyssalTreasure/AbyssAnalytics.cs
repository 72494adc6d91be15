namespace Tumbletray.Game;

/// <summary>Analytics events about dives.</summary>
static class AbyssAnalytics
{
    extension(VanteoEventMark)
    {
        /// <summary>Reports the end of a dive, with the value of everything won on it.</summary>
        /// <param name="strData">The kind of ticket: "Gold" or, misspelt, "Sliver".</param>
        /// <param name="failedTime">How often the player met the octopus.</param>
        /// <param name="reviveTime">How often the player paid the octopus.</param>
        public static void AbyAssaltreasurePro(string strData, int failedTime, int reviveTime)
        {
            var dive = AbyssaTreasureModel.Instance.Data;
            VanteoEventMark.Process(KXCString.taskCycle_abyssalTreasure, ("task_process", dive.UserTick), ("task_score", dive.RountScore),
                ("ticket_type", strData), ("failed_times", failedTime), ("revive_times", reviveTime), ("stage", dive.CurLevel));
        }

        /// <summary>Reports the end of a round, with the points that the player has brought home from all its dives.</summary>
        public static void AbyAssalTreasureEnd()
        {
            var dive = AbyssaTreasureModel.Instance.Data;
            VanteoEventMark.End(KXCString.taskCycle_abyssalTreasure,
                ("task_process", dive.UserTick), ("task_score", AbyssalActivityModel.Instance.Score));
        }
    }
}

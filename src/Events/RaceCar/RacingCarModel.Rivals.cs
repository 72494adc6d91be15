namespace Tumbletray.Game;

/// <summary>The part of the car race that moves the rivals.</summary>
public sealed partial class RacingCarModel
{
    sealed class Race() : RoomRace<RacingCarPlayerData>(QZAcitityRaceCarRankMgr.Instance)
    {
        static RacingCarModel Event => Instance;

        protected override Dictionary<string, RacingCarPlayerData> Racers => Event.Data.RacingCarPlayers;

        protected override int OwnScore { get => Event.Data.Stars; set => Event.Data.Stars = value; }

        protected override long EndTime => Event.Data.EndTime;

        protected override bool IsCompeting => Event.IsCompeting;

        protected override int Stage => Math.Clamp(Event.Data.Stage, 1, Stages) - 1;

        protected override int RetryDelay => 5;

        protected override void Save() => Event.SaveData();

        protected override void OnEntered()
        {
            var data = Event.Data;
            data.IsRacing = true;
            data.FakeData = null;
            data.RaceState = RaceState.RaceState_Racing;
            data.CurStageEndTime = GameTime.Seconds + Event.CurrentStage.Time;
        }

        /// <summary>
        /// Moves the rivals. One of them is simulated and gains stars at a steady pace, so that nobody wins by waiting. The stars of all
        /// rivals appear little by little in the first five minutes.
        /// </summary>
        protected override bool MoveRivals()
        {
            if (!Event.IsRacing) return false;
            long now = GameTime.Seconds;
            SimulateRival(now);
            return UpdateShownStars(now);
        }

        void SimulateRival(long now)
        {
            var stage = Event.CurrentStage;
            if (Event.Data.FakeData is null && Racers.Values.Where(racer => !IsSelf(racer)).ToList().PickRandom() is { } chosen)
            {
                chosen.IsFakeData = true;
                chosen.StartTime = now;
                Event.Data.FakeData = chosen;
            }
            // In a loaded game, FakeData is only a copy of the racer.
            if (Racers.Values.FirstOrDefault(static racer => racer.IsFakeData) is not { } simulated) return;
            float starsPerMinute = stage.PreSroce;
            int maxStars = (int)(starsPerMinute * stage.Time / Minute);
            int stars = (int)Math.Min(starsPerMinute * ((now - simulated.StartTime) / Minute), maxStars);
            RaiseScore(simulated, stars, now);
        }

        bool UpdateShownStars(long now)
        {
            const int warmUpMinutes = 5;
            long stageStart = Event.Data.CurStageEndTime - Event.CurrentStage.Time;
            long minutes = Math.Clamp((now - stageStart) / Minute, 0, warmUpMinutes);
            bool hasMoved = false;
            foreach (var racer in Racers.Values)
            {
                int shownStars = IsSelf(racer) ? racer.Stars : (int)(racer.Stars * minutes / warmUpMinutes);
                hasMoved |= shownStars != racer.CurStarSorce;
                racer.CurStarSorce = shownStars;
            }
            return hasMoved;
        }

        /// <summary>Adds stars to the player's score and shows them at once.</summary>
        public void WinStars(int stars)
        {
            CountWin(OwnScore + stars);
            // This also updates the stars that are shown for the player.
            MoveRivals();
        }
    }
}

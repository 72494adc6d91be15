namespace Tumbletray.Game;

/// <summary>The part of the arena that simulates the opponent.</summary>
public sealed partial class ArenaModel
{
    public event Action? OpponentScored;

    public PlayerLook OpponentLook => new(Data.OtherIcon ?? "", Data.OtherFarme, Data.OtherFront, Data.OtherBadgeNum);

    /// <summary>An invented opponent, for the time before a leaderboard has been received.</summary>
    static RankData InventOpponent() => new()
    {
        Name = OpponentNames.Instance.GetuserNames(count: 1, excludedName: UserModel.Instance.Name).FirstOrDefault(),
        Icon = $"{Host.Current.Random.Next(Utility.HeadIconCount) + 1}",
    };

    /// <summary>Keeps the players of a leaderboard as future opponents, at most every half hour.</summary>
    internal void SaveOpponents(IReadOnlyList<RankData> leaderboard)
    {
        // The last row of a leaderboard isn't used, so 21 rows make 20 opponents.
        const int minRows = 21, maxOpponents = 200, interval = 1800;
        if (leaderboard.Count < minRows || Math.Abs(GameTime.Seconds - Data.BeforeGetTime) < interval) return;
        Data.RankListData =
        [
            .. leaderboard.SkipLast(1).Take(maxOpponents).Select(static player => new RankData
            {
                UID = player.UID, Name = player.Name, Icon = player.Icon,
                Frame = player.Frame, NameStyle = player.NameStyle, UserBadge = player.UserBadge,
            }),
        ];
        Data.BeforeGetTime = GameTime.Seconds;
        SaveData();
    }

    /// <summary>Adds the points that the opponent has scored since the last call.</summary>
    public void CheckAndAddScore()
    {
        if (!HasDuel) return;
        // All these times are remaining seconds, so a later moment has a lower number.
        long until = DuelSecondsLeft > 0 ? ScheduledSecondsLeft : SecondsLeftAtDuelEnd;
        bool hasScored = false;
        while (Data.OtherTimeAdd > 0 && Data.BeforeTime - Data.OtherTimeAdd >= until)
        {
            Data.BeforeTime -= Data.OtherTimeAdd;
            Data.OtherScore += Data.OtherAddScore;
            PlanNextScore();
            hasScored = true;
        }
        if (!hasScored) return;
        SaveData();
        OpponentScored?.Invoke();
    }

    /// <summary>Plans the opponent's next score: when it comes, and how many points it brings.</summary>
    void PlanNextScore()
    {
        if (Tables.GetConfigDBNew(Data.ResultStatus, Pace.Standing(Data.OtherScore, Data.SelfScore)) is { } row)
            SetNextScore(row.ID, Pace.Interval(Data, row.FixedRefreshTime, row.RefreshTime), PickPoints(row.AddScore, row.AddPercent));
        // A duel that was saved by an old version has no planned result.
        else if (Tables.GetRandListById(Data.SaveConfigId) is { ScoreTime: [var minSeconds, var maxSeconds] } fallback)
            SetNextScore(fallback.Id, Host.Current.Random.Next(minSeconds, maxSeconds + 1), PickPoints(fallback.AddScore, fallback.ScoreWeight));

        void SetNextScore(int id, int seconds, int points)
        {
            Data.SaveConfigId = id;
            Data.OtherTimeAdd = seconds;
            Data.OtherAddScore = points;
        }
        static int PickPoints(int[] points, int[] chances)
        {
            // If all chances in the table are 0, nothing is picked.
            int picked = points.ElementAtOrDefault(Lookups.PickRandomIndex(chances));
            return picked > 0 ? picked : points.FirstOrDefault();
        }
    }
}

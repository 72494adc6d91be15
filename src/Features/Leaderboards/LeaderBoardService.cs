using Tumbletray.Sdk;

namespace Tumbletray.Game;

public enum RankType { PlayerRank, TeamRank }

/// <summary>The scope of a leaderboard.</summary>
public enum RankState // alias RankScope
{
    /// <summary>The whole world, this month.</summary>
    WorldRank,

    /// <summary>The player's country, this month.</summary>
    AreaRank,

    /// <summary>The best three of each past month.</summary>
    Masters,

    [Obsolete("Use Masters")] Fetch = Masters,
}

/// <summary>
/// The leaderboards of players and teams. The last known rows are there immediately, even after a restart, and <see cref="ReqRankList"/>
/// updates them. The player's own row always has the current data, even if the service doesn't know it yet.
/// </summary>
public sealed class LeaderBoardService : Singleton<LeaderBoardService>
{
    /// <summary>How many seconds a leaderboard counts as up to date.</summary>
    const float FreshSeconds = 20;

    /// <summary>The number of seconds between two updates in the hall.</summary>
    const float RefreshInterval = 180;

    const int MaxRows = SharedRules.LeaderboardRows;

    /// <summary>How many rows of each leaderboard are saved.</summary>
    const int MaxSavedRows = 100;

    readonly Dictionary<(RankType, RankScope), Board> boards = [];

    sealed class Board
    {
        public List<RankData> Rows = [];

        /// <summary>The position of the row of the player or the player's team, from 0; -1 if there is none.</summary>
        public int OwnIndex = -1;

        /// <summary>
        /// Whether the list ends with the last saved row, so that later places are unknown. This is so after a restart, until the service
        /// answers.
        /// </summary>
        public bool IsTruncated;

        /// <summary>Until when the leaderboard counts as up to date, by <see cref="Clock.RealNow"/>.</summary>
        public double FreshUntil;

        /// <summary>The callbacks of requests that wait for the service's answer.</summary>
        public readonly List<Action<bool>> Callbacks = [];
    }

    static HallRankData Saved => MonthlyRankingModel.Instance.Data;

    /// <summary>Asks the service for a leaderboard, unless it has just answered.</summary>
    /// <param name="onAnswered">Called once. Receives whether the leaderboard is up to date.</param>
    public void ReqRankList(RankType type, RankScope scope, Action<bool> onAnswered)
    {
        // If a new month has begun, this removes the leaderboards of the old one.
        MonthlyRankingModel.Instance.BeginMonthIfDue();
        var board = GetBoard(type, scope);
        // Update the player's own row in any case. The player may have won levels since the last answer.
        if (board.Rows.Count > 0) UpdateOwnRow(type, scope, board);
        if (board.FreshUntil > Host.Current.Clock.RealNow)
        {
            onAnswered(true);
            return;
        }
        board.Callbacks.Add(onAnswered);
        // If another request is under way, its answer is for both.
        if (board.Callbacks.Count > 1) return;
        bool isNational = scope == RankScope.AreaRank, isTeam = type == RankType.TeamRank;
        switch (scope, isTeam)
        {
            case (RankScope.Masters, false): RankingClient.Instance.GetPlayerFetchTop(ReceiveMasters); break;
            case (RankScope.Masters, true): GuildClient.Instance.GetGildRankListFetch(isNational: false, ReceiveMasters); break;
            case (_, false): RankingClient.Instance.GetRankData(isNational, ReceiveRows); break;
            case (_, true): GuildClient.Instance.GetGildRankList(isNational, ReceiveRows); break;
        }

        void ReceiveMasters(Dictionary<long, List<RankData>>? months)
        {
            if (months is not null) MonthlyRankingModel.Instance.SetMasters(isTeam, months);
            Answer(months is not null);
        }

        void ReceiveRows(List<RankData>? rows)
        {
            if (rows is not null) SetRows(type, scope, rows);
            Answer(rows is not null);
        }

        void Answer(bool isAnswered)
        {
            if (isAnswered) board.FreshUntil = Host.Current.Clock.RealNow + FreshSeconds;
            Action<bool>[] callbacks = [.. board.Callbacks];
            board.Callbacks.Clear();
            foreach (var callback in callbacks) Guarded.Run("ranking", callback, isAnswered);
        }
    }

    internal void SetRows(RankType type, RankScope scope, List<RankData> rows)
    {
        var board = GetBoard(type, scope);
        board.Rows = rows;
        board.IsTruncated = false;
        UpdateOwnRow(type, scope, board);
        SaveRows(type, scope, rows);
    }

    /// <summary>Returns the known rows, best first.</summary>
    public IReadOnlyList<RankData> GetRankDatas(RankType type, RankScope scope) => GetBoard(type, scope).Rows;

    /// <summary>Returns the position of the row of the player or the player's team, from 0; -1 if there is none.</summary>
    public int GetSelfRankData(RankType type, RankScope scope) => GetBoard(type, scope).OwnIndex;

    /// <summary>Returns a player's place in the world, from 1; 0 if the player isn't on the leaderboard.</summary>
    public int CheckPlayerRankNumById(string? id) => IndexOf(RankType.PlayerRank, id) + 1;

    /// <summary>Returns a team's place in the world, from 1; 0 if the team isn't on the leaderboard.</summary>
    public int CheckTeamRankNumById(string? id, out RankData? team)
    {
        int index = IndexOf(RankType.TeamRank, id);
        team = index < 0 ? null : GetBoard(RankType.TeamRank, RankScope.WorldRank).Rows[index];
        return index + 1;
    }

    /// <summary>Gives the masters of a month their current names and looks. Changes and returns the same list.</summary>
    public List<RankData> WithCurrentLooks(List<RankData> best)
    {
        foreach (var row in best)
        {
            var type = row.IsTeam ? RankType.TeamRank : RankType.PlayerRank;
            int index = IndexOf(type, IdOf(row, type));
            if (index < 0) continue;
            var current = GetBoard(type, RankScope.WorldRank).Rows[index];
            row.Name = current.Name;
            row.Icon = current.Icon;
            row.Frame = current.Frame;
            row.NameStyle = current.NameStyle;
            row.UserBadge = current.UserBadge;
            row.TeamID = current.TeamID;
            row.TeamNew = current.TeamNew;
            row.TeamName = current.TeamName;
            row.Logo = current.Logo;
            row.League = current.League;
        }
        return best;
    }

    /// <summary>Returns the position of a player or a team on the leaderboard of the world; -1 if it isn't there.</summary>
    int IndexOf(RankType type, string? id)
    {
        if (string.IsNullOrEmpty(id)) return -1;
        return GetBoard(type, RankScope.WorldRank).Rows.FindIndex(row => IdOf(row, type) == id);
    }

    static string? IdOf(RankData row, RankType type) => type == RankType.TeamRank ? row.TeamID : row.UID;

    /// <summary>Called when a new month begins. Forgets all leaderboards except those that are still saved.</summary>
    internal void Clear() => boards.Clear();

    /// <summary>Updates the leaderboards regularly while the player is in the hall, because profiles show places from them.</summary>
    internal IEnumerator<Wait> KeepUpToDate()
    {
        yield return Wait.Until(() => GameController.Instance.LoadingEnd && GuildClient.Instance.IsInit);
        while (true)
        {
            yield return Wait.Until(() => GameController.Instance.IsInHall);
            RankingClient.Instance.ResendMissedScores();
            ReqRankList(RankType.PlayerRank, RankScope.WorldRank, static _ => { });
            ReqRankList(RankType.TeamRank, RankScope.WorldRank, static _ => { });
            // The masters change only once a month.
            bool areMedalsOutdated = MonthlyRankingModel.Instance.AreMedalsOutdated;
            if (areMedalsOutdated) ReqRankList(RankType.PlayerRank, RankScope.Masters, static _ => { });
            bool areBestTeamsKnown = MonthlyRankingModel.Instance.Data.resultGuildDataRank.Count > 0;
            if (!areBestTeamsKnown) ReqRankList(RankType.TeamRank, RankScope.Masters, static _ => { });
            yield return Wait.Real(RefreshInterval);
        }
    }

    Board GetBoard(RankType type, RankScope scope)
    {
        if (boards.TryGetValue((type, scope), out var board)) return board;
        var saved = (type, scope) switch
        {
            (RankType.PlayerRank, RankScope.WorldRank) => Saved.playerCnList,
            (RankType.PlayerRank, RankScope.AreaRank) => Saved.PlayAreList,
            (RankType.TeamRank, RankScope.WorldRank) => Saved.teamCnList,
            (RankType.TeamRank, RankScope.AreaRank) => Saved.teamAreList,
            _ => null,
        };
        board = new Board { Rows = [.. saved ?? []], IsTruncated = saved?.Count == MaxSavedRows };
        boards[(type, scope)] = board;
        if (board.Rows.Count > 0) UpdateOwnRow(type, scope, board);
        return board;
    }

    static void SaveRows(RankType type, RankScope scope, List<RankData> rows)
    {
        List<RankData> saved = [.. rows.Take(MaxSavedRows)];
        switch (type, scope)
        {
            case (RankType.PlayerRank, RankScope.WorldRank): Saved.playerCnList = saved; break;
            case (RankType.PlayerRank, _): Saved.PlayAreList = saved; break;
            case (_, RankScope.WorldRank): Saved.teamCnList = saved; break;
            default: Saved.teamAreList = saved; break;
        }
        MonthlyRankingModel.Instance.SaveData();
    }

    /// <summary>Finds the row of the player or the player's team and updates it. The player's row is added if it is missing.</summary>
    static void UpdateOwnRow(RankType type, RankScope scope, Board board)
    {
        if (scope == RankScope.Masters) return;
        if (type == RankType.TeamRank) FindOwnTeam(scope, board);
        else UpdateOwnPlayer(scope, board);
    }

    static void FindOwnTeam(RankScope scope, Board board)
    {
        board.OwnIndex = -1;
        if (PlayerCard.Team is not { Id: not "" } team) return;
        board.OwnIndex = board.Rows.FindIndex(row => row.TeamID == team.Id);
        if (scope == RankScope.WorldRank) MonthlyRankingModel.Instance.SaveTeamPlace(team.Id, board.OwnIndex + 1);
    }

    static void UpdateOwnPlayer(RankScope scope, Board board)
    {
        var ownRow = CreateOwnRow();
        // Others who haven't won a level this month aren't shown.
        board.Rows.RemoveAll(row => row.Level < 1 || row.UID == ownRow.UID);
        // Others with the same score come first. On a complete leaderboard the player always has a row, if necessary the last one.
        int index = board.Rows.FindIndex(row => row.Level < ownRow.Level);
        if (index < 0 && board.IsTruncated)
        {
            board.OwnIndex = -1;
            return;
        }
        board.OwnIndex = Math.Min(index < 0 ? board.Rows.Count : index, MaxRows - 1);
        board.Rows.Insert(board.OwnIndex, ownRow);
        if (board.Rows.Count > MaxRows) board.Rows.RemoveRange(MaxRows, board.Rows.Count - MaxRows);
        if (scope == RankScope.WorldRank) MonthlyRankingModel.Instance.SelfRankNum = ownRow.Level > 0 ? board.OwnIndex + 1 : 0;
    }

    /// <summary>Returns the player's row as other players see it.</summary>
    internal static RankData CreateOwnRow()
    {
        var look = PlayerLook.Own;
        var team = PlayerCard.Team;
        MonthlyRankingModel.Instance.TryGetLeague(out int league);
        return new()
        {
            UID = PlayerData.Id, Name = UserModel.Instance.Name, Region = PlayerCard.Country,
            // A tester's score can be negative.
            Level = Math.Max(MonthlyRankingModel.Instance.GetWinsThisMonth(), 0),
            Icon = look.Icon, Frame = look.Frame, NameStyle = look.NameStyle, UserBadge = look.Badge,
            TeamID = team?.Id, TeamNew = team?.Id, TeamName = team?.Name, Logo = team?.Badge, League = league,
        };
    }
}

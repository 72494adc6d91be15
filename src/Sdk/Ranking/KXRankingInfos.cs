namespace Tumbletray.Sdk;

/// <summary>One player on a board.</summary>
public sealed record KXRankingInfo(string user_id, List<int> scores, string extends_info);

/// <summary>Where one player stands on one board.</summary>
/// <param name="rank">Counted from 1; 0 when he isn't there.</param>
public sealed record KXUserRankInfo(string ranking_id, uint rank, List<int> scores, string extends_info);

/// <summary>One player in a room; what is said about him is what he sent.</summary>
public sealed record KXActivtyRoomInfo(string user_id, string extends_info);

/// <summary>A run of an activity that is over.</summary>
/// <param name="end_time">Unix seconds.</param>
public sealed record KXHistoryRankingInfo(long end_time, List<string> player_list);

/// <summary>A season of a board that is over.</summary>
/// <param name="end_time">Unix seconds.</param>
public sealed record KXHistoryTopInfo(long end_time, List<KXRankingInfo> player_list);

public sealed record KXFetchActivityResp(int room_nums, int room_weight);

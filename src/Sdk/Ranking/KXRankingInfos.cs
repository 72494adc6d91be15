namespace Tumbletray.Sdk;

/// <summary>A player on a leaderboard.</summary>
/// <param name="scores">The first score decides the rank. The game uses no others.</param>
/// <param name="extends_info">The text that the player's game has sent along with the scores.</param>
public sealed record KXRankingInfo(string user_id, List<int> scores, string extends_info);

/// <summary>A player's rank on a leaderboard.</summary>
/// <param name="rank">Counts from 1; 0 if the player isn't on the leaderboard.</param>
public sealed record KXUserRankInfo(string ranking_id, uint rank, List<int> scores, string extends_info);

/// <summary>A player in a room. <paramref name="extends_info"/> is the text that the player sent.</summary>
public sealed record KXActivtyRoomInfo(string user_id, string extends_info);

/// <summary>A finished run of an activity.</summary>
/// <param name="end_time">Unix seconds.</param>
/// <param name="player_list">The user ids of the three best players, the winner first.</param>
public sealed record KXHistoryRankingInfo(long end_time, List<string> player_list);

/// <summary>A finished season of a leaderboard.</summary>
/// <param name="end_time">Unix seconds.</param>
public sealed record KXHistoryTopInfo(long end_time, List<KXRankingInfo> player_list);

/// <summary>The rooms of an activity.</summary>
/// <param name="room_nums">The number of rooms opened so far.</param>
/// <param name="room_weight">Always 1.</param>
public sealed record KXFetchActivityResp(int room_nums, int room_weight);

/*
 * Builds a made-up round in the room's own state, so that pages can be drawn from it. The record
 * comes first, then the members, whose sum gives the team's total, then the teams around that
 * total. Listeners are told last, when everything fits together.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

public sealed partial class TeamRoom
{
    static readonly string[]
        teams = ["Cosy Corner", "Night Owls", "The Teapots", "Moonlight Club", "Тихий двор"],
        friends = ["Valentina", "Jonas", "Aiko", "Captain Bean", "Noor", "Felix", "Ingrid", "Tomás", "Lily", "Grandpa Joe", "Yuki", "Amara", "Otis", "安娜"];

    /// <summary>For picture scenes: fills the room without a service. <paramref name="points"/> is the player's score.</summary>
    internal void Pretend(int points)
    {
        (Data.IsOpen, Data.HasLeft, Data.Room, Data.Team) = (true, false, "picture", "team0");
        (Data.Score, Data.End) = (points, GameTime.Seconds + Math.Max(SecondsLeft, 1));
        // Scores fall in steps of 4 from points + 14 and stop at 0. With 20 points, the others
        // have 34, 30, 26, 22, 18 and so on, which puts the player fifth.
        var mates = friends.Select((name, i) => new PlayerActivity
        {
            Uid = name, Name = name, Icon = $"{i * 5 % 11 + 2}", Score = Math.Max(0, points + 14 - 4 * i),
        });
        PlayerActivity own = new() { Uid = Guild.GetUserId, Name = UserModel.Instance.username, Icon = PlayerLook.Own.Icon, Score = points };
        Members = [.. mates.Append(own).OrderByDescending(static friend => friend.Score)];
        Data.Total = (int)Members.Sum(static friend => friend.Score);
        Teams =
        [
            .. teams.Select((name, i) => new GuildActivity
            {
                Gid = $"team{i}", Name = name, Icon = $"ui_gh_gicon_{i * 4 + 3}", Score = Math.Max(0, Data.Total + (2 - i) * 17 - 21),
            }).OrderByDescending(static team => team.Score),
        ];
        Data.Place = PlaceOfTeam;
        Changed?.Invoke();
    }
}

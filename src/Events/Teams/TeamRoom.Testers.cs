/*
 * Puts invented members and teams into the room's record and lists, without asking the service or
 * calling save. Each step needs the one before: the members add up to the team's total, the teams'
 * scores are set around it, and the place is looked up in the sorted teams.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

public sealed partial class TeamRoom
{
    static readonly string[]
        sampleTeams = ["Cosy Corner", "Night Owls", "The Teapots", "Moonlight Club", "Тихий двор"],
        sampleMembers = ["Valentina", "Jonas", "Aiko", "Captain Bean", "Noor", "Felix", "Ingrid", "Tomás", "Lily", "Grandpa Joe", "Yuki", "Amara", "Otis", "安娜"];

    /// <summary>For picture scenes: fills the room without a service. <paramref name="points"/> is the player's score.</summary>
    internal void FillWithSamples(int points)
    {
        Data.IsTakingPart = true;
        Data.HasLeft = false;
        Data.RoomId = "picture";
        Data.TeamId = "team0";
        Data.Score = points;
        // At least one second ahead, so that this end time hasn't passed yet even if the schedule
        // has run out.
        Data.EndTime = GameTime.Seconds + Math.Max(SecondsLeft, 1);
        var members = sampleMembers.Select((name, i) => new PlayerActivity
        {
            Uid = name, Name = name, Icon = $"{i * 5 % 11 + 2}", Score = Math.Max(0, points + 14 - 4 * i),
        });
        PlayerActivity own = new() { Uid = PlayerData.Id, Name = UserModel.Instance.Name, Icon = PlayerLook.Own.Icon, Score = points };
        Members = [.. members.Append(own).OrderByDescending(static member => member.Score)];
        Data.TeamScore = (int)Members.Sum(static member => member.Score);
        // The first team gets the total plus 13, the next two get 4 and 21 less than the total, so
        // the player's team0 leads.
        Teams =
        [
            .. sampleTeams.Select((name, i) => new GuildActivity
            {
                Gid = $"team{i}", Name = name, Icon = $"ui_gh_gicon_{i * 4 + 3}", Score = Math.Max(0, Data.TeamScore + 13 - 17 * i),
            }).OrderByDescending(static team => team.Score),
        ];
        Data.Place = PlaceOfTeam;
        Changed?.Invoke();
    }
}

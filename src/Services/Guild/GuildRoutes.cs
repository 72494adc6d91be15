/*
 * Connects each request path of the guild service to the code that answers it. AddRoutes registers
 * users, teams and messages, then calls AddEventRoutes for team events, rankings, squads,
 * contributions and tournaments. A route names the request type it expects and a handler, which is
 * either a method that takes the whole request or a lambda that unpacks its fields and wraps lists
 * in a response. The rules themselves are kept in the handlers' classes; Messages, for example,
 * checks the sender and throws a RefusalException. Registration only stores the handlers, so
 * nothing here touches player data until a request arrives.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>Registers the requests of the guild service: teams, players and their messages.</summary>
static class GuildRoutes
{
    public static void AddRoutes(Routes routes, Backend backend)
    {
        // These are read once, and the handlers keep the objects found here. The backend must
        // therefore have them ready before this method is called.
        var players = backend.Players;
        var teams = backend.Teams;
        var messages = backend.Messages;

        routes.Add<GuildSyncUserInfoRequest>("/v2/guild/user/sync", request =>
            players.Save(request.UserId, request.Level, request.Name, request.Icon, request.Geo, request.ExtendedInfo, request.ActiveIndex));
        routes.Add<GuildModifyUserRequest>("/v2/guild/user/update", request =>
        {
            // The id to save under comes from the player that GetSender returns. If GetSender
            // throws, nothing is saved.
            string uid = players.GetSender(request.UserId).UserId;
            players.Save(uid, request.Level, request.Name, request.Icon, geo: "", request.ExtendedInfo, request.ActiveIndex, request.Score);
        });
        routes.Add<GuildGetUserInfoRequest>("/v2/guild/user/info", request => players.Get(request.UserId));
        // A repeated protobuf field has no setter, so the inner braces add the results to the list
        // that the response already has.
        routes.Add<GuildSearchUserRequest>("/v2/guild/user/search", request =>
            new GuildSearchUserResponse { User = { players.Search(request.Keyword, request.Index, request.Number) } });
        routes.Add<GuildGetRecommondedUsersRequest>("/v2/guild/user/list", request =>
            new GuildGetRecommondedUsersResponse { UserInfo = { players.FindWithoutTeam(request.Level, request.Index, request.Number) } });
        // Take comes before the lookups, so one request causes at most 200 of them: 150 uids and
        // 30 ids lead to 100 + 30. OfType drops players that weren't found, because a repeated
        // field throws on null. The answer can thus be shorter than the question, and a player
        // named in both lists appears twice.
        routes.Add<ListUserByIdReq>("/v2/guild/user/byIds", request => new ListUserByIdResp
        {
            List = { request.UidList.Take(100).Select(players.Find).Concat(request.IdList.Take(100).Select(players.FindById)).OfType<Player>() },
        });
        routes.Add<UserLikesReq>("/v2/guild/user/likes", request => players.Like(players.GetSender(request.FromUid), players.Get(request.ToUid)));
        routes.Add<GuildModifyUserRoleRequest>("/v2/guild/user/role", teams.SetRole);

        routes.Add<GuildCreateRequest>("/v2/guild/create", teams.Create);
        routes.Add<GuildGetInfoRequest>("/v2/guild/info", request => teams.Get(request.GuildId));
        routes.Add<GuildGetMembersRequest>("/v2/guild/members", request =>
            new GuildGetMembersResponse { Member = { players.MembersOf(teams.Get(request.GuildId).Id) } });
        routes.Add<GuildModifyRequest>("/v2/guild/update", teams.Update);
        // Shares its request type with the update route above, so only the path tells the two
        // apart.
        routes.Add<GuildModifyRequest>("/v2/guild/recommend", teams.SetRecommendIndex);
        routes.Add<GuildOrdinaryModifyRequest>("/v2/guild/ordinary/update", teams.UpdateExtension);
        routes.Add<GuildGetRecommondedGuildsRequest>("/v2/guild/list", request =>
            new GuildGetRecommondedGuildsResponse { GuildInfo = { teams.FindRecommended(request.Level, request.Index, request.Number) } });
        routes.Add<GuildSearchGuildRequest>("/v2/guild/search", request =>
            new GuildSearchGuildResponse { Guild = { teams.Search(request.Keyword, request.Index, request.Number) } });
        // Not the only way into a team: accepting an application or invitation in messages.Handle
        // calls teams.AddMember directly, so a change to Join alone doesn't affect those players.
        routes.Add<GuildJoinRequest>("/v2/guild/join", request => teams.Join(request.UserId, request.GuildId));
        routes.Add<GuildQuitRequest>("/v2/guild/quit", request => teams.Quit(request.UserId, request.GuildId));
        routes.Add<GuildMigrateReq>("/v2/guild/migrate", teams.Migrate);
        routes.Add<GuildTransferRequest>("/v2/guild/transfer", teams.Transfer);
        routes.Add<GuildDismissRequest>("/v2/guild/dismiss", teams.Dismiss);
        routes.Add<GuildKickoutRequest>("/v2/guild/kickout", teams.KickOut);
        routes.Add<GuildSocketInfoReq>("/v2/guild/system/socket/info", request =>
        {
            // Has to happen before the response, which tells the game where to connect.
            players.AllowSignIn(request.GuildId);
            // Create the earlier chat now, because the game loads the history while it signs in.
            backend.Simulation.CreateEarlierChat(request.GuildId);
            // The loopback address means the device that the game runs on, so the port must be
            // reachable there. The port is read on each request, not at registration.
            return new GuildSocketInfoResp { Host = "127.0.0.1", SocketPort = backend.SocketPort };
        });

        // Takes only applications, invitations and gifts, and refuses chat and help requests,
        // which use the message socket. A message repeated with the same mid is stored once, so a
        // resent gift doesn't count twice as help.
        routes.Add<Message>("/v2/guild/message/send", messages.Send);
        // The handler sets the type to a system notice itself, whatever the request says.
        routes.Add<Message>("/v2/guild/message/system", messages.SendNotice);
        // The time is exclusive: with Ctime 5000, a message from 5000 is left out and one from
        // 5001 is returned. If there are too many, the oldest are dropped.
        routes.Add<MessageGetRequest>("/v2/guild/message/list", request => messages.GetAfter(request.Tid, request.Type, request.Ctime));
        // A help request for 5 lives that has received 3 is returned with that number, but
        // disappears here at 5, while the list route still returns it.
        routes.Add<MessageGetValidRequest>("/v2/guild/message/validList", request => messages.GetLatest(request.Gid, request.ValidType, request.Count));
        // An empty SubType means no filter.
        routes.Add<MessageSubMsgRequest>("/v2/guild/message/subMsg", request => messages.GetByType(request.Gid, request.MainType, request.SubType));
        routes.Add<MessageHandleRequest>("/v2/guild/message/handle", messages.Handle);
        // A deletion listed twice is skipped the second time, but an open message that the player
        // may not handle throws and ends the loop.
        routes.Add<MessageHandleListRequest>("/v2/guild/message/handleList", messages.HandleAll);

        AddEventRoutes(routes, backend);
    }

    static void AddEventRoutes(Routes routes, Backend backend)
    {
        var events = backend.TeamEvents;
        var leagues = backend.TeamLeagues;
        var leaderboards = backend.TeamLeaderboards;
        routes.Add<CheckGuildActivityReq>("/v2/a/guild/check", events.FindRoom);
        routes.Add<JoinGuildActivityReq>("/v2/a/guild/join", events.Join);
        routes.Add<CommitGuildActivityReq>("/v2/a/guild/commit", events.Commit);
        routes.Add<FetchGuildActivityReq>("/v2/a/guild/fetch", events.FetchTeams);
        routes.Add<FetchPlayerActivityReq>("/v2/a/member/fetch", events.FetchMembers);
        routes.Add<GetCurrentTreasureReq>("/v2/a/treasure", leagues.GetLeagueOrTreasure);
        routes.Add<GetTreasureRuleReq>("/v2/a/treasure/rule", leagues.GetRules);
        routes.Add<GuildRankingCommitReq>("/v2/r/guild/commit", leaderboards.Commit);
        routes.Add<GuildRankingFetchReq>("/v2/r/guild/fetch", leaderboards.FetchRows);
        routes.Add<GuildRankHistoryReq>("/v2/r/guild/history", leaderboards.FetchHistory);
        routes.Add<GuildRankingReq>("/v2/guild/ranking", leaderboards.FetchTeams);

        // Squads, like the contributions and the tournament below, is created once and kept alive
        // by its handlers. Anything held in its fields is shared by all requests to these routes.
        var squads = new Squads(backend);
        routes.Add<CreateTeamReq>("/v2/a/t/create", squads.Create);
        routes.Add<JoinTeamActivityReq>("/v2/a/t/join", squads.Join);
        routes.Add<CommitTeamActivityReq>("/v2/a/t/commit", squads.Commit);
        routes.Add<FetchTeamListActivityReq>("/v2/a/t/team", squads.FetchRoom);
        routes.Add<FetchTeamPlayerListReq>("/v2/a/t/team/player/list", squads.FetchPlayers);
        routes.Add<NotInTeamPlayerListReq>("/v2/a/t/notInTeam", squads.FetchAvailable);

        var contributions = new Contributions(backend);
        routes.Add<GetSeasonFlagReq>("/v2/a/s/flag", contributions.GetSeason);
        routes.Add<CommitContributeReq>("/v2/a/s/commit", contributions.Commit);
        routes.Add<FetchSeasonGuildInfoReq>("/v2/a/s/guild/fetch", contributions.GetTeam);
        routes.Add<FetchSeasonMemberReq>("/v2/a/s/member/fetch", contributions.GetMembers);
        routes.Add<SeasonClaimReq>("/v2/a/s/reward/claim", contributions.Claim);
        routes.Add<SeasonClaimRecordReq>("/v2/a/s/reward/list", contributions.GetClaimed);

        var tournament = new Tournament(backend);
        routes.Add<GuildTournamentJoinReq>("/v2/a/tournament/guild/join", tournament.Join);
        routes.Add<GuildTournamentFetchReq>("/v2/a/tournament/guild/fetch", tournament.FetchTeams);
        routes.Add<GuildTournamentDetailReq>("/v2/a/tournament/guild/detail", tournament.FetchRounds);
        routes.Add<GuildTournamentAttackReq>("/v2/a/tournament/guild/attack", tournament.Attack);
        routes.Add<GuildTournamentGoldUpdateReq>("/v2/a/tournament/player/gold", tournament.SetGold);
    }
}

/*
 * Maps the paths of the guild service to the objects of the town that do the work. Open registers
 * the routes for players, teams and messages and ends with OpenEvents, which adds those for
 * activities, rankings, small teams, contributions and the tournament. Handlers that take the
 * whole request are passed directly; lambdas unpack the fields of a request or wrap a result in
 * its response type. No rules of the game are decided here, so a change in behavior usually
 * belongs in the called object.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>Registers the requests of the guild service: teams, players and their messages.</summary>
static class GuildDesk
{
    public static void Open(Routes routes, Town town)
    {
        var (people, teams, mail) = (town.People, town.Teams, town.Mail);

        routes.Add<GuildSyncUserInfoRequest>("/v2/guild/user/sync", wish =>
            people.Tell(wish.UserId, wish.Level, wish.Name, wish.Icon, wish.Geo, wish.ExtendedInfo, wish.ActiveIndex));
        // Unlike the sync above, this resolves the id through people.Acting first, passes an empty
        // text in place of the geo and adds a score.
        routes.Add<GuildModifyUserRequest>("/v2/guild/user/update", wish =>
            people.Tell(people.Acting(wish.UserId).UserId, wish.Level, wish.Name, wish.Icon, "", wish.ExtendedInfo, wish.ActiveIndex, wish.Score));
        routes.Add<GuildGetUserInfoRequest>("/v2/guild/user/info", wish => people.Get(wish.UserId));
        // The inner braces add the results to the list that the response already has, instead of
        // assigning a new one. Index and Number are passed on unchanged, so any limit on them has
        // to be applied in people.Search.
        routes.Add<GuildSearchUserRequest>("/v2/guild/user/search", wish =>
            new GuildSearchUserResponse { User = { people.Search(wish.Keyword, wish.Index, wish.Number) } });
        routes.Add<GuildGetRecommondedUsersRequest>("/v2/guild/user/list", wish =>
            new GuildGetRecommondedUsersResponse { UserInfo = { people.Free(wish.Level, wish.Index, wish.Number) } });
        // Each list is cut to 100 on its own: 150 uids and 30 ids give at most 130 players. OfType
        // drops the nulls of failed lookups, so the reply can be shorter than the request and its
        // positions don't match. Players found by uid come first, and one named in both lists
        // appears twice.
        routes.Add<ListUserByIdReq>("/v2/guild/user/byIds", wish => new ListUserByIdResp
        {
            List = { wish.UidList.Take(100).Select(people.Find).Concat(wish.IdList.Take(100).Select(people.ById)).OfType<Player>() },
        });
        // The giver goes through people.Acting and the receiver only through people.Get. The giver
        // is resolved first, so if that throws, the receiver isn't looked up.
        routes.Add<UserLikesReq>("/v2/guild/user/likes", wish => people.Like(people.Acting(wish.FromUid), people.Get(wish.ToUid)));
        routes.Add<GuildModifyUserRoleRequest>("/v2/guild/user/role", teams.SetRole);

        routes.Add<GuildCreateRequest>("/v2/guild/create", teams.Create);
        routes.Add<GuildGetInfoRequest>("/v2/guild/info", wish => teams.Get(wish.GuildId));
        // Looks up the team first and uses the id of the result, so if teams.Get throws, no
        // members are read.
        routes.Add<GuildGetMembersRequest>("/v2/guild/members", wish =>
            new GuildGetMembersResponse { Member = { people.In(teams.Get(wish.GuildId).Id) } });
        // This and the next route share one request type, so only the path decides whether
        // teams.Update or teams.Recommend runs.
        routes.Add<GuildModifyRequest>("/v2/guild/update", teams.Update);
        routes.Add<GuildModifyRequest>("/v2/guild/recommend", teams.Recommend);
        routes.Add<GuildOrdinaryModifyRequest>("/v2/guild/ordinary/update", teams.UpdateExtension);
        routes.Add<GuildGetRecommondedGuildsRequest>("/v2/guild/list", wish =>
            new GuildGetRecommondedGuildsResponse { GuildInfo = { teams.Recommended(wish.Level, wish.Index, wish.Number) } });
        routes.Add<GuildSearchGuildRequest>("/v2/guild/search", wish =>
            new GuildSearchGuildResponse { Guild = { teams.Search(wish.Keyword, wish.Index, wish.Number) } });
        routes.Add<GuildJoinRequest>("/v2/guild/join", wish => teams.Join(wish.UserId, wish.GuildId));
        routes.Add<GuildQuitRequest>("/v2/guild/quit", wish => teams.Quit(wish.UserId, wish.GuildId));
        routes.Add<GuildMigrateReq>("/v2/guild/migrate", teams.Migrate);
        routes.Add<GuildTransferRequest>("/v2/guild/transfer", teams.Transfer);
        routes.Add<GuildDismissRequest>("/v2/guild/dismiss", teams.Dismiss);
        routes.Add<GuildKickoutRequest>("/v2/guild/kickout", teams.KickOut);
        routes.Add<GuildSocketInfoReq>("/v2/guild/system/socket/info", wish =>
        {
            // This has to stay first: if it throws, no chat is created and the port isn't given
            // out.
            people.Expect(wish.GuildId);
            // Create the earlier chat now, because the game loads the history while it signs in.
            town.Life.Recall(wish.GuildId);
            // The message socket is on this machine. ServiceHttp.Connect treats a loopback address
            // with port 0 as one without a port and uses the local sockets if they are set; with a
            // port such as 5000 it connects over TCP.
            return new GuildSocketInfoResp { Host = "127.0.0.1", SocketPort = town.SocketPort };
        });

        // Messages and notices arrive as the same type. The path alone selects Send or SendNotice,
        // so the two must not be swapped.
        routes.Add<Message>("/v2/guild/message/send", mail.Send);
        routes.Add<Message>("/v2/guild/message/system", mail.SendNotice);
        routes.Add<MessageGetRequest>("/v2/guild/message/list", wish => mail.After(wish.Tid, wish.Type, wish.Ctime));
        routes.Add<MessageGetValidRequest>("/v2/guild/message/validList", wish => mail.Latest(wish.Gid, wish.ValidType, wish.Count));
        routes.Add<MessageSubMsgRequest>("/v2/guild/message/subMsg", wish => mail.OfKind(wish.Gid, wish.MainType, wish.SubType));
        routes.Add<MessageHandleRequest>("/v2/guild/message/handle", mail.Handle);
        routes.Add<MessageHandleListRequest>("/v2/guild/message/handleList", mail.HandleAll);

        OpenEvents(routes, town);
    }

    /// <summary>
    /// Open calls this last, with the same routes and town.
    /// </summary>
    static void OpenEvents(Routes routes, Town town)
    {
        // These three belong to the town, so other code that uses the town works with the same
        // objects.
        var (events, levels, boards) = (town.TeamEvents, town.TeamLevels, town.TeamBoards);
        routes.Add<CheckGuildActivityReq>("/v2/a/guild/check", events.Check);
        routes.Add<JoinGuildActivityReq>("/v2/a/guild/join", events.Join);
        routes.Add<CommitGuildActivityReq>("/v2/a/guild/commit", events.Commit);
        routes.Add<FetchGuildActivityReq>("/v2/a/guild/fetch", events.FetchTeams);
        routes.Add<FetchPlayerActivityReq>("/v2/a/member/fetch", events.FetchMembers);
        routes.Add<GetCurrentTreasureReq>("/v2/a/treasure", levels.Treasure);
        routes.Add<GetTreasureRuleReq>("/v2/a/treasure/rule", levels.Rules);
        routes.Add<GuildRankingCommitReq>("/v2/r/guild/commit", boards.Commit);
        routes.Add<GuildRankingFetchReq>("/v2/r/guild/fetch", boards.Fetch);
        routes.Add<GuildRankHistoryReq>("/v2/r/guild/history", boards.History);
        // Rankings with team infos also come from the boards, although this path lies outside
        // "/v2/r/".
        routes.Add<GuildRankingReq>("/v2/guild/ranking", boards.FetchInfos);

        // Unlike the objects above, this one is created here, as are the contributions and the
        // tournament below. One instance serves all its routes, and the registered handlers keep
        // it alive. Another call of Open would create separate ones, so state that must be shared
        // or must last belongs in the town.
        var squads = new SmallTeams(town);
        routes.Add<CreateTeamReq>("/v2/a/t/create", squads.Create);
        routes.Add<JoinTeamActivityReq>("/v2/a/t/join", squads.Join);
        routes.Add<CommitTeamActivityReq>("/v2/a/t/commit", squads.Commit);
        routes.Add<FetchTeamListActivityReq>("/v2/a/t/team", squads.Fetch);
        routes.Add<FetchTeamPlayerListReq>("/v2/a/t/team/player/list", squads.FetchOne);
        routes.Add<NotInTeamPlayerListReq>("/v2/a/t/notInTeam", squads.Free);

        var contributions = new Contributions(town);
        routes.Add<GetSeasonFlagReq>("/v2/a/s/flag", contributions.Now);
        routes.Add<CommitContributeReq>("/v2/a/s/commit", contributions.Commit);
        routes.Add<FetchSeasonGuildInfoReq>("/v2/a/s/guild/fetch", contributions.OfTeam);
        routes.Add<FetchSeasonMemberReq>("/v2/a/s/member/fetch", contributions.OfMembers);
        routes.Add<SeasonClaimReq>("/v2/a/s/reward/claim", contributions.Claim);
        routes.Add<SeasonClaimRecordReq>("/v2/a/s/reward/list", contributions.Claimed);

        // The five tournament requests go to this object whole, so it has to check the sender and
        // the values itself.
        var tournament = new Tournament(town);
        routes.Add<GuildTournamentJoinReq>("/v2/a/tournament/guild/join", tournament.Join);
        routes.Add<GuildTournamentFetchReq>("/v2/a/tournament/guild/fetch", tournament.Fetch);
        routes.Add<GuildTournamentDetailReq>("/v2/a/tournament/guild/detail", tournament.Detail);
        routes.Add<GuildTournamentAttackReq>("/v2/a/tournament/guild/attack", tournament.Attack);
        routes.Add<GuildTournamentGoldUpdateReq>("/v2/a/tournament/player/gold", tournament.SetGold);
    }
}

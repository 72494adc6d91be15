using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Creating, editing, joining and leaving teams. Requests that the player has no right to make are refused here, without asking the
/// service.
/// </summary>
public sealed partial class GuildHandler
{
    const string StartFirst = "Guild SDK init failed, please try to init again!";

    bool IsOwner => myGuild?.OwnerId == userId;

    public async Task<Answer> createGuild(
        string guildName, string guildBadge, string description, int minLevel, string geo, string extendInfo, GuildJoinModle joinModle)
    {
        if (!CanBeTeam(guildName, joinModle)) return No(104, "guildName or joinModle is invalid!");
        if (!IsLoggedIn) return No(204, "Please login first!");
        if (myGuild is not null) return No(304, "current user has join a guild!");
        var guild = new GuildInfo
        {
            Name = guildName, Badge = guildBadge, Description = description, Type = (uint)joinModle, OwnerId = userId, Count = 1,
            Level = (uint)minLevel, Geo = geo, ExtendedInfo = extendInfo,
        };
        var answer = await Ask(GuildActions.CREATE_GUILD, new GuildCreateRequest
        {
            UserId = userId, Name = guildName, Badge = guildBadge, Description = description, Type = guild.Type, Level = guild.Level,
            Geo = geo, ExtendedInfo = extendInfo,
        });
        if (!answer.IsSucess) return (Answer)answer;
        if (answer.Result is not { GuildId: not "" } founded) return No(104, "Server error");
        guild.Id = founded.GuildId;
        guild.Ctime = founded.Ctime > 999 ? founded.Ctime : (ulong)Now;
        (myGuild, myGuildRole, joinTime) = (guild, PlayerRole.GUILD_PRESIDENT, guild.Ctime);
        return (Answer)answer;
    }

    public async Task<Answer> updateGuildInfo(
        string guildName, string guildBadge, string description, int minLevel, string geo, string extendInfo, GuildJoinModle joinModle)
    {
        if (!CanBeTeam(guildName, joinModle)) return No(104, "guildName or joinModle is invalid!");
        if (!IsLoggedIn) return No(204, "Please login first!");
        if (myGuild is not { } guild) return No(304, StartFirst);
        if (!isManager()) return No(504, "Current user is not the manager!");
        return Change(guild, await Do(GuildActions.MODIFY_GUILD, new GuildModifyRequest
        {
            UserId = userId, GuildId = guild.Id, Name = guildName, Badge = guildBadge, Description = description, Type = (uint)joinModle,
            Level = (uint)minLevel, Geo = geo, ExtendedInfo = extendInfo,
        }), own =>
        {
            (own.Name, own.Badge, own.Description, own.Type) = (guildName, guildBadge, description, (uint)joinModle);
            (own.Level, own.Geo, own.ExtendedInfo) = ((uint)minLevel, geo, extendInfo);
        });
    }

    public async Task<Answer> updateGuildInfo(int recommend_index)
    {
        if (!IsLoggedIn) return No(204, "Please login first!");
        if (myGuild is not { } guild) return No(304, StartFirst);
        if (recommend_index <= 0) return No(304, "recommend_index error");
        return Change(guild, await Do(GuildActions.MODIFY_GUILD_RECOMMEND, new GuildModifyRequest
        {
            UserId = userId, GuildId = guild.Id, RecommendIndex = (uint)recommend_index,
        }), own => own.RecommendIndex = (uint)recommend_index);
    }

    /// <summary>Changes the fields that any member may edit.</summary>
    public async Task<Answer> OrdinaryUpdateGuildInfo(string extendInfo, int recommend_index)
    {
        if (!IsLoggedIn) return No(204, "Please login first!");
        if (myGuild is not { } guild) return No(304, StartFirst);
        uint index = (uint)Math.Max(0, recommend_index);
        return Change(guild, await Do(GuildActions.O_MODIFY_GUILD, new GuildOrdinaryModifyRequest
        {
            UserId = userId, GuildId = guild.Id, ExtendedInfo = extendInfo, RecommendIndex = index,
        }), own => (own.ExtendedInfo, own.RecommendIndex) = (extendInfo, index));
    }

    public async Task<Answer<GuildInfo>> getGuildInfo(string guildId, string scoreRankid = "") =>
        Need(guildId, 104, "guildId is empty!") is { } no ? no
        : await Ask(GuildActions.GET_GUILD_INFO, new GuildGetInfoRequest { GuildId = guildId, ScoreRankId = scoreRankid });

    public Task<Answer> addGuildManager(Player? player) => SetRole(player, PlayerRole.GUILD_MANAGER, "the play is the guild president!");

    public Task<Answer> delGuildManager(Player? player) => SetRole(player, PlayerRole.GUILD_MEMBER, "the player is the guild president!");

    async Task<Answer> SetRole(Player? player, PlayerRole role, string isPresident)
    {
        if (Need(player?.UserId, 104, "player is empty!") is { } no) return no;
        if (myGuild is not { } guild || !this.isPresident()) return No(204, "current user have no power, guild is null or is not the president!");
        if (player!.GuildId != guild.Id) return No(304, "no power, you are not a same guile!");
        if (player.UserId == userId) return No(504, "can not set for your self!");
        if (getPlayerRole(player.Role) == PlayerRole.GUILD_PRESIDENT) return No(604, isPresident);
        return await Do(GuildActions.MODIFY_USER_ROLE, new GuildModifyUserRoleRequest
        {
            GuildId = guild.Id, FromId = userId, ToId = player.UserId, Role = (uint)role,
        });
    }

    public async Task<Answer> transferGuild(Player? player)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (myGuild is not { } guild) return No(204, StartFirst);
        if (!IsOwner) return No(304, "current user is not the president of the guild!");
        if (Need(player?.UserId, 504, "player is null!") is { } no) return no;
        return Change(guild, await Do(GuildActions.TRANSFER_GUILD, new GuildTransferRequest
        {
            GuildId = guild.Id, From = userId, To = player!.UserId,
        }), own =>
        {
            own.OwnerId = player.UserId;
            myGuildRole = PlayerRole.GUILD_MEMBER;
        });
    }

    /// <summary>
    /// Leaves the team. A president first hands the team over to the member with the highest level, or dissolves it if there are no other
    /// members.
    /// </summary>
    public async Task<Answer> quitGuild()
    {
        if (!IsLoggedIn) return No(104, "current user is null!");
        if (myGuild is not { } guild) return No(204, StartFirst);
        if (IsOwner)
        {
            var members = await getAllMembersWithGuild(guild.Id);
            // A member list without the player is incomplete. Without this check, a team that still has members could be dissolved.
            if (members.Result?.Exists(member => member.UserId == userId) != true) return No(304, "can not transfer guild to other user!");
            if (members.Result.Where(member => member.UserId != userId).MaxBy(member => member.Level) is not { } next) return await dismissGuild();
            if (await transferGuild(next) is { IsSucess: false } failure) return failure;
        }
        var answer = await Do(GuildActions.QUIT_GUILD, new GuildQuitRequest { UserId = userId, GuildId = guild.Id });
        if (answer.IsSucess) MessageHandler.Instance.delRequestMsg(userId, guild.Id);
        return Change(guild, answer, _ => quitGuildInfo());
    }

    public async Task<Answer> dismissGuild()
    {
        if (myGuild is not { } guild) return No(204, StartFirst);
        if (!IsOwner) return No(104, "current user is not president of guild!");
        var answer = await Do(GuildActions.DISMISS_GUILD, new GuildDismissRequest { UserId = userId, GuildId = guild.Id });
        return Change(guild, answer, _ => quitGuildInfo());
    }

    public async Task<Answer> kickoutFromGuild(Player? player)
    {
        if (player is null) return No(104, "player is null!");
        if (myGuild is not { } guild) return No(204, StartFirst);
        if (!isManager()) return No(304, "current user is not the manager!");
        var role = getPlayerRole(player.Role);
        if (player.UserId == guild.OwnerId) return No(504, "the user is president, can not kickout!");
        if (role == PlayerRole.GUILD_MANAGER && !isPresident()) return No(604, "current user no power!");
        if (role == PlayerRole.GUILD_PRESIDENT) return No(504, "the user is president, can not kickout!");
        return await Do(GuildActions.KICKOUT_GUILD, new GuildKickoutRequest { GuildId = guild.Id, FromId = userId, ToId = player.UserId });
    }

    /// <summary>Moves the player directly from one team to another that is open to everyone.</summary>
    public async Task<Answer> migrateGuild(string guilId)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (Need(guilId, 204, "guilId is null!") is { } no) return no;
        var target = await getGuildInfo(guilId);
        if (!target.IsSucess) return (Answer)target;
        if (target.Result is not { } guild) return No(104, "Server error");
        if (TooLow(guild) is { } tooLow) return tooLow;
        if (!IsOpen(guild)) return No(306, "You can't apply to a closed team While you are in another team ");
        var answer = await Do(GuildActions.MIGRATE_GUILD, new GuildMigrateReq { Uid = userId, TargetGid = guild.Id });
        if (!answer.IsSucess) return answer;
        EnterGuild(guild);
        return answer with { Code = GuildCode.JOINED };
    }

    public async Task<Answer<List<Player>>> getAllMembersWithGuild(string guildId) =>
        Need(guildId, 204, "guildId is null!") is { } no ? no
        : (await Ask(GuildActions.GET_GUILD_USERS, new GuildGetMembersRequest { GuildId = guildId })).As(reply => reply.Member.ToList());

    void EnterGuild(GuildInfo guild) => (myGuild, myGuildRole, joinTime) = (guild, PlayerRole.GUILD_MEMBER, (ulong)Now);

    static bool IsOpen(GuildInfo guild) => (GuildJoinModle)guild.Type is GuildJoinModle.Public or GuildJoinModle.Private;

    Answer? TooLow(GuildInfo guild) => myLevel < guild.Level ? No(GuildCode.LEVEL_TOO_LOW, $"This guild's minLevel is {guild.Level}, your level is {myLevel}") : null;

    static bool CanBeTeam(string? name, GuildJoinModle joinModle) =>
        !string.IsNullOrEmpty(name) && joinModle is >= GuildJoinModle.Public and <= GuildJoinModle.SemiPublic;

    /// <summary>
    /// Applies a change to the player's team if the request succeeded. The player may have left or changed the team while the request was
    /// running.
    /// </summary>
    Answer Change(GuildInfo asked, Answer answer, Action<GuildInfo> change)
    {
        if (answer.IsSucess && myGuild is { } own && own.Id == asked.Id) change(own);
        return answer;
    }
}

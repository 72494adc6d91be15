using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Creating, editing, joining and leaving teams. Requests that the player has no right to make are refused here, without asking the
/// service. The code of a refusal has a meaning only within its method.
/// </summary>
public sealed partial class GuildHandler
{
    const string NotInitialisedText = "Guild SDK init failed, please try to init again!";

    /// <summary>Whether the team's record names the player as president. <see cref="isPresident"/> looks at the player's record instead.</summary>
    bool IsOwner => myGuild?.OwnerId == userId;

    /// <param name="minLevel">The level that players need to join.</param>
    /// <param name="geo">The team's country code.</param>
    /// <param name="extension">A text about the team that the game defines.</param>
    public async Task<ServiceResult> createGuild(
        string guildName, string guildBadge, string description, int minLevel, string geo, string extension, GuildJoinModle joinMode)
    {
        if (!IsValidTeam(guildName, joinMode)) return Refuse(104, "guildName or joinModle is invalid!");
        if (!IsLoggedIn) return Refuse(204, "Please login first!");
        if (myGuild is not null) return Refuse(304, "current user has join a guild!");
        var guild = new GuildInfo
        {
            Name = guildName, Badge = guildBadge, Description = description, Type = (uint)joinMode, OwnerId = userId, Count = 1,
            Level = (uint)minLevel, Geo = geo, ExtendedInfo = extension,
        };
        var result = await Fetch(GuildActions.CREATE_GUILD, new GuildCreateRequest
        {
            UserId = userId, Name = guildName, Badge = guildBadge, Description = description, Type = guild.Type, Level = guild.Level,
            Geo = geo, ExtendedInfo = extension,
        });
        if (!result.IsSuccess) return (ServiceResult)result;
        if (result.Value is not { GuildId: not "" } created) return Refuse(104, "Server error");
        guild.Id = created.GuildId;
        // If the reply has no valid time, this device's is used. Valid times are in milliseconds and far above 999.
        guild.Ctime = created.Ctime > 999 ? created.Ctime : (ulong)Now;
        myGuild = guild;
        myGuildRole = PlayerRole.GUILD_PRESIDENT;
        joinTime = guild.Ctime;
        return (ServiceResult)result;
    }

    /// <inheritdoc cref="createGuild"/>
    public async Task<ServiceResult> updateGuildInfo(
        string guildName, string guildBadge, string description, int minLevel, string geo, string extension, GuildJoinModle joinMode)
    {
        if (!IsValidTeam(guildName, joinMode)) return Refuse(104, "guildName or joinModle is invalid!");
        if (!IsLoggedIn) return Refuse(204, "Please login first!");
        if (myGuild is not { } guild) return Refuse(304, NotInitialisedText);
        if (!isManager()) return Refuse(504, "Current user is not the manager!");
        var result = await Send(GuildActions.MODIFY_GUILD, new GuildModifyRequest
        {
            UserId = userId, GuildId = guild.Id, Name = guildName, Badge = guildBadge, Description = description, Type = (uint)joinMode,
            Level = (uint)minLevel, Geo = geo, ExtendedInfo = extension,
        });
        return ApplyIfSuccessful(guild, result, team =>
        {
            team.Name = guildName;
            team.Badge = guildBadge;
            team.Description = description;
            team.Type = (uint)joinMode;
            team.Level = (uint)minLevel;
            team.Geo = geo;
            team.ExtendedInfo = extension;
        });
    }

    /// <param name="recommendIndex">The number of levels that the members have won in the last seven days. Active teams are recommended first.</param>
    public async Task<ServiceResult> updateGuildInfo(int recommendIndex)
    {
        if (!IsLoggedIn) return Refuse(204, "Please login first!");
        if (myGuild is not { } guild) return Refuse(304, NotInitialisedText);
        if (recommendIndex <= 0) return Refuse(304, "recommend_index error");
        var result = await Send(GuildActions.MODIFY_GUILD_RECOMMEND, new GuildModifyRequest
        {
            UserId = userId, GuildId = guild.Id, RecommendIndex = (uint)recommendIndex,
        });
        return ApplyIfSuccessful(guild, result, team => team.RecommendIndex = (uint)recommendIndex);
    }

    /// <summary>Changes the fields that any member may edit.</summary>
    /// <param name="extension">A text about the team that the game defines.</param>
    /// <param name="recommendIndex">See <see cref="updateGuildInfo(int)"/>. 0 leaves it as it is.</param>
    public async Task<ServiceResult> OrdinaryUpdateGuildInfo(string extension, int recommendIndex)
    {
        if (!IsLoggedIn) return Refuse(204, "Please login first!");
        if (myGuild is not { } guild) return Refuse(304, NotInitialisedText);
        uint index = (uint)Math.Max(0, recommendIndex);
        var result = await Send(GuildActions.O_MODIFY_GUILD, new GuildOrdinaryModifyRequest
        {
            UserId = userId, GuildId = guild.Id, ExtendedInfo = extension, RecommendIndex = index,
        });
        return ApplyIfSuccessful(guild, result, team =>
        {
            team.ExtendedInfo = extension;
            team.RecommendIndex = index;
        });
    }

    public async Task<ServiceResult<GuildInfo>> getGuildInfo(string guildId, string scoreRankId = "")
    {
        if (Require(guildId, 104, "guildId is empty!") is { } refusal) return refusal;
        return await Fetch(GuildActions.GET_GUILD_INFO, new GuildGetInfoRequest { GuildId = guildId, ScoreRankId = scoreRankId });
    }

    public Task<ServiceResult> addGuildManager(Player? player) => SetRole(player, PlayerRole.GUILD_MANAGER, "the play is the guild president!");

    public Task<ServiceResult> delGuildManager(Player? player) => SetRole(player, PlayerRole.GUILD_MEMBER, "the player is the guild president!");

    /// <param name="presidentText">The text for the log if the player is the president. The two callers spell it differently.</param>
    async Task<ServiceResult> SetRole(Player? player, PlayerRole role, string presidentText)
    {
        if (Require(player?.UserId, 104, "player is empty!") is { } refusal) return refusal;
        if (myGuild is not { } guild || !isPresident()) return Refuse(204, "current user have no power, guild is null or is not the president!");
        if (player!.GuildId != guild.Id) return Refuse(304, "no power, you are not a same guile!");
        if (player.UserId == userId) return Refuse(504, "can not set for your self!");
        if (getPlayerRole(player.Role) == PlayerRole.GUILD_PRESIDENT) return Refuse(604, presidentText);
        return await Send(GuildActions.MODIFY_USER_ROLE, new GuildModifyUserRoleRequest
        {
            GuildId = guild.Id, FromId = userId, ToId = player.UserId, Role = (uint)role,
        });
    }

    public async Task<ServiceResult> transferGuild(Player? player)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (myGuild is not { } guild) return Refuse(204, NotInitialisedText);
        if (!IsOwner) return Refuse(304, "current user is not the president of the guild!");
        if (Require(player?.UserId, 504, "player is null!") is { } refusal) return refusal;
        var result = await Send(GuildActions.TRANSFER_GUILD, new GuildTransferRequest { GuildId = guild.Id, From = userId, To = player!.UserId });
        return ApplyIfSuccessful(guild, result, team =>
        {
            team.OwnerId = player.UserId;
            myGuildRole = PlayerRole.GUILD_MEMBER;
        });
    }

    /// <summary>
    /// Leaves the team. A president first hands the team over to the member with the highest level, or dissolves it if there are no other
    /// members.
    /// </summary>
    public async Task<ServiceResult> quitGuild()
    {
        if (!IsLoggedIn) return Refuse(104, "current user is null!");
        if (myGuild is not { } guild) return Refuse(204, NotInitialisedText);
        if (IsOwner)
        {
            var members = await getAllMembersWithGuild(guild.Id);
            // A member list without the player is incomplete. Without this check, a team that still has members could be dissolved.
            if (members.Value?.Exists(member => member.UserId == userId) != true) return Refuse(304, "can not transfer guild to other user!");
            var successor = members.Value.Where(member => member.UserId != userId).MaxBy(member => member.Level);
            if (successor is null) return await dismissGuild();
            var transfer = await transferGuild(successor);
            if (!transfer.IsSuccess) return transfer;
        }
        var result = await Send(GuildActions.QUIT_GUILD, new GuildQuitRequest { UserId = userId, GuildId = guild.Id });
        if (result.IsSuccess) MessageHandler.Instance.DeleteMessagesOf(userId, guild.Id);
        return ApplyIfSuccessful(guild, result, _ => ForgetGuild());
    }

    public async Task<ServiceResult> dismissGuild()
    {
        if (myGuild is not { } guild) return Refuse(204, NotInitialisedText);
        if (!IsOwner) return Refuse(104, "current user is not president of guild!");
        var result = await Send(GuildActions.DISMISS_GUILD, new GuildDismissRequest { UserId = userId, GuildId = guild.Id });
        return ApplyIfSuccessful(guild, result, _ => ForgetGuild());
    }

    public async Task<ServiceResult> kickoutFromGuild(Player? player)
    {
        if (player is null) return Refuse(104, "player is null!");
        if (myGuild is not { } guild) return Refuse(204, NotInitialisedText);
        if (!isManager()) return Refuse(304, "current user is not the manager!");
        var role = getPlayerRole(player.Role);
        if (player.UserId == guild.OwnerId || role == PlayerRole.GUILD_PRESIDENT) return Refuse(504, "the user is president, can not kickout!");
        if (role == PlayerRole.GUILD_MANAGER && !isPresident()) return Refuse(604, "current user no power!");
        return await Send(GuildActions.KICKOUT_GUILD, new GuildKickoutRequest { GuildId = guild.Id, FromId = userId, ToId = player.UserId });
    }

    /// <summary>Moves the player directly from one team to another that is open to everyone.</summary>
    public async Task<ServiceResult> migrateGuild(string guildId)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (Require(guildId, 204, "guilId is null!") is { } refusal) return refusal;
        var target = await getGuildInfo(guildId);
        if (!target.IsSuccess) return (ServiceResult)target;
        if (target.Value is not { } guild) return Refuse(104, "Server error");
        if (CheckLevel(guild) is { } tooLow) return tooLow;
        if (!IsOpen(guild)) return Refuse(306, "You can't apply to a closed team While you are in another team ");
        var result = await Send(GuildActions.MIGRATE_GUILD, new GuildMigrateReq { Uid = userId, TargetGid = guild.Id });
        if (!result.IsSuccess) return result;
        SetJoinedGuild(guild);
        return result with { Code = GuildCode.JOINED };
    }

    public async Task<ServiceResult<List<Player>>> getAllMembersWithGuild(string guildId)
    {
        if (Require(guildId, 204, "guildId is null!") is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GET_GUILD_USERS, new GuildGetMembersRequest { GuildId = guildId });
        return result.Convert(reply => reply.Member.ToList());
    }

    void SetJoinedGuild(GuildInfo guild)
    {
        myGuild = guild;
        myGuildRole = PlayerRole.GUILD_MEMBER;
        joinTime = (ulong)Now;
    }

    static bool IsOpen(GuildInfo guild) => (GuildJoinModle)guild.Type is GuildJoinModle.Public or GuildJoinModle.Private;

    ServiceResult? CheckLevel(GuildInfo guild) =>
        myLevel < guild.Level ? Refuse(GuildCode.LEVEL_TOO_LOW, $"This guild's minLevel is {guild.Level}, your level is {myLevel}") : null;

    static bool IsValidTeam(string? name, GuildJoinModle joinMode) =>
        !string.IsNullOrEmpty(name) && joinMode is >= GuildJoinModle.Public and <= GuildJoinModle.SemiPublic;

    /// <summary>
    /// Applies a change to the player's team if the request succeeded. The player may have left or changed the team while the request was
    /// running.
    /// </summary>
    ServiceResult ApplyIfSuccessful(GuildInfo changedTeam, ServiceResult result, Action<GuildInfo> change)
    {
        if (result.IsSuccess && myGuild is { } team && team.Id == changedTeam.Id) change(team);
        return result;
    }
}

using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Called when an operation fails in the background. The code is one of <see cref="GuildCode"/>.</summary>
public delegate void QZEvenCallBack(int code, string tag, string msg);

/// <summary>Called with the message ids of deleted invitations.</summary>
public delegate void QZDelTeamMsgCallBack(List<string> messageIds);

/// <summary>
/// The client of the guild service. Each call returns at once and calls its callback exactly once, on the main thread, with a
/// success flag, a code, a text for the log and the result, which can be null even after a success. First call
/// <see cref="setUserId"/>, <see cref="setUserName"/>, <see cref="setMonBehaviour"/>, <see cref="setConfig"/> and
/// <see cref="startGuildInit"/>.
/// <para>All work is done by <see cref="GuildHandler"/>. New game code should call <c>GuildClient</c> instead of this class.</para>
/// </summary>
public static partial class QZGuildAgent
{
    static GuildHandler Handler => GuildHandler.Instance;

    static MessageHandler Messages => MessageHandler.Instance;

    // Setup and state

    public static void setSociketIP(string address) => Handler.SocketConfigs.IP = address;

    public static void setSociketPORT(int port) => Handler.SocketConfigs.PORT = port;

    public static void setPlatformCode(int code) => Handler.SocketConfigs.PlatformCode = code;

    public static void setUserId(string userId) => Handler.userId = userId;

    public static void setUserName(string userName) => Handler.userName = userName;

    /// <summary>Sets the owner of all requests. Requests fail once their owner is destroyed.</summary>
    public static void setMonBehaviour(Lifecycle owner) => Handler.setMonBehaviour(owner);

    public static void setConfig(QZGuildConfig config) => Handler.setConfig(config);

    /// <summary>Sets the callback for failures in the background.</summary>
    public static void setQZEvenCallBack(QZEvenCallBack? callback) => Handler.setQZEvenCallBack(callback);

    public static void setQZDelTeamMsgCallBack(QZDelTeamMsgCallBack? callback) => Messages.setQZDelTeamMsgCallBack(callback);

    /// <summary>Loads the player's record and team from the service.</summary>
    public static void startGuildInit(QZCommonCallBack? initCallBack) => Handler.startInit().ReportTo(initCallBack);

    /// <summary>Forgets the player's team on this side. Sends nothing.</summary>
    public static void quitGuildInfo() => Handler.ForgetGuild();

    public static int getCurrentUserLevel() => (int)Handler.myLevel;

    public static long getCurrentUserScore() => (long)Handler.myScore;

    /// <summary>The player's profile: a text, written by the game, that other players receive.</summary>
    public static string getCurrentUserExtentInfo() => Handler.extentInfo;

    public static bool isManager() => Handler.isManager();

    public static bool isPresident() => Handler.isPresident();

    /// <summary>Whether the player is in a team. Can be true while <see cref="getMyGuild"/> still returns null.</summary>
    public static bool isGuildMember() => Handler.isGuildMember();

    /// <summary>The player's team. Don't modify it.</summary>
    public static GuildInfo? getMyGuild() => Handler.myGuild;

    public static void setMyGuild(GuildInfo? guildInfo) => Handler.myGuild = guildInfo;

    public static void setMyGuildRole(uint guildRole) => Handler.setMyGuildRole(guildRole);

    // Teams

    public static void createGuild(
        string guildName, string? guildBadge, string? description, int minLevel, string geo, string extension, GuildJoinModle joinMode,
        QZCommonCallBack? callback) =>
        Handler.createGuild(guildName, guildBadge ?? "", description ?? "", minLevel, geo, extension, joinMode).ReportTo(callback);

    public static void updateGuildInfo(
        string guildName, string? guildBadge, string? description, int minLevel, string geo, string extension, GuildJoinModle joinMode,
        QZCommonCallBack? callback) =>
        Handler.updateGuildInfo(guildName, guildBadge ?? "", description ?? "", minLevel, geo, extension, joinMode).ReportTo(callback);

    /// <param name="recommendIndex">The number of levels that the members have won in the last seven days.</param>
    public static void updateGuildInfo(int recommendIndex, QZCommonCallBack? callback) =>
        Handler.updateGuildInfo(recommendIndex).ReportTo(callback);

    /// <summary>Changes the fields that any member may edit.</summary>
    /// <param name="recommendIndex">The number of levels that the members have won in the last seven days. 0 leaves it as it is.</param>
    public static void OrdinaryUpdateGuildInfo(string extension, int recommendIndex, QZCommonCallBack? callback) =>
        Handler.OrdinaryUpdateGuildInfo(extension, recommendIndex).ReportTo(callback);

    public static void getGuildInfo(string guildId, QZCallBack<GuildInfo>? callback) => Handler.getGuildInfo(guildId).ReportTo(callback);

    public static void getGuildInfo(string guildId, string scoreRankId, QZCallBack<GuildInfo>? callback) =>
        Handler.getGuildInfo(guildId, scoreRankId).ReportTo(callback);

    public static void addGuildManager(Player? player, QZCommonCallBack? callback) => Handler.addGuildManager(player).ReportTo(callback);

    public static void delGuildManager(Player? player, QZCommonCallBack? callback) => Handler.delGuildManager(player).ReportTo(callback);

    public static void transferGuild(Player? player, QZCommonCallBack? callback) => Handler.transferGuild(player).ReportTo(callback);

    /// <summary>
    /// Leaves the team. A president first hands the team over to the member with the highest level, or dissolves it if there are no other
    /// members.
    /// </summary>
    public static void quitGuild(QZCommonCallBack? callback) => Handler.quitGuild().ReportTo(callback);

    public static void kickoutFromGuild(Player? player, QZCommonCallBack? callback) => Handler.kickoutFromGuild(player).ReportTo(callback);

    public static void dismissGuild(QZCommonCallBack? callback) => Handler.dismissGuild().ReportTo(callback);

    /// <summary>Moves the player directly from one team to another that is open to everyone.</summary>
    public static void migrateGuild(string guildId, QZCommonCallBack? callback) => Handler.migrateGuild(guildId).ReportTo(callback);

    public static void getAllMembersWithGuild(string guildId, QZCallBack<List<Player>>? callback) =>
        Handler.getAllMembersWithGuild(guildId).ReportTo(callback);

    /// <param name="index">The position of the first team, counted from 1.</param>
    /// <param name="number">The number of teams, at most 50.</param>
    public static void getRecommondedGuilds(int index, int number, QZCallBack<List<GuildInfo>>? callback) =>
        Handler.getRecommondedGuilds(index, number).ReportTo(callback);

    /// <inheritdoc cref="getRecommondedGuilds"/>
    public static void searchGuilds(string keyword, int index, int number, QZCallBack<List<GuildInfo>>? callback) =>
        Handler.searchGuilds(keyword, index, number).ReportTo(callback);

    /// <summary>Fetches the teams between two positions of a leaderboard. Positions count from 0, and both are included.</summary>
    public static void getRankingSorce(string rankingId, int startIndex, int endIndex, string geo, QZCallBack<List<GuildInfo>>? callback) =>
        Handler.GetRankingSorce(rankingId, startIndex, endIndex, geo).ReportTo(callback);

    // Players. The "extent info" of a player is the profile that the game has written for others, and the "active index" is the number of levels
    // won in the last seven days.

    public static void updateCurrentUserLevel(int level, QZCommonCallBack? callback) => Handler.updatePlayerLevel(level).ReportTo(callback);

    public static void updateCurrentUser(int level, string extension, QZCommonCallBack? callback) =>
        Handler.updateCurrentUser(level, extension).ReportTo(callback);

    public static void updateCurrentUser(int level, string extension, long score, QZCommonCallBack? callback) =>
        Handler.updateCurrentUser(level, extension, score).ReportTo(callback);

    public static void updateCurrentUser(int level, string extension, long score, string name, string icon, int activeIndex, QZCommonCallBack? callback) =>
        Handler.updateCurrentUser(level, extension, score, name, icon, activeIndex).ReportTo(callback);

    public static void syncPlayerInfo(int level, string icon, string geo, string userExtension, int activeIndex, QZCommonCallBack? callback) =>
        Handler.syncPlayerInfo(level, icon, geo, userExtension, activeIndex).ReportTo(callback);

    public static void UserLikes(string toUserId, QZCommonCallBack? callback) => Handler.UserLikes(toUserId).ReportTo(callback);

    /// <inheritdoc cref="GuildHandler.UserLikes(string, string)"/>
    public static void UserLikes(string fromId, string toUserId, QZCommonCallBack? callback) =>
        Handler.UserLikes(fromId, toUserId).ReportTo(callback);

    public static void getRecommondedPlayers(int index, int number, QZCallBack<List<Player>>? callback) =>
        Handler.getRecommondedPlayers(index, number).ReportTo(callback);

    public static void searchPlayers(string keyword, int index, int number, QZCallBack<List<Player>>? callback) =>
        Handler.searchPlayers(keyword, index, number).ReportTo(callback);

    public static void getPlayerInfo(string userId, QZCallBack<Player>? callback) => Handler.getPlayerInfo(userId).ReportTo(callback);

    public static void getPlayerInfo(List<string> userIds, QZCallBack<List<Player>>? callback) => Handler.searchFriend(userIds).ReportTo(callback);

    // Chat and help

    public static void setConnectListener(ConnectStateListener? connectListener) => Messages.setConnectListener(connectListener);

    public static void setMessageListener(MessageListener? messageListener) => Messages.setMessageListener(messageListener);

    /// <summary>
    /// Connects to the team's chat. It doesn't reconnect by itself: call this again when the listener reports a lost connection.
    /// </summary>
    public static void startConnect() => Messages.startConnect();

    public static void closeConnection() => Messages.closeConnection();

    public static bool isConnected() => Messages.isConnected();

    public static bool isDisconnected() => Messages.isDisconnected();

    public static bool isConnecting() => Messages.isConnecting();

    public static SocketState getConnectionState() => Messages.getConnectionState();

    public static int getTextMessageMaxLength() => SocketConfigs.MSG_CONTENT_MAX_LENGTH;

    /// <summary>Sends a message to the whole team. The message listener reports the result.</summary>
    public static void sendMessage(QZMessage msg) => Messages.sendGuildIMMessage(msg);

    /// <summary>Sends a message to one player.</summary>
    public static void sendMessage(string tid, QZMessage msg) => Messages.sendGuildIMMessage(tid, msg);

    public static void sendEmoteMessage(QZEmoteMessage msg) => sendMessage(msg);

    public static void sendExtentsMessage(QZExtentsMessage msg) => sendMessage(msg);

    public static void sendSystemMessage(QZSystemMessage msg)
    {
        msg.msgType = MessageType.SYSTEM;
        sendMessage(msg);
    }

    public static void requestHelper(QZHelpMessage msg) => sendMessage(msg);

    /// <summary>Returns the seconds until the player may ask for help again. If there are none, the next cooldown starts now.</summary>
    /// <param name="time">The cooldown in seconds.</param>
    public static long getHelpMessageSendTime(long time) => Messages.getHelpMessageSendTime(time);

    /// <summary>Helps a team member who has asked for it.</summary>
    /// <param name="count">The amount of help, for example the number of lives.</param>
    public static void responseHelper(QZHelpMessage? msg, int count, QZCommonCallBack? callback) => responseHelper(msg, count, "", callback);

    public static void responseHelper(QZHelpMessage? msg, int count, string extension, QZCommonCallBack? callback) =>
        Messages.responseHelper(msg, count, extension).ReportTo(callback);

    /// <summary>Remembers that the player has answered this help request. The callback gets whether that worked.</summary>
    public static void saveRespHelpMessage(QZHelpMessage msg, Action<bool>? action) => Messages.saveRespHelpMessage(msg).ReportTo(action);

    /// <summary>Answers whether the player has already answered this help request.</summary>
    public static void isRspHelpMessage(QZMessage msg, Action<bool>? action) => Messages.isRspHelpMessage(msg).ReportTo(action);

    /// <summary>Fetches the team's chat history, oldest first.</summary>
    /// <param name="minutes">Help requests older than this many minutes are left out.</param>
    /// <param name="currentTime">Unix milliseconds, or 0 for now.</param>
    public static void getAllHistoryMessage(long minutes, long currentTime, QZCallBack<List<QZMessage>>? historyMsgsListener) =>
        Messages.getAllHistoryMessage(minutes, currentTime).ReportTo(historyMsgsListener);

    /// <summary>Returns the part of the chat history that is stored on this device.</summary>
    /// <param name="minutes">Help requests older than this many minutes are left out.</param>
    /// <param name="currentTime">Unix milliseconds, or 0 for now.</param>
    public static Task<List<QZMessage>> getLocalHistoryMessages(long minutes, long currentTime) =>
        Messages.getLocalHistoryMessages(minutes, currentTime);

    /// <summary>Deletes messages on this device only.</summary>
    public static void deletLocationMsg(List<string> messageIds, string userId, string guildId) =>
        Messages.deletLocationMsg(messageIds, userId, guildId).Forget();

    /// <summary>Deletes all messages and saved values on this device.</summary>
    public static void delAllOrrelinCach() => Messages.delAllCach().Forget();

    // Messages stored on the service. An action is one of HandleMsgAction.

    /// <summary>
    /// Joins the team at once if it is open to everyone, with the code <see cref="GuildCode.JOINED"/>. Otherwise sends an application.
    /// </summary>
    public static void apply2JoinGuild(string guildId, string extension, QZCommonCallBack? callback) =>
        Handler.apply2JoinGuild(guildId, extension).ReportTo(callback);

    public static void apply2JoinGuild(GuildInfo? guild, string extension, QZCommonCallBack? callback) =>
        Handler.apply2JoinGuild(guild, extension).ReportTo(callback);

    public static void invitation2JoinGuild(Player? player, QZCommonCallBack? callback) => Handler.invitation2JoinGuild(player).ReportTo(callback);

    /// <summary>Sends a notice about a player to the team.</summary>
    public static void SendOfflineSystemMsg(string aboutUserId, int type, string text, string extension, QZCommonCallBack? callback) =>
        Handler.SendOfflineSystemMsg(aboutUserId, type, text, extension).ReportTo(callback);

    public static void getApply2JoinUserList(QZCallBack<List<Apply2JoinMsg>>? callback) => Handler.getApply2JoinUserList().ReportTo(callback);

    public static void getInvitation2JoinGuildList(QZCallBack<List<Invitation2JoinMsg>>? callback) =>
        Handler.getInvitation2JoinGuildList().ReportTo(callback);

    public static void handleApply2JoinMsg(Apply2JoinMsg? apply2JoinMsg, bool isAccepted, QZCommonCallBack? callback) =>
        Handler.handleApply2JoinMsg(apply2JoinMsg?.MessageId, ActionFor(isAccepted)).ReportTo(callback);

    public static void handleQZApply2JoinMessage(QZApply2JoinMessage? message, bool isAccepted, QZCommonCallBack? callback) =>
        Handler.handleApply2JoinMsg(message?.messageid, ActionFor(isAccepted)).ReportTo(callback);

    public static void handleInvitation2JoinMsg(Invitation2JoinMsg? invitation2JoinMsg, bool isAccepted, QZCommonCallBack? callback) =>
        Handler.handleInvitation2JoinMsg(invitation2JoinMsg, ActionFor(isAccepted)).ReportTo(callback);

    public static void handleOfflineMsg(string messageId, int action, QZCommonCallBack? callback) =>
        Handler.handleOfflineMsg(messageId, action).ReportTo(callback);

    public static void handleOfflineMsg(List<string> messageIds, int action, QZCommonCallBack? callback) =>
        Handler.handleOfflineMsg(messageIds, action).ReportTo(callback);

    public static void collectGifts(GiftsMsg? msg, QZCommonCallBack? callback) => Handler.collectGifts(msg).ReportTo(callback);

    public static void getGiftsMsgList(QZCallBack<List<GiftsMsg>>? callback) => Handler.getGiftsMsgList().ReportTo(callback);

    /// <summary>Fetches the messages that a team or player has received after a certain time.</summary>
    /// <param name="targetId">The id of the team or player.</param>
    /// <param name="sinceTime">The time of the last message that the caller already has, in Unix milliseconds. 0 for all.</param>
    public static void getOfflineMsgList(string targetId, int[] msgTypes, long sinceTime, QZCallBack<List<Message>>? callback) =>
        Handler.getOfflineMsgList(targetId, msgTypes, sinceTime).ReportTo(callback);

    /// <summary>Fetches the team's messages of one type. For system notices, <paramref name="subTypes"/> can name the kinds.</summary>
    public static void getOfflineSubMsgs(string guildId, int mainType, int[] subTypes, QZCallBack<List<Message>>? callback) =>
        Handler.getOfflineSubMsgs(guildId, mainType, subTypes).ReportTo(callback);

    public static void delMsg(string id, QZCommonCallBack? callback) => handleOfflineMsg(id, HandleMsgAction.DEL, callback);

    public static void delMsg(List<string> messageIds, QZCommonCallBack? callback) => Handler.delMsg(messageIds).ReportTo(callback);

    /// <summary>Fetches the team's notices after a certain time, in Unix milliseconds.</summary>
    public static void GetSystemOfflineMsgList(long sinceTime, QZCallBack<List<QZSystemMessage>>? callback) =>
        Handler.getSystemOfflineMsgList(sinceTime).ReportTo(callback);

    public static void GetSystemOfflineMsgList(string guildId, long sinceTime, QZCallBack<List<QZSystemMessage>>? callback) =>
        Handler.getSystemOfflineMsgList(guildId, sinceTime).ReportTo(callback);

    static int ActionFor(bool isAccepted) => isAccepted ? HandleMsgAction.AGREE : HandleMsgAction.DISAGREE;
}

using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game.Tests;

/// <summary>What the tests of teams have in common. They run against the real services.</summary>
static class TeamSteps
{
    public static readonly DateTimeOffset Wednesday = new(2027, 3, 17, 12, 0, 0, TimeSpan.Zero);

    public static GuildClient Guild => GuildClient.Instance;

    public static TeamChat Chat => TeamChat.Instance;

    public static OnlineGame Start(int level = 120)
    {
        var online = new OnlineGame(Wednesday);
        UserModel.Instance.SetLevel(level);
        online.Driver.RunSeconds(1);
        return online;
    }

    public static List<GuildInfo> LoadRecommendedTeams(OnlineGame online) =>
        online.GetAnswer<List<GuildInfo>?>(answer => Guild.GetRecommondedGuilds(answer))!;

    public static void Join(OnlineGame online, string team) => online.Request(answer => Guild.Apply2JoinGuild(team, (isIn, _) => answer(isIn)));

    public static void JoinFirstTeam(OnlineGame online) => Join(online, LoadRecommendedTeams(online)[0].Id);

    public static void CreateTeam(OnlineGame online) =>
        online.Request(answer => Guild.CreateTeam("ui_gh_gicon_7", "Owls", "We hoot", isPublic: true, 0, answer));

    /// <summary>Lets the chat receive a message as if it had just come from the service.</summary>
    public static void Receive(QZMessage message) => ((MessageListener)Chat).onReceived(message);

    public static void OpenChat(OnlineGame online)
    {
        Chat.Open();
        online.WaitUntil(() => Chat is { IsConnected: true, IsLoaded: true });
    }
}

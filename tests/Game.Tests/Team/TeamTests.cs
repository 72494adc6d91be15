/*
 * Checks a player's membership of a team through GuildClient against running services, and the
 * daily prizes for the best teams in games without them. Online tests get their game from Start,
 * and online.Request and online.GetAnswer turn calls that answer through callbacks into plain
 * steps. What the service stores and what the game remembers can differ, so several tests set them
 * apart on purpose and then check that both agree again. The models are reached through shared
 * instances that belong to the running game, so they are read only after a game has been created.
 */
using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;
using static Tumbletray.Game.Tests.TeamSteps;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game.Tests;

/// <summary>Tests joining, leading and leaving teams, and the rewards for the best teams.</summary>
public class TeamTests
{
    /// <summary>Takes the player out of the team without the game noticing, as if a leader had removed them or an answer was lost.</summary>
    static void LeaveUnnoticed(OnlineGame online)
    {
        // The team is read before quitting, because it is put back into the agent afterwards. The
        // service then no longer counts the player as a member, while the game still does.
        var guild = Guild.GetMyGuild()!;
        online.Request(answer => QZGuildAgent.quitGuild((isSuccess, _, _) => answer(isSuccess)));
        QZGuildAgent.setMyGuild(guild);
        // The role becomes that of an ordinary member whatever it was before, so this suits
        // players who joined a team, not one who leads it.
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
    }

    /// <summary>
    /// Asks the service instead of reading the game's own data. The result is null as long as the
    /// service has no profile to return.
    /// </summary>
    static Profile? LoadOwnProfile(OnlineGame online) =>
        online.GetAnswer<Profile?>(answer => Guild.GetPlayerInfo(PlayerData.Id, (_, player) => answer(player)));

    [Fact]
    public void JoiningAndLeavingWorkEvenIfAnEarlierAnswerWasLost()
    {
        using var online = Start();
        string team = LoadRecommendedTeams(online)[0].Id;
        // The player is in the team already, but the game doesn't know it.
        Join(online, team);
        // Clears the membership only on the game's side, so the second Join applies to a team in
        // which the service already has the player.
        QZGuildAgent.quitGuildInfo();
        Join(online, team);
        Assert.True(Guild.IsGuildMember());

        // Now the opposite case: the game believes in a membership that the service has ended.
        // Quitting must still clear it in both the client and TeamModel.
        LeaveUnnoticed(online);
        online.Request(Guild.QuitGuild);
        Assert.False(Guild.IsGuildMember());
        Assert.False(TeamModel.Instance.IsJoinTeam());
    }

    [Fact]
    public void LeaderCanRemoveMembersEditTheTeamAndHandItOver()
    {
        using var online = Start();
        CreateTeam(online);
        // The ID is kept because the team is loaded once more after the player has left it, when
        // GetMyGuild can't provide it.
        string team = Guild.GetMyGuild()!.Id;
        Assert.True(Guild.IsPresident());
        online.PassTime(TimeSpan.FromDays(1));
        online.WaitUntil(() => LoadMembers().Count > 4);
        // The game learns the new number of members without opening the team's page.
        UserModel.Instance.WinLevel();
        online.WaitUntil(() => Guild.GetMyGuild()!.Count > 4);
        // The leader is in the list too and has to be left out. More than four members leave at
        // least four others, enough for one to remove and one to promote.
        var others = LoadMembers().FindAll(static member => member.UserId != PlayerData.Id);
        Profile removed = others[0], newLeader = others[1];
        online.Request(answer => Guild.KickoutFromGuild(removed, answer));
        var remaining = LoadMembers();
        Assert.DoesNotContain(remaining, member => member.UserId == removed.UserId);

        // Starting from the team's present settings means that the update changes only the
        // description and the required level.
        var newSettings = TeamData.Of(Guild.GetMyGuild()!);
        newSettings.Desc = "We sleep by day";
        newSettings.RequiredLevel = 50;
        online.Request(answer => Guild.UpdateGuildInfo(newSettings, answer));
        // Loads the team from the service, so the checks don't just see the game's own copy.
        var updatedTeam = LoadTeam();
        Assert.Equal("We sleep by day", updatedTeam.Description);
        Assert.Equal(50u, updatedTeam.Level);

        // The handover has to come before quitting, so that the team still has an owner to check
        // at the end.
        online.Request(answer => Guild.TransferGuild(newLeader, answer));
        Assert.False(Guild.IsPresident());
        online.Request(Guild.QuitGuild);
        var abandonedTeam = LoadTeam();
        Assert.False(Guild.IsGuildMember());
        Assert.False(TeamModel.Instance.IsJoinTeam());
        // This flag makes the game tell players that they were removed. Leaving by choice must not
        // set it.
        Assert.False(UserModel.Instance.Data.IskictOutGuide);
        Assert.Equal(newLeader.UserId, abandonedTeam.OwnerId);

        List<Profile> LoadMembers() => online.GetAnswer<List<Profile>?>(answer => Guild.GetAllMembersWithGuild(team, answer))!;

        GuildInfo LoadTeam() => online.GetAnswer<GuildInfo?>(answer => Guild.GetGuildInfo(team, answer))!;
    }

    [Fact]
    public void PlayerIsRegisteredAgainWhenTheServicesHaveLostTheirData()
    {
        using var online = Start();
        online.StopServices();
        // Starting with another database leaves the services without the profile that the player
        // had in the first one.
        online.StartServices("new.db");
        Guild.ResendPlayerInfo();
        // ResendPlayerInfo takes no callback here, so the test keeps asking until the profile
        // exists.
        online.WaitUntil(() => LoadOwnProfile(online) is not null);
    }

    [Fact]
    public void AvatarChosenWhileTheServicesAreDownIsKept()
    {
        using var online = Start();
        // The service stores avatar 3 before it stops, and only the game knows about 9. Loading
        // the profile later must therefore send 9 to the service instead of taking back 3.
        UserService.Instance.UpUserIcon("3");
        online.Driver.RunSeconds(1);
        online.StopServices();
        UserService.Instance.UpUserIcon("9");
        online.Driver.RunSeconds(1);
        online.StartServices();
        // This is what the next start of the game does.
        online.Request(UserService.Instance.LoadProfile);
        var profile = LoadOwnProfile(online);
        Assert.Equal("9", UserModel.Instance.UserIcon);
        Assert.Equal("9", profile?.UserIcon);
    }

    [Fact]
    public void PlayersAreAskedToJoinATeamOnlyWhileOnline()
    {
        // This using statement ends the online game before the offline one starts. Both players
        // are at level 120, so the connection makes the difference.
        using (Start()) Assert.True(TeamModel.Instance.HasRedDot());
        using var offline = TestGame.AtLevel(120);
        Assert.False(TeamModel.Instance.HasRedDot());
    }

    [Fact]
    public void PlayerIsToldOnceAboutBeingRemovedFromTheTeam()
    {
        using var online = Start();
        JoinFirstTeam(online);
        LeaveUnnoticed(online);
        Guild.CheckMembership();
        // The check gets its answer later, so the test waits until the game has dropped the
        // membership.
        online.WaitUntil(() => !Guild.IsGuildMember());
        Assert.True(UserModel.Instance.Data.IskictOutGuide);
        Assert.False(TeamModel.Instance.IsJoinTeam());

        // The notice waits in the saved flag until the team tab is opened. Showing it clears the
        // flag, which is why it appears only once.
        UIHallView.OnShow();
        online.Driver.FinishTransitions();
        UIHallView.Instance!.Jump(HallTab.Team);
        online.Driver.FinishTransitions();
        // If the view was never created, the value is null, and Assert.True fails for that as
        // well.
        Assert.True(UIManager.Instance.GetView<UIKickOutTipView>()?.IsOpen);
        Assert.False(UserModel.Instance.Data.IskictOutGuide);
    }

    [Fact]
    public void CreatingATeamCostsCoinsOnlyIfItSucceeds()
    {
        using var online = Start();
        UserModel.Instance.AddCurrency(1000, ItemType.Coin, ChangeReason.GM);
        long coins = UserModel.Instance.Coin;
        UIHallView.OnShow();
        var page = (HallTeam)UIHallView.Instance!.Jump(HallTab.Team)!;
        online.Driver.FinishTransitions();
        page.Browser.ShowCreation();
        page.Browser.Form.Show(new() { Name = "Owls", Logo = "ui_gh_gicon_7", Type = 1 });

        // Without enough coins the shop opens, and after it the form still has its text.
        UserModel.Instance.TryPay(coins - 50, ItemType.Coin, ChangeReason.GM);
        // Only 50 coins are left at this point, and a team costs 100.
        TapCreate(waitFor: UIManager.Instance.IsOpen<UIShopview>);
        online.Driver.Tap(UIManager.Instance.GetView<UIShopview>()!.CloseBtn);
        UserModel.Instance.AddCurrency(coins - 50, ItemType.Coin, ChangeReason.GM);
        Assert.Equal("Owls", page.Browser.Form.TeamName);

        // The service can't be reached, so the coins stay.
        var config = GuildHandler.Instance.guildConfig!;
        // Only the agent's copy of the config gets another host. The original object stays
        // unchanged, so it can be set again for the last attempt.
        QZGuildAgent.setConfig(new(config.Appkey, false) { HOST_RELEASE = "http://127.0.0.1:9", DataFolder = config.DataFolder });
        // The logged problem is the sign that the attempt has failed. The wait relies on nothing
        // having been logged before.
        TapCreate(waitFor: () => online.Game.LoggedProblems.Count > 0);
        Assert.False(Guild.IsGuildMember());
        Assert.Equal(coins, UserModel.Instance.Coin);

        QZGuildAgent.setConfig(config);
        TapCreate(waitFor: () => UserModel.Instance.Coin != coins);
        Assert.True(Guild.IsGuildMember());
        // TapCreate taps twice, so paying for both taps would leave 200 coins less instead of 100.
        Assert.Equal(coins - 100, UserModel.Instance.Coin);
        Assert.Equal("Owls", Guild.GetMyGuild()?.Name);

        void TapCreate(Func<bool> waitFor)
        {
            // Toasts and transitions from the previous attempt have to be over before the button
            // is tapped again.
            online.Driver.WaitUntilClosed<UIToast>();
            online.Driver.FinishTransitions();
            online.Driver.Tap(page.Browser.CreateButton);
            online.Driver.Tap(page.Browser.CreateButton);
            online.WaitUntil(waitFor);
            // The extra second gives a late effect of the second tap time to show up before the
            // checks.
            online.Driver.RunSeconds(1);
        }
    }

    [Fact]
    public void TeamHasOneRoomPerEvent()
    {
        using var online = Start();
        const string battle = "guild.team.battle";
        long end = GameTime.Seconds + 86400;
        var withoutTeam = JoinRoom();
        CreateTeam(online);
        var first = JoinRoom();
        var second = JoinRoom();
        // Without a team there is no room to join, and the answer is a refusal with an empty room
        // name.
        Assert.Equal((false, ""), withoutTeam);
        Assert.True(first.IsIn);
        Assert.Equal(first, second);

        // The score is sent without a callback, so the game runs for a second before the points
        // are fetched.
        Guild.UpdateTeamActivityScore(7, battle, first.Room);
        online.Driver.RunSeconds(1);
        var members = online.GetAnswer<List<PlayerActivity>?>(answer => Guild.FetchMemberPoints(battle, first.Room, Guild.GetMyGuild()!.Id, answer))!;
        var teams = online.GetAnswer<List<GuildActivity>?>(answer => Guild.FetchTeamPoints(first.Room, answer))!;
        Assert.Equal(7, Assert.Single(members).Score);
        // The room is shared with other teams, not reserved for the player's own.
        Assert.True(teams.Count > 1);

        (bool IsIn, string Room) JoinRoom() =>
            online.GetAnswer<(bool, string)>(answer => Guild.CallAddTeamActivity(end, battle, (isIn, room) => answer((isIn, room))));
    }

    [Fact]
    public void BestTeamsRewardIsPaidOncePerPlaceAndDay()
    {
        using var game = new TestGame(clock: static () => Wednesday);
        game.StartUp();
        var daily = TeamDailyReward.Instance;
        // Ranks count from 0, so 2 is the third place.
        daily.SetRank(2);
        var thirdPrize = daily.ClaimPrize(2);
        var thirdPrizeAgain = daily.ClaimPrize(2);
        Assert.Single(thirdPrize);
        Assert.Empty(thirdPrizeAgain);

        // Reaching another place on the same day opens that place's prize, although the third
        // prize has been taken.
        daily.SetRank(0);
        Assert.True(daily.HasRedDot());
        var firstPrize = daily.ClaimPrize(0);
        Assert.Equal(3, firstPrize.Count);

        // A day later the third place can be claimed again. Rank 3, the fourth place, has no
        // prize.
        GameTime.Move(TimeSpan.FromDays(1));
        daily.SetRank(2);
        Assert.True(daily.CanClaim(2));
        daily.SetRank(3);
        var fourthPrize = daily.ClaimPrize(3);
        Assert.Empty(fourthPrize);
    }

    /// <summary>A better place is shown with its prize, never beside the team's own place.</summary>
    [Theory]
    [InlineData(8, "9", "World ranking", "3rd place")]
    [InlineData(2, "", "3rd place", "2nd place")]
    public void TeamCardSeparatesTheOwnPlaceFromTheNextGoal(int rank, string number, string title, string goal)
    {
        using var game = new TestGame(clock: static () => Wednesday);
        game.StartUp();
        TeamDailyReward.Instance.SetRank(rank);
        TeamDailyReward.Instance.ClaimPrize(rank);
        var card = game.Driver.Host.Screen.Add(new UITeamDailyReward());
        card.Show(rank);
        // The goal is searched for only around the first reward cell, because the first text of
        // the whole card is the title. These lookups depend on the order of the card's children.
        var prizes = card.Descendants<RewardCell>().First().Parent!;
        Assert.Equal(number, card.Descendants<Label>().First().Text);
        Assert.Equal(title, card.Descendants<TextI18N>().First().Text);
        Assert.Equal(goal, prizes.Descendants<TextI18N>().First().Text);
    }

    [Fact]
    public void OneTapClaimsAllTeamRewards()
    {
        // The date is fixed, because in the first hours of a season the gifts of the last one have expired.
        using var game = new TestGame(clock: static () => Wednesday);
        HallTeam.ShowTeamPage(game.Driver.Host, HallTeam.SampleTeams[0]);
        Chat.FillWithSamples();
        TeamDailyReward.Instance.SetRank(0);
        game.Driver.RunSeconds(1);
        var card = UIHallView.Instance!.Descendants<UITeamDailyReward>().Single();
        card.Show(0);
        long coins = UserModel.Instance.Coin;
        game.Driver.Tap(card.Descendants<TextButton>().Single());
        // The coins count as soon as the button is tapped, while their animation is still running.
        // The next check waits for it to end.
        Assert.Equal(50, UserModel.Instance.Coin - coins);
        Assert.True(game.Driver.RunUntil(static () => RewardFlight.AmountInFlight(ItemType.Coin) == 0, timeout: 4));
        Assert.False(TeamDailyReward.Instance.CanClaim(0));
        Assert.DoesNotContain(Chat.GetVisibleMessages(), static info => info.IsClaimable);
        Assert.Empty(game.LoggedProblems);
    }
}

/*
 * Puts the fishing event into a fixed mid-round state and then opens the view that a picture scene
 * asks for. Each scene passes its last step as a callback to Begin, which starts the game with the
 * event scheduled, fills the round and only then runs it. BeginOnPage adds the fishing page in
 * between, for pop-ups that need it behind them. The state sits in the shared FishModel instance,
 * so HookFish and ShowAfterEnd work only inside such a callback.
 */
namespace Tumbletray.Game;

/// <summary>Pictures of the fishing event in the middle of a round.</summary>
static class FishScenes
{
    /// <summary>
    /// Looked up at each use, so no scene holds on to an instance from before the game started.
    /// </summary>
    static FishModel Fishing => FishModel.Instance;

    /// <summary>Starts the event for a player who has already caught some fish and finished some tasks.</summary>
    internal static void Begin(Host host, Action then) => EventScenes.StartGame(host, [ScheduleNode.ps_fishingEvent, ScheduleNode.ps_fishingEvent_giftPack], () =>
    {
        Fishing.BeginRound();
        // Fetched after BeginRound, so the values below go into the round that has just begun.
        var data = Fishing.Data;
        data.IsShowGuide = true;
        data.Bait = 23;
        data.PointScore = 640;
        // Must be set before the unlock loop below, which compares this weight with what each rod
        // or area needs.
        data.TotalWeight = 31.46f;
        data.MaxAreaNum = 2;
        data.ShowAreaNum = 1;
        data.BestFishId = 106;
        data.BestWeight = 4.62f;
        // Unlock all rods and areas that the total weight has reached. Each new area also becomes the current one.
        while (Fishing.UnlockNext() is not null) { }
        // The loop may have left a later area as the current one, so this goes back to the first.
        Fishing.ChangeAreaId(1);
        Fishing.Hub.Album.Add([101, 102, 104, 106, 201, 203]);
        var tasks = Fishing.Hub.Tasks;
        tasks.AddProgress(EventTask.WinLevels, 17);
        tasks.AddProgress(EventTask.UseBoosters, 5);
        tasks.AddProgress(EventTask.UseBait, 12);
        tasks.AddProgress(EventTask.ClearObjects, 340);
        _ = tasks.Claim((int)EventTask.WinLevels);
        Fishing.Hub.Leaderboard.SaveRows([.. Enumerable.Range(0, 1000).Select(static index => Rival(index))]);
        then();
    });

    /// <summary>Opens the fishing page as background for a pop-up.</summary>
    static void BeginOnPage(Host host, Action then) => Begin(host, () =>
    {
        UIFishView.OnShow();
        then();
    });

    /// <summary>
    /// Builds the leaderboard row for a place counted from 0. The score is a whole-number division:
    /// 9420 for index 0, 4710 for index 80 and 698 for index 999. It never rises, but neighbours
    /// near the end can tie, such as 997 and 998 with 699.
    /// </summary>
    static RankData Rival(int index)
    {
        // The step of 5 shares no factor with the 13 names, so all of them appear before one
        // repeats: Momo, Felix, Yuki and so on.
        string[] names = ["Momo", "Valentina", "Grandpa Joe", "Aiko", "Noor", "Felix", "Ingrid", "Tomás", "Lily", "Jonas", "Yuki", "Amara", "Otis"];
        // The scores fall from place to place. The remainders only vary the players' looks.
        return new()
        {
            UID = $"rival{index}", Name = names[index * 5 % names.Length], Icon = $"{(index * 5 + 3) % 12 + 1}",
            Score = 9420 * 80 / (index + 80), Frame = index % 5 == 1 ? 2 : 0, NameStyle = index % 7 == 3 ? 1 : 0,
            TeamName = index % 3 == 0 ? null : "Night Owls", TeamID = "1", Logo = $"ui_gh_gicon_{index % 16 + 1}", League = index % 5 + 1,
        };
    }

    [PictureScene("fishing-tasks")]
    static void Tasks(Host host) => Begin(host, static () => UIContestTasks<FishModel>.OnShow());

    [PictureScene("fishing-album")]
    static void Album(Host host) => Begin(host, static () => UIContestAlbum<FishModel>.OnShow(set: 1));

    [PictureScene("fishing-exchange")]
    static void Exchange(Host host) => Begin(host, static () => UIContestExchange<FishModel>.OnShow());

    [PictureScene("fishing-exchange-many")]
    static void ExchangeAmount(Host host) => Begin(host, static () =>
    {
        UIContestExchange<FishModel>.OnShow();
        // Needs at least one offer in the exchange. The empty callback means that nothing follows
        // in the scene.
        UIExchangeAmount.OnShow(Fishing.Hub, Fishing.Hub.Exchange.Offers[0], static () => { });
    });

    [PictureScene("fishing-packs")]
    static void Packs(Host host) => Begin(host, static () => UIContestPacks<FishModel>.OnShow());

    [PictureScene("fishing-ranks")]
    static void Ranks(Host host) => Begin(host, static () => UIContestLeaderboard<FishModel>.OnShow());

    [PictureScene("fishing-prizes")]
    static void Prizes(Host host) => Begin(host, static () =>
    {
        UIContestLeaderboard<FishModel>.OnShow();
        UIContestPrizes.OnShow(Fishing.Hub);
    });

    [PictureScene("fishing-won")]
    static void Won(Host host) => BeginOnPage(host, static () => UIFishPassView.OnShow(HookFish(lure: 2)));

    [PictureScene("fishing-revive")]
    static void Revive(Host host) => BeginOnPage(host, static () =>
    {
        // Called for its effect on the current cast; the returned cast isn't needed here.
        HookFish(lure: 0);
        UIFishReliveView.OnShow(isSnapped: true, static _ => { });
    });

    [PictureScene("fishing-lost")]
    static void Lost(Host host) => BeginOnPage(host, static () =>
    {
        HookFish(lure: 0);
        // Shows the loss in which the line has not snapped, unlike the revive scene.
        UIFishFailedView.OnShow(isSnapped: false, points: 3);
    });

    [PictureScene("fishing-rod")]
    static void Rod(Host host) => BeginOnPage(host, static () => UIFishRewardView.OnShow(rod: 2));

    [PictureScene("fishing-hall")]
    static void Hall(Host host) => Begin(host, HallScenes.OpenQuietHall);

    [PictureScene("fishing-over")]
    static void Over(Host host) => Begin(host, static () => ShowAfterEnd());

    [PictureScene("fishing-leave")]
    static void Leave(Host host) => Begin(host, static () =>
    {
        var page = ShowAfterEnd();
        // Waits so that the page is on screen before it is asked to close.
        page.After(0.6f, page.OnCloseClick);
    });

    static UIFishView ShowAfterEnd()
    {
        // Moves the clock only after Begin has started the round, and before the page opens, so
        // the page sees the later time.
        GameTime.Move(TimeSpan.FromDays(3));
        // The round is settled, so the page shows the prize.
        Fishing.Data.IsRankResult = true;
        UIFishView.OnShow();
        // Relies on the OnShow call just above; without an open page the result would be null.
        return UIManager.Instance.GetView<UIFishView>()!;
    }

    /// <summary>Starts a cast and throws the line. This decides which fish bite.</summary>
    static FishingCast HookFish(int lure)
    {
        // The lure can be changed only while no cast has started, so this comes before StartCast.
        Fishing.ChangeLureUsed(lure);
        Fishing.StartCast();
        Fishing.EndThrow(FishModel.PerfectThrow);
        return Fishing.CurrentCast;
    }
}

using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// The special text styles of a player's name. <see cref="FrontPass"/> comes with the purchase of the golden pass,
/// <see cref="FrontPassAct"/> is the reward of one of its later levels.
/// </summary>
public enum FrontStatus { FrontNone, FrontPass, FrontPassAct }

/// <summary>
/// The player: profile, level, coins, lives and stars. <see cref="Grant(int, int, ChangeReason, bool)"/> grants any item,
/// <see cref="AddCurrency"/> a currency, and <see cref="TryPay"/> takes a payment. Grant a reward as soon as it is earned and
/// show it afterwards, because the view may never open. A reward that is still flying to its counter is a <see cref="RewardFlight"/>.
/// </summary>
public sealed partial class UserModel : BaseModel<UserModel, User>
{
    const int NewPlayersCoins = 1000, UsualMaxLives = 5;
    const int LastLevelWithoutAds = 20, LevelsBetweenAds = 3;

    protected override User NewRecord() => new()
    {
        userName = "Player" + Host.Current.Random.Next(1_000_000).ToString("D6"),
        lv = 1,
        gold = NewPlayersCoins,
        power = UsualMaxLives,
        MaxPower = UsualMaxLives,
        regTime = GameTime.Now.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture),
        SaveVersion = GameTime.Seconds,
    };

    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventGlobal.EverySecond, _ => ReturnDueLives());

    public override void InitData()
    {
        base.InitData();
        // Repairs impossible values in the saved record, which would leave the player without a level or a life for ever.
        Data.lv = Math.Max(Data.lv, 1);
        Data.MaxPower = Math.Max(Data.MaxPower, UsualMaxLives);
        Data.power = Math.Max(Data.power, 0);
        Data.gold = Math.Max(Data.gold, 0);
        Data.star = Math.Max(Data.star, 0);
        ReturnDueLives();
    }

    protected override void BeforeSave()
    {
        // This is the time of the last save during play. Saves of the start-up don't count.
        if (GameController.Instance.LoadingEnd) Data.SaveVersion = GameTime.Seconds;
    }

    /// <summary>Deletes everything about the player from this machine and ends the game. The next start begins with a new player.</summary>
    internal static void DeleteUser()
    {
        Host.Current.Store.Clear();
        Host.Current.ShouldClose = true;
    }

    // Profile

    public string Name
    {
        get => Data.userName;
        set
        {
            Data.userName = value;
            SaveData();
        }
    }

    public string? UserIcon
    {
        get => Data.userIcon;
        set
        {
            Data.userIcon = value;
            SaveData();
        }
    }

    /// <summary>The frame around the player's picture.</summary>
    public int Frame
    {
        get => Data.userFrame;
        set
        {
            Data.userFrame = Math.Max(value, 0);
            SaveData();
        }
    }

    /// <summary>The style of the player's name, a <see cref="FrontStatus"/>.</summary>
    public int NameStyle
    {
        get => Data.userFront;
        set
        {
            Data.userFront = Math.Max(value, 0);
            SaveData();
        }
    }

    /// <summary>The medal for the player's place among last month's masters, from 1 to 3; 0 for none.</summary>
    public int UserBadge
    {
        get => Data.userBadge;
        set
        {
            Data.userBadge = Math.Max(value, 0);
            SaveData();
        }
    }

    public FrontStatus GetFrontStatus() => Data.userFront is 1 or 2 ? (FrontStatus)Data.userFront : FrontStatus.FrontNone;

    /// <summary>Whether the player has chosen the frame that comes with the season pass.</summary>
    public bool GetIsVipFrame() => Data.userFrame == PlayerLook.PassFrame;

    // Hints, purchases and advertisements

    /// <summary>Whether the player has seen the hint that continuing after failing is free. Once set, this stays true.</summary>
    public bool HasShowFreeRelive
    {
        get => Data.IsReliveFree;
        set
        {
            Data.IsReliveFree |= value;
            SaveData();
        }
    }

    public bool IsPurchased => Data.IsPurchased;

    /// <summary>Adds what the player has just paid, in dollars. Called by <see cref="Checkout"/>.</summary>
    public void Purchased(float dollars)
    {
        Data.IsPurchased = true;
        Data.PurchasCoin += dollars;
        SaveData();
        PlayerActions.Report(PlayerAction.BoughtForMoney);
    }

    /// <summary>Saves whether the player has been removed from a team and still has to be told.</summary>
    public void SaveRemovalFromTeam(bool mustTellPlayer)
    {
        Data.IskictOutGuide = mustTellPlayer;
        SaveData();
    }

    /// <summary>Whether advertisements are switched off for good. Once set, this stays true.</summary>
    public bool HasRemovedAds
    {
        get => Data.IsBuyFreeAd;
        set
        {
            if (!value || Data.IsBuyFreeAd) return;
            Data.IsBuyFreeAd = true;
            SaveData();
            EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
        }
    }

    internal bool HasGoldenPass => Participants.Find<IGoldenPass>()?.IsOwned == true;

    /// <summary>
    /// Whether advertisements are switched off now, for good or for some time. The golden pass also removes them: see
    /// <see cref="ADManager.AreAdsRemoved"/>.
    /// </summary>
    public bool IsFreeAd() => Data.IsBuyFreeAd || Data.FreeAdTime > GameTime.Seconds;

    /// <summary>
    /// Switches advertisements off for some seconds. Several such times don't add up: the one that ends last counts. Does nothing for
    /// players whose golden pass removes them anyway.
    /// </summary>
    public void AddFreeAdTime(long seconds)
    {
        if (HasGoldenPass || GameTime.Seconds + seconds <= Data.FreeAdTime) return;
        Data.FreeAdTime = GameTime.Seconds + seconds;
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
    }

    /// <summary>
    /// Whether an advertisement between two levels is allowed. Players up to level 20 see none. After each one, the next three levels have
    /// to be won first.
    /// </summary>
    public bool AllowsInterstitial => Data.lv > LastLevelWithoutAds && Data.lv >= Data.ShowInsterTime;

    /// <summary>Called when an advertisement between two levels is due, just before it is shown.</summary>
    public void DelayNextInterstitial()
    {
        Data.ShowInsterTime = Data.lv + LevelsBetweenAds;
        SaveData();
    }

    /// <summary>Whether the settings have been opened since a newer version of the game came out. This isn't saved.</summary>
    public bool IsVersionOpenSetting { get; set; }

    [Obsolete("Use DelayNextInterstitial")] public void ChangeShowInsterLevel() => DelayNextInterstitial();
    [Obsolete("Use SaveRemovalFromTeam")] public void KictOutGuide(bool mustTellPlayer) => SaveRemovalFromTeam(mustTellPlayer);
    [Obsolete("Use AllowsInterstitial")] public bool IsCanShowInster() => AllowsInterstitial;
    [Obsolete("Use Name")] public string username { get => Name; set => Name = value; }
    [Obsolete("Use Frame")] public int UserFarm { get => Frame; set => Frame = value; }
    [Obsolete("Use NameStyle")] public int UserFront { get => NameStyle; set => NameStyle = value; }
    [Obsolete("Use HasRemovedAds")] public bool BuyFreeAdStatus { get => HasRemovedAds; set => HasRemovedAds = value; }
}

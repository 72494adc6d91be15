namespace Tumbletray.Game;

/// <summary>The saved state of the offer of three packs that also give something to the whole team.</summary>
public class GiftOfferData
{
    /// <summary>Whether the offer has been introduced and there is a pack left to buy.</summary>
    public bool IsUnlock { get; set; }
    public bool IsUnFirst { get; set; }
    /// <summary>The slots whose packs were bought, one digit each: "02" means slots 0 and 2.</summary>
    public string? BuyStr { get; set; }
    /// <summary>The IDs of the team messages whose gift the player has claimed.</summary>
    public List<string> ListMess { get; set; } = [];
    /// <summary>The packs that were announced to the team, 1 to 3.</summary>
    public List<int> SendList { get; set; } = [];
}

/// <summary>
/// An offer of three packs for team members. Each pack can be bought once and gives unlimited lives to everybody in the team through the
/// chat.
/// </summary>
public sealed class GiftOfferModel : BaseModel<GiftOfferModel, GiftOfferData>, IHallEvent, IHallButton, ITeamNews // alias TeamOfferModel
{
    const string EachTeammateGetsThis = "ID34002", NoLongerInTeam = "ID644";

    /// <summary>
    /// For each slot, the seconds of unlimited lives that every other team member gets. The buyer gets as many, on top of the pack's contents.
    /// </summary>
    static readonly int[] bonusSeconds = [3600, 1800, 900];

    protected override GiftOfferData NewRecord() => new() { BuyStr = "" };

    ScheduleNode IHallEvent.Node => ScheduleNode.ps_teamGift;

    bool IHallEvent.IsTakingPart
    {
        get => Data.IsUnFirst;
        set
        {
            Data.IsUnFirst = value;
            SaveData();
        }
    }

    static ScheduleOccurrence? Offer => Schedule.Instance.GetOccurrence(ScheduleNode.ps_teamGift);

    public static long SecondsLeft => Schedule.Instance.GetSecondsLeft(ScheduleNode.ps_teamGift);

    internal static int SlotCount => Math.Min(Offer?.Parts.Count ?? 0, bonusSeconds.Length);

    public bool IsBought(int slot) => Data.BuyStr?.Contains($"{slot}", StringComparison.Ordinal) == true;

    /// <summary>Returns the first slot that can still be bought, or -1.</summary>
    public int FindUnboughtSlot() => Enumerable.Range(0, SlotCount).FirstOrDefault(slot => !IsBought(slot), -1);

    /// <summary>Whether there is a pack that the player can buy.</summary>
    public bool IsShownInHall() => Data.IsUnlock && Offer is not null && GuildClient.Instance.IsGuildMember() && FindUnboughtSlot() >= 0;

    internal static string PriceOf(int slot) => Offer?.Parts[slot].Price ?? "";

    internal OfferState StateOf(int slot) => IsBought(slot) ? OfferState.Taken : OfferState.ForSale;

    /// <summary>Creates a slot's row. Its help button shows what each other team member gets.</summary>
    /// <param name="onRewardsSeen">Called after a purchase, when the player has closed the view of the rewards.</param>
    internal static OfferRow CreateRow(int slot, Action onRewardsSeen, bool isLargeForSale = false) => new(() => Instance.Buy(slot, onRewardsSeen))
    {
        IsLargeForSale = isLargeForSale,
        Help = help => RewardTooltip.OnShow(help, [new(ItemId.UnlimitedLives, bonusSeconds[slot])], I18N.GetText(EachTeammateGetsThis)),
    };

    /// <summary>Returns a slot's rewards, including the additional lives.</summary>
    internal static List<ItemAmount> RewardsOf(int slot)
    {
        List<ItemAmount> rewards = [.. Offer?.Parts[slot].Rewards ?? []];
        // This doesn't change the offer, whose rewards are created anew each time.
        if (rewards.Find(static reward => reward.ItemId == ItemId.UnlimitedLives) is { } lives) lives.Amount += bonusSeconds[slot];
        else rewards.Add(new(ItemId.UnlimitedLives, bonusSeconds[slot]));
        return rewards;
    }

    /// <summary>Sells a slot's pack, unless it is already bought. Then grants and shows its rewards and tells the team.</summary>
    internal void Buy(int slot, Action onRewardsSeen)
    {
        if (!GuildClient.Instance.IsGuildMember())
        {
            // The player was removed from the team while the packs were on the screen.
            UIToast.OnShow(I18N.GetText(NoLongerInTeam));
            return;
        }
        if (!IsShownInHall() || IsBought(slot)) return;
        Checkout.Buy(Offer?.Parts[slot], () =>
        {
            var contents = RewardsOf(slot);
            Data.BuyStr += $"{slot}";
            Data.IsUnlock = FindUnboughtSlot() >= 0;
            SaveData();
            UIRewardsView.OnShow(contents, ChangeReason.TeamOffer, onRewardsSeen);
            TeamChat.Instance.Announce(MessageInfo.TextType.GiftOffer_1 + slot);
            EventGlobal.DispatchEvent(EventEnum.ShopGiftOfferUpdate);
        });
    }

    void Reset(bool isOpen)
    {
        Data.IsUnlock = isOpen;
        Data.IsUnFirst = false;
        Data.BuyStr = "";
        Data.SendList.Clear();
        SaveData();
    }

    void IHallEvent.QueueResult(AsyncQueue queue) => Reset(isOpen: false);

    /// <summary>Skips players without a team for now. They see the offer if they join a team while it runs.</summary>
    void IHallEvent.QueueIntroduction(AsyncQueue queue)
    {
        if (!GuildClient.Instance.IsGuildMember()) return;
        queue.Add(next =>
        {
            Reset(isOpen: true);
            this.MarkAsIntroduced();
            if (IsShownInHall()) UIGiftOfferView.OnShow(next);
            else next();
        });
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 110, "gift_purple", () => UIGiftOfferView.OnShow())
    {
        IsShown = IsShownInHall, SecondsLeft = static () => SecondsLeft,
    };

    // Messages to the team and the gifts that come with them

    bool ITeamNews.Announces(MessageInfo.TextType subject) =>
        subject is >= MessageInfo.TextType.GiftOffer_1 and <= MessageInfo.TextType.GiftOffer_3;

    // The text is the same for all three packs.
    string ITeamNews.FallbackText(MessageInfo.TextType subject) => "got the Bronze Team pack!";

    void ITeamNews.OnSent(MessageInfo.TextType subject)
    {
        int pack = subject - MessageInfo.TextType.GiftOffer_1 + 1;
        if (!Data.SendList.Contains(pack)) Data.SendList.Add(pack);
        SaveData();
    }

    ItemAmount ITeamNews.GiftOf(MessageInfo.TextType subject) =>
        new(ItemId.UnlimitedLives, bonusSeconds[subject - MessageInfo.TextType.GiftOffer_1]);

    ChangeReason ITeamNews.GiftReason => ChangeReason.TeamOfferInTeam;

    bool ITeamNews.IsGiftClaimed(string messageId) => Data.ListMess.Contains(messageId);

    void ITeamNews.ClaimGift(string messageId)
    {
        Data.ListMess.Add(messageId);
        SaveData();
    }

    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
    [Obsolete("Use IsBought")] public bool CheckIsBuy(int slot) => IsBought(slot);
    [Obsolete("Use FindUnboughtSlot")] public int CheckIsLessCanBuy() => FindUnboughtSlot();
}

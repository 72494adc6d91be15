using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>Tells the player about a newer version of the game and links to its web page.</summary>
public sealed partial class UIVersionUpdateView : UIPopUp
{
    /// <summary>The setting with the address of the game's web page.</summary>
    internal const string GamePageSetting = "GamePage";

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIVersionUpdateView>(onClosed: onClosed);

    public UIVersionUpdateView()
    {
        const string update = "ID32206", newVersionIsHere = "ID32205";
        bool hasPage = WebPage.Exists(GamePageSetting);
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(TextId.New, OnCloseClick)
            {
                Scene = new("garden", groundDistance: 530) { Figures = [PopUpScene.Figure("gift", size: 420)] },
                Size = new(860, 1050),
                Content =
                [
                    new TextI18N(newVersionIsHere, TextStyles.OnPanel with { Size = 52 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 268), Size = new(740, 120),
                    },
                    new TextButton(hasPage ? update : TextId.Ok, hasPage ? OnUpdateTapped : OnCloseClick)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 170),
                    },
                ],
            },
        ];
    }

    protected override void Refresh() => PlayerHistory.Instance.HasSeenUpdateToday = true;

    static void OnUpdateTapped() => WebPage.Open(GamePageSetting);
}

/// <summary>The newest version, as the settings file describes it under "NewestVersion": its number and the gift for updating.</summary>
public class UpdateVersionData
{
    /// <summary>The gifts for updating, as <see cref="GetRewardIndx"/> returns them.</summary>
    internal const int LargeGift = 2, SmallGift = 1, NoGift = -1;

    /// <summary>The version's number, such as "1.2".</summary>
    public string versionName { get; set; } = "";

    /// <summary>-1 if the update brings no large gift. All other values mean the same gift.</summary>
    public int maxAwardype { get; set; } = -1;

    /// <summary>-1 if the update brings no small gift. All other values count only if there is no large one.</summary>
    public int minAwardtype { get; set; } = -1;

    static UpdateVersionData Newest
    {
        get
        {
            // Without this setting, every update brings the large gift.
            if (AppSettings.Instance.OptionalSetting("NewestVersion") is not { } text) return new() { maxAwardype = 1 };
            try
            {
                return text == "" ? new() : JsonUtil.FormatJson<UpdateVersionData>(text);
            }
            catch (JsonException e)
            {
                Log.Warning("settings", $"NewestVersion can't be read: {e.Message}");
                return new();
            }
        }
    }

    /// <summary>Returns <see cref="LargeGift"/>, <see cref="SmallGift"/> or <see cref="NoGift"/>.</summary>
    public static int GetRewardIndx()
    {
        var newest = Newest;
        if (newest.maxAwardype != -1) return LargeGift;
        return newest.minAwardtype != -1 ? SmallGift : NoGift;
    }

    /// <summary>Whether there is a newer version than this one.</summary>
    public static bool IsNewerVersionOut => Version.TryParse(Newest.versionName, out var newest) && newest > Version.Parse(GameVersion.Text);
}

/// <summary>Thanks the player for updating the game, with a gift.</summary>
public sealed partial class UIUpdateNoticeRewardView : UIPopUp
{
    const int LargeGiftCoins = 300, SmallGiftCoins = 100, UnlimitedLivesSeconds = 1800;

    const string GiftForYou = "ID274", ThanksForUpdating = "ID32207";

    readonly RewardCell[] cells;
    IReadOnlyList<RewardFlight> flights = [];

    /// <summary>Grants the gift and shows it. If there is none, <paramref name="onClosed"/> is called at once.</summary>
    public static void OnShow(Action? onClosed = null)
    {
        int giftKind = UpdateVersionData.GetRewardIndx();
        if (giftKind == UpdateVersionData.NoGift)
        {
            onClosed?.Invoke();
            return;
        }
        int coins = giftKind == UpdateVersionData.LargeGift ? LargeGiftCoins : SmallGiftCoins;
        ItemAmount[] gift = [new(ItemId.UnlimitedLives, UnlimitedLivesSeconds), new(ItemId.Coin, coins)];
        var flights = RewardFlight.Grant(gift, ChangeReason.UpdateVersion);
        UIManager.Instance.Show<UIUpdateNoticeRewardView>(view =>
        {
            view.flights = flights;
            for (int i = 0; i < gift.Length; i++) view.cells[i].Init(gift[i]);
        }, onClosed);
    }

    public UIUpdateNoticeRewardView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(GiftForYou, OnCloseClick)
        {
            Scene = new("garden", groundDistance: 470) { Figures = [PopUpScene.Figure("gift_open", size: 400)] },
            Size = new(900, 1330),
            Content =
            [
                new TextI18N(ThanksForUpdating, TextStyles.OnPanel with { Size = 50 }) { Anchor = Anchor.Top, Offset = new(0, -550), Size = new(780, 130) },
                new Stack
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 360), Gap = 40,
                    Children = cells = [new(width: 230, skin: Skins.Card), new(width: 230, skin: Skins.Card)],
                },
                new TextButton(TextId.Claim, OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 170) },
            ],
        },
    ];

    protected override void OnExit()
    {
        for (int i = 0; i < flights.Count; i++) RewardAnimator.Instance.FlyFromPicture(flights[i], cells[i].Icon, delay: 0.15f * i);
        flights = [];
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        // The icons disappeared when the last gift flew off.
        foreach (var cell in cells) cell.Icon.Alpha = 1;
    }
}

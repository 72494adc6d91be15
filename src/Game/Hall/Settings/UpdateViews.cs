using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>Tells the player about a newer version of the game and links to its web page.</summary>
public sealed partial class UIVersionUpdateView : UIEffectPanel
{
    internal const string Page = "GamePage";

    public static void OnShow(Action? callFunc = null) => UIManager.Instance.Show<UIVersionUpdateView>(onClosed: callFunc);

    public UIVersionUpdateView()
    {
        bool hasPage = WebPage.Exists(Page);
        Children =
        [
            PopUpBk(),
            PopUp = new PopUpPanel("ID30224", OnCloseClick)
            {
                Scene = new("garden", 530) { Figures = [PopUpScene.Figure("gift", 420)] }, Size = new(860, 1050),
                Content =
                [
                    new TextI18N("ID32205", TextStyles.OnPanel with { Size = 52 }) { Anchor = Anchor.Bottom, Offset = new(0, 268), Size = new(740, 120) },
                    new TextButton(Skins.GreenButton, TextStyles.OnGreen, hasPage ? "ID32206" : "ID30003", hasPage ? OnClickUpdate : OnCloseClick)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 170),
                    },
                ],
            },
        ];
    }

    protected override void Refresh() => CommonModel.Instance.IsTodayShowUpdateVersionView = true;

    internal static void OnClickUpdate() => WebPage.Open(Page);
}

/// <summary>The newest version, as the settings file describes it under "NewestVersion": its number and the gift for updating.</summary>
public class UpdateVersionData
{
    public string versionName { get; set; } = "";

    /// <summary>The large gift; -1 for none.</summary>
    public int maxAwardype { get; set; } = -1;

    /// <summary>The small gift, for updates without a large one; -1 for none.</summary>
    public int minAwardtype { get; set; } = -1;

    static UpdateVersionData Newest
    {
        get
        {
            if (MVCManager.Instance.OptionalSetting("NewestVersion") is not { } text) return new() { maxAwardype = 1 };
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

    /// <summary>Returns 2 for the large gift, 1 for the small one and -1 for none.</summary>
    public static int GetRewardIndx() => Newest switch { { maxAwardype: not -1 } => 2, { minAwardtype: not -1 } => 1, _ => -1 };

    /// <summary>Whether there is a newer version than this one.</summary>
    public static bool IsNewerVersionOut => Version.TryParse(Newest.versionName, out var newest) && newest > Version.Parse(GameVersion.Text);
}

/// <summary>Thanks the player for updating the game, with a gift.</summary>
public sealed partial class UIUpdateNoticeRewardView : UIEffectPanel
{
    const int LargeGift = 300, SmallGift = 100;

    readonly UIAwardLay[] cells;
    IReadOnlyList<RewardFlight> flights = [];

    /// <summary>Grants the gift and shows it. If there is none, <paramref name="call"/> is called at once.</summary>
    public static void OnShow(Action? call = null)
    {
        int kind = UpdateVersionData.GetRewardIndx();
        if (kind < 1)
        {
            call?.Invoke();
            return;
        }
        PropsClass[] gift = [new(Prop.UnlimitedLives, 1800), new(Prop.Coins, kind == 2 ? LargeGift : SmallGift)];
        var flights = RewardFlight.Grant(gift, ResChangeType.UpdateVersion);
        UIManager.Instance.Show<UIUpdateNoticeRewardView>(view =>
        {
            view.flights = flights;
            for (int i = 0; i < gift.Length; i++) view.cells[i].Init(gift[i]);
        }, call);
    }

    public UIUpdateNoticeRewardView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID274", OnCloseClick)
        {
            Scene = new("garden", 470) { Figures = [PopUpScene.Figure("gift_open", 400)] }, Size = new(900, 1330),
            Content =
            [
                new TextI18N("ID32207", TextStyles.OnPanel with { Size = 50 }) { Anchor = Anchor.Top, Offset = new(0, -550), Size = new(780, 130) },
                new Stack
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 360), Gap = 40,
                    Children = cells = [new(null, 230, Skins.Card), new(null, 230, Skins.Card)],
                },
                new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.Claim, OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 170),
                },
            ],
        },
    ];

    protected override void OnExit()
    {
        for (int i = 0; i < flights.Count; i++) UtilsTools.Instance.LoadReward(flights[i], cells[i].Icon, delay: 0.15f * i);
        flights = [];
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        foreach (var cell in cells) cell.Icon.Alpha = 1;
    }
}

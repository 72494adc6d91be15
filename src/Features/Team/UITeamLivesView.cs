using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The lives that teammates have sent. Players without a team are invited to find one.</summary>
public sealed partial class UILiveView : UIPopUp // alias UITeamLivesView
{
    const string TeammatesSendLives = "ID804";

    readonly PopUpPanel panel;
    readonly RectNode noTeamContent, teamContent, noLivesHint;
    readonly Image heartIcon;
    readonly Label lifeCount;
    readonly List<RectNode> teamButtons = [];
    readonly ListView<LivesBankItem> rows;
    IReadOnlyList<GiftsMsg> gifts = [];

    public static void OnShow() => UIManager.Instance.Show<UITeamLivesView>();

    public UILiveView()
    {
        Children =
        [
            DarkBackground(),
            new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
            PopUp = panel = new PopUpPanel(TextId.MoreLives, CloseAndOfferVideo)
            {
                Content =
                [
                    noTeamContent = CreateInvitation(TeammatesSendLives, buttonTextId: TextId.JoinATeam),
                    teamContent = new RectNode("teammates")
                    {
                        Anchor = Anchor.Fill,
                        Children =
                        [
                            heartIcon = new Image { Sprite = Things.LargeSpriteOf("heart"), Anchor = Anchor.Top, Size = new(270), Offset = new(0, -116) },
                            noLivesHint = CreateInvitation(TextId.NoLivesFromTeam, buttonTextId: TextId.AskTeamForLives),
                            rows = new ListView<LivesBankItem>(_ => new(), (row, i) => row.Init(gifts[i]))
                            {
                                Inset = new(-10, 366, -10, 0), RowHeight = LivesBankItem.RowHeight, Gap = 14, Margin = 8,
                            },
                        ],
                    },
                ],
            },
        ];
        lifeCount = heartIcon.Add(new Label("", TextStyles.OnRed with { Size = 120 }) { Offset = new(0, 10) });
        this.Listen(EventEnum.TeamLifeChange, Show);
    }

    /// <summary>
    /// Whether the level below this view is lost. While a level can still be won, there is no button that leads away from it.
    /// </summary>
    static bool IsLevelOver => UIManager.Instance.IsOpen<UIAgainView>();

    /// <summary>Creates a picture with a text and a button that leads to the team's page.</summary>
    RectNode CreateInvitation(string textId, string buttonTextId) => new("invitation")
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Image { Sprite = Things.LargeSpriteOf("team"), Size = new(400), Offset = new(0, 140) },
            new TextI18N(textId, TextStyles.OnPanel with { Size = 48 }) { Anchor = Anchor.Bottom, Size = new(760, 140), Offset = new(0, 290) },
            CreateTeamButton(buttonTextId),
        ],
    };

    RectNode CreateTeamButton(string buttonTextId)
    {
        var button = new TextButton(buttonTextId, LeaveForTeamPage) { Anchor = Anchor.Bottom, Size = new(640, 170), Offset = new(0, 110) };
        teamButtons.Add(button);
        return button;
    }

    protected override void Refresh()
    {
        foreach (var button in teamButtons) button.Active = !RunningLevel.Instance.IsInProgress || IsLevelOver;
        Show();
        // Loads the current list. Its arrival raises TeamLifeChange.
        UserService.Instance.LoadTeamLives();
    }

    void Show()
    {
        gifts = [.. UserService.Instance.GetTeamLifeList()];
        bool hasTeam = GuildClient.Instance.IsGuildMember(), hasGifts = gifts.Count > 0;
        noTeamContent.Active = !hasTeam;
        teamContent.Active = hasTeam;
        noLivesHint.Active = !hasGifts;
        rows.Active = hasGifts;
        heartIcon.Active = hasGifts;
        bool isListVisible = hasTeam && hasGifts;
        panel.Scene = new("camp", groundDistance: isListVisible ? 340 : 640);
        panel.Size = new(940, isListVisible ? 1480 : 1240);
        lifeCount.Text = $"{gifts.Count}";
        rows.Count = gifts.Count;
    }

    /// <summary>Called when the player taps the cross. Only then a video can be offered for a life.</summary>
    void CloseAndOfferVideo()
    {
        OnCloseClick();
        UIVideoFreeLiveView.TryOffer();
    }

    /// <summary>Closes this view and opens the team's page.</summary>
    void LeaveForTeamPage()
    {
        OnCloseClick();
        if (IsLevelOver) UITransitionView.GoToHall(OpenTeamPage);
        else OpenTeamPage();

        static void OpenTeamPage() => UIHallView.Instance?.Jump(HallTab.Team);
    }
}

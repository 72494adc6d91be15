using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>A team and its members, the strongest first. A touch opens a member's profile.</summary>
public sealed class UITeamInfoView : UIEffectPanel
{
    readonly TeamCom sign;
    readonly Label name, words, count;
    readonly ListView<PlayerRow> members;
    readonly Spinner waiting;
    readonly TextI18N offline;
    (string Id, string? Logo, int Level) team = ("", null, 1);
    RankData[] rows = [];

    /// <param name="logo">What is known of it already.</param>
    public static void OnShow(string teamId, string? logo = null, int level = 1) => UIManager.Instance.Show<UITeamInfoView>(view => view.team = (teamId, logo, level));

    public UITeamInfoView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID420", OnCloseClick)
        {
            Size = new(980, 1640),
            Content =
            [
                sign = new TeamCom { Anchor = Anchor.TopLeft, Size = new(230), Offset = new(125, -110) },
                name = new Label("", Lettering.Reading with { Size = 60, Weight = TextWeight.Black }) { Plain = true, Align = TextAlign.Start, Anchor = Anchor.TopStretch, Size = new(-290, 80), Offset = new(140, -40), Wrap = false, Ellipsis = true },
                words = new Label("", Lettering.Reading with { Size = 34 }) { Plain = true, Align = TextAlign.Start, Place = TextPlace.Top, Anchor = Anchor.TopStretch, Size = new(-290, 130), Offset = new(140, -150), Ellipsis = true },
                count = new Label("", Lettering.Reading with { Size = 40 }) { Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Offset = new(-10, -225) },
                members = new ListView<PlayerRow>(_ => new("flag_green") { Touched = static row => row.Open() }, (row, i) => row.Show(i + 1, rows[i], rows[i].UID == QZGuildAgentMgr.Instance.GetUserId, rows[i].Level))
                {
                    Inset = new(-16, 260, -16, 0), RowHeight = PlayerRow.High, Gap = 12, Margin = 10,
                },
                waiting = new Spinner(),
                offline = new TextI18N("ID718", Lettering.Reading with { Size = 46 }) { Size = new(760, 200) },
            ],
        },
    ];

    protected override void Refresh()
    {
        sign.Show(team.Logo, team.Level);
        (name.Text, words.Text, count.Text, rows, members.Count) = ("", "", "", [], 0);
        (waiting.Active, offline.Active) = (QZGuildAgentMgr.Instance.IsInit, !QZGuildAgentMgr.Instance.IsInit);
        if (!waiting.Active) return;
        string asked = team.Id;
        QZGuildAgent.getGuildInfo(asked, (isSucess, _, _, info) =>
        {
            if (asked == team.Id && isSucess && info is not null) Show(info);
        });
        QZGuildAgent.getAllMembersWithGuild(asked, (isSucess, _, _, players) =>
        {
            if (asked != team.Id) return;
            (waiting.Active, offline.Active) = (false, !isSucess);
            rows = [.. (players ?? []).Select(Row).OrderByDescending(static row => row.Level)];
            members.Count = rows.Length;
        });
    }

    void Show(GuildInfo info)
    {
        sign.Show(info.Badge, PlayerCard.Read(info.ExtendedInfo)?.Number("TeamLvkey") ?? team.Level);
        (name.Text, words.Text, count.Text) = (info.Name, info.Description, $"{info.Count}/{info.MaxCount}");
    }

    static RankData Row(Com.Calvaro.Guild.P.Player player)
    {
        var look = PlayerLook.Read(player.ExtendedInfo);
        return new()
        {
            UID = player.UserId, Name = player.UserName, Icon = player.UserIcon, Level = (int)player.Level, HeadFrame = look.Frame, NameFront = look.Front, UserBadge = look.Badge,
            TeamID = player.GuildId, TeamNew = player.GuildId,
        };
    }

    [PictureScene("team-info")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow("7", "ui_gh_gicon_7", 3);
        var view = UIManager.Instance.GetUIPanle<UITeamInfoView>()!;
        view.Show(new() { Name = "77", Description = "7 7 7", Badge = "ui_gh_gicon_7", Count = 12, MaxCount = 50 });
        view.rows = [.. Enumerable.Range(1, 12).Select(static i => new RankData { UID = $"{i}", Name = $"{i * 37}", Icon = $"{i}", Level = 400 - i * 7, HeadFrame = i % 3 })];
        (view.offline.Active, view.members.Count) = (false, view.rows.Length);
    }
}

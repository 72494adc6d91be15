/*
 * Acts on the one member that OnShow hands to the view. Refresh shows that member's picture and
 * name, and the profile opens without a question. Handing over the team and removing a member
 * first go through UIQuestionView and then to GuildClient, which reports back to OnDone.
 */
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>What the leader can do with a member: open the profile, hand over the team, or remove the member.</summary>
public sealed partial class UIEditorLeaderView : UIPopUp
{
    const string MakeLeader = "ID33311", ConfirmNewLeader = "ID948", Remove = "ID33310", ConfirmRemoval = "ID949",
        ReallySayGoodbye = "ID950";

    readonly PlayerPicture face;
    readonly NameLabel name;
    /// <summary>
    /// The empty profile only keeps this from being null until OnShow sets the member.
    /// </summary>
    Profile member = new();

    static GuildClient Guild => GuildClient.Instance;

    public static void OnShow(Profile member) => UIManager.Instance.Show<UIEditorLeaderView>(view => view.member = member);

    public UIEditorLeaderView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Team, OnCloseClick)
        {
            Scene = new("camp", groundDistance: 420), Size = new(880, 1330),
            Content =
            [
                face = new PlayerPicture { Anchor = Anchor.Top, Size = new(280), Offset = new(0, -176) },
                name = new NameLabel { LetterSize = 60, Anchor = Anchor.Top, Size = new(700, 80), Offset = new(0, -478) },
                CreateButton(ButtonStyle.Blue, TextId.Profile, OnProfile, y: 480),
                CreateButton(ButtonStyle.Blue, MakeLeader, OnTransferGuild, y: 290),
                CreateButton(ButtonStyle.Red, Remove, OnKickOut, y: 100),
            ],
        },
    ];

    /// <summary>
    /// The buttons are 160 high and their y values are 190 apart, which leaves gaps of 30.
    /// </summary>
    static TextButton CreateButton(ButtonStyle style, string textId, Action tapped, float y) =>
        new(textId, tapped) { Style = style, Anchor = Anchor.Bottom, Size = new(620, 160), Offset = new(0, y) };

    protected override void Refresh()
    {
        var row = UITeamInfoView.ToRow(member);
        face.Show(PlayerLook.Of(row));
        name.Show(member.UserName, row.NameStyle);
    }

    void OnProfile()
    {
        Close();
        UITeamInfoView.ToRow(member).Open();
    }

    void OnTransferGuild()
    {
        // When the leader confirms, this view could already show another member.
        var newLeader = member;
        Confirm(MakeLeader, ConfirmNewLeader, newLeader, () => Guild.TransferGuild(newLeader, OnDone));
    }

    /// <summary>Asks twice, because this can't be undone.</summary>
    void OnKickOut()
    {
        // Captured as in OnTransferGuild, so that both questions and the request concern the same
        // member.
        var removedMember = member;
        // The second question opens only when the first is confirmed, and the request is sent only
        // after the second. Until then the team is unchanged.
        Confirm(Remove, ConfirmRemoval, removedMember,
            () => Confirm(Remove, ReallySayGoodbye, removedMember, () => Guild.KickoutFromGuild(removedMember, OnDone)));
    }

    static void Confirm(string titleId, string textId, Profile namedMember, Action onConfirmed) =>
        UIQuestionView.OnShow(titleId, textId, onConfirmed, sceneName: "camp", picture: "team", isWarning: true, args: namedMember.UserName);

    /// <summary>
    /// Handles the answer to a transfer and to a removal. After a failure the view stays open, so
    /// the leader can try again.
    /// </summary>
    void OnDone(bool isSuccess)
    {
        if (isSuccess) Close();
        else UIToast.OnShow(I18N.GetText(TextId.ThatDidNotWork));
        // Sent after a failure, too, so listeners can't take it as a sign of success.
        EventGlobal.DispatchEvent(EventEnum.UILaborTeamUpdate);
    }
}

/*
 * Copies the player's own team from GuildClient into a form in Refresh; Save writes the form's
 * values into that copy and sends it to the service. A success closes the view, while a failure
 * shows a message and leaves the input in place for another try.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>Lets the leader change the team's settings.</summary>
public sealed partial class UITeamEditView : UIPopUp
{
    readonly TeamForm form;
    TeamData team = new();
    /// <summary>
    /// True from the tap on the save button until the service answers, so that further taps in
    /// between send nothing.
    /// </summary>
    bool isSaving;

    public static void OnShow() => UIManager.Instance.Show<UITeamEditView>();

    public UITeamEditView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Team, OnCloseClick)
        {
            Scene = new("woods", groundDistance: 262, hasShadow: false), Size = new(980, TeamForm.FormHeight + 400),
            Content =
            [
                form = new TeamForm(isNew: false) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, TeamForm.FormHeight) },
                new TextButton(TextId.Save, Save) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 90) },
            ],
        },
    ];

    protected override void Refresh()
    {
        if (GuildClient.Instance.GetMyGuild() is not { } guild) return;
        // Save replaces four values in this copy. The others, such as the ID and the name, are
        // sent as they were converted here.
        team = TeamData.Of(guild);
        form.Show(team);
    }

    void Save()
    {
        if (isSaving) return;
        isSaving = true;
        team.Logo = form.Logo;
        team.Desc = form.Description.Trim();
        team.RequiredLevel = form.RequiredLevel;
        team.Type = (int)(form.IsOpenToAll ? GuildJoinModle.Public : GuildJoinModle.Private);
        GuildClient.Instance.UpdateGuildInfo(team, isSuccess =>
        {
            isSaving = false;
            if (isSuccess) Close();
            else UIToast.OnShow(I18N.GetText(TextId.ThatDidNotWork));
        });
    }
}

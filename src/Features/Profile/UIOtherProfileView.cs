/*
 * Shows what a leaderboard row tells about a player at once, then adds the details from the guild
 * service. OnShow hands the row over in shownPlayer; Refresh builds the facts from it, and the
 * answer extends those same facts.
 */
namespace Tumbletray.Game;

/// <summary>Another player's profile. <c>UIOtherProfileView.OnShow(row)</c> opens it for a row of a leaderboard.</summary>
public sealed partial class UIOtherProfileView : UIPage
{
    readonly ProfileSheet sheet;
    readonly Spinner spinner;
    RankData shownPlayer = new();

    public static void OnShow(RankData player, Action? onClosed = null) =>
        UIManager.Instance.Show<UIOtherProfileView>(view => view.shownPlayer = player, onClosed);

    public UIOtherProfileView() : base("profile", 0x4A83F5, TextId.Profile) =>
        Content =
        [
            sheet = new ProfileSheet { Anchor = Anchor.Top, Offset = new(0, -HeadHeight - 30) },
            spinner = new Spinner { Anchor = Anchor.Top, Offset = new(370, -HeadHeight - 260), Scale = new(0.5f) },
        ];

    protected override void Refresh()
    {
        var requested = shownPlayer;
        var facts = ProfileFacts.Of(requested);
        sheet.Show(facts);
        // Without a UID there is nobody to ask about, so the spinner stays off and the row's facts
        // remain.
        spinner.Active = !string.IsNullOrEmpty(requested.UID);
        if (!spinner.Active) return;
        GuildClient.Instance.GetPlayerInfo(requested.UID!, (_, player) =>
        {
            // By the time of the answer, the view may show another player.
            if (shownPlayer != requested) return;
            spinner.Active = false;
            // A null answer or one for another user leaves the row's facts in place; the spinner
            // has stopped either way.
            if (player is not null && player.UserId == requested.UID) sheet.Show(facts.With(player));
        });
    }
}

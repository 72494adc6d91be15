/*
 * Invites the player to a race and defines the reward chest that the race page shows too. OnShow
 * opens the invitation, and Refresh fills in the plane's picture. Accepting goes through
 * SkyRaceModel, and the callback travels on to the race page, so it runs once the player has left
 * that page as well.
 */
namespace Tumbletray.Game;

/// <summary>The invitation to a race, with the chests for the first three places.</summary>
public sealed partial class UISkyRaceStartView : UIEventStart
{
    const string WinFasterThanOthers = "ID1174";

    readonly Image plane;

    static SkyRaceModel Race => SkyRaceModel.Instance;

    /// <param name="onClosed">Called when the player has left the race's pages.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UISkyRaceStartView>(onClosed: onClosed);

    public UISkyRaceStartView() : base(SkyRaceModel.SkyRace, new("clouds", groundDistance: 560, hasShadow: false))
    {
        PictureHeight = 660;
        Sentence.SetText(WinFasterThanOthers);
        plane = Body.Add(new Image { Anchor = Anchor.Top, Size = new(520), Offset = new(0, -240) }.Wander(x: 0, y: 12, seconds: 1.4f));
        Rewards.Children = [.. Enumerable.Range(1, SkyRaceModel.WinnerCount).Select(static place => new SkyRaceChest(place, size: 156))];
        Rewards.Gap = 64;
    }

    protected override void Refresh()
    {
        // The constructor leaves the image without a sprite, so the player's own face is read anew
        // at each refresh.
        plane.Sprite = Racers.Plane(lane: 0, RacerFaces.Own, size: 600, turn: 46, elevation: 18);
        base.Refresh();
    }

    protected override long SecondsLeft => Race.RoundSecondsLeft;

    protected override void OnAccepted(Action next)
    {
        // If the model does not accept, no race page opens to take the callback, so it has to be
        // called here.
        if (Race.AcceptInvitation()) UISkyRaceView.OnShow(next);
        else next();
    }
}

/// <summary>The chest for a place. A tap shows its contents.</summary>
sealed class SkyRaceChest : GameButton
{
    static readonly string[] chests = ["chest_gold", "chest_silver", "chest_red"];

    /// <summary>Returns the name of the chest's picture.</summary>
    public static string IconOf(int place)
    {
        // A missing row or chest number falls back on the place, so place 2 gives chest_silver.
        // The clamp keeps a number such as 5 at chest_red instead of running past the array.
        int chestNumber = SkyRaceContoller.Instance.GetSkyRaceRewardConfigDB(place)?.BoxPifu ?? place;
        return chests[Math.Clamp(chestNumber, 1, chests.Length) - 1];
    }

    public SkyRaceChest(int place, float size)
    {
        Size = new(size);
        Tapped = () => RewardTooltip.OnShow(this, SkyRaceModel.Prize(place));
        Children =
        [
            new Image { Sprite = Things.LargeSpriteOf(IconOf(place)), Size = new(size) },
            new Label($"{place}", TextStyles.OnOrange with { Size = size * 0.42f }) { Size = new(100, 90), Offset = new(0, -size * 0.5f), Wrap = false },
        ];
    }
}

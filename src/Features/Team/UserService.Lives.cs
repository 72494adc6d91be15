using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The lives that other members of the team have sent. The player has to claim each of them.</summary>
public sealed partial class UserService
{
    /// <summary>The highest number of unclaimed lives with which the player can still ask for more.</summary>
    internal const int MaxLivesWhenAsking = 10;

    /// <summary>
    /// The key for the id of a life that is being claimed. If the game ends after the service has agreed but before the player has the
    /// life, it is granted later, as soon as there is room for it.
    /// </summary>
    const string ClaimedLifeKey = "TeamLifeTaking";

    /// <summary>The lives that other members have sent, by their ids.</summary>
    readonly Dictionary<string, GiftsMsg> teamLives = [];
    bool isClaiming;

    /// <summary>Returns the number of lives that wait to be claimed.</summary>
    public int GetTeamLifeCount() => teamLives.Count;

    public IReadOnlyCollection<GiftsMsg> GetTeamLifeList() => teamLives.Values;

    /// <summary>Whether there is room for more lives, so that the player may ask for them.</summary>
    public bool HasRoomForLives => teamLives.Count <= MaxLivesWhenAsking;

    /// <summary>Loads the list of lives from the service.</summary>
    public void LoadTeamLives(Action<bool>? onAnswered = null) => Guild.GetGiftsMsgList((isAnswered, lives) =>
    {
        if (isAnswered)
        {
            teamLives.Clear();
            foreach (var life in lives) teamLives.TryAdd(life.Id, life);
            GrantUnconfirmedLife();
            NotifyLivesChange();
        }
        onAnswered?.Invoke(isAnswered);
    });

    /// <summary>
    /// Grants a life that the player claimed before the game was closed, if the service has deleted it from the list since. While the
    /// player has the maximum number of lives, it waits for the next time that the list is loaded.
    /// </summary>
    void GrantUnconfirmedLife()
    {
        string id = Host.Current.Store.GetString(ClaimedLifeKey);
        if (id == "" || isClaiming) return;
        bool wasClaimed = !teamLives.ContainsKey(id);
        if (wasClaimed && Player.Lives >= Player.MaxLives) return;
        Host.Current.Store.SetString(ClaimedLifeKey, "");
        if (wasClaimed) Player.AddCurrency(1, ItemType.Life, ChangeReason.Lives);
    }

    /// <summary>Adds a life from another member to the list, where the player can claim it.</summary>
    public void AddLifePower(GiftsMsg life)
    {
        if (teamLives.TryAdd(life.Id, life)) NotifyLivesChange();
    }

    /// <summary>
    /// Claims a life. The service deletes it first, so that it can't be claimed twice. Only then does the player get it, and
    /// <paramref name="onClaimed"/> is called with its flight.
    /// </summary>
    public void ClaimTeamLife(GiftsMsg life, Action<RewardFlight> onClaimed) =>
        DelTeamLifeByKey(life, () => onClaimed(RewardFlight.Grant(ItemType.Life, 1, ChangeReason.Lives)));

    /// <summary>Deletes a life. <paramref name="onDeleted"/> must grant it. <see cref="ClaimTeamLife"/> does both.</summary>
    public void DelTeamLifeByKey(GiftsMsg life, Action onDeleted)
    {
        // Lives are claimed one after another, because the first may already fill up the player's lives.
        if (isClaiming) return;
        string unconfirmedId = Host.Current.Store.GetString(ClaimedLifeKey);
        if (unconfirmedId != "" && unconfirmedId != life.Id)
        {
            // It is unknown whether the previous life was claimed. The list shows this, and loading it grants that life if necessary.
            LoadTeamLives(isAnswered =>
            {
                if (isAnswered && teamLives.ContainsKey(life.Id) && !Player.HasFullLives()) DelTeamLifeByKey(life, onDeleted);
                else if (!isAnswered)
                {
                    UIToast.OnShow(I18N.GetText(TextId.NoConnection));
                    NotifyLivesChange();
                }
            });
            return;
        }
        DeleteLife(life, onDeleted);
    }

    void DeleteLife(GiftsMsg life, Action onDeleted)
    {
        isClaiming = true;
        Host.Current.Store.SetString(ClaimedLifeKey, life.Id);
        // The id is saved at the end of this frame, so the request has to wait for the next one.
        Host.Current.MainThread.Post(() => Guild.DelMsg(life.Id, isDeleted =>
        {
            isClaiming = false;
            if (isDeleted)
            {
                Host.Current.Store.SetString(ClaimedLifeKey, "");
                teamLives.Remove(life.Id);
                onDeleted();
            }
            else
            {
                UIToast.OnShow(I18N.GetText(TextId.NoConnection));
                LoadTeamLives();
            }
            NotifyLivesChange();
        }));
    }

    /// <summary>Deletes all lives from other members without using them.</summary>
    internal void DeleteTeamLives()
    {
        foreach (string id in teamLives.Keys) Guild.DelMsg(id, static _ => { });
        teamLives.Clear();
        NotifyLivesChange();
    }

    static void NotifyLivesChange()
    {
        EventGlobal.DispatchEvent(EventEnum.TeamLifeChange);
        GameController.Instance.RedDots.UpdateDot(RedDotType.LiveBank);
    }

    [Obsolete("Use HasRoomForLives")] public bool IsHelp() => HasRoomForLives;
    [Obsolete("Use GetTeamLifeCount")] public int GetHelpCount() => GetTeamLifeCount();
    [Obsolete("Use LoadTeamLives")] public void SyslifeGiftlist(Action<bool>? onAnswered = null) => LoadTeamLives(onAnswered);
}

namespace Tumbletray.Game;

/// <summary>The looks that the player owns, and how they are put on. Everybody owns all pictures.</summary>
static class Wardrobe
{
    public static bool HasFrame(int frame) => frame switch
    {
        0 => true,
        1 => PassModel.Instance.Data.IsUnLockPay,
        _ => Features.Who<IWardrobe>().Any(one => one.HasFrame(frame)),
    };

    public static bool HasFront(int front) => front switch
    {
        0 => true,
        1 => PassModel.Instance.Data.IsUnLockPay,
        2 => PassModel.Instance.IsGetPassFront(),
        _ => false,
    };

    /// <summary>The player's place among last month's best, 1 to 3; 0 without one.</summary>
    public static int Medal
    {
        get
        {
            int place = HallRankModel.Instance.CheckIsMaster(QZRankManager.Instance.AdJustId, isGuild: false);
            return place is >= 1 and <= 3 ? place : 0;
        }
    }

    /// <summary>Takes off the looks that the player doesn't own any more.</summary>
    public static void Tidy()
    {
        var worn = PlayerLook.Own;
        var owned = worn with
        {
            Frame = HasFrame(worn.Frame) ? worn.Frame : 0,
            Front = HasFront(worn.Front) ? worn.Front : HasFront(1) ? 1 : 0,
            Badge = worn.Badge > 0 ? Medal : 0,
        };
        if (owned != worn) Wear(owned);
    }

    /// <summary>Puts on a look and sends it to the services, so that other players see it.</summary>
    public static void Wear(PlayerLook look)
    {
        var player = UserModel.Instance;
        (player.UserFarm, player.UserFront, player.UserBadge) = (look.Frame, look.Front, look.Badge);
        EventGlobal.DispatchEvent(EventEnum.UpdateUserFrame);
        EventGlobal.DispatchEvent(EventEnum.UpdateUserNameFront);
        EventGlobal.DispatchEvent(EventEnum.UpdateUserBadge);
        if (look.Icon == "") UserService.Instance.UpdateUserExtenInfo();
        else UserService.Instance.UpUserIcon(look.Icon);
        QZRankManager.Instance.UpDataSelfData();
    }
}

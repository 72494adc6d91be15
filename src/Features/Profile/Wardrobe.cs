namespace Tumbletray.Game;

/// <summary>The looks that the player owns, and how they are put on. Everybody owns all pictures.</summary>
static class Wardrobe
{
    /// <summary>The frame that comes with the golden pass, and the one that is won in the fishing contest. 0 is the plain frame.</summary>
    public const int PassFrame = PlayerLook.PassFrame, FishingFrame = 2;

    /// <summary>
    /// The style for the name that comes with the golden pass, and the special one that is a reward on a later level of that pass. 0 is the
    /// plain style.
    /// </summary>
    public const int PassNameStyle = (int)FrontStatus.FrontPass, SpecialNameStyle = (int)FrontStatus.FrontPassAct;

    public static bool HasFrame(int frame) => frame == 0 || Participants.All<ILookSource>().Any(feature => feature.HasFrame(frame));

    public static bool HasNameStyle(int style) => style == 0 || Participants.All<ILookSource>().Any(feature => feature.HasNameStyle(style));

    /// <summary>The place among last month's masters for which the player has a medal: 1 is gold, 2 silver, 3 bronze, and 0 no medal.</summary>
    public static int MedalPlace
    {
        get
        {
            int rank = MonthlyRankingModel.Instance.GetPlaceLastMonth(PlayerData.Id, isTeam: false);
            return rank is >= 1 and <= 3 ? rank : 0;
        }
    }

    /// <summary>Takes off the looks that the player doesn't own any more.</summary>
    public static void RemoveUnownedLooks()
    {
        var current = PlayerLook.Own;
        var allowed = current with
        {
            Frame = HasFrame(current.Frame) ? current.Frame : 0,
            NameStyle = OwnedNameStyleFor(current.NameStyle),
            Badge = current.Badge > 0 ? MedalPlace : 0,
        };
        if (allowed != current) SetLook(allowed);
    }

    /// <summary>Returns the given style for the name if the player owns it, otherwise the best simpler one.</summary>
    static int OwnedNameStyleFor(int style)
    {
        if (HasNameStyle(style)) return style;
        return HasNameStyle(PassNameStyle) ? PassNameStyle : 0;
    }

    /// <summary>
    /// Puts on a look and sends it to the services, so that other players see it. An empty icon leaves the player's picture as it is.
    /// </summary>
    public static void SetLook(PlayerLook look)
    {
        var player = UserModel.Instance;
        player.Frame = look.Frame;
        player.NameStyle = look.NameStyle;
        player.UserBadge = look.Badge;
        EventGlobal.DispatchEvent(EventEnum.UpdateUserFrame);
        EventGlobal.DispatchEvent(EventEnum.UpdateUserNameFront);
        EventGlobal.DispatchEvent(EventEnum.UpdateUserBadge);
        // Both calls send the whole look.
        if (look.Icon == "") UserService.Instance.UpdateUserExtenInfo();
        else UserService.Instance.UpUserIcon(look.Icon);
        RankingClient.Instance.SendScores();
    }
}

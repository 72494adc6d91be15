namespace Tumbletray.Game;

/// <summary>
/// Loads pictures, models and small layouts for the game's views. This part puts pictures on images by the names that tables, saved records
/// and other players use. Such a name is only looked up in an atlas, never used as part of an address. If the picture doesn't exist, a
/// placeholder is shown.
/// </summary>
public sealed partial class ResLoadMgr : Singleton<ResLoadMgr> // alias AssetLoader
{
    readonly HashSet<string> reportedMissing = [];

    // Items

    /// <summary>The number that stands for a chest where an item's id is expected.</summary>
    const int Chest = -1;

    /// <summary>Shows the icon of an item.</summary>
    /// <param name="itemId">The item's id, or -1 for a chest.</param>
    /// <param name="showsCoinPile">Whether coins are shown as a pile instead of a single coin.</param>
    /// <param name="showsSecondRodIcon">Whether to use the second icon of the epic rod.</param>
    public void LoadItemIcon(Image image, int itemId, bool showsCoinPile = false, bool showsSecondRodIcon = false)
    {
        string suffix = "";
        if (itemId == ItemId.Coin && showsCoinPile) suffix = "1";
        else if (itemId == ItemId.EpicRod && showsSecondRodIcon) suffix = "_1";
        LoadItemPicture(image, IconOf(itemId) + suffix);
    }

    /// <summary>Shows the icon of an item that the player gets. Coins are a pile instead of a single coin.</summary>
    public void LoadRewardIcon(Image image, int itemId) => LoadItemIcon(image, itemId, showsCoinPile: true);

    /// <summary>Shows an item in high resolution, for images of 250 units and more.</summary>
    public void LoadLargeItemIcon(Image image, int itemId) => Show(image, Atlases.Item, IconOf(itemId) + (itemId == ItemId.Coin ? "1" : ""), isLarge: true);

    /// <summary>Shows any picture of the atlas with the items, by its name.</summary>
    public void LoadItemPicture(Image image, string icon) => Show(image, Atlases.Item, icon);

    /// <summary>Shows the cup for a stage of the weekly cup.</summary>
    /// <param name="stage">The stage, from 1 to 6.</param>
    public void LoadCup(Image image, int stage) => LoadItemPicture(image, $"cup{stage}");

    /// <summary>Shows a pack of coins that the shop sells, from "shopcoin1" to "shopcoin6".</summary>
    public void LoadCoinPackIcon(Image image, string name) => Show(image, Atlases.Activities, name);

    /// <summary>Shows the icon of something that an event collects.</summary>
    public void LoadCollectModelIcon(Image image, string icon) => LoadItemPicture(image, icon);

    /// <summary>Shows the icon of a board object. To create the object itself, call <see cref="BoardModels"/>.</summary>
    public void LoadObjectIcon(Image image, string name) => Show(image, Atlases.Models, name.ToLowerInvariant());

    /// <summary>Shows a coin, a heart, a chest or a team's icon by its name.</summary>
    /// <param name="isLarge">Whether to use the high-resolution picture, for images of 250 units and more.</param>
    public void LoadCommonIcon(Image image, string name, bool isLarge = false) => Show(image, Atlases.Common, name, isLarge);

    // Players and teams

    public void LoadHeadIcon(Image image, string name) =>
        Show(image, Atlases.Heads, Utility.CheckHeadIconValidity(name) ? name : "1");

    /// <summary>Shows the frame around a player's avatar. An empty name means the plain white one.</summary>
    public void LoadHeadFrame(Image image, string name) => Show(image, Atlases.HeadFrames, OrDefault(name, "HallView27"));

    /// <summary>Shows the frame around a team's icon.</summary>
    /// <param name="lv">The team's league, from 1 to 5.</param>
    public void LoadTeamFrameLvIcon(Image image, int lv, bool isLarge = false) => Show(image, Atlases.TeamFrames, $"frame{Math.Clamp(lv, 1, 5)}", isLarge);

    /// <summary>Shows the same frame from a separate atlas. Not used at present.</summary>
    public void LoadTeamFrameLvIcon_big(Image image, int lv) => Show(image, Atlases.LargeTeamFrames, $"frame_{Math.Clamp(lv, 1, 5)}");

    /// <summary>Shows a team's icon in large. There are only 16 large icons. Higher numbers show the last one. Not used at present.</summary>
    public void LoadLaborIcn_big(Image image, string name)
    {
        int number = int.TryParse(name.Replace("ui_gh_gicon", "").Replace("_", ""), out int known) ? Math.Clamp(known, 1, 16) : 1;
        Show(image, Atlases.LargeTeamIcons, $"ui_gh_gicon{number}");
    }

    /// <summary>Shows the cup in a player's profile by its name, from "ProfileCup0" for bronze to "ProfileCup5" for diamond.</summary>
    public void LoadWeekRankCupIcon(Image image, string name) => Show(image, Atlases.Cups, OrDefault(name, "ProfileCup0"));

    // Homes

    /// <summary>Shows the icon of something to build in a home.</summary>
    public void LoadHomeStepIcon(Image image, string key) => Show(image, Atlases.Areas, key);

    /// <summary>Shows the icon of a part of a makeover.</summary>
    public void LoadImageHomeClothIcon(Image image, string key) => Show(image, Atlases.Makeovers, key);

    // Tasks and events

    /// <summary>Shows the icon of an event's task.</summary>
    /// <param name="icon">The icon's number, from 1 to 12. Other numbers show icon 5.</param>
    public void LoadTaskIcon(Image image, int icon) => Show(image, Atlases.Tasks, $"Icon{(icon is >= 1 and <= 12 ? icon : 5)}");

    public void LoadTaskDailyIcon(Image image, int taskType) => Show(image, Atlases.DailyTasks, $"ui_mrrw_icon_{taskType}");

    /// <summary>Shows a gem of the Hidden Temple.</summary>
    public void LoadGemIcon(Image image, string name) => Show(image, Atlases.HiddenGems, OrDefault(name, "1_1x2g"));

    /// <summary>Shows a picture frame of the Sunken Treasure.</summary>
    public void LoadAbyssalFarmIcon(Image image, string icon) => Show(image, Atlases.Abyssal, OrDefault(icon, "Abyssalframe"));

    /// <summary>Shows an icon of the Sunken Treasure.</summary>
    public void LoadTreasureIcon(Image image, string icon) => Show(image, Atlases.Abyssal, OrDefault(icon, "Abyssalicon1"));

    public void LoadFishIcon(Image image, string name) => Show(image, Atlases.Fish, OrDefault(name, "Crucian Carp"));

    static string OrDefault(string name, string defaultName) => name == "" ? defaultName : name;

    static string IconOf(int itemId) => itemId == Chest ? "ui_dhh_icon_bx2" : ItemTable.Instance.ItemConfigDB(itemId)?.Icon ?? "";

    void Show(Image image, string atlas, string name, bool isLarge = false)
    {
        // The log says that the picture has no name.
        if (name == "") DebugLog.LogClolor("图片名称不能为空：", LogColor.red);
        // A view that opens has to know its pictures in the first frame. Otherwise it wouldn't wait for them.
        else if (Atlases.All[atlas].TryGetValue(name, out var sprite)) image.Sprite = isLarge ? Things.LargeSpriteOf(sprite.Name) : sprite;
        else
        {
            // The log says that the picture doesn't exist.
            if (reportedMissing.Add(name)) DebugLog.LogEorr($"图片加载失败：{name}");
            image.Sprite = Placeholders.Sprite;
        }
    }

    [Obsolete("Use LoadItemPicture")] public void LoadRunIcon(Image image, string icon) => LoadItemPicture(image, icon);
    [Obsolete("Use LoadHomeStepIcon")] public void LoadImageIcon(Image image, string key) => LoadHomeStepIcon(image, key);
    [Obsolete("Use LoadGemIcon")] public void LoadHiddleIcon(Image image, string name) => LoadGemIcon(image, name);
    [Obsolete("Use LoadTreasureIcon")] public void LoadRunIconLoadAbyssalIcon(Image image, string icon) => LoadTreasureIcon(image, icon);
    [Obsolete("Use LoadCoinPackIcon")] public void LoadActivitySprIcon(Image image, string name) => LoadCoinPackIcon(image, name);
    [Obsolete("Use LoadItemIcon")] public void LoadPro(Image image, int itemId, bool showsCoinPile = false, bool showsSecondRodIcon = false) =>
        LoadItemIcon(image, itemId, showsCoinPile, showsSecondRodIcon);
    [Obsolete("Use LoadObjectIcon")] public void LoadModel(Image image, string name) => LoadObjectIcon(image, name);
}

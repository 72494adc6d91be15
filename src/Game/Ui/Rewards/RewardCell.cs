namespace Tumbletray.Game;

/// <summary>A reward with its picture and amount, on a card if wanted. The width scales the whole cell.</summary>
public sealed class UIAwardLay : Image // alias RewardCell
{
    const float DefaultWidth = 200;

    readonly Image icon, claimedTick;
    readonly Label number;
    ItemAmount? reward;

    /// <param name="skin">The card; null shows the reward without one.</param>
    public UIAwardLay(ItemAmount? reward = null, float width = DefaultWidth, Sprite? skin = null)
    {
        // On a card, the number keeps clear of the lower edge.
        float unit = width / DefaultWidth, shiftUp = skin is null ? 0 : 10;
        Sprite = skin;
        Size = new Vector2(200, 226) * unit;
        Children =
        [
            icon = new Image { Size = new(146 * unit), Offset = new(0, (26 + shiftUp) * unit), KeepsAspectRatio = true },
            number = new Label("", TextStyles.OnScene with { Size = MathF.Max(62 * unit, 34) })
            {
                Anchor = Anchor.Bottom, Size = new(190 * unit, 70 * unit), Offset = new(0, (40 + shiftUp) * unit),
                SmallestSize = MathF.Max(30 * unit, 28), Wrap = false,
            },
            claimedTick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(100 * unit), Offset = new(58 * unit, 72 * unit), Active = false },
        ];
        if (reward is not null) Init(reward);
        // The amount's text depends on the language.
        this.KeepUpdated(ShowAmount);
    }

    /// <summary>Whether this is a small cell on a light card, where white letters can't be read.</summary>
    public bool IsOnLightCard
    {
        init
        {
            if (value) number.Style = TextStyles.OnPanel with { Size = 40, Weight = TextWeight.Black };
        }
    }

    /// <summary>Whether the player already has the reward. It is then pale and ticked off.</summary>
    public bool IsClaimed
    {
        get => claimedTick.Active;
        set
        {
            claimedTick.Active = value;
            icon.Tint = number.Tint = value ? new(1, 1, 1, 0.45f) : Colour.White;
        }
    }

    /// <summary>The reward's picture, without the card.</summary>
    public Image Icon => icon;

    public void Init(ItemAmount reward)
    {
        AssetLoader.Instance.LoadRewardIcon(icon, reward.ItemId);
        this.reward = reward;
        ShowAmount();
    }

    void ShowAmount()
    {
        if (reward is not null) number.Text = FormatAmount(reward);
    }

    /// <summary>Arranges rewards in rows, for a vertical <see cref="Stack"/>.</summary>
    internal static IEnumerable<Stack> Rows(
        IEnumerable<ItemAmount> rewards, int perRow, float width, float gap = 0, Sprite? skin = null, bool areOnLightCard = false)
    {
        return rewards.Chunk(perRow).Select(CreateRow);

        Stack CreateRow(ItemAmount[] row) => new()
        {
            Gap = gap, Children = [.. row.Select(reward => new RewardCell(reward, width, skin) { IsOnLightCard = areOnLightCard })],
        };
    }

    /// <summary>Shows that a reward was claimed: it appears above a node, floats up and fades.</summary>
    public static void ShowAni(ItemAmount reward, RectNode source, float delay = 0)
    {
        var cell = UIManager.Instance.CanvasOf(UILayer.Effect).Add(new RewardCell(reward, 240));
        cell.WorldPosition = source.WorldPosition;
        cell.Offset += new Vector2(0, 100);
        Utility.FlyAloneAni1(cell, () => cell.Destroy(), delay, returnsToPool: false);
    }

    /// <summary>
    /// Returns the amount as text: "2h", "90m" or "4h 30m" for times, "50" for coins, otherwise "x3". Playing without ads has no amount.
    /// </summary>
    public static string FormatAmount(ItemAmount reward) => ItemTable.Instance.GetRewardType(reward.ItemId) switch
    {
        ItemType.UnlimitedLives or ItemType.DoubleCrowns or ItemType.UnlimitedBooster or ItemType.NoAdsForATime =>
            FormatDuration(reward.Amount),
        ItemType.NoAds when reward.Amount == 1 => "",
        ItemType.Coin => I18N.FormatNumber(reward.Amount),
        _ => $"x{reward.Amount}",
    };

    static string FormatDuration(int seconds)
    {
        const int hour = 3600;
        // "2h"
        if (seconds % hour == 0) return Utility.TimePowerStr(seconds);
        // "90m" or "4h 30m"
        return seconds < 2 * hour ? Utility.TimeBoxStr(seconds) : Utility.TimeDayHourStr(seconds);
    }
}

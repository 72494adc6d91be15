namespace Tumbletray.Game;

/// <summary>
/// All homes as islands in one sky, with the first at the bottom. Complete homes have a button to replay their construction, one home is
/// being built, and the others are between clouds, already furnished.
/// </summary>
public sealed partial class UIAreasShow : UIPage // alias UIHomesView
{
    /// <summary>The drawing order: the islands with two cameras each, then everything in front of them.</summary>
    const int FirstOrder = 201, FrontOrder = FirstOrder + 2 * HomeModel.LastHome;

    /// <summary>The positions of the islands: how far they lie to both sides, and the heights of the first and the last one.</summary>
    const float IslandX = 266, BottomY = -800, TopY = 650;

    readonly RectNode islands, signs;

    /// <summary>The page isn't kept after it is closed, because six homes take up much memory.</summary>
    protected override bool IsKept => false;

    public UIAreasShow() : base("homes", 0xFF9433, TextId.Home)
    {
        Content =
        [
            islands = new RectNode("islands") { MirrorsForRtl = false },
            signs = new RectNode("signs") { Order = FrontOrder, MirrorsForRtl = false },
        ];
        Title.Order = FrontOrder;
        Title.Size = new(480, 130);
        Title.Offset = new(0, -92);
        CloseBtn.Order = FrontOrder;
    }

    public static void OnShow() => UIManager.Instance.Show<UIHomesView>();

    /// <summary>
    /// Starts loading the homes, which appear one after another. Their signs follow when the table with their names is loaded.
    /// </summary>
    protected override void Refresh()
    {
        var data = HomeModel.Instance.Data;
        int current = data.HomeNumber;
        // The islands' shares of the height. The home that is being built gets the most; locked ones are small, as if they were far away.
        float[] heights =
            [.. Enumerable.Range(1, HomeModel.LastHome).Select(number => Choose(number, complete: 0.98f, current: 1.5f, locked: 0.86f))];
        // The home that is being built has a large sign, which needs more room below the first island.
        float bottom = current == 1 ? BottomY + 115 : BottomY;
        // The centres of the first and the last island lie at the two ends, so only half of their heights counts.
        float unitsPerHeight = (TopY - bottom) / (heights.Sum() - (heights[0] + heights[^1]) / 2);
        float lowerEdge = bottom - heights[0] / 2 * unitsPerHeight;
        for (int i = 0; i < heights.Length; i++)
        {
            int number = i + 1;
            bool isCurrent = number == current;
            float side = i % 2 == 0 ? -IslandX : IslandX;
            float x = isCurrent ? 0.86f * side : side;
            float height = heights[i] * unitsPerHeight;
            var centre = new Vector2(x, lowerEdge + height / 2);
            lowerEdge += height;
            float zoom = Choose(number, complete: 0.37f, current: 0.46f, locked: 0.35f);
            islands.Add(new HomeIsland(HomeModel.Instance, number, centre, zoom)
            {
                // Lower islands are drawn in front of higher ones.
                CameraOrder = FirstOrder + 2 * (HomeModel.LastHome - number),
                BuiltSteps = isCurrent ? data.BuiltSteps : int.MaxValue,
                IsStill = !isCurrent,
            });
        }
        HomeLoader.Instance.LoadTables(() =>
        {
            if (IsDestroyed) return;
            signs.Children = [.. islands.Children.OfType<HomeIsland>().Select(CreateSign)];
        });
    }

    /// <summary>Returns one of three values, depending on how far the player has come with a home.</summary>
    static float Choose(int number, float complete, float current, float locked) =>
        number.CompareTo(HomeModel.Instance.Data.HomeNumber) switch
        {
            < 0 => complete,
            0 => current,
            _ => locked,
        };

    /// <summary>Creates what is below a home: a button to replay its construction, its progress, or clouds with a lock.</summary>
    static RectNode CreateSign(HomeIsland island)
    {
        int current = HomeModel.Instance.Data.HomeNumber, builtSteps = HomeModel.Instance.Data.BuiltSteps;
        var home = HomeTables.Instance.FindHomeByNumber(island.Number)!;
        int stepCount = home.StepCount;
        bool isDone = home.Level < current || home.Level == current && builtSteps >= stepCount;
        var signPosition = island.IslandCentre - new Vector2(0, 470 * island.Zoom);
        if (isDone)
            return new GameButton(Skins.BlueButton, () => UIHomeReplayView.OnShow(home.Level))
            {
                Size = new(430, 112), Offset = signPosition, MirrorsForRtl = true,
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("play"), Anchor = Anchor.Left, Size = new(70), Offset = new(58, 6) },
                    new TextI18N(home.HomeName, TextStyles.OnBlue with { Size = 36 }) { Inset = new(98, 4, 26, 16), SmallestSize = 28 },
                ],
            };
        if (home.Level > current)
            return new RectNode
            {
                Offset = signPosition, MirrorsForRtl = true,
                Children =
                [
                    new Image(Sky.Cloud) { Size = new(330, 150), Offset = new(-120, 26), Alpha = 0.95f },
                    new Image(Sky.Cloud) { Size = new(300, 130), Offset = new(130, 10), Alpha = 0.95f },
                    new Image { Sprite = Things.SpriteOf("lock"), Size = new(76), Offset = new(-186, 0) },
                    new TextI18N(home.HomeName, TextStyles.OnPanel with { Size = 38 })
                    {
                        Size = new(330, 60), Offset = new(34, -4), SmallestSize = 28, Wrap = false,
                    },
                ],
            };
        var sign = new HomeSign(home.HomeName) { Offset = signPosition - new Vector2(0, 24), Scale = new(0.86f), MirrorsForRtl = true };
        sign.Bar.Show(builtSteps, stepCount);
        return sign;
    }

    /// <summary>Hides the homes at once, because they can't fade out with the rest of the page.</summary>
    protected override void OnExit() => islands.Active = false;
}

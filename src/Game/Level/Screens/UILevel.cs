namespace Tumbletray.Game;

/// <summary>What surrounds the board of a level: clock and targets above it, the tray below.</summary>
public sealed class UILevel : UIPanel
{
    RectNode free = null!;
    Label time = null!;

    public override UILayer Layer => UILayer.Level;

    public static UILevel? Instance => UIManager.Instance.GetUIPanle<UILevel>();

    public static void OnShow() => UIManager.Instance.Show<UILevel>();

    public static void OnClose() => UIManager.Instance.Hide<UILevel>();

    /// <summary>The tray's slots, from left to right.</summary>
    public IReadOnlyList<GirdItem> GirdItems { get; private set; } = [];

    /// <summary>What is left free for the board, in world units.</summary>
    public Area BoardArea
    {
        get
        {
            var middle = free.WorldPosition;
            return Area.Around(new(middle.X, middle.Y), free.Area.Size / RectNode.UnitsPerWorld);
        }
    }

    protected internal override IReadOnlyList<Node> Build()
    {
        GirdItems = [.. Enumerable.Range(0, GameCheckItems.Slots).Select(i => new GirdItem { Offset = new(138 * (i - 3), 8) })];
        return
        [
            new Block(0x5F7FE8) { Order = 12 },
            free = new RectNode("board") { Inset = new(0, 340, 0, 460) },
            time = new Label("", Lettering.OnScene) { Anchor = Anchor.Top, Offset = new(0, -80) },
            new Image(Skins.Card) { Anchor = Anchor.Bottom, Offset = new(0, 364), Size = new(1014, 188), Children = GirdItems },
        ];
    }

    protected internal override void OnLoadFinish()
    {
        EventGlobal.AddEvent(EventEnum.UpdateGameTime, _ => ShowTime());
        ShowTime();
    }

    protected internal override void OnRefreshView() => ShowTime();

    /// <summary>Shows what to collect; the things lie ready.</summary>
    public void StartAni() { }

    void ShowTime() => time.Text = LevelGameContoller.Instance.GameTime.ToString();

    [PictureScene("level")]
    static void Picture(Host host)
    {
        var game = GameController.Instance;
        game.InitLoad(game.Init);
        game.LoadConfigs();
        game.Run(game.InitModel());
        game.Run(Play());

        IEnumerator<Wait> Play()
        {
            yield return Wait.Until(() => game.loadingMgr._loadingDone);
            game.InitCompelted();
            UserModel.Instance.SetLevel(12, LevelGameContoller.Instance.Init);
        }
    }
}

namespace Tumbletray.Game;

/// <summary>A short message that pops up, rises and fades. A new message replaces the old one.</summary>
public sealed partial class UITipView : UIPanel // alias UIToast
{
    static readonly TextStyle textStyle = TextStyles.OnScene with { Size = 60 };

    readonly RectNode message;
    readonly Image background;
    readonly Label text;
    Sequence? animation;
    string tip = "";
    Vector3? worldPosition;

    public override UILayer UILayer => UILayer.Tips;

    public static void OnShow(string tip) => Show(tip, null);

    /// <summary>Shows a message slightly above a point in the world.</summary>
    public static void OnShow(string tip, Vector3 position) => Show(tip, position);

    static void Show(string tip, Vector3? worldPosition) => UIManager.Instance.Show<UIToast>(view =>
    {
        view.tip = tip;
        view.worldPosition = worldPosition;
    });

    public UITipView() => Children =
    [
        message = new RectNode("message")
        {
            LetsTouchesThrough = true, Size = new(960, 0),
            Children = [background = new Image(Skins.Tip), text = new Label("", textStyle) { Size = new(880, 0), SmallestSize = 40 }],
        },
    ];

    protected override void Refresh()
    {
        // Longer messages stay longer.
        float seconds = MathF.Max(1.5f, tip.Length * 0.055f);
        animation?.Stop();
        text.Text = tip;
        // The message has its own background, since it can lie over any view.
        background.Size = text.Layout.Size + new Vector2(110, 56);
        if (worldPosition is { } position)
        {
            message.WorldPosition = position;
            // The message is almost as wide as the screen, so it can't move far to the side.
            message.Offset = new(Math.Clamp(message.Offset.X, -40, 40), message.Offset.Y + 200);
        }
        else message.Offset = new(0, MessageHeight());
        message.Scale = new(0.01f);
        message.Alpha = 1;
        animation = new Sequence()
            .Append(message.ScaleTo(1, 0.16f, Ease.OutBack))
            .Append(message.OffsetToY(message.Offset.Y + 80, seconds, Ease.Linear))
            .Append(message.FadeTo(0, 0.5f, Ease.Linear))
            .Unscaled().Then(OnCloseClick);
    }

    /// <summary>
    /// Returns the height at which the message appears: the middle of the screen, or below an open pop-up, whose text it may refer to.
    /// </summary>
    float MessageHeight()
    {
        var panel = Host.Current.Screen.Descendants<PopUpPanel>().LastOrDefault(static panel => panel.IsVisible);
        return panel is null ? 0 : MathF.Max(AreaOf(panel).Min.Y - 130, 130 - Height / 2);
    }
}

namespace Tumbletray.Game;

/// <summary>The level is lost. The player tries it again for another life, or goes home.</summary>
public sealed class UIAgainView : UIEffectPanel
{
    readonly PopUpPanel panel;
    readonly Image heart;
    readonly TextI18N level;

    internal Button RetryBtn { get; }

    internal Button CloseBtn => panel.CloseBtn!;

    public static void OnShow() => UIManager.Instance.Show<UIAgainView>();

    public UIAgainView() => Children =
    [
        PopUpBk(),
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
        PopUp = panel = new PopUpPanel("ID1093", OnCloseBtn)
        {
            Size = new(860, 900),
            Content =
            [
                level = new TextI18N("ID30007", Lettering.Reading with { Size = 64 })
                {
                    Anchor = Anchor.Top, Offset = new(0, -50), Size = new(640, 90),
                },
                heart = new Image { Size = new(320), Offset = new(0, 90) }.Repeat(Reactions.Beat),
                RetryBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30006", OnPlayBtn)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(600, 190),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        SoundManager.Instance.PlaySound("GameLose.mp3");
        level.Args = [UserModel.Instance.CurLevel];
        heart.Sprite = Things.Portrait(UserModel.Instance.OpenInfinite ? "heart_infinite" : "heart");
    }

    void OnPlayBtn()
    {
        if (LevelGameContoller.Enter(ResChangeType.AgainGame)) OnCloseClick();
        else heart.ShakePosition(new(18, 0, 0), 0.4f);
    }

    void OnCloseBtn() => UILevelMaskView.GoHome(OnCloseClick);

    [PictureScene("again")]
    static void Picture(Host host) => LevelScenes.Show(host, 14, OnShow);
}

namespace Tumbletray.Game;

/// <summary>Introduces a makeover. Players who haven't unlocked it yet can start a level from here instead.</summary>
public sealed partial class UIHomeClothStartView : UIPopUp // alias UIMakeoverStartView
{
    readonly PopUpPanel panel;
    readonly Image picture, padlock, conditionFrame;
    readonly RectNode guests;
    readonly TextI18N text, condition;
    readonly CountdownClock countdown;

    static MakeoverModel Model => MakeoverModel.Instance;

    internal TextButton StartButton { get; }

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIMakeoverStartView>(onClosed: onClosed);

    public UIHomeClothStartView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(TextId.HomeMakeover, OnCloseClick)
        {
            Scene = new("room", groundDistance: 640), Size = new(940, 1290),
            Content =
            [
                picture = new Image { Size = new(520), Offset = new(0, 200) },
                // Two hungry cats wait for the café to open.
                guests = new RectNode("guests")
                {
                    Children =
                    [
                        new Image { Sprite = Things.SpriteOf("cat"), Size = new(230), Offset = new(-286, 66) }
                            .Hop(height: 14, riseSeconds: 0.3f, pause: 1.8f),
                        new Image { Sprite = Things.SpriteOf("biscuit"), Size = new(230), Offset = new(290, 60) }
                            .Hop(height: 18, riseSeconds: 0.26f, pause: 2.3f),
                    ],
                },
                padlock = new Image { Sprite = Things.SpriteOf("lock"), Size = new(170), Offset = new(0, 20) },
                countdown = new CountdownClock(static () => Model.SecondsLeft) { Offset = new(0, 500) },
                text = new TextI18N(TextId.HomeMakeover, TextStyles.OnPanel with { Size = 46 }) { Size = new(780, 190), Offset = new(0, -220) },
                conditionFrame = new Image(Skins.Pill)
                {
                    Size = new(500, 84), Offset = new(0, 500),
                    Children =
                    [
                        condition = new TextI18N(TextId.UnlocksAtLevel, TextStyles.OnBlue with { Size = 42 }) { Inset = new(30, 0, 30, 5), SmallestSize = 28, Wrap = false },
                    ],
                },
                StartButton = new TextButton(TextId.Start, OnStartTapped)
                {
                    Anchor = Anchor.Bottom, Size = new(560, 176), Offset = new(0, 120),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        bool isLocked = !Model.HasMakeover;
        if (Model.Makeover is { } makeover)
        {
            panel.Title.SetText(makeover.StartTitle);
            text.SetText(makeover.StartDes);
            picture.Sprite = Things.LargeSpriteOf(makeover.StartIcon);
            guests.Active = makeover.StartIcon == "makeover_cafe";
        }
        condition.SetText(TextId.UnlocksAtLevel, MakeoverModel.UnlockLv);
        conditionFrame.Active = padlock.Active = isLocked;
        countdown.Active = !isLocked;
        StartButton.Text.SetText(isLocked ? TextId.Play : TextId.Start);
    }

    /// <summary>
    /// Opens the makeover, or a level if the makeover is locked. This view stays open but invisible in front of the makeover, so that the
    /// hall's next pop-up waits until the player has left the makeover.
    /// </summary>
    void OnStartTapped()
    {
        if (!Model.HasMakeover)
        {
            HallHome.Instance?.EnterLevel();
            Close();
            return;
        }
        Model.Start();
        LetsTouchesThrough = true;
        UIMakeoverView.OnShow(Close);
        Run(FadeOut());
    }

    /// <summary>Fades this view out once the makeover behind it is drawn.</summary>
    IEnumerator<Wait> FadeOut()
    {
        yield return Wait.Frame;
        yield return PendingViews.AllReady;
        this.FadeTo(0, 0.15f).Unscaled();
    }
}

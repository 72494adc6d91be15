/*
 * Builds the pop-up once in the constructor and animates it in Refresh, where the lightning
 * springs out of the parcel. A tap on the video button passes a callback to LevelVideos, and only
 * that callback starts the storm in the running level. Closing the panel by its own button just
 * runs OnCloseClick, so it brings no storm.
 */
namespace Tumbletray.Game;

/// <summary>The opened gift parcel. It offers a lightning storm for a video.</summary>
public sealed partial class UIGitView : UIPopUp // alias UIGiftParcelView
{
    const string FlashGift = "ID20011", LightningAtOnce = "ID20038";

    readonly Image gift, lightning;

    internal Button AdButton { get; }

    public static void OnShow() => UIManager.Instance.Show<UIGiftParcelView>();

    public UIGitView()
    {
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(FlashGift, OnCloseClick)
            {
                Scene = new("table", groundDistance: 660), Size = new(840, 1240),
                Content =
                [
                    gift = new Image { Sprite = Things.LargeSpriteOf("lihe"), Anchor = Anchor.Top, Offset = new(0, -340), Size = new(360) },
                    lightning = new Image { Sprite = Things.LargeSpriteOf("lightning"), Anchor = Anchor.Top, Offset = new(0, -230), Size = new(330) },
                    new TextI18N(LightningAtOnce, TextStyles.OnPanel with { Size = 46 }) { Anchor = Anchor.Bottom, Offset = new(0, 340), Size = new(700, 120) },
                    AdButton = new VideoButton(TextId.Watch, OnAdTapped) { Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(560, 190) },
                ],
            },
        ];
        this.PauseLevelWhileActive();
    }

    protected override void Refresh()
    {
        SoundManager.Instance.PlaySound("open_box.mp3");
        // The parcel squashes for 0.15 s and stretches for 0.12 s, then shrinks and rises together
        // from 0.27 s on. The lightning's delay of 0.28 s matches that moment.
        new Sequence()
            .Append(gift.ScaleTo(new Vector3(1.15f, 0.8f, 1), 0.15f))
            .Append(gift.ScaleTo(new Vector3(0.85f, 1.2f, 1), 0.12f))
            .Append(gift.ScaleTo(0.7f, 0.25f, Ease.OutBack))
            .Join(gift.OffsetToY(-450, 0.3f));
        lightning.ScaleTo(1, 0.45f, Ease.OutBack).From(0).Delay(0.28f);
        // A tween sets its start value only after the delay.
        lightning.Scale = Vector3.Zero;
    }

    void OnAdTapped() => LevelVideos.Show(ScheduleNode.ps_v_lvGift, () =>
    {
        // Closes first, since the level stays paused while this pop-up is active.
        OnCloseClick();
        RunningLevel.Instance.StartGiftStorm();
    });
}

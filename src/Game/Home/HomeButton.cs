namespace Tumbletray.Game;

/// <summary>Leads from the hall to the next thing to build, to the chest of a complete home, or into the next home.</summary>
sealed class HomeButton : ButtonAnimation
{
    readonly Image picture, arrow;
    readonly ProgressBar progress;

    public HomeButton() : base(Skins.OrangeButton, Open)
    {
        Size = new(176, 184);
        Children =
        [
            picture = new Image { Size = new(136), Offset = new(0, 22), KeepsShape = true },
            arrow = new Image(Bits.Star) { Size = new(70), Offset = new(52, 58), Active = false },
            progress = new ProgressBar { Anchor = Anchor.Bottom, Size = new(150, 44), Offset = new(0, 46) },
            new UIReadDot(RedDotType.Area) { Anchor = Anchor.TopRight, Offset = new(-16, -16) },
        ];
        this.Follow(Show, EventEnum.UpdateAreaLight);
        this.EachSecond(Show);
    }

    void Show()
    {
        var model = HomeModel.Instance;
        bool isComing = model.Home is null || UIHallView.Instance?.Scenery is { IsComing: true };
        picture.Sprite = Things.Portrait(HomeModel.PictureOf(model.Data.CurHomeLv));
        picture.Tint = isComing ? new(0.6f, 0.62f, 0.7f) : Colour.White;
        arrow.Active = !isComing && model.IsProcessComplete() && !model.IsAreaFinishedArea();
        if (isComing) progress.Show((long)(AreaManger.Instance.Progress * 100), 100);
        else progress.Show(model.Data.CurHomeProcess, model.Home?.UnlockStarNum ?? 0);
    }

    internal static void Open()
    {
        var model = HomeModel.Instance;
        if (model.Home is null || UIHallView.Instance?.Scenery.Home is null)
        {
            UITipView.OnShow(I18N.GetText("ID1003"));
            return;
        }
        if (!model.IsProcessComplete()) UIAreUpLvView.OnShow();
        else if (model.GetAreaRewardState() == HomeRewardState.HomRewardState_FINSHED) model.OpenBox();
        else if (!model.NextArea()) UIAreaFinishedView.OnShow();
        else SoundManager.Instance.PlaySound("appear_2.mp3");
    }
}

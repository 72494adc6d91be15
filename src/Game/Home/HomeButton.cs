namespace Tumbletray.Game;

/// <summary>Leads from the hall to the next thing to build, to the chest of a complete home, or into the next home.</summary>
sealed class HomeButton : ButtonAnimation
{
    readonly Image picture, strip;
    readonly TextI18N word;
    readonly ProgressBar progress;
    bool isComing;

    public HomeButton() : base(Skins.OrangeButton, Open)
    {
        Size = new(176, 184);
        Children =
        [
            picture = new Image { Size = new(136), Offset = new(0, 22), KeepsShape = true },
            progress = new ProgressBar { Anchor = Anchor.Bottom, Size = new(150, 44), Offset = new(0, 46) },
            strip = new Image(Skins.GreenButton)
            {
                Anchor = Anchor.Bottom, Size = new(212, 60), Offset = new(0, 40), Active = false,
                Children = [word = new TextI18N("ID425", Lettering.OnGreen with { Size = 36 }) { Inset = new(4, 0, 4, 8), SmallestSize = 24, Wrap = false }],
            },
            new UIReadDot(RedDotType.Area) { Anchor = Anchor.TopRight, Offset = new(-16, -16) },
        ];
        this.Follow(Show, EventEnum.UpdateAreaLight);
        this.EachSecond(Show);
    }

    /// <summary>What comes over the network doesn't wait for the next second.</summary>
    protected override void OnUpdate()
    {
        if (isComing) progress.ShowPart(AreaManger.Instance.Progress);
    }

    void Show()
    {
        var model = HomeModel.Instance;
        isComing = model.Home is null || UIHallView.Instance?.Scenery is { IsComing: true };
        picture.Tint = isComing ? new(0.6f, 0.62f, 0.7f) : Colour.White;
        bool isDone = !isComing && model.IsProcessComplete(), isLast = model.IsAreaFinishedArea();
        picture.Sprite = Things.Portrait(HomeModel.PictureOf(model.Data.CurHomeLv + (isDone && !isLast ? 1 : 0)));
        (strip.Active, progress.Active) = (isDone, !isDone);
        if (isDone)
        {
            word.SetKeyId(isLast ? "ID67" : "ID425");
            (strip.Sprite, word.Style) = isLast ? (Skins.Pill, Lettering.OnBlue with { Size = 36 }) : (Skins.GreenButton, Lettering.OnGreen with { Size = 36 });
        }
        else if (!isComing) progress.Show(model.Data.CurHomeProcess, model.Home?.UnlockStarNum ?? 0);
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

namespace Tumbletray.Game;

/// <summary>A button that shows how many lives from teammates wait for the player. It opens their list.</summary>
sealed class LivesBankButton : GameButton
{
    public const float ButtonHeight = 96;

    /// <summary>The number of lives at which the bar is full. With 10 unclaimed lives, the player can still ask for 5 more.</summary>
    const int Capacity = 15;

    readonly ProgressBar progress;

    public LivesBankButton()
    {
        Tapped = UITeamLivesView.OnShow;
        Children =
        [
            progress = new ProgressBar { Anchor = Anchor.Stretch(left: 0, bottom: 0.5f, right: 1, top: 0.5f), Size = new(-60, 58), Offset = new(30, 0) },
            new Image { Sprite = Things.SpriteOf("heart"), Anchor = Anchor.Left, Size = new(ButtonHeight), Offset = new(48, 2) },
        ];
        this.Listen(EventEnum.TeamLifeChange, Show);
    }

    public void Show() => progress.Show(UserService.Instance.GetTeamLifeCount(), Capacity, seconds: 0.5f);
}

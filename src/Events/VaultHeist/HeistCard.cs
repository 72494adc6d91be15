namespace Tumbletray.Game;

/// <summary>
/// A task card on the plan, with the progress, the keys that the task brings and the price of another task. A finished task is golden until
/// the player claims its keys.
/// </summary>
sealed class HeistCard : Image
{
    static readonly TextStyle textStyle = TextStyles.OnPanel with { Size = 38, Fill = 0x2B2E5E };

    readonly UIVaultHeistView page;
    readonly Image icon, rays, tick;
    readonly TextI18N title;
    readonly Label keys;
    readonly ProgressBar bar;
    readonly GameButton changeButton;
    readonly Label price;
    readonly TextButton claimButton;
    HeistTask? task;

    /// <param name="x">The distance to the right of the plan's middle.</param>
    /// <param name="pinTilt">The tilt of the pin in degrees. The card itself hangs straight, because tilted letters would look jagged.</param>
    public HeistCard(UIVaultHeistView page, float x, float pinTilt, string pinPicture)
    {
        this.page = page;
        Offset = new(x, 0);
        Size = new(340, 500);
        Children =
        [
            rays = new Image(EffectSprites.Rays) { Size = new(470), Offset = new(0, 120), Tint = new(1, 0.85f, 0.3f, 0.7f) },
            icon = new Image { Size = new(150), Offset = new(-62, 156) },
            new Image { Sprite = Things.SpriteOf("key"), Size = new(96), Offset = new(84, 164) },
            keys = new Label("", TextStyles.OnOrange with { Size = 48 }) { Offset = new(90, 108) },
            title = new TextI18N("", textStyle) { Size = new(316, 122), Offset = new(0, 20), SmallestSize = 32 },
            bar = new ProgressBar { Size = new(280, 52), Offset = new(0, -72) },
            changeButton = new GameButton(Skins.BlueButton, ReplaceTask)
            {
                Size = new(260, 118), Offset = new(0, -176),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("undo"), Size = new(64), Offset = new(-76, 8) },
                    new Image { Sprite = Things.SpriteOf("coin"), Size = new(62), Offset = new(-2, 8) },
                    price = new Label("", TextStyles.OnBlue with { Size = 48 }) { Offset = new(68, 8) },
                ],
            },
            claimButton = new TextButton(TextId.ClaimShort, Claim) { Size = new(290, 118), Offset = new(0, -176) },
            tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(170), Offset = new(0, -150) },
            new Image { Sprite = Things.SpriteOf(pinPicture), Size = new(74), Offset = new(0, 248), Angles = new(0, 0, pinTilt) },
        ];
    }

    static VaultHeistModel Heist => VaultHeistModel.Instance;

    /// <summary>Whether the slot has another task since the card was last updated.</summary>
    public bool IsOutdated => task is not null && Heist.Data.TaskListId.ElementAtOrDefault(task.Slot) != task.Row.ID;

    /// <summary>Shows a task. Its progress bar grows from the progress that the player saw last.</summary>
    /// <param name="newTask">The task to show; null hides the card.</param>
    public void SetTask(HeistTask? newTask)
    {
        task = newTask;
        Active = task is not null;
        if (task is null) return;
        Sprite = task.IsReady ? Accent.Of(0xFFC62E).Card : Skins.Card;
        Tint = task.IsReady ? Colour.White : 0xE6EAFF;
        icon.Sprite = Things.SpriteOf(ContestTasks.PictureOf(task.Row.TaskType));
        title.SetText(task.Row.TaskContent, task.Row.TaskNum);
        keys.Text = $"+{task.Row.Rewards}";
        bar.Show(Math.Min(task.SeenProgress, task.Row.TaskNum), task.Row.TaskNum);
        if (task.Progress > task.SeenProgress) bar.Show(Math.Min(task.Progress, task.Row.TaskNum), task.Row.TaskNum, seconds: 0.5f);
        price.Text = $"{VaultHeistModel.GetRefTaskSpend(task.Slot)}";
        rays.Active = task.IsReady;
        claimButton.Active = task.IsReady;
        changeButton.Active = task is { IsReady: false, IsClaimed: false };
        tick.Active = task.IsClaimed;
        Alpha = task.IsClaimed ? 0.75f : 1;
    }

    void ReplaceTask()
    {
        if (task is null) return;
        int coins = VaultHeistModel.GetRefTaskSpend(task.Slot);
        if (!UserModel.Instance.IsEnough(coins, ItemType.Coin)) UIShopview.OnShow();
        else if (Heist.ChangeTaskBySolt(task))
        {
            // The second half of a slow double tap would pay for yet another task.
            changeButton.IgnoreTapsForAMoment();
            SoundManager.Instance.PlaySound("SpinShuffle.mp3");
            new Sequence()
                .Append(this.ScaleTo(new Vector3(0, 1.06f, 1), 0.14f, Ease.InQuad))
                .Call(UpdateTask)
                .Append(this.ScaleTo(1, 0.3f, Ease.OutBack));
        }
        // Nothing was bought. The slot may have a new day's task by now.
        else UpdateTask();
    }

    void Claim()
    {
        if (task is null) return;
        if (Heist.Claim(task)) page.FlyKeys(keys, task.Row.Rewards);
        UpdateTask();
    }

    /// <summary>Shows the task that its slot has now.</summary>
    void UpdateTask() => SetTask(Heist.TaskList.FirstOrDefault(current => current.Slot == task?.Slot));
}

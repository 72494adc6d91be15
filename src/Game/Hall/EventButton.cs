namespace Tumbletray.Game;

/// <summary>
/// A <see cref="HallButtonInfo"/> on the screen: its emblem, a plate with progress and countdown below it, and a badge in the corner. The
/// <see cref="EventColumn"/> updates it.
/// </summary>
sealed class EventButton : GameButton
{
    const float FillSeconds = 0.5f, NextStageDelay = 0.8f, PlateWidth = 164, LineHeight = 38, LargestEmblem = 152;

    /// <summary>The part of the plate's height that its rim and thick lower edge take up. The rest is for the lines of text.</summary>
    const float EdgeHeight = 16;

    /// <summary>The positions of the right ends of a badge and of a red dot, relative to the upper right corner.</summary>
    static readonly Vector2 badgePosition = new(2, -40), dotPosition = new(2, -12);

    public static readonly Vector2 CellSize = new(164, 220);

    readonly HallButtonInfo description;
    readonly float plateHeight, emblemX;
    readonly Image? plate, badge, shine, padlock;
    readonly Label? plateText, badgeText, nextWinText;
    readonly ProgressBar? bar;
    readonly RewardCell? rewardCell;
    readonly RedDot? dot;
    (long Done, long Goal, int Stage)? shownProgress;
    int shownRank;
    bool isDownloading, isNew;

    public EventButton(HallButtonInfo description)
    {
        this.description = description;
        Tapped = description.Tapped;
        Size = CellSize;
        bool hasText = description.SecondsLeft is not null || description.CallToAction is not null;
        bool hasProgress = description.Progress is not null || description.NextWinValue is not null;
        int lines = (hasText ? 1 : 0) + (hasProgress ? 1 : 0);
        plateHeight = lines > 0 ? lines * LineHeight + EdgeHeight : 0;
        float emblemSize = MathF.Min(CellSize.Y - plateHeight, LargestEmblem);
        // The emblem stands on the plate, but never below the middle of the cell.
        float emblemY = MathF.Max(plateHeight + emblemSize / 2 - CellSize.Y / 2, 0);
        if (description.IsGlowing is not null)
        {
            shine = new Image(EffectSprites.Glow) { Size = new(210), Offset = new(0, emblemY), Tint = new(1, 0.95f, 0.6f), Active = false };
            Add(shine.Repeat(Reactions.Beat));
        }
        // A reward or a badge needs room, so the emblem moves aside.
        bool hasBadge = description.Badge is not null || description.Rank is not null;
        if (description.Reward is not null) emblemX = -34;
        else if (hasBadge) emblemX = -16;
        Icon = Add(new Image { Sprite = Things.SpriteOf(description.Picture), Size = new(emblemSize), Offset = new(emblemX, emblemY) });
        if (description.Reward is not null) rewardCell = Add(new RewardCell(width: 104) { Offset = new(42, emblemY + 4) });
        if (lines > 0) plate = Add(new Image { Anchor = Anchor.Bottom });
        Vector2 firstLine = new(0, -EdgeHeight / 2 - LineHeight / 2);
        if (description.Progress is not null)
            bar = plate!.Add(new ProgressBar { Anchor = Anchor.Top, Size = new(PlateWidth - 12, LineHeight + 6), Offset = firstLine });
        if (description.NextWinValue is not null)
            nextWinText = plate!.Add(new Label("", TextStyles.OnOrange with { Size = 44 }) { Anchor = Anchor.Top, Offset = firstLine, Wrap = false });
        if (hasText) plateText = plate!.Add(new Label { SmallestSize = 28, Wrap = false });
        if (description.IsLocked is not null) padlock = Add(new Image { Sprite = Things.SpriteOf("lock"), Size = new(88), Offset = new(44, emblemY - 38) });
        if (hasBadge)
        {
            badge = Add(new Image { Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Offset = badgePosition });
            badgeText = badge.Add(new Label("", TextStyles.OnBlue with { Size = 32 }) { Offset = new(0, 4), Wrap = false });
        }
        else if (description.RedDot is { } type) dot = AddDot(new RedDot(type));
        else if (description.PendingCount is { } getCount) dot = AddDot(new RedDot(getCount));
    }

    RedDot AddDot(RedDot dot)
    {
        dot.Anchor = Anchor.TopRight;
        dot.Pivot = new(1, 0.5f);
        dot.Offset = dotPosition;
        return Add(dot);
    }

    /// <summary>The emblem, on which rewards land.</summary>
    public Image Icon { get; }

    /// <summary>The number of things that wait for the player behind this button.</summary>
    public int PendingCount
    {
        get
        {
            if (isNew) return 1;
            if (description.PendingCount is { } getCount) return getCount();
            return description.RedDot is { } type ? GameController.Instance.RedDots.Count(type) : 0;
        }
    }

    /// <summary>Updates everything except the progress bar.</summary>
    public void Refresh()
    {
        isNew = description.IsNew?.Invoke() == true;
        string? callToAction = isNew ? I18N.GetText(TextId.Start) : description.CallToAction?.Invoke();
        bool isLocked = !isNew && description.IsLocked?.Invoke() == true;
        float? downloaded = isNew ? null : description.DownloadProgress?.Invoke();
        isDownloading = downloaded is not null;
        UpdatePlate(callToAction, isLocked);
        if (rewardCell is not null)
        {
            rewardCell.Alpha = isNew ? 0 : 1;
            Icon.Offset = Icon.Offset with { X = isNew ? 0 : emblemX };
        }
        if (badge is not null) badge.Active = false;
        if (isNew) return;
        if (bar is not null) bar.FullText = description.FullText?.Invoke();
        if (description.CurrentPicture is { } getPicture) Icon.Sprite = Things.SpriteOf(getPicture());
        // The dot can change when a new day begins, without a call to UpdateDot.
        dot?.Refresh();
        UpdateBadge();
        if (shine is not null) shine.Active = description.IsGlowing!();
        Icon.Tint = isLocked || isDownloading ? new(0.6f, 0.62f, 0.7f) : Colour.White;
        if (padlock is not null) padlock.Active = isLocked;
        if (downloaded is not { } fraction) return;
        bar?.ShowFraction(fraction);
        // After the download, the bar jumps to the event's progress instead of filling up to it.
        shownProgress = null;
    }

    /// <param name="callToAction">The word that replaces everything else on the plate, or null.</param>
    void UpdatePlate(string? callToAction, bool isLocked)
    {
        bool isInviting = callToAction is not null && !isLocked;
        string? nextWinValue = description.NextWinValue?.Invoke();
        // The value is empty once wins don't count any more.
        bool isTextOnly = callToAction is not null || nextWinValue == "";
        bool isTextInSecondLine = !isTextOnly && (bar is not null || nextWinText is not null);
        if (plate is not null)
        {
            plate.Sprite = isInviting ? Skins.GreenButton : Skins.Pill;
            plate.Size = new(PlateWidth, isTextOnly ? LineHeight + EdgeHeight : plateHeight);
            plate.Offset = new(0, plateHeight / 2);
        }
        if (plateText is not null)
        {
            plateText.Style = (isInviting ? TextStyles.OnGreen : TextStyles.OnBlue) with { Size = 36, OutlineWidth = 0.11f };
            plateText.Inset = new(4, isTextInSecondLine ? LineHeight + EdgeHeight / 2 : 0, 4, 5);
            plateText.Text = callToAction ?? FormatCountdown();
        }
        if (bar is not null) bar.Active = callToAction is null;
        if (nextWinText is not null)
        {
            nextWinText.Active = !isTextOnly;
            nextWinText.Text = nextWinValue!;
        }
    }

    string FormatCountdown() =>
        description.SecondsLeft?.Invoke() is >= 1 and var seconds ? Utility.TimeBriefStr(seconds) : I18N.GetText(TextId.Ended);

    void UpdateBadge()
    {
        if (badge is null || badgeText is null) return;
        if (description.Rank is { } getRank)
        {
            int rank = getRank();
            ShowRankChange(rank);
            badgeText.Text = rank > 0 ? $"#{rank}" : "?";
        }
        else badgeText.Text = description.Badge!() ?? "";
        bool hasPending = PendingCount > 0;
        badge.Active = badgeText.Text != "" || hasPending;
        // Long words must not extend beyond the screen.
        float scale = MathF.Min(1, (CellSize.X - 16) / MathF.Max(badgeText.Width, 1));
        badgeText.Scale = new(scale);
        // A number of waiting things is shown as a red dot, as on all other buttons.
        bool isDot = hasPending && badgeText.Text is { Length: 1 or 2 } text && text.All(char.IsAsciiDigit);
        badgeText.Style = (hasPending ? TextStyles.OnRed : TextStyles.OnBlue) with { Size = 32 };
        badgeText.Offset = new(0, isDot ? 0 : 4);
        if (isDot)
        {
            badge.Sprite = Skins.RedDot;
            badge.Size = new(56);
        }
        else
        {
            badge.Sprite = hasPending ? Skins.RedButton : Skins.BlueButton;
            badge.Size = new(MathF.Max(badgeText.Width * scale + 22, 52), 54);
        }
    }

    /// <summary>
    /// Moves the progress bar to the player's current progress. When a new stage has begun, the bar first runs to the end of the old one,
    /// which is celebrated.
    /// </summary>
    /// <param name="isHeld">
    /// Whether new progress waits for the rewards of the last level. A new round is shown at once, because the old one's progress would be wrong.
    /// </param>
    public void UpdateProgress(bool isHeld = false)
    {
        if (bar is null || isDownloading || isNew) return;
        var (done, goal) = description.Progress!();
        int stage = description.Stage?.Invoke() ?? 0;
        var progress = (done, goal, stage);
        if (progress == shownProgress) return;
        bool isNewRound = description.Stage is not null && shownProgress is { } shown
            && (stage < shown.Stage || stage == shown.Stage && done < shown.Done);
        if (isHeld && !isNewRound) return;
        var previous = shownProgress;
        shownProgress = progress;
        if (previous is not { } old)
        {
            ShowProgress(seconds: 0);
            return;
        }
        // No progress towards a new goal means a fresh start, such as a new round of the event.
        bool isNextStage = description.Stage is null ? old.Goal != goal && done != 0 : stage > old.Stage;
        if (!isNextStage)
        {
            ShowProgress(FillSeconds);
            return;
        }
        bar.Show(old.Goal, old.Goal, FillSeconds);
        After(FillSeconds, Celebrate);
        After(NextStageDelay, () =>
        {
            if (shownProgress != progress) return;
            bar.Show(0, goal);
            ShowProgress(FillSeconds);
        });

        void ShowProgress(float seconds)
        {
            bar.Show(done, goal, seconds);
            if (rewardCell is null) return;
            var reward = description.Reward!();
            rewardCell.Active = reward is not null;
            if (reward is not null) rewardCell.Init(reward);
        }
    }

    /// <summary>If the player's rank has changed since the last update, shows by how many places.</summary>
    void ShowRankChange(int rank)
    {
        int placesGained = shownRank > 0 && rank > 0 ? shownRank - rank : 0;
        shownRank = rank;
        if (placesGained == 0) return;
        bool hasRisen = placesGained > 0;
        var sign = Add(new Image(hasRisen ? Skins.GreenButton : Skins.RedButton)
        {
            Size = new(128, 72), Offset = Icon.Offset,
            Children =
            [
                // The arrow in the picture points left.
                new Image(Things.SpriteOf("arrow")) { Size = new(46), Offset = new(-32, 4), Angles = new(0, 0, hasRisen ? -90 : 90) },
                new Label($"{Math.Abs(placesGained)}", TextStyles.OnGreen with { Size = 42 }) { Offset = new(22, 6) },
            ],
        });
        sign.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
        sign.OffsetToY(Icon.Offset.Y + (hasRisen ? 60 : -60), 1, Ease.InQuad).Delay(0.8f);
        sign.FadeTo(0, 0.5f).Delay(1.3f);
        sign.Destroy(2);
    }

    void Celebrate()
    {
        Add(new RectNode { Offset = Icon.Offset, Components = [new Particles(ParticleEffects.Flash), new Particles(ParticleEffects.Merge)] }).Destroy(1);
        Icon.Pulse();
    }
}

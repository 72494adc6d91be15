namespace Tumbletray.Game;

/// <summary>
/// The season pass as a path that leads up to a box of coins. Gifts for everybody are on the left, those of the golden pass on the right.
/// When the page opens, keys that were collected since it was last open fill the bar.
/// </summary>
public sealed partial class UIGatePass : UIPage // alias UISeasonPassView
{
    const float FillSeconds = 0.3f, HeaderHeight = 530;

    /// <summary>The kinds of rows in the list: levels with gifts, and the box of coins as the last level.</summary>
    const int LevelRow = 0, BoxRow = 1;

    /// <summary>
    /// The position of the current level in the visible part of the list, from 0 (top) to 1 (bottom), while there are gifts to claim. It is
    /// further up than <see cref="RewardPath.CurrentStepPosition"/>, so that the "Claim" button doesn't cover them.
    /// </summary>
    const float PositionAboveButton = 0.57f;

    /// <summary>The largest number of levels, or of batches of keys for the box, to show in the animation.</summary>
    const int MaxAnimatedLevels = 8;

    static readonly Accent golden = Accent.Of(0xFFB01E);

    readonly Label levelText;
    readonly ProgressBar keyBar;
    readonly RectNode emblem;
    readonly ListView<PassRow> rows;
    /// <summary>The progress that the player sees. During the animation it is behind the real one.</summary>
    ShownProgress shown;

    static PassModel Pass => PassModel.Instance;

    internal Button BuyButton { get; }

    internal TextButton ClaimAllButton { get; }

    /// <summary>Scrolls to the row of a level and returns it.</summary>
    internal UIGatePassItem? ScrollToRow(int level)
    {
        rows.ScrollTo(IndexOf(level));
        return rows.VisibleRowAt(IndexOf(level)) as UIGatePassItem;
    }

    /// <summary>Returns the index of a level in the list, which starts with the last level.</summary>
    static int IndexOf(int level) => PassModel.MaxLevel - level;

    static int LevelAt(int index) => PassModel.MaxLevel - index;

    static float CurrentLevelPosition => Pass.GetPassAwardNum() > 0 ? PositionAboveButton : RewardPath.CurrentStepPosition;

    float HeightOf(int index) => index == 0 ? PassBoxRow.RowHeight : UIGatePassItem.HeightOf(LevelAt(index), shown.Level);

    /// <summary>The page isn't kept after it is closed, because its look depends on the season.</summary>
    protected override bool IsKept => false;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UISeasonPassView>(onClosed: onClosed);

    public UIGatePass() : base(
        SeasonTheme.Current.SceneryName, SeasonTheme.Current.Colour, TextId.SeasonPass, () => Pass.SecondsLeft, UIGatePassDetail.OnShow)
    {
        Content =
        [
            rows = new ListView<PassRow>(
                static kind => kind == BoxRow ? new PassBoxRow() : new UIGatePassItem(),
                (row, i) => row.Init(LevelAt(i), shown))
            {
                Anchor = Anchor.Fill, Margin = HeaderHeight, Count = PassModel.MaxLevel, HeightOf = HeightOf,
                KindOf = static i => i == 0 ? BoxRow : LevelRow,
            },
            new RectNode("keys")
            {
                Anchor = Anchor.Top, Offset = new(0, -406),
                Children =
                [
                    keyBar = new ProgressBar { Size = new(600, 72), Offset = new(70, 0) },
                    new Image { Sprite = Things.SpriteOf("key"), Size = new(128), Offset = new(-216, 4) },
                    emblem = new Image { Sprite = Things.SpriteOf(SeasonTheme.Current.Charm), Size = new(184), Offset = new(-350, 8) },
                    new Image(Skins.OrangeButton)
                    {
                        Offset = new(-350, -84), Size = new(104, 88),
                        Children =
                        [
                            levelText = new Label("", TextStyles.OnOrange with { Size = 50 }) { Inset = new(8, 4, 8, 16), SmallestSize = 30, Wrap = false },
                        ],
                    },
                ],
            },
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 170), Gap = 36,
                Children =
                [
                    BuyButton = new TextButton(TextId.GoldenPass, () => UIGoldenPassView.OnShow())
                    {
                        Style = new(golden.Button, golden.TextStyle), Size = new(450, 172),
                    },
                    ClaimAllButton = new TextButton(TextId.ClaimAll, OnClaimAllTapped) { Size = new(480, 172) },
                ],
            },
        ];
        this.Listen(EventEnum.UpdatePass, UpdateContent);
    }

    protected override void Refresh()
    {
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_battlePass);
        int level = Pass.Data.Level;
        int firstAnimatedLevel = Math.Clamp(Pass.Data.LastLevel, level - MaxAnimatedLevels, level);
        shown = new(firstAnimatedLevel, Pass.LastSeenBoxCoins);
        // The progress counts as seen even if the player leaves before the animation ends.
        Pass.OpenPassView();
        StopRoutines();
        UpdateContent();
        Run(PlayProgress());
        Run(PlayUnlock());
    }

    void UpdateContent()
    {
        BuyButton.Active = Pass.IsGoldenPassOffered;
        int claimable = Pass.GetPassAwardNum();
        ClaimAllButton.Active = claimable > 0;
        ClaimAllButton.Text.SetText(claimable > 1 ? TextId.ClaimAll : TextId.Claim);
        ShowLevelNumber();
        if (shown.Level == Pass.Data.Level) ShowKeys(seconds: 0);
        else keyBar.Show(0, PassModel.KeysOf(shown.Level));
        rows.Refresh();
    }

    /// <summary>Shows the number of the level. Players see the second level as number 1.</summary>
    void ShowLevelNumber() => levelText.Text = $"{shown.Level - 1}";

    void ShowKeys(float seconds)
    {
        var (keys, neededKeys) = Pass.Progress;
        keyBar.FullText = Pass.FullText;
        keyBar.Show(keys, neededKeys, seconds);
    }

    /// <summary>
    /// Plays the progress since the page was last open. Level after level fills while the list scrolls up, then the box gets its coins.
    /// </summary>
    IEnumerator<Wait> PlayProgress()
    {
        int reachedLevel = Pass.Data.Level;
        int newBatches = (Pass.BoxCoins - shown.BoxCoins) / PassModel.CoinsPerBatch;
        rows.ScrollTo(IndexOf(shown.Level), alignment: CurrentLevelPosition);
        // The list scrolls faster than new pictures can be drawn.
        const int visibleLevelsAhead = 2;
        if (shown.Level < reachedLevel) yield return Host.Current.PendingViews.Draw(this, GiftsUpTo(reachedLevel + visibleLevelsAhead));
        yield return 0.4f;
        while (shown.Level < reachedLevel)
        {
            int level = shown.Level;
            rows.VisibleRowAt(IndexOf(level))?.PlayFill(FillSeconds * 0.9f);
            yield return PlayFullBar(PassModel.KeysOf(level));
            shown = shown with { Level = level + 1 };
            ShowLevelNumber();
            rows.Refresh();
            rows.ScrollTo(IndexOf(level + 1), FillSeconds * 0.8f, CurrentLevelPosition);
            rows.VisibleRowAt(IndexOf(level))?.ShowCompleted();
        }
        if (reachedLevel == PassModel.MaxLevel && newBatches > 0)
        {
            for (int i = 0; i < Math.Min(newBatches, MaxAnimatedLevels); i++) yield return PlayFullBar(PassModel.KeysPerBatch);
            ShowKeys(FillSeconds);
            if (rows.VisibleRowAt(0) is { } box)
            {
                bool haveCoinsLanded = false;
                int newCoins = newBatches * PassModel.CoinsPerBatch;
                RewardAnimator.Instance.FlyIconRun("coin", newCoins, box, onAllLanded: () => haveCoinsLanded = true);
                yield return Wait.Until(() => haveCoinsLanded);
            }
            shown = shown with { BoxCoins = Pass.BoxCoins };
            rows.VisibleRowAt(0)?.PlayFill(FillSeconds * 2);
        }
        else ShowKeys(FillSeconds);
    }

    /// <summary>Creates the gifts of all levels after the one that the player sees, up to another one.</summary>
    IEnumerable<Node> GiftsUpTo(int lastLevel)
    {
        // The last row has no gifts, but the box of coins.
        for (int level = shown.Level + 1; level <= Math.Min(lastLevel, PassModel.MaxLevel - 1); level++)
            foreach (bool isFree in (bool[])[true, false])
            {
                var gift = new UIGatePassItemReward(isFree);
                gift.Init(level, shown.Level);
                yield return gift;
            }
    }

    /// <summary>Fills the key bar from empty to full, and returns how many seconds this takes.</summary>
    float PlayFullBar(int keys)
    {
        keyBar.FullText = null;
        keyBar.Show(0, keys);
        keyBar.Show(keys, keys, FillSeconds * 0.9f);
        After(FillSeconds * 0.9f, () =>
        {
            SoundManager.Instance.PlaySound("common_collect.mp3");
            emblem.Pulse();
            emblem.Add(new RectNode { Components = [new Particles(ParticleEffects.Landing)] });
        });
        return FillSeconds;
    }

    /// <summary>After the purchase of the golden pass, opens all of its locks as soon as the player can see them.</summary>
    IEnumerator<Wait> PlayUnlock()
    {
        yield return Wait.Until(() =>
            Pass.IsUnlockAnimationDue && shown.Level == Pass.Data.Level && !UIManager.Instance.IsOpen<UIGoldenPassBoughtView>());
        yield return 0.5f;
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        Pass.ChangeUnLockPlayStatus(false);
        for (int i = 0; i < rows.Count; i++) rows.VisibleRowAt(i)?.PlayUnlock();
    }

    void OnClaimAllTapped()
    {
        var rewards = Pass.ClaimAll();
        UpdateContent();
        UIRewardsView.OnShow(rewards, occasion: AwardType.GatePass);
    }
}

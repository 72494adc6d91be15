namespace Tumbletray.Game;

/// <summary>
/// The page after the end of a week. The player's cup leaps to the next step, stays or falls back, and the player gets a prize. Players who
/// have risen, or stay at the highest cup, find it in a chest; otherwise it flies straight to the counters. The page settles the week as
/// soon as the final scores are known, before the animation starts.
/// </summary>
public sealed partial class UIWeekRankReult : UIPage
{
    const float LeapSeconds = 0.7f;

    readonly RectNode cupLayer, result;
    readonly TextI18N place, sentence;
    readonly Stack prizes;
    readonly TextButton claim;
    readonly Spinner spinner;
    IReadOnlyList<RewardFlight> unseenPrizes = [];
    RewardCell[] cells = [];

    static WeekRankModel WeekRank => WeekRankModel.Instance;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action? next = null) => UIManager.Instance.Show<UIWeekRankReult>(onClosed: next);

    public UIWeekRankReult() : base("weekrank", 0xE8562A, TextId.WeeklyCup, secondsLeft: static () => 0) => Content =
    [
        cupLayer = new RectNode("cups") { Anchor = Anchor.Top },
        spinner = new Spinner { Offset = new(0, -300) },
        result = new RectNode("result")
        {
            Anchor = Anchor.Fill,
            Children =
            [
                place = new TextI18N("", TextStyles.OnOrange with { Size = 120 })
                {
                    Anchor = Anchor.Top, Offset = new(0, -1160), Size = new(900, 150), Wrap = false,
                },
                sentence = new TextI18N("", TextStyles.OnOrange with { Size = 62 })
                {
                    Anchor = Anchor.Top, Offset = new(0, -1330), Size = new(940, 150), SmallestSize = 40,
                },
                prizes = new Stack { Anchor = Anchor.Top, Offset = new(0, -1590), Gap = 24 },
                claim = new TextButton(TextId.Claim, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Size = new(560, 190), Offset = new(0, 190),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        StopRoutines();
        unseenPrizes = [];
        int stage = WeekRank.Data.Stage;
        Scenery.Landscape = Trophies.Landscape(stage);
        var (light, shadow, cup) = UIWeekRankView.CreateCurrentCup(stage);
        cupLayer.Children = [light, shadow, cup];
        result.Active = false;
        spinner.Active = true;
        CloseBtn.Active = true;
        WeekRank.Result.Await(this, () =>
        {
            unseenPrizes = WeekRank.Result.Settle()!;
            prizes.Children = cells = [.. unseenPrizes.Select(static prize => new RewardCell(prize.Reward, 226, Skins.Card))];
            Run(ShowResult(WeekRank.LastWeek!));
        });
    }

    IEnumerator<Wait> ShowResult(WeekResult week)
    {
        spinner.Active = false;
        CloseBtn.Active = false;
        bool isRising = week.NextCup > week.Cup;
        bool isFalling = week.NextCup < week.Cup;
        place.SetText(TextId.Rank, week.Place);
        place.Active = week.Place > 0;
        sentence.SetText(TextIdFor(week));
        result.Active = true;
        foreach (var part in (RectNode[])[place, sentence, prizes, claim]) part.Scale = Vector3.Zero;
        place.ScaleTo(1, 0.35f, Ease.OutBack);
        if (isRising || isFalling) yield return Wait.For(MoveCup(week));
        if (!isFalling)
        {
            SoundManager.Instance.PlaySound("ballom_Flower.mp3");
            cupLayer.Add(new RectNode { Offset = new(0, -700), Components = [new Particles(ParticleEffects.Confetti)] }).Destroy(4);
        }
        sentence.ScaleTo(1, 0.3f, Ease.OutBack);
        prizes.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.15f);
        claim.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.3f);
    }

    static string TextIdFor(WeekResult week)
    {
        const string risen = "ID1229", fallen = "ID1231", highest = "ID1240", stays = "ID1230";
        if (week.NextCup > week.Cup) return risen;
        if (week.NextCup < week.Cup) return fallen;
        return week.Cup == Trophies.Cups.Count - 1 ? highest : stays;
    }

    /// <summary>Lets the cup leap to the step of the next week's cup, and turns it into that cup.</summary>
    IEnumerator<Wait> MoveCup(WeekResult week)
    {
        bool isRising = week.NextCup > week.Cup;
        // The landscape for the next cup already has the wide step on which the cup lands.
        var landscape = Trophies.Landscape(week.NextCup);
        var nextCup = Things.LargeSpriteOf(Trophies.CupCharacters[week.NextCup]);
        var landscapeImage = new Image(landscape.ForWindow(Host.Current.WindowUnitsWide));
        yield return Host.Current.PendingViews.Draw(this, [landscapeImage, new Image(nextCup)]);
        Scenery.Landscape = landscape;
        var (light, shadow, cup) = UIWeekRankView.CreateCurrentCup(week.NextCup);
        cupLayer.Children = [light, shadow, cup];
        light.Active = shadow.Active = false;
        cup.StopTweens();
        Vector2 from = Trophies.CupPosition(current: week.NextCup, cup: week.Cup) + new Vector2(0, 120), to = cup.Offset;
        cup.Sprite = Things.LargeSpriteOf(Trophies.CupCharacters[week.Cup]);
        cup.Offset = from;
        cup.Scale = new(0.8f);
        yield return 0.5f;
        SoundManager.Instance.PlaySound(isRising ? "whoosh.mp3" : "3stage_fail1.mp3");
        new Sequence()
            .Append(cup.OffsetTo((from + to) / 2 + new Vector2(0, isRising ? 420 : 250), LeapSeconds / 2, Ease.OutQuad))
            .Append(cup.OffsetTo(to, LeapSeconds / 2, Ease.InQuad));
        cup.ScaleTo(1, LeapSeconds);
        yield return LeapSeconds;
        cup.Sprite = nextCup;
        light.Active = shadow.Active = true;
        cupLayer.Add(new RectNode
        {
            Offset = cup.Offset, Components = [new Particles(ParticleEffects.Flash), new Particles(isRising ? ParticleEffects.Popper : ParticleEffects.Puff)],
        }).Destroy(3);
        cup.Pulse();
    }

    /// <summary>
    /// Closes the page and shows the prize, which has already been granted. It is in a chest that opens by itself, or flies to the
    /// counters.
    /// </summary>
    public override void OnCloseClick()
    {
        var rewards = unseenPrizes;
        unseenPrizes = [];
        var next = CloseForNextView();
        if (WeekRank.LastWeek is { IsRisenOrHighest: true } week)
        {
            UIRewardBoxView.OnShow(rewards, next, UIRewardBoxView.ChestNumberOf(WeekRankModel.ChestOf(week.Place)), opensByItself: true);
            return;
        }
        // The hall's counters are visible again, so the prizes can fly there.
        for (int i = 0; i < rewards.Count; i++) RewardAnimator.Instance.FlyFromPicture(rewards[i], cells[i].Icon, delay: 0.15f * i);
        next();
    }
}

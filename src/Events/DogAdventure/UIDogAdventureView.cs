namespace Tumbletray.Game;

/// <summary>The page of Puppy's Way Home: a path between two fences, seen from the stone on which the puppy sits.</summary>
public sealed partial class UIDogAdventureView : UIPage
{
    /// <summary>The colours of paw prints: for wins, and for levels that are still to be won.</summary>
    static readonly Colour doneColour = new(0.62f, 0.36f, 0.2f), pendingColour = new(1, 0.96f, 0.84f);

    readonly StepPath path;
    readonly RectNode pawPrints;
    readonly GameButton rewardsButton;
    readonly PlayButton nextButton;

    /// <summary>The last stone that the puppy has reached on the page. Rewards up to it are no longer on the path.</summary>
    int seenStone;

    static DogAdventureModel Model => DogAdventureModel.Instance;

    /// <param name="onClosed">Called when the player has left the page.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIDogAdventureView>(onClosed: onClosed);

    public UIDogAdventureView() : base("dogpath", 0xF29F05, DogAdventureModel.PuppysWayHome, static () => Model.SecondsLeft, ShowHelp)
    {
        Content =
        [
            // A tap anywhere speeds up the puppy's walk.
            new Button { Anchor = Anchor.Fill, Tapped = () => path!.SpeedUp() },
            pawPrints = new RectNode("prints"),
            path = new StepPath(FenceLane.Plan, Scenery, Things.SpriteOf("puppy", 500, Things.AnglesFrom(side: 20, above: 20)), height: 500)
            {
                RewardsAt = stone => stone <= seenStone ? [] : Model.RewardsAt(stone), SignColour = 0x7A4A1C,
            },
            rewardsButton = new GameButton(Skins.Card, Claim) { Anchor = Anchor.Bottom, Offset = new(0, 390), PreloadsWhileInactive = true },
            nextButton = new PlayButton(this, static () => Model.CanPlay, () => rewardsButton!.Active ? Claim : null)
            {
                Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 190),
            },
        ];
    }

    static void ShowHelp() => UIPictureHelpView.OnShow(
        DogAdventureModel.PuppysWayHome,
        ("garden", "puppy", "ID35611"), // Every level you win is a paw print on the way home.
        ("garden", "gift", "ID35612"), // There is a treat on each stone. Take it!
        ("garden", "kennel", "ID35613")); // Lose a level, and the prints to the next stone are gone.

    protected override void Refresh()
    {
        path.LastStep = Model.MaxLv;
        var data = Model.Data;
        int from = Math.Min(data.CatLastLevel, data.CatLevel), to = data.CatLevel;
        // On a new stone, all paw prints are new.
        int seenPrints = from < to ? 0 : Math.Min(data.CatLastStep, data.CatCurStep);
        // The next visit starts at the current position.
        Model.UpdateLastLv();
        nextButton.Active = false;
        seenStone = from;
        path.StandOn(from);
        if (from == to) Arrive(seenPrints);
        else
        {
            // These appear when the puppy arrives.
            ShowRewards();
            rewardsButton.Active = false;
            pawPrints.Children = [new Image(FenceLane.PawPrint) { Active = false, PreloadsWhileInactive = true }];
            path.PrepareWalk(from, to);
            After(0.4f, () => path.Walk(from, to, () => Arrive(seenPrints: 0)));
        }
    }

    /// <summary>Shows the new paw prints one after another, and the unclaimed rewards above the button.</summary>
    /// <param name="seenPrints">The number of paw prints that the player has already seen.</param>
    void Arrive(int seenPrints)
    {
        seenStone = Model.Data.CatLevel;
        path.UpdateRewards();
        ShowRewards();
        // Each win on the way to the next stone is a paw print.
        int count = Model.WinsToNextStone;
        pawPrints.Children = [.. Enumerable.Range(0, count).Select(i => CreatePawPrint(i, count, seenPrints))];
        nextButton.Active = true;
        nextButton.ScaleTo(1, 0.25f, Ease.OutBack).From(0.4f);
    }

    /// <summary>Creates a paw print between the puppy's stone and the next one, left and right in turn.</summary>
    Image CreatePawPrint(int index, int count, int seenPrints)
    {
        // The prints lie between the puppy's stone, at 0, and the next one, at 1.
        float progress = 0.34f + 0.3f * index / Math.Max(count - 1, 1), scale = Trail.SizeAt(progress);
        Vector2 position = FenceLane.Plan.StepPosition(progress), direction = FenceLane.Plan.StepPosition(progress + 0.05f) - position;
        float side = index % 2 == 0 ? -17 : 17;
        var print = new Image(FenceLane.PawPrint)
        {
            Size = new(84 * scale), Offset = position + new Vector2(side * scale, 0),
            Angles = new(0, 0, MathF.Atan2(-direction.X, direction.Y) * 180 / MathF.PI), Tint = index < seenPrints ? doneColour : pendingColour,
        };
        if (index >= seenPrints && index < Model.Data.CatCurStep) After(0.3f * (index - seenPrints + 1), () =>
        {
            print.Tint = doneColour;
            print.ScaleTo(1, 0.25f, Ease.OutBack).From(1.8f);
            SoundManager.Instance.PlaySound("pop.mp3");
        });
        return print;
    }

    /// <summary>Shows the unclaimed rewards above the button. The button then claims them before it leads to the next level.</summary>
    void ShowRewards()
    {
        var rewards = Model.UnclaimedRewards;
        rewardsButton.Active = rewards.Count > 0;
        rewardsButton.Size = new(70 + 140 * rewards.Count, 190);
        rewardsButton.Children = [new Stack { Gap = 12, Offset = new(0, 6), Children = [.. rewards.Select(static reward => new RewardCell(reward, 128))] }];
        rewardsButton.NormalScale = MathF.Min(1, 1000 / rewardsButton.Size.X);
        nextButton.UpdateText();
    }

    void Claim()
    {
        var rewards = Model.ClaimRewards();
        ShowRewards();
        UIRewardsView.OnShow(rewards);
    }

    /// <summary>When the event's time is over, pays the unclaimed rewards and starts the next event.</summary>
    public override void OnCloseClick()
    {
        if (path.IsMoving)
        {
            path.SpeedUp();
            return;
        }
        if (Model.Data.IsStart && Model.SecondsLeft == 0)
        {
            var rewards = Model.EndAcitity();
            DogLavaModel.Instance.Begin(DogLavaType.DogLavaType_Lava);
            UIRewardsView.OnShow(rewards, CloseForNextView());
        }
        else Close();
    }
}

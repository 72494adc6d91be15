namespace Tumbletray.Game;

/// <summary>The boats on a long path. Players can take the reward in a boat and sail home, or go on.</summary>
public abstract partial class RacePage
{
    /// <summary>
    /// The number of racers who sail away while others take their places. When only a few are left in the race, all who leave it are seen
    /// boarding, even if the boat gets crowded.
    /// </summary>
    const int BoatSeats = 3;

    /// <summary>The text "At the boats you may take your prize and sail home."</summary>
    const string SailHomeWithYourPrize = "ID20634";

    RectNode? boatNode;

    /// <summary>The speech bubble above the boat, with its rewards.</summary>
    Image? boatBubble;

    /// <summary>Creates the boat that waits at the player's next step, if there is one. It appears when the step has been played.</summary>
    void CreateBoatAtNextStep()
    {
        boatNode = null;
        if (!news.HasChange || news.HasFallen || Race.BoatRewardsAt(news.To) is not { Count: > 0 } rewards) return;
        FrontLayer.Add(boatNode = new RectNode
        {
            Offset = new(300, -250), Active = false, PreloadsWhileInactive = true,
            Children =
            [
                new Image(EffectSprites.Glow) { Tint = new(0.04f, 0.2f, 0.4f, 0.8f), Size = new(640, 200), Offset = new(0, -82) },
                new RectNode
                {
                    Children =
                    [
                        new Image { Sprite = Things.LargeSpriteOf("penguin_cheer_purple"), Size = new(210), Offset = new(-70, 96) },
                        new Image { Sprite = Things.LargeSpriteOf("rowboat"), Size = new(520) },
                    ],
                }.Sway(degrees: 2.5f, seconds: 1.6f),
                boatBubble = new Image(Skins.Bubble)
                {
                    Size = new(120 + 110 * rewards.Count, 176), Offset = new(-30, 356),
                    Children =
                    [
                        new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(20, -14) },
                        new Stack { Gap = 6, Children = [.. rewards.Select(static reward => new RewardCell(reward, 128))] },
                    ],
                },
            ],
        });
    }

    /// <summary>Shows a boat with its reward. The player can take the reward home or go on.</summary>
    void OfferBoat(RectNode boat)
    {
        phase = Phase.OfferingBoat;
        ShowSpeech(SailHomeWithYourPrize);
        boat.MoveToFront();
        boat.Active = true;
        boat.OffsetToX(300, 0.7f, Ease.OutQuad).From(1000);
        SoundManager.Instance.PlaySound("glacier6_boat.mp3");
        // After the end of the round, the player can only take the reward.
        if (IsRoundOver) return;
        SpeechLayer.Add(new TextButton(TextId.Claim, SailHome) { Style = ButtonStyle.Blue, Offset = new(-262, 146), Size = new(400, 160) });
        nextButton.Offset = new(220, 150);
    }

    /// <summary>The other racers who stand on the stone.</summary>
    IEnumerable<Racer> Companions => racers.Where(static racer => racer is { IsOwn: false, DropsOut: false });

    /// <summary>Grants the reward, then lets the boat leave with the player.</summary>
    internal void SailHome()
    {
        if (phase != Phase.OfferingBoat) return;
        var rewards = Race.ClaimBoatRewards();
        // The player is the last in the list.
        SailAway([racers[^1], .. Companions.Take(BoatSeats - 1)], () =>
        {
            // Whatever waits for this page to close now waits for the reward to close.
            var next = CloseForNextView();
            UIRewardBoxView.OnShow(rewards, next, UIRewardBoxView.ChestNumberOf("chest_blue"));
        });
    }

    /// <summary>Lets the boat leave with some other racers, while the player stays in the race.</summary>
    void SendBoatOff()
    {
        int step = news.To, before = Race.RacersLeftAt(step), after = Race.RacersLeftAt(step, isPastBoat: true);
        int shown = Race.RacersShownAt(step), leaving = after < shown ? shown - after : Math.Min(before - after, BoatSeats);
        Race.MarkAllAsSeen();
        FrontLayer.TweenNumber(before, after, 0.8f, count => CounterValue = (int)MathF.Round(count));
        SailAway([.. Companions.Take(leaving)], () =>
        {
            ShowNextBoat(step);
            ShowSpeech(Theme.WinNextLevelTextId);
            ShowNextButton(TextId.Continue);
        });
    }

    /// <summary>Lets some racers hop into the boat, which then leaves the screen.</summary>
    void SailAway(IReadOnlyList<Racer> passengers, Action onGone)
    {
        const float boardingSeconds = 0.36f, deckWidth = 330, departureDelay = 1.1f, sailSeconds = 1.1f;
        phase = Phase.Sailing;
        nextButton.Active = false;
        nextButton.Offset = new(0, 150);
        SpeechLayer.DestroyChildren();
        boatBubble!.Active = false;
        for (int i = 0; i < passengers.Count; i++)
        {
            float deckFraction = (float)i / Math.Max(passengers.Count, BoatSeats);
            passengers[i].BoardingTime = time + 0.1f + boardingSeconds * deckFraction;
            passengers[i].Seat = new(-150 + deckWidth * deckFraction, 10 - 36 * deckFraction);
        }
        SoundManager.Instance.PlaySound("glacier1_run.mp3");
        After(departureDelay, () => SoundManager.Instance.PlaySound("glacier6_boat.mp3"));
        boatNode!.OffsetTo(new(1150, -420), sailSeconds, Ease.InQuad).Delay(departureDelay).Then(() =>
        {
            phase = Phase.Resting;
            onGone();
        });
    }

    /// <summary>Lets a racer hop from the stone into the boat.</summary>
    /// <param name="jump">The progress of the jump, from 0 to 1.</param>
    void BoardBoat(Racer racer, float jump)
    {
        var (top, scale) = StoneTop(news.To, cameraStep);
        racer.Figure.Offset = Vector2.Lerp(top + racer.NewPosition * scale, boatNode!.Offset + racer.Seat, jump);
        racer.Figure.Pose = jump < 1 ? LeaperPose.Flying : LeaperPose.Cheering;
        const float jumpHeight = 200;
        racer.Figure.TransformBody(4 * jumpHeight * jump * (1 - jump));
    }
}

namespace Tumbletray.Game;

/// <summary>The boats on a long way. Players can take the reward in a boat and sail home, or go on.</summary>
public abstract partial class RacePage
{
    RectNode? ferry;

    /// <summary>Shows a boat with its reward. The player can take the reward home or go on.</summary>
    void Offer(IReadOnlyList<PropsClass> share)
    {
        act = Act.Offers;
        Say("ID20634");
        Front.Add(ferry = new RectNode
        {
            Offset = new(300, -250),
            Children =
            [
                new Image(Bits.Glow) { Tint = new(0.04f, 0.2f, 0.4f, 0.8f), Size = new(640, 200), Offset = new(0, -82) },
                new RectNode
                {
                    Children =
                    [
                        new Image { Sprite = Things.LargePortrait("penguin_cheer_purple"), Size = new(210), Offset = new(-70, 96) },
                        new Image { Sprite = Things.LargePortrait("rowboat"), Size = new(520) },
                    ],
                }.Sway(2.5f, 1.6f),
                new Image(Skins.Bubble)
                {
                    Size = new(120 + 110 * share.Count, 176), Offset = new(-30, 356),
                    Children =
                    [
                        new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(20, -14) },
                        new Stack { Gap = 6, Children = [.. share.Select(static prize => new UIAwardLay(prize, 128))] },
                    ],
                },
            ],
        });
        ferry.OffsetToX(300, 0.7f, Ease.OutQuad).From(1000);
        SoundManager.Instance.PlaySound("glacier6_boat.mp3");
        // After the end of the round, the player can only take the reward.
        if (IsEnd) return;
        Words.Add(new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID11", SailHome) { Offset = new(-262, 146), Size = new(400, 160) });
        next.Offset = new(220, 150);
    }

    /// <summary>Grants the reward, then lets the boat leave with the player.</summary>
    internal void SailHome()
    {
        if (act != Act.Offers) return;
        var prize = Race.TakeShare();
        Sail([racers[^1], .. racers.Take(2)], () =>
        {
            var then = HandOn();
            Close();
            UIRewardBoxView.OnShow(prize, then, pifu: 3);
        });
    }

    /// <summary>Lets the boat leave with some other racers, while the player stays in the race.</summary>
    void LetSail()
    {
        int step = news.To, before = Race.LeftAt(step), after = Race.LeftAt(step, isPastBoat: true);
        Race.SeeAll();
        Front.Count(before, after, 0.8f, count => Left = (int)MathF.Round(count));
        Sail([.. racers.Take(Math.Clamp(before - after, 0, 3))], () =>
        {
            ShowNextBoat(step);
            Say(Look.Steps);
            Await("ID54");
        });
    }

    void Sail(IReadOnlyList<Racer> aboard, Action gone)
    {
        const float hop = 0.12f, leaves = 1.1f, way = 1.1f;
        act = Act.Sails;
        next.Active = false;
        next.Offset = new(0, 150);
        Words.DestroyChildren();
        if (ferry!.Children[^1] is Image bubble) bubble.Active = false;
        for (int i = 0; i < aboard.Count; i++) (aboard[i].Boards, aboard[i].Seat) = (time + 0.1f + hop * i, new(-150 + 110 * i, 10 - 12 * i));
        SoundManager.Instance.PlaySound("glacier1_run.mp3");
        After(leaves, () => SoundManager.Instance.PlaySound("glacier6_boat.mp3"));
        ferry.OffsetTo(new(1150, -420), way, Ease.InQuad).Delay(leaves).Then(() =>
        {
            act = Act.Rests;
            gone();
        });
    }

    /// <summary>Lets a racer hop from the stone into the boat.</summary>
    /// <param name="jump">The progress of the jump, from 0 to 1.</param>
    void Board(Racer racer, float jump)
    {
        var (top, near) = TopOf(news.To, camera);
        racer.Body.Offset = Vector2.Lerp(top + racer.To * near, ferry!.Offset + racer.Seat, jump);
        racer.Body.Pose = jump < 1 ? Leap.Flies : Leap.Cheers;
        racer.Body.Move(4 * 200 * jump * (1 - jump));
    }
}

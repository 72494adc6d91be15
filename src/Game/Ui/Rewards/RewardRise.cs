namespace Tumbletray.Game;

/// <summary>
/// Rewards that spring out of a chest or a step, hang in the air for a moment, then rise a little and fade. They are already granted and
/// need no tap, so play goes on meanwhile. For large occasions use <see cref="UIRewardsView"/>.
/// </summary>
public static class RewardRise
{
    const float Width = 180, MaxTotalWidth = 1000, DelayBetween = 0.12f, HoldSeconds = 1;

    /// <param name="distanceBelow">How far below <paramref name="from"/> the rewards hang, in units.</param>
    public static void Show(RectNode from, IReadOnlyList<RewardFlight> rewards, float distanceBelow = 300)
    {
        var layer = UIManager.Instance.CanvasOf(UILayer.Effect);
        float spacing = MathF.Min(Width + 12, MaxTotalWidth / Math.Max(rewards.Count, 1));
        var start = layer.FromWorld(from.WorldPosition).AsVector2();
        for (int i = 0; i < rewards.Count; i++)
        {
            var flight = rewards[i];
            float fromMiddle = i - (rewards.Count - 1) / 2f;
            // The rewards form an arch.
            Vector2 holdPosition = new(fromMiddle * spacing, start.Y - distanceBelow - MathF.Abs(fromMiddle) * 16);
            var card = layer.Add(new RectNode("reward")
            {
                LetsTouchesThrough = true, Offset = start, Scale = Vector3.Zero,
                Children =
                [
                    new Image(EffectSprites.Glow) { Size = new(Width * 1.9f), Tint = new(1, 0.93f, 0.65f, 0.8f) },
                    new RewardCell(flight.Reward, Width),
                ],
            });
            Host.Current.PendingViews.Add(card);
            new Sequence()
                .Wait(i * DelayBetween)
                .Call(static () => SoundManager.Instance.PlaySound("dailyAwardFly.mp3"))
                .Append(card.ScaleTo(1, 0.4f, Ease.OutBack)).Join(card.OffsetTo(holdPosition, 0.4f, Ease.OutQuad))
                .Wait(HoldSeconds)
                .Append(card.OffsetToY(holdPosition.Y + 220, 0.4f, Ease.InQuad)).Join(card.FadeTo(0, 0.4f, Ease.InQuad))
                .Finally(() =>
                {
                    flight.ShowAllInCounter();
                    card.Destroy();
                });
        }
    }
}

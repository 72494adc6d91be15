namespace Tumbletray.Art;

/// <summary>Some coins that pop up one after the other, fall a little and then fly to a counter.</summary>
public sealed class CoinShower : Effect
{
    public const int CoinCount = 6;

    const float Interval = 0.1f;

    readonly FlyingReward[] coins = [.. Enumerable.Range(0, CoinCount).Select(_ => new FlyingReward(Things.SpriteOf("coin"), size: 110))];
    int playingCoinCount;

    public CoinShower()
    {
        Children = coins;
        foreach (var coin in coins)
            coin.Ended += () =>
            {
                if (--playingCoinCount == 0) End();
            };
    }

    /// <param name="onLanded">Called for each coin that arrives, with the number of coins still to come.</param>
    public void FlyTo(RectNode counter, Action<int>? onLanded = null)
    {
        var random = Host.Current.EffectsRandom;
        playingCoinCount = CoinCount;
        for (int i = 0; i < CoinCount; i++)
        {
            int coinsToCome = CoinCount - 1 - i;
            // Steps of the golden ratio keep each coin away from the ones before it.
            float side = (i * 0.618f + 0.2f * random.NextSingle()) % 1 - 0.5f;
            coins[i].Offset = new(side * 340, 60 * random.NextSingle());
            var fall = new Vector2(side * 160, -60 - 160 * random.NextSingle());
            coins[i].TossTo(counter, fall, i * Interval, () => onLanded?.Invoke(coinsToCome));
        }
    }
}

namespace Tumbletray.Art;

/// <summary>Some coins that pop up one after the other, fall a little and then fly to a counter.</summary>
public sealed class CoinShower : Effect
{
    public const int Coins = 6;

    const float Gap = 0.1f;

    readonly FlyingThing[] coins = [.. Enumerable.Range(0, Coins).Select(_ => new FlyingThing(Things.Portrait("coin"), 110))];
    int left;

    public CoinShower()
    {
        Children = coins;
        foreach (var coin in coins)
            coin.Ended += () =>
            {
                if (--left == 0) End();
            };
    }

    /// <param name="landed">Called for each coin that arrives, with the number of coins still to come.</param>
    public void FlyTo(RectNode counter, Action<int>? landed = null)
    {
        left = Coins;
        for (int i = 0; i < Coins; i++)
        {
            int still = Coins - 1 - i;
            // Steps of the golden ratio keep each coin away from the ones before it.
            float side = (i * 0.618f + 0.2f * Host.Current.LooksRandom.NextSingle()) % 1 - 0.5f;
            coins[i].Offset = new(side * 340, 60 * Host.Current.LooksRandom.NextSingle());
            coins[i].TossTo(counter, new(side * 160, -60 - 160 * Host.Current.LooksRandom.NextSingle()), i * Gap, () => landed?.Invoke(still));
        }
    }
}

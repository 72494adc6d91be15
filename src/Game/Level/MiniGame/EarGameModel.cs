namespace Tumbletray.Game;

/// <summary>How well a level of the touch mini-game went at best.</summary>
public class EarGameData
{
    public int curlevel { get; set; }
    public bool isPassLevel { get; set; }

    /// <summary>Per cent.</summary>
    public int maxProgress { get; set; }
}

/// <summary>The touch mini-game, by its levels.</summary>
public sealed class EarGameModel : BaseModel<EarGameModel, Dictionary<int, EarGameData>>
{
    /// <summary>Keeps the progress if it is the best so far.</summary>
    public void SetProgress(int level, int progress)
    {
        progress = Math.Clamp(progress, 0, 100);
        if (Data.TryGetValue(level, out var best) && best.maxProgress >= progress) return;
        Data[level] = new() { curlevel = level, maxProgress = progress, isPassLevel = progress > 99 };
        SaveData();
    }
}

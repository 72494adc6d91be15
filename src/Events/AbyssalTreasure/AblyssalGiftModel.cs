namespace Tumbletray.Game;

/// <summary>The packs around the treasure run.</summary>
public class AblyssalGiftData
{
    public bool IsUnLock { get; set; }
    /// <summary>How often each pack was taken.</summary>
    public Dictionary<string, int> dicBuys { get; set; } = [];
}

public sealed class AblyssalGiftModel : BaseModel<AblyssalGiftModel, AblyssalGiftData>;

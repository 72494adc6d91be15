namespace Tumbletray.Game;

/// <summary>Which shadows a level draws. Its items and board look here when they are built.</summary>
public sealed class ShadomMgr : Singleton<ShadomMgr>
{
    /// <summary>Items cast shadows and the board receives them.</summary>
    public bool isSelfShadow { get; set; } = true;

    /// <summary>Items receive shadows.</summary>
    public bool isReciveShadow { get; set; } = true;
}

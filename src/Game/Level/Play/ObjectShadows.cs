namespace Tumbletray.Game;

/// <summary>Which shadows objects have in levels. Players always see all of them; testers can switch them off.</summary>
sealed class ShadomMgr : Singleton<ShadomMgr> // alias ObjectShadows
{
    /// <summary>Whether objects throw shadows.</summary>
    public bool IsSelfShadow { get; private set; } = true;

    /// <summary>Whether shadows fall on objects, and not only on the ground.</summary>
    public bool IsReciveShadow { get; private set; } = true;

    public void SetSelftShadow(bool value)
    {
        IsSelfShadow = value;
        ApplyToObjects();
    }

    public void SetReciveShow(bool value)
    {
        IsReciveShadow = value;
        ApplyToObjects();
    }

    static void ApplyToObjects()
    {
        foreach (var boardObject in RunningLevel.Instance.Node.Descendants<BoardObject>()) boardObject.ApplyShadowSettings();
    }
}

namespace Tumbletray.Game;

/// <summary>Which shadows the things of a level have. Players have all of them; testers look at the board without.</summary>
sealed class ShadomMgr : Singleton<ShadomMgr>
{
    /// <summary>Things throw shadows.</summary>
    public bool IsSelfShadow { get; private set; } = true;

    /// <summary>Shadows are seen on things, and not only on the ground.</summary>
    public bool IsReciveShadow { get; private set; } = true;

    public void SetSelftShadow(bool value)
    {
        IsSelfShadow = value;
        Show();
    }

    public void SetReciveShow(bool value)
    {
        IsReciveShadow = value;
        Show();
    }

    static void Show()
    {
        foreach (var thing in LevelGameContoller.Instance.Things.GetBelow<MatchModel>()) thing.SetShadom();
    }
}

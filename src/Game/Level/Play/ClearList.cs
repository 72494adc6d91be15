namespace Tumbletray.Game;

/// <summary>Three alike in the tray. They burst as soon as the last of them has come down and all stand still.</summary>
public sealed class ClearList(params MatchModel[] things)
{
    public IReadOnlyList<MatchModel> ClearLists => things;

    internal bool IsCanClear => Array.TrueForAll(things, static thing => thing.Moves is { IsAtRest: true });

    /// <summary>They are single things again.</summary>
    internal void CancleClear()
    {
        foreach (var thing in things) thing.ClearList = null;
    }
}

namespace Tumbletray.Game;

/// <summary>Notes what players get and spend, for those who balance the game. It stays on this machine: a log line for each.</summary>
public static class VanteoEventMark
{
    public static void EventGetRes(int proId, ResChangeType typeData, long addNum, long endNum)
    {
        if (addNum > 0) DebugLog.Log($"{proId} + {addNum} = {endNum}: {typeData}");
    }

    public static void EventUseRes(int proId, long value, long endValue, ResChangeType resChangeType) =>
        DebugLog.Log($"{proId} - {value} = {endValue}: {resChangeType}");
}

namespace Tumbletray.Game;

/// <summary>
/// Drops a gift parcel onto the board when a player has played for a while and then hasn't touched the screen for some seconds. The parcel
/// offers a lightning storm for a video. It comes once in an attempt, and only if there is a video to watch and something to strike.
/// </summary>
sealed class AdPointMgr(RunningLevel level) : Component // alias GiftParcelDropper
{
    /// <summary>The seconds that a level must have been played before a parcel may drop.</summary>
    const float MinPlayedSeconds = 30;

    float playedSeconds, idleSeconds;
    bool hasDropped;

    static bool IsTouched => Host.Current.Input.Touches.Count > 0;

    protected override void OnUpdate()
    {
        if (hasDropped || !level.AcceptsTouches) return;
        float elapsed = Host.Current.Clock.Delta;
        playedSeconds += elapsed;
        idleSeconds = IsTouched || playedSeconds < MinPlayedSeconds ? 0 : idleSeconds + elapsed;
        if (idleSeconds < LevelFeel.Instance.GiftIdleSeconds) return;
        // If no parcel can drop now, the next pause is another chance.
        idleSeconds = 0;
        if (!LevelVideos.IsOffered(ScheduleNode.ps_v_lvGift) || !level.Lightning.HasAnySet) return;
        hasDropped = true;
        // Drops the parcel onto the heap.
        level.AddToHeap(new HiddenObjectGroup(ObjectKind.GiftParcel, "lihe", Count: 1));
    }
}

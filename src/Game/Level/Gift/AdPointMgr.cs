namespace Tumbletray.Game;

/// <summary>
/// Drops a gift parcel onto the board when a player has played for a while and then hasn't touched the screen for some seconds. The parcel
/// offers a lightning storm for a video. It comes once in an attempt, and only if there is a video to watch and something to strike.
/// </summary>
sealed class AdPointMgr(LevelGameContoller level) : Component
{
    const float DragTime = 30;

    float played, rested;
    bool hasCome;

    static bool IsTouched => Host.Current.Input.Touches.Count > 0;

    protected override void OnUpdate()
    {
        if (hasCome || !level.IsCanCLickSet) return;
        float passed = Host.Current.Clock.Delta;
        played += passed;
        rested = IsTouched || played < DragTime ? 0 : rested + passed;
        if (rested < level.GiftRest) return;
        rested = 0;
        if (!LevelVideos.IsOffered(KXCOPSNode.ps_v_lvGift) || !level.Lightning.CanStrike) return;
        hasCome = true;
        level.LayOut(new(CollectType.CollectType_Lihe, "lihe", 1));
    }
}

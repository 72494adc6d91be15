namespace Tumbletray.Game;

/// <summary>Performs the actions of schedule entries. Nobody can pay anything in this game, so purchases always succeed.</summary>
static class ScheduleActions
{
    /// <summary>Whether purchases succeed. Only tests make them fail.</summary>
    internal static bool PurchasesSucceed
    {
        get => Host.Current.Service<State>().PurchasesSucceed;
        set => Host.Current.Service<State>().PurchasesSucceed = value;
    }

    /// <summary>Performs the action. <paramref name="done"/> is called once, on a later frame, with whether it was completed.</summary>
    internal static void Perform(ScheduleOccurrence occurrence, Action<bool> done)
    {
        if (!Enum.TryParse(occurrence.Entry.ACTION, out KXCOPSStyle style)) style = KXCOPSStyle.free;
        switch (style)
        {
            case KXCOPSStyle.inApp or KXCOPSStyle.inAppUnConsume:
                PostResult(PurchasesSucceed);
                break;
            case KXCOPSStyle.video or KXCOPSStyle.interstitial:
                if (ADManager.VideoPlayer is { } player) player.Play(mustWatchToEnd: style == KXCOPSStyle.video, done);
                else PostResult(false);
                break;
            default:
                PostResult(true);
                break;
        }

        void PostResult(bool isComplete) => Host.Current.MainThread.Post(() => done(isComplete));
    }

    sealed class State
    {
        public bool PurchasesSucceed = true;
    }
}

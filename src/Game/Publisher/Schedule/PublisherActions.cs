namespace Tumbletray.Game;

/// <summary>What happens when an entry of the schedule is used. There is no shop and no money on this machine: purchases succeed.</summary>
static class PublisherActions
{
    /// <summary>Tests let purchases fail.</summary>
    internal static bool PurchasesSucceed
    {
        get => !Host.Current.Service<State>().Fails;
        set => Host.Current.Service<State>().Fails = !value;
    }

    /// <summary>Answers once, on a later frame.</summary>
    internal static void Run(KXOPSItem item, Action<bool> done)
    {
        if (!Enum.TryParse(item.m_KXOPSItemModel.ACTION, out KXCOPSStyle style)) style = KXCOPSStyle.free;
        switch (style)
        {
            case KXCOPSStyle.inApp or KXCOPSStyle.inAppUnConsume:
                Answer(PurchasesSucceed);
                break;
            case KXCOPSStyle.video or KXCOPSStyle.interstitial:
                UIFilmView.OnShow(mustBeSeen: style == KXCOPSStyle.video, done);
                break;
            default:
                Answer(true);
                break;
        }

        void Answer(bool isComplete) => Host.Current.MainThread.Post(() => done(isComplete));
    }

    sealed class State
    {
        public bool Fails;
    }
}

namespace Tumbletray.Game;

/// <summary>The two views that ask for a rating. The schedule opens them in turns, but not right after a loss.</summary>
sealed class RatingRequests : Singleton<RatingRequests>, IModel, IHallPopUps, ITesterCommands
{
    void IModel.Init() { }

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("rateGameLike", UIGameRateView.OnShow) { IsDue = HasWonLastLevel, Kind = PopUpKind.Offer },
        new("rateGame5star", UIGameRatingView.OnShow) { IsDue = HasWonLastLevel, Kind = PopUpKind.Offer },
    ];

    static bool HasWonLastLevel() => Participants.Find<IWinCounter>() is { WinsInARow: > 0 };

    string ITesterCommands.TesterGroup => "Occasions";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
        [new("Ask for a rating", static () => UIGameRatingView.OnShow(static () => { })) { Picture = "star" }];
}

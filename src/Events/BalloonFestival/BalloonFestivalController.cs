namespace Tumbletray.Game;

/// <summary>The tables of the balloon race: its stages, and the pace of simulated racers.</summary>
public sealed class BalloonFestivalController : BaseController<BalloonFestivalController>
{
    const int LastStage = 3;

    /// <summary>The values of <see cref="BalloonFestivalFalseDataConfigDB.ScoreType"/>.</summary>
    const int PlayerWins = 1, PlayerLoses = 2;

    List<BalloonFestivalConfigDB> stages = [];
    List<BalloonFestivalFalseDataConfigDB> paces = [];

    public void Load_balloonFestivalConfigDBs()
    {
        LoadTable<List<BalloonFestivalConfigDB>>("BalloonFestivalConfig.json", table => stages = table);
        LoadTable<List<BalloonFestivalFalseDataConfigDB>>("BalloonFestivalFalseDataConfig.json", table => paces = table);
    }

    public List<BalloonFestivalConfigDB> GetBalloonFestivalConfigDBs() => stages;

    public BalloonFestivalConfigDB? GetBalloonFestivalConfigDB(int stage) => stages.Find(row => row.ID == stage);

    /// <summary>Returns the pace of a simulated racer.</summary>
    /// <param name="standing">The racer's standing compared with the player's, as in <see cref="Pace"/>.</param>
    public BalloonFestivalFalseDataConfigDB? GetAIConfigData(int stage, bool isPlayerMeantToWin, int standing)
    {
        stage = Math.Clamp(stage, 1, LastStage);
        int result = isPlayerMeantToWin ? PlayerWins : PlayerLoses;
        return paces.Find(pace => pace.Stage == stage && pace.ScoreType == result && pace.ScoreCompare == standing);
    }
}

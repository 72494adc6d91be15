namespace Tumbletray.Game;

/// <summary>The balloon race: its stages, and how fast simulated racers climb.</summary>
public sealed class BalloonFestivalController : BaseController<BalloonFestivalController>
{
    const int LastStage = 3, PlayerWins = 1, PlayerLoses = 2;

    List<BalloonFestivalConfigDB> _balloonFestivalConfigDBs = [];
    List<BalloonFestivalFalseDataConfigDB> _balloonFestivalFalseDataConfigDB = [];

    public void Load_balloonFestivalConfigDBs()
    {
        LoadTable<List<BalloonFestivalConfigDB>>("BalloonFestivalConfig.json", table => _balloonFestivalConfigDBs = table);
        LoadTable<List<BalloonFestivalFalseDataConfigDB>>("BalloonFestivalFalseDataConfig.json", table => _balloonFestivalFalseDataConfigDB = table);
    }

    public List<BalloonFestivalConfigDB> GetBalloonFestivalConfigDBs() => _balloonFestivalConfigDBs;

    public BalloonFestivalConfigDB? GetBalloonFestivalConfigDB(int lvStatage) => _balloonFestivalConfigDBs.Find(stage => stage.ID == lvStatage);

    /// <summary>The pace of a racer in a race that the player is to win or to lose.</summary>
    /// <param name="ScoreCompt">The racer against the player: 1 ahead, 2 level, 3 behind.</param>
    public BalloonFestivalFalseDataConfigDB? GetAIConfigData(int StageLv, bool isWin, int ScoreCompt) => _balloonFestivalFalseDataConfigDB.Find(pace =>
        pace.Stage == Math.Clamp(StageLv, 1, LastStage) && pace.ScoreType == (isWin ? PlayerWins : PlayerLoses) && pace.ScoreCompare == ScoreCompt);
}

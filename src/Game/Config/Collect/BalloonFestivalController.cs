/*
 * Holds the balloon race's stages, read from BalloonFestivalConfig.json; the list is empty, not
 * null, until the load callback swaps in the table.
 */
namespace Tumbletray.Game;

public sealed class BalloonFestivalController : BaseController<BalloonFestivalController>
{
    List<BalloonFestivalConfigDB> _balloonFestivalConfigDBs = [];

    public void Load_balloonFestivalConfigDBs() => LoadTable<List<BalloonFestivalConfigDB>>("BalloonFestivalConfig.json", table => _balloonFestivalConfigDBs = table);

    public List<BalloonFestivalConfigDB> GetBalloonFestivalConfigDBs() => _balloonFestivalConfigDBs;
}

namespace Tumbletray.Game;

/// <summary>The steps of the crown ladder. While dive tickets are in use, a different table applies, which pays such tickets.</summary>
public sealed class CollectController : BaseController<CollectController>
{
    List<CollectConfigDB> _collectConfigDBs = [], _collectConfigDBsActivity = [];

    public void LoadCollectConfigDB()
    {
        LoadTable<List<CollectConfigDB>>("CollectConfig.json", table => _collectConfigDBs = table);
        LoadTable<List<CollectConfigDB>>("CollectConfig2.json", table => _collectConfigDBsActivity = table);
    }

    public List<CollectConfigDB> CollectConfigDBs() => PaysTickets ? _collectConfigDBsActivity : _collectConfigDBs;

    /// <summary>
    /// Returns the steps that pay silver tickets (type 1) or gold ones (type 2). If tickets aren't in use, returns all steps.
    /// </summary>
    public List<CollectConfigDB> CollectConfigDBs(int type) =>
        PaysTickets && TicketOf(type) is { } ticket ? _collectConfigDBsActivity.FindAll(step => step.PropID == ticket) : CollectConfigDBs();

    /// <summary>The number of steps. It is the same in both tables.</summary>
    public int CollectConfigDBCount() => _collectConfigDBs.Count;

    /// <summary>Returns a step from the table that applies now. If the step is missing there, returns it from the other table.</summary>
    public CollectConfigDB? GetCollectConfigDB(int collectid) =>
        CollectConfigDBs().Concat(_collectConfigDBs).Concat(_collectConfigDBsActivity).FirstOrDefault(step => step.rank == collectid);

    /// <summary>
    /// Returns the index of the first step that pays a silver (1) or gold (2) ticket. Returns -1 if no step does, and 0 if tickets aren't
    /// in use.
    /// </summary>
    public int GetCollectRewardAbyssalTickets(int type) =>
        PaysTickets && TicketOf(type) is { } ticket ? _collectConfigDBsActivity.FindIndex(step => step.PropID == ticket) : 0;

    static bool PaysTickets => UserModel.IsInUse(RewardType.RewardType_ATNorTicket);

    static int? TicketOf(int type) => type switch
    {
        1 => ItemContoller.Instance.GetPropId(RewardType.RewardType_ATNorTicket),
        2 => ItemContoller.Instance.GetPropId(RewardType.RewardType_ATHighTicket),
        _ => null,
    };
}

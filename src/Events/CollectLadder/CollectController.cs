namespace Tumbletray.Game;

/// <summary>The steps of the collect event. While tickets for the treasure run are out, another table is in force that pays them.</summary>
public sealed class CollectController : BaseController<CollectController>
{
    List<CollectConfigDB> _collectConfigDBs = [], _collectConfigDBsActivity = [];

    public void LoadCollectConfigDB()
    {
        LoadTable<List<CollectConfigDB>>("CollectConfig.json", table => _collectConfigDBs = table);
        LoadTable<List<CollectConfigDB>>("CollectConfig2.json", table => _collectConfigDBsActivity = table);
    }

    public List<CollectConfigDB> CollectConfigDBs() => PaysTickets ? _collectConfigDBsActivity : _collectConfigDBs;

    /// <summary>While tickets are out only the steps that pay silver ones (type 1) or gold ones (type 2).</summary>
    public List<CollectConfigDB> CollectConfigDBs(int type) =>
        PaysTickets && TicketOf(type) is { } ticket ? _collectConfigDBsActivity.FindAll(step => step.PropID == ticket) : CollectConfigDBs();

    /// <summary>Both tables have as many steps.</summary>
    public int CollectConfigDBCount() => _collectConfigDBs.Count;

    /// <summary>From the table in force; a step that only the other one has is taken from there.</summary>
    public CollectConfigDB? GetCollectConfigDB(int collectid) =>
        CollectConfigDBs().Concat(_collectConfigDBs).Concat(_collectConfigDBsActivity).FirstOrDefault(step => step.rank == collectid);

    /// <summary>Place of the first step that pays a silver (1) or a gold (2) ticket; -1 when none does, 0 while there are no tickets.</summary>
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

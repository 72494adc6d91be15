namespace Tumbletray.Game;

/// <summary>The steps of the crown ladder. During Sunken Treasure, a different table applies, which also pays tickets for that event.</summary>
public sealed class CollectController : BaseController<CollectController>
{
    /// <summary>The kinds of tickets that steps can pay.</summary>
    public const int SilverTickets = 1, GoldTickets = 2;

    /// <summary>The usual steps, and those that apply during Sunken Treasure.</summary>
    List<CollectConfigDB> usualSteps = [], ticketSteps = [];

    public void LoadCollectConfigDB()
    {
        LoadTable<List<CollectConfigDB>>("CollectConfig.json", table => usualSteps = table);
        LoadTable<List<CollectConfigDB>>("CollectConfig2.json", table => ticketSteps = table);
    }

    /// <summary>Returns the steps that apply now.</summary>
    public List<CollectConfigDB> CollectConfigDBs() => PaysTickets ? ticketSteps : usualSteps;

    /// <summary>Returns the steps that pay a kind of ticket. Outside Sunken Treasure, returns all steps.</summary>
    /// <param name="type"><see cref="SilverTickets"/> or <see cref="GoldTickets"/>.</param>
    public List<CollectConfigDB> CollectConfigDBs(int type) =>
        PaysTickets && TicketItemId(type) is { } ticketId ? ticketSteps.FindAll(step => step.PropID == ticketId) : CollectConfigDBs();

    /// <summary>The number of steps. It is the same in both tables.</summary>
    public int CollectConfigDBCount() => usualSteps.Count;

    /// <summary>Returns a step from the table that applies now. If the step is missing there, returns it from the other table.</summary>
    public CollectConfigDB? GetCollectConfigDB(int number) =>
        CollectConfigDBs().Concat(usualSteps).Concat(ticketSteps).FirstOrDefault(step => step.rank == number);

    /// <summary>
    /// Returns the index of the first step that pays a kind of ticket, or -1 if no step does. Outside Sunken Treasure, all steps
    /// count, so the result is 0.
    /// </summary>
    /// <param name="type"><see cref="SilverTickets"/> or <see cref="GoldTickets"/>.</param>
    public int GetCollectRewardAbyssalTickets(int type) =>
        PaysTickets && TicketItemId(type) is { } ticketId ? ticketSteps.FindIndex(step => step.PropID == ticketId) : 0;

    /// <summary>Whether Sunken Treasure is running for the player, so that steps pay tickets for it.</summary>
    static bool PaysTickets => UserModel.IsInUse(ItemType.SilverTicket);

    static int? TicketItemId(int type) => type switch
    {
        SilverTickets => ItemTable.Instance.GetItemId(ItemType.SilverTicket),
        GoldTickets => ItemTable.Instance.GetItemId(ItemType.GoldTicket),
        _ => null,
    };
}

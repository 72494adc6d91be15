namespace Tumbletray.Game;

/// <summary>The table of the sign-in calendar, with a gift for each day.</summary>
public sealed class SignController : BaseController<SignController>
{
    List<SignConfigDB> days = [];

    public void LoadSignConfign() => LoadTable<List<SignConfigDB>>("SignConfig.json", table => days = table);

    public List<SignConfigDB> GetSignConfigDBs() => days;

    public SignConfigDB? GetSignConfigDB(int day) => days.Find(row => row.ID == day);

    /// <summary>Returns the last day of the calendar, or 1 if the table is empty.</summary>
    public int MaxIndex() => days.Select(row => row.ID).Append(1).Max();
}

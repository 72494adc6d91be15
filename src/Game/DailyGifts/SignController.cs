namespace Tumbletray.Game;

/// <summary>The table of the sign-in calendar, with a gift for each day.</summary>
public sealed class SignController : BaseController<SignController>
{
    List<SignConfigDB> _signConfigDBList = [];

    public void LoadSignConfign() => LoadTable<List<SignConfigDB>>("SignConfig.json", table => _signConfigDBList = table);

    public List<SignConfigDB> GetSignConfigDBs() => _signConfigDBList;

    public SignConfigDB? GetSignConfigDB(int day) => _signConfigDBList.Find(row => row.ID == day);

    /// <summary>Returns the last day of the calendar, or 1 if the table is empty.</summary>
    public int MaxIndex() => _signConfigDBList.Select(row => row.ID).Append(1).Max();
}

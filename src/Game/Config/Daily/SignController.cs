/*
 * Gives out the sign-in calendar's days; callers get the list itself, so changes to it show
 * everywhere.
 */
namespace Tumbletray.Game;

public sealed class SignController : BaseController<SignController>
{
    List<SignConfigDB> _signConfigDBList = [];

    public void LoadSignConfign() => LoadTable<List<SignConfigDB>>("SignConfig.json", table => _signConfigDBList = table);

    public List<SignConfigDB> GetSignConfigDBs() => _signConfigDBList;
}

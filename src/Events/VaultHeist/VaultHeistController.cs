namespace Tumbletray.Game;

/// <summary>The tables with the tasks that bring keys and the vaults that the keys open.</summary>
public sealed class VaultHeistController : BaseController<VaultHeistController>
{
    List<VaultHeistTaskConfigDB> tasks = [];

    /// <summary>The vaults, one for each team level.</summary>
    List<VaultHeistRewardDB> vaults = [];

    public void LoadVaultConfigDB()
    {
        LoadTable<List<VaultHeistTaskConfigDB>>("VaultHeistTaskConfig.json", table => tasks = table);
        LoadTable<List<VaultHeistRewardDB>>("VaultHeistReward.json", table => vaults = table);
    }

    public VaultHeistRewardDB? GetTeamLevelAward(int teamLevel) => vaults.Find(vault => vault.TeamLevel == teamLevel);

    public VaultHeistTaskConfigDB? GetTaskById(int id) => tasks.Find(task => task.ID == id);

    /// <summary>Picks a random task of each level from those that can be done now, and returns their IDs in the order of the slots.</summary>
    public List<int> InitTaskList() =>
        [.. tasks.FindAll(CanBeDone).GroupBy(task => task.Level).Select(tasksOfLevel => tasksOfLevel.ToList().PickRandom()!.ID)];

    /// <summary>Picks another task of the same level. Returns the same task if there is no other.</summary>
    public VaultHeistTaskConfigDB? ChangeTaskById(int id)
    {
        var task = GetTaskById(id);
        return tasks.FindAll(other => other != task && other.Level == task?.Level && CanBeDone(other)).PickRandom() ?? task;
    }

    static bool CanBeDone(VaultHeistTaskConfigDB task) => task.IsUse == 1 && VaultHeistModel.CkickActivityIsInResOpen((TaskKind)task.TaskType);
}

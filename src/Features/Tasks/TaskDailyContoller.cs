/*
 * Keeps one list that both lookups read; it is empty until loading assigns the table.
 */
namespace Tumbletray.Game;

/// <summary>The table of the testers' task list.</summary>
public sealed class TaskDailyContoller : BaseController<TaskDailyContoller>
{
    List<TaskDayliyConfigDB> tasks = [];

    public void LoadTaskDayliyConfigDB() => LoadTable<List<TaskDayliyConfigDB>>("TaskDayliyConfig.json", table => tasks = table);

    /// <summary>
    /// Hands out the list itself, not a copy.
    /// </summary>
    public List<TaskDayliyConfigDB> GetTaskDayliyConfigDBS() => tasks;

    public TaskDayliyConfigDB? GetTaskDayliyConfigDBById(int id) => tasks.Find(task => task.ID == id);
}

/*
 * Keeps the rows of one JSON table in a list that the load's callback replaces whole; before that,
 * the list is empty and a look-up by ID gives null.
 */
namespace Tumbletray.Game;

/// <summary>The table of the testers' task list.</summary>
public sealed class TaskDailyContoller : BaseController<TaskDailyContoller>
{
    List<TaskDayliyConfigDB> _taskDayliyConfigDBs = [];

    public void LoadTaskDayliyConfigDB() => LoadTable<List<TaskDayliyConfigDB>>("TaskDayliyConfig.json", table => _taskDayliyConfigDBs = table);

    public List<TaskDayliyConfigDB> GetTaskDayliyConfigDBS() => _taskDayliyConfigDBs;

    public TaskDayliyConfigDB? GetTaskDayliyConfigDBById(int id) => _taskDayliyConfigDBs.Find(task => task.ID == id);
}

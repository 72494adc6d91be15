namespace Tumbletray.Engine;

/// <summary>Runs somebody else's code so that its failure is logged and the caller goes on.</summary>
public static class Guarded
{
    public static void Run(string area, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Error(area, $"{action.Method.DeclaringType?.Name}.{action.Method.Name} failed", e);
        }
    }

    public static void Run<T>(string area, Action<T> action, T value)
    {
        try
        {
            action(value);
        }
        catch (Exception e)
        {
            Log.Error(area, $"{action.Method.DeclaringType?.Name}.{action.Method.Name} failed", e);
        }
    }
}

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
            Failed(area, action, e);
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
            Failed(area, action, e);
        }
    }

    /// <summary>For those who call other kinds of delegates.</summary>
    public static void Failed(string area, Delegate code, Exception e) => Log.Error(area, $"{NameOf(code)} failed", e);

    public static string NameOf(Delegate code) => $"{code.Method.DeclaringType?.Name}.{code.Method.Name}";
}

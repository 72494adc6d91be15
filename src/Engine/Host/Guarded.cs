namespace Tumbletray.Engine;

/// <summary>Runs callbacks so that an exception is logged and the caller continues.</summary>
public static class Guarded
{
    /// <param name="area">The part of the program that the log names.</param>
    public static void Run(string area, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            LogFailure(area, action, e);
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
            LogFailure(area, action, e);
        }
    }

    /// <summary>Logs a failed call, for callers with other kinds of delegates.</summary>
    public static void LogFailure(string area, Delegate code, Exception e) => Log.Error(area, $"{NameOf(code)} failed", e);

    /// <summary>Returns the class and the method of a delegate, for the log. The class is that of the object, which may inherit the method.</summary>
    public static string NameOf(Delegate code) => $"{(code.Target?.GetType() ?? code.Method.DeclaringType)?.Name}.{code.Method.Name}";
}

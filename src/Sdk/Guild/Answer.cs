using System.Threading.Tasks;

namespace Tumbletray.Sdk;

public delegate void QZCommonCallBack(bool isSucess, int code, string msg);

public delegate void QZCallBack<in T>(bool isSucess, int code, string msg, T? result);

public delegate void QZCallBack<in T1, in T2>(bool isSucess, int code, string msg, T1? first, T2? second);

/// <summary>
/// The result of an operation of the guild SDK. Operations are tasks, so each one ends exactly once, even after an exception.
/// <see cref="Answers.Tell(Task{Answer}, QZCommonCallBack)"/> passes the result to a callback.
/// </summary>
public readonly record struct Answer(bool IsSucess, int Code, string Msg);

/// <inheritdoc cref="Answer"/>
public readonly record struct Answer<T>(bool IsSucess, int Code, string Msg, T? Result)
{
    /// <summary>Converts an answer without a result, such as a refusal. The result is the type's default value.</summary>
    public static implicit operator Answer<T>(Answer answer) => new(answer.IsSucess, answer.Code, answer.Msg, default);

    public static explicit operator Answer(Answer<T> answer) => new(answer.IsSucess, answer.Code, answer.Msg);

    public Answer<TOther> As<TOther>(Func<T, TOther> read) => new(IsSucess, Code, Msg, Result is null ? default : read(Result));
}

static class Answers
{
    /// <summary>The code for replies and messages that can't be read, and for exceptions on this side.</summary>
    public const int Unreadable = 204;

    public static async void Tell(this Task<Answer> operation, QZCommonCallBack? callBack)
    {
        var (isSucess, code, msg) = await End(operation, e => new(false, Unreadable, e.Message));
        if (callBack is not null) Guarded.Run("online", () => callBack(isSucess, code, msg));
    }

    public static async void Tell<T>(this Task<Answer<T>> operation, QZCallBack<T>? callBack)
    {
        var (isSucess, code, msg, result) = await End(operation, e => new(false, Unreadable, e.Message, default));
        if (callBack is not null) Guarded.Run("online", () => callBack(isSucess, code, msg, result));
    }

    public static async void Tell<T1, T2>(this Task<Answer<(T1?, T2?)>> operation, QZCallBack<T1, T2>? callBack)
    {
        var (isSucess, code, msg, (first, second)) = await End(operation, e => new(false, Unreadable, e.Message, default));
        if (callBack is not null) Guarded.Run("online", () => callBack(isSucess, code, msg, first, second));
    }

    /// <summary>Calls <paramref name="action"/> with the task's result, or with false if the task fails.</summary>
    public static async void Tell(this Task<bool> work, Action<bool>? action)
    {
        bool answer = await End(work, _ => false);
        if (action is not null) Guarded.Run("online", action, answer);
    }

    /// <summary>Turns a method with a callback into a task.</summary>
    public static Task<Answer> Of(Action<QZCommonCallBack> call)
    {
        var answer = new TaskCompletionSource<Answer>();
        call((isSucess, code, msg) => answer.SetResult(new(isSucess, code, msg)));
        return answer.Task;
    }

    /// <inheritdoc cref="Of"/>
    public static Task<Answer<T>> Of<T>(Action<QZCallBack<T>> call)
    {
        var answer = new TaskCompletionSource<Answer<T>>();
        call((isSucess, code, msg, result) => answer.SetResult(new(isSucess, code, msg, result)));
        return answer.Task;
    }

    /// <summary>Runs a task that nobody awaits. Logs its exception.</summary>
    public static async void Forget(this Task work)
    {
        try
        {
            await work;
        }
        catch (Exception e)
        {
            Log.Error("online", "Something in the background failed", e);
        }
    }

    static async Task<T> End<T>(Task<T> operation, Func<Exception, T> failed)
    {
        try
        {
            return await operation;
        }
        catch (Exception e)
        {
            Log.Error("online", "An operation failed", e);
            return failed(e);
        }
    }
}

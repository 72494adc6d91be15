using System.Threading.Tasks;

namespace Tumbletray.Sdk;

public delegate void QZCommonCallBack(bool isSuccess, int code, string msg);

public delegate void QZCallBack<in T>(bool isSuccess, int code, string msg, T? result);

public delegate void QZCallBack<in T1, in T2>(bool isSuccess, int code, string msg, T1? first, T2? second);

/// <summary>
/// The result of an operation of the guild SDK. Operations are tasks, so each one ends exactly once, even after an exception.
/// <see cref="ServiceResults.ReportTo(Task{ServiceResult}, QZCommonCallBack)"/> passes the result to a callback.
/// </summary>
public readonly record struct ServiceResult(bool IsSuccess, int Code, string Message);

/// <inheritdoc cref="ServiceResult"/>
public readonly record struct ServiceResult<T>(bool IsSuccess, int Code, string Message, T? Value)
{
    /// <summary>Converts a result without a value, such as a refusal. The value is then the type's default.</summary>
    public static implicit operator ServiceResult<T>(ServiceResult result) => new(result.IsSuccess, result.Code, result.Message, default);

    public static explicit operator ServiceResult(ServiceResult<T> result) => new(result.IsSuccess, result.Code, result.Message);

    public ServiceResult<TOther> Convert<TOther>(Func<T, TOther> read) => new(IsSuccess, Code, Message, Value is null ? default : read(Value));
}

static class ServiceResults
{
    /// <summary>The code for failures on this side: exceptions, and replies or messages that can't be read.</summary>
    public const int ClientError = 204;

    public static async void ReportTo(this Task<ServiceResult> operation, QZCommonCallBack? callback)
    {
        var (isSuccess, code, msg) = await AwaitOr(operation, e => new(false, ClientError, e.Message));
        if (callback is not null) Guarded.Run("online", () => callback(isSuccess, code, msg));
    }

    public static async void ReportTo<T>(this Task<ServiceResult<T>> operation, QZCallBack<T>? callback)
    {
        var (isSuccess, code, msg, result) = await AwaitOr(operation, e => new(false, ClientError, e.Message, default));
        if (callback is not null) Guarded.Run("online", () => callback(isSuccess, code, msg, result));
    }

    public static async void ReportTo<T1, T2>(this Task<ServiceResult<(T1?, T2?)>> operation, QZCallBack<T1, T2>? callback)
    {
        var (isSuccess, code, msg, (first, second)) = await AwaitOr(operation, e => new(false, ClientError, e.Message, default));
        if (callback is not null) Guarded.Run("online", () => callback(isSuccess, code, msg, first, second));
    }

    /// <summary>Calls <paramref name="callback"/> with the task's result, or with false if the task fails.</summary>
    public static async void ReportTo(this Task<bool> operation, Action<bool>? callback)
    {
        bool result = await AwaitOr(operation, _ => false);
        if (callback is not null) Guarded.Run("online", callback, result);
    }

    /// <summary>Turns a method with a callback into a task.</summary>
    public static Task<ServiceResult> FromCallback(Action<QZCommonCallBack> operation)
    {
        var completion = new TaskCompletionSource<ServiceResult>();
        operation((isSuccess, code, msg) => completion.SetResult(new(isSuccess, code, msg)));
        return completion.Task;
    }

    /// <inheritdoc cref="FromCallback"/>
    public static Task<ServiceResult<T>> FromCallback<T>(Action<QZCallBack<T>> operation)
    {
        var completion = new TaskCompletionSource<ServiceResult<T>>();
        operation((isSuccess, code, msg, result) => completion.SetResult(new(isSuccess, code, msg, result)));
        return completion.Task;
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

    static async Task<T> AwaitOr<T>(Task<T> operation, Func<Exception, T> onFailure)
    {
        try
        {
            return await operation;
        }
        catch (Exception e)
        {
            Log.Error("online", "An operation failed", e);
            return onFailure(e);
        }
    }
}

using System.Net.Http;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

public enum FunctionCode { Failure = 0, Complete = 1 }

/// <summary>
/// Calls functions of a cloud service by their names, with JSON for requests and replies. No feature uses this so far. The address of the
/// service is in the settings.
/// <code>ServicesManager.Instance.ExecuteFunction("leaderBoard/getLeaderBoard", new() { ["id"] = "7" }, (code, reply) => …)</code>
/// </summary>
public sealed class ServicesManager : Singleton<ServicesManager>, IDisposable
{
    /// <summary>The code for a call that has worked although nobody is logged in.</summary>
    const int NotLoggedIn = -1;

    readonly HttpClient client = new(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false }) { Timeout = Timeout.InfiniteTimeSpan };

    static int TimeoutSecondsFor(string functionName) => functionName == "leaderBoard/getLeaderBoard" ? 10 : 6;

    /// <param name="callback">Called once, on a later frame. After a failure, there is only a reply if the service itself has
    /// refused.</param>
    public void ExecuteFunction(string functionName, Dictionary<string, string> message, Action<FunctionCode, JObject?> callback)
    {
        var host = Host.Current;
        var address = new Uri(new Uri(AppSettings.Instance.Setting("CloudService")), $"api/{functionName}");
        host.TrackWork(Task.Run(async () =>
        {
            var (code, reply) = await Post(functionName, address, JsonConvert.SerializeObject(message));
            host.MainThread.Post(() => callback(code, reply));
        }));
    }

    async Task<(FunctionCode, JObject?)> Post(string functionName, Uri address, string message)
    {
        try
        {
            if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback) throw new HttpRequestException("Nothing is sent in the clear to another machine");
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(TimeoutSecondsFor(functionName)));
            using var response = await client.PostAsync(address, new StringContent(message, Encoding.UTF8, "application/json"), timeout.Token);
            response.EnsureSuccessStatusCode();
            var reply = JObject.Parse(await response.Content.ReadAsStringAsync(timeout.Token));
            switch (int.Parse($"{reply["code"]}"))
            {
                case (int)FunctionCode.Complete or NotLoggedIn: return (FunctionCode.Complete, reply);
                case (int)FunctionCode.Failure: return (FunctionCode.Failure, reply);
                case var unknownCode: throw new FormatException($"{unknownCode} is no known code");
            }
        }
        // Catch every exception, because the caller waits for an answer.
        catch (Exception e)
        {
            Log.Error("online", $"{functionName} failed: {e.Message}");
            return (FunctionCode.Failure, null);
        }
    }

    public void Dispose() => client.Dispose();
}

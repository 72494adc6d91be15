/*
 * Runs one cloud call against a local TCP listener that answers with a prepared reply, and checks
 * what the callback receives. The listener takes a single connection on a background task and
 * keeps the request text, while the test runs game frames until an answer has arrived.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;

namespace Tumbletray.Game.Tests;

/// <summary>Tests calls to the cloud service.</summary>
public class CloudTests
{
    /// <summary>
    /// The code may be a number or a text. A reply with 0 is a failure that still reaches the
    /// caller, while 7, unreadable text or an error status gives the caller null.
    /// </summary>
    [Theory]
    [InlineData("200 OK", """{"code": 1}""", FunctionCode.Complete, true)]
    [InlineData("200 OK", """{"code": "-1"}""", FunctionCode.Complete, true)]
    [InlineData("200 OK", """{"code": "0"}""", FunctionCode.Failure, true)]
    [InlineData("200 OK", """{"code": 7}""", FunctionCode.Failure, false)]
    [InlineData("200 OK", "nonsense", FunctionCode.Failure, false)]
    [InlineData("500 No", """{"code": 1}""", FunctionCode.Failure, false)]
    [InlineData("200 OK\r\ncontent-type: text/plain; charset=nonsense", """{"code": 1}""", FunctionCode.Failure, false)]
    public void CloudFunctionCallsBackOnceWhateverTheServiceReturns(string status, string reply, FunctionCode code, bool callerGetsReply)
    {
        // Port 0 lets the system choose a free port, so the address is known only after Start.
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        string request = "";
        Task.Run(async () =>
        {
            using var client = await service.AcceptTcpClientAsync();
            byte[] buffer = new byte[4096];
            int length = await client.GetStream().ReadAsync(buffer);
            request = Encoding.ASCII.GetString(buffer, 0, length);
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\ncontent-length: {reply.Length}\r\n\r\n{reply}"));
        });
        using var game = new TestGame();
        AppSettings.Instance.ReplaceSetting("CloudService", $"http://{service.LocalEndpoint}/");
        List<(FunctionCode, bool)> answers = [];
        ServicesManager.Instance.ExecuteFunction("some/function", new() { ["id"] = "7" }, (answer, json) => answers.Add((answer, json is not null)));
        game.Driver.RunUntil(() => answers.Count > 0);
        Assert.Equal([(code, callerGetsReply)], answers);
        Assert.StartsWith("POST /api/some/function ", request);
    }
}

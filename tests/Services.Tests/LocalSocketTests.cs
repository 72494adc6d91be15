/*
 * Starts the services in temporary data folders and reaches them over HTTP or through the local
 * socket of their settings. One test needs the response headers while the body is still open; the
 * other checks that a folder admits one running instance at a time and can be used again after it
 * has stopped. IsRunning tells the two states apart by connecting.
 */
using System.Net.Http;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

/// <summary>Tests how games on the same machine find the services.</summary>
public class LocalSocketTests
{
    [Fact]
    public async Task RequestThatStaysOpenIsAnsweredAtOnce()
    {
        await using var services = new TestServices();
        var envelope = Envelope.Seal(Encoding.ASCII.GetBytes($"{services.Clock.Milliseconds} ann"), TestServices.Key);
        using var client = new HttpClient();
        using var request = envelope.CreateRequest($"{new Uri(services.Address, "/local/stay")}");
        foreach (var (name, value) in envelope.Headers(Envelope.GuildPrefix, TestServices.Key, "proof")) request.Headers.Add(name, value);
        // ResponseHeadersRead ends the wait at the headers; by default SendAsync would wait for
        // the whole body, which stays open.
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead).WaitAsync(TimeSpan.FromSeconds(30));
        Assert.True(response.IsSuccessStatusCode);
    }

    /// <param name="nameLength">The length of the data folder's name. Sockets need another place if it is very long.</param>
    [Theory]
    [InlineData(10)]
    [InlineData(150)]
    public async Task EachFolderHasItsOwnServicesAndOnlyOnce(int nameLength)
    {
        string folder = Directory.CreateTempSubdirectory("sockets").FullName;
        var first = Settings.Load(Path.Combine(folder, "first", new string('x', nameLength)));
        var second = Settings.Load(Path.Combine(folder, "second", new string('x', nameLength)));
        await using (await OnlineServices.Start(first))
        {
            Assert.True(IsRunning(first));
            Assert.False(IsRunning(second));
            // The refused start must not disturb the instance that already runs, which the checks
            // after it confirm.
            await Assert.ThrowsAnyAsync<IOException>(() => OnlineServices.Start(first));
            await using var secondServices = await OnlineServices.Start(second);
            Assert.True(IsRunning(first));
            Assert.True(IsRunning(second));
        }
        Assert.False(IsRunning(first));
        await using (await OnlineServices.Start(first)) Assert.True(IsRunning(first));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Whether services answer at the local socket.</summary>
    static bool IsRunning(Settings settings)
    {
        var sockets = settings.LocalSockets!;
        try
        {
            // Opening the connection is enough, nothing is sent. A missing or abandoned socket
            // throws, which counts as not running.
            using var connection = sockets.Connect(sockets.RequestSocket);
            return true;
        }
        catch (Exception e) when (e is SocketException or IOException)
        {
            return false;
        }
    }
}

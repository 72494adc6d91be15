/*
 * Checks how clients reach the services: over HTTP with a request that stays open, and over the
 * local sockets that belong to a data folder. The second test starts and stops services for two
 * folders and tries in between which of them can be reached.
 */
using System.Net.Http;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

public class DoorTests
{
    [Fact]
    public async Task RequestThatStaysOpenIsAnsweredAtOnce()
    {
        await using var services = new TestServices();
        var envelope = Envelope.Seal(Encoding.ASCII.GetBytes($"{services.Clock.Milliseconds} ann"), TestServices.Key);
        using var client = new HttpClient();
        using var request = envelope.PostTo($"{new Uri(services.Address, "/local/stay")}");
        foreach (var (name, value) in envelope.Headers(Envelope.Guild, TestServices.Key, "proof")) request.Headers.Add(name, value);
        // The call returns once the headers are in. Waiting for the whole body would take as long
        // as the request stays open.
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead).WaitAsync(TimeSpan.FromSeconds(30));
        Assert.True(response.IsSuccessStatusCode);
    }

    /// <summary>
    /// A folder name of 150 characters is by itself longer than the roughly 108 bytes that a Unix
    /// domain socket's path can have.
    /// </summary>
    [Theory]
    [InlineData(10)]
    [InlineData(150)]
    public async Task EachFolderHasItsOwnServicesAndOnlyOnce(int length)
    {
        string folder = Directory.CreateTempSubdirectory("door").FullName;
        Settings Of(string name) => Settings.Load(Path.Combine(folder, name, new string('x', length)));
        // Loads the settings anew each time, so the socket is found from the folder alone.
        bool Knock(string name)
        {
            var door = Of(name).LocalSockets!;
            try
            {
                using var line = door.Connect(door.RequestSocket);
                return true;
            }
            catch (Exception e) when (e is SocketException or IOException)
            {
                return false;
            }
        }
        await using (await OnlineServices.Start(Of("a")))
        {
            Assert.Equal((true, false), (Knock("a"), Knock("b")));
            await Assert.ThrowsAnyAsync<IOException>(() => OnlineServices.Start(Of("a")));
            await using var other = await OnlineServices.Start(Of("b"));
            Assert.Equal((true, true), (Knock("a"), Knock("b")));
        }
        Assert.False(Knock("a"));
        // Stopping has to free the folder, so that services can start there again.
        await using (await OnlineServices.Start(Of("a"))) Assert.True(Knock("a"));
        Directory.Delete(folder, recursive: true);
    }
}

using System.Net.Sockets;
using System.Threading.Tasks;

namespace Tumbletray.Services.Tests;

public class DoorTests
{
    [Theory]
    [InlineData(10)]
    [InlineData(150)]
    public async Task EachFolderHasServicesOfItsOwnAndOnlyOne(int length)
    {
        string folder = Directory.CreateTempSubdirectory("door").FullName;
        Settings Of(string name) => Settings.Load(Path.Combine(folder, name, new string('x', length)));
        async Task<bool> Knock(string name)
        {
            var door = Of(name).Door!;
            try
            {
                using var line = await door.Open(door.Desk, default);
                return true;
            }
            catch (Exception e) when (e is SocketException or IOException)
            {
                return false;
            }
        }
        await using (await OnlineServices.Start(Of("a")))
        {
            Assert.Equal((true, false), (await Knock("a"), await Knock("b")));
            await Assert.ThrowsAnyAsync<IOException>(() => OnlineServices.Start(Of("a")));
            await using var other = await OnlineServices.Start(Of("b"));
            Assert.Equal((true, true), (await Knock("a"), await Knock("b")));
        }
        Assert.False(await Knock("a"));
        await using (await OnlineServices.Start(Of("a"))) Assert.True(await Knock("a"));
        Directory.Delete(folder, recursive: true);
    }
}

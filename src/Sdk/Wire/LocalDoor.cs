using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Sdk;

/// <summary>
/// The way to services that run on this machine for one player: two sockets in a folder of his, instead of ports. So nobody else can be
/// given them, no other account can open them, and players with folders of their own have services of their own.
/// </summary>
/// <param name="folder">What the player has.</param>
public sealed class LocalDoor(string folder)
{
    /// <summary>The system takes 107 bytes for the path of a socket.</summary>
    const int LongestPlace = 90;

    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly string place = PlaceIn(Path.GetFullPath(folder));

    /// <summary>For requests.</summary>
    public string Desk => Path.Combine(place, "desk");

    /// <summary>For the live line to a team.</summary>
    public string Line => Path.Combine(place, "line");

    static string PlaceIn(string folder)
    {
        string place = Path.Combine(folder, "online");
        return Encoding.UTF8.GetByteCount(place) <= LongestPlace ? place
            : Path.Combine(Path.GetTempPath(), $"online-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..24]}");
    }

    /// <summary>The services' side: makes the place and keeps it until the end of this process, however that comes.</summary>
    /// <exception cref="IOException">Somebody serves there already.</exception>
    public IDisposable Take()
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(place);
        else Directory.CreateDirectory(place, OwnerOnly);
        MakeSure();
        var held = new FileStream(Path.Combine(place, "lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        // Who was killed has left them behind.
        foreach (string socket in (string[])[Desk, Line]) File.Delete(socket);
        return held;
    }

    /// <summary>It opens at once or not at all.</summary>
    /// <exception cref="Exception">Nobody serves there.</exception>
    public Socket Open(string socket)
    {
        MakeSure();
        var line = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            line.Connect(new UnixDomainSocketEndPoint(socket));
            return line;
        }
        catch
        {
            line.Dispose();
            throw;
        }
    }

    /// <summary>Only its owner can set the mode: a place that somebody else has made is none.</summary>
    void MakeSure()
    {
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(place, OwnerOnly);
    }
}

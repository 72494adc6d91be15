using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Sdk;

/// <summary>
/// The two sockets through which the game reaches the services on this machine. They are files instead of network ports, so no other
/// account can open them, and each player's folder has its own services. Their odd file names stay, so that a new version of the game can
/// reach services that are still running.
/// </summary>
/// <param name="folder">The player's data folder.</param>
public sealed class LocalSockets(string folder)
{
    /// <summary>
    /// The maximum length of the folder's path, in bytes. The operating system allows 107 bytes for the whole path of a socket.
    /// </summary>
    const int MaxFolderLength = 90;

    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly string socketFolder = SocketFolderFor(Path.GetFullPath(folder));

    /// <summary>The path of the socket for requests.</summary>
    public string RequestSocket => Path.Combine(socketFolder, "desk");

    /// <summary>The path of the socket for the live connection to a team.</summary>
    public string MessageSocket => Path.Combine(socketFolder, "line");

    static string SocketFolderFor(string folder)
    {
        string socketFolder = Path.Combine(folder, "online");
        if (Encoding.UTF8.GetByteCount(socketFolder) <= MaxFolderLength) return socketFolder;
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)));
        return Path.Combine(Path.GetTempPath(), $"online-{hash[..24]}");
    }

    /// <summary>Used by the services: creates the folder and locks it until the result is disposed or this process ends.</summary>
    /// <exception cref="IOException">Other services already use this folder.</exception>
    public IDisposable LockFolder()
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(socketFolder);
        else Directory.CreateDirectory(socketFolder, OwnerOnly);
        RestrictToOwner();
        var lockFile = new FileStream(Path.Combine(socketFolder, "lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        // Services that were killed have left their sockets behind.
        foreach (string socketPath in (string[])[RequestSocket, MessageSocket]) File.Delete(socketPath);
        return lockFile;
    }

    /// <summary>Connects to <see cref="RequestSocket"/> or <see cref="MessageSocket"/>. Succeeds or fails at once.</summary>
    /// <exception cref="Exception">No services are running there.</exception>
    public Socket Connect(string socketPath)
    {
        RestrictToOwner();
        var connection = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            connection.Connect(new UnixDomainSocketEndPoint(socketPath));
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Lets only the owner open the folder. Throws if it belongs to another account.</summary>
    void RestrictToOwner()
    {
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(socketFolder, OwnerOnly);
    }
}

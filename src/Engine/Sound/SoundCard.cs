using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading.Tasks;
using Raylib_cs;

namespace Tumbletray.Engine;

/// <summary>
/// The machine's way to be heard. It asks a mixer for more whenever it runs short, on a thread of its own, so slow
/// frames can't be heard. A machine without any is no fault; the game is silent then.
/// </summary>
static unsafe class SoundCard
{
    static Mixer? mixer;
    static AudioStream stream;

    /// <summary>True while somebody takes what the mixer plays.</summary>
    public static bool IsPlaying { get; private set; }

    /// <summary>Opening may take a while where a sound server has to start first.</summary>
    public static Task Open(Mixer source) => Task.Run(() => Guarded.Run("sound", () => Start(source)));

    public static void Close()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
        mixer = null;
    }

    static void Start(Mixer source)
    {
        RaylibLog.Redirect();
        SilenceDriver();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return;
        mixer = source;
        stream = Raylib.LoadAudioStream(Tone.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        // The library lowers each side of a stream in the middle to 11/16.
        Raylib.SetAudioStreamVolume(stream, 16 / 11f);
        Raylib.PlayAudioStream(stream);
        IsPlaying = true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames) => mixer?.Play(new(buffer, (int)frames * 2));

    /// <summary>Without a sound card the driver fills the terminal with complaints; one line in our log is enough.</summary>
    static void SilenceDriver()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out nint driver)
            && NativeLibrary.TryGetExport(driver, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }
}

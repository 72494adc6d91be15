using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;
using SDL;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>
/// The machine's sound output. It fetches sound from a mixer on a thread of its own, so that slow frames can't be heard. A machine without
/// sound output isn't an error; the game is silent then.
/// </summary>
static unsafe class SoundCard
{
    static Mixer? mixer;
    static SDL_AudioStream* stream;

    public static bool IsOpen => stream is not null;

    /// <summary>
    /// Opens the sound output. That may take a while if a sound server has to start first. The window has to be open already.
    /// </summary>
    public static Task Open(Mixer source) => Task.Run(() => Guarded.Run("sound", () =>
    {
        if (!TryStart(source)) Log.Warning("sound", $"The game is silent: {SDL_GetError()}");
    }));

    /// <summary>Opens the sound output again. If the sound server has ended, this retries until the server is back.</summary>
    public static Task Reopen(Mixer source) => Task.Run(() => Guarded.Run("sound", () =>
    {
        const int retryMilliseconds = 2000;
        // Another driver could open the sound card itself, and the server couldn't use it when it starts again.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        Close();
        while (!TryStart(source))
        {
            Close();
            Thread.Sleep(retryMilliseconds);
        }
    }));

    /// <summary>
    /// Does something that stops all threads of .NET for a moment. Meanwhile, SDL plays what was mixed beforehand and calls no code of the game.
    /// </summary>
    public static void PlayThrough(Action interruption)
    {
        // An effect that starts right afterwards is late by what is left of this time.
        const float secondsAhead = 0.15f;
        SDL_SetAudioStreamGetCallback(stream, null, 0);
        MixInto(stream, 2 * (int)(secondsAhead * Tone.SampleRate));
        try
        {
            interruption();
        }
        finally
        {
            SDL_SetAudioStreamGetCallback(stream, &Fill, 0);
        }
    }

    public static void Close()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    static bool TryStart(Mixer source)
    {
        SilenceDriver();
        // A buffer of 46 milliseconds. Most garbage collections are shorter, so they can't be heard, and clicks still sound immediate.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        mixer = source;
        var wantedFormat = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Tone.SampleRate };
        if (StartDriver())
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wantedFormat, &Fill, userdata: 0);
        return stream is not null && SDL_ResumeAudioStreamDevice(stream);
    }

    static bool StartDriver()
    {
        // With PulseAudio, the music waits for the thread on which SDL watches for new devices. SDL would give it the lowest priority, and
        // it would hardly run while pictures are drawn on all processors. With this policy, its priority is never lowered.
        SDL_SetHint(SDL_HINT_THREAD_PRIORITY_POLICY, "rr"u8);
        bool hasStarted = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        // The policy isn't for the thread that mixes. The system ends programs whose real-time threads calculate for too long.
        SDL_ResetHint(SDL_HINT_THREAD_PRIORITY_POLICY);
        return hasStarted;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint userData, SDL_AudioStream* output, int neededBytes, int totalBytes) => MixInto(output, neededBytes / sizeof(float));

    static void MixInto(SDL_AudioStream* output, int sampleCount)
    {
        const int maxSamples = 1024;
        float* buffer = stackalloc float[maxSamples];
        for (int remaining = sampleCount; remaining > 0; remaining -= maxSamples)
        {
            int count = Math.Min(remaining, maxSamples);
            mixer?.Mix(new(buffer, count));
            SDL_PutAudioStreamData(output, (nint)buffer, count * sizeof(float));
        }
    }

    /// <summary>
    /// Suppresses the driver's messages. Without a sound card it fills the terminal with them, and one line in the log is enough.
    /// </summary>
    static void SilenceDriver()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out nint driver)
            && NativeLibrary.TryGetExport(driver, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Ignore);
    }

    /// <summary>Does nothing. The driver passes arguments, which a C function may leave unread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }
}

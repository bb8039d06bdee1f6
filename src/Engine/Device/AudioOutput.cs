using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Device;

/// <summary>Writes the next samples, left and right in turn, each from -1 to 1. Runs on the sound device's own thread.</summary>
public delegate void AudioFill(Span<float> samples);

/// <summary>The loudspeakers. They ask for samples as they need them, and rest while the game is minimized.</summary>
public static unsafe class AudioOutput
{
    // In milliseconds, between the first two looks for a sound device. Each further one waits twice as long, as some systems complain of each.
    private const int ShortestRest = 2000;

    private static SDL_AudioStream* s_stream;
    private static AudioFill? s_fill;
    private static float[] s_buffer = [];
    private static bool s_hasFailed;
    private static int s_frequency;

    // The system's sound is in use, even while there is no device.
    private static bool s_isOn;

    // When a sound device was looked for last, and how long not to do it again, in milliseconds.
    private static long s_lookedAt;
    private static long s_rest;

    /// <summary>The system's name of the current sound device; empty if there is none.</summary>
    public static string DeviceName
        => s_stream is null ? "" : SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(s_stream)) ?? "";

    /// <summary>
    /// Starts the output, which then asks for samples. Returns false if there is nothing to play on: without a window, with a
    /// fixed clock or without a sound device. The mixer then has to follow the frames.
    /// </summary>
    public static bool Start(int frequency, AudioFill fill)
    {
        Stop();
        if (!App.Options.HasWindow || App.Options.IsOffscreen || App.Options.HasFixedClock)
        {
            return false;
        }
        (s_frequency, s_fill, s_hasFailed) = (frequency, fill, false);
        LookSoon();
        s_isOn = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (s_isOn && Open())
        {
            return true;
        }
        EngineLog.Error($"There is no sound: {SDL_GetError()}");
        return false;
    }

    /// <summary>Whether a sound device has come since the start found none, such as headphones, and asks for samples now.</summary>
    public static bool HasCome()
    {
        if (!s_isOn || s_stream is not null || Environment.TickCount64 - s_lookedAt < s_rest)
        {
            return false;
        }
        s_rest *= 2;
        return Open();
    }

    /// <summary>The system has told of a new device. It may take a moment until that can be used.</summary>
    internal static void LookSoon() => s_rest = ShortestRest;

    /// <summary>Asks for no more; when this returns, nobody is filling any.</summary>
    public static void Stop()
    {
        if (s_stream is not null)
        {
            App.PauseChanged -= OnPauseChanged;
            SDL_DestroyAudioStream(s_stream);
            s_stream = null;
        }
        if (s_isOn)
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            s_isOn = false;
        }
    }

    private static bool Open()
    {
        s_lookedAt = Environment.TickCount64;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = s_frequency };
        s_stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (s_stream is null)
        {
            return false;
        }
        App.PauseChanged += OnPauseChanged;
        SDL_ResumeAudioStreamDevice(s_stream);
        return true;
    }

    private static void OnPauseChanged(bool isPaused)
    {
        if (isPaused)
        {
            SDL_PauseAudioStreamDevice(s_stream);
        }
        else
        {
            SDL_ResumeAudioStreamDevice(s_stream);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint context, SDL_AudioStream* stream, int bytesNeeded, int bytesAsked)
    {
        var count = bytesNeeded / sizeof(float);
        if (s_buffer.Length < count)
        {
            s_buffer = new float[count];
        }
        var samples = s_buffer.AsSpan(0, count);
        samples.Clear();
        try
        {
            s_fill!(samples);
        }
        catch (Exception exception) when (!s_hasFailed)
        {
            // Once is enough: the next samples are asked for in a hundredth of a second.
            s_hasFailed = true;
            EngineLog.Exception(exception);
        }
        catch (Exception)
        {
            samples.Clear();
        }
        fixed (float* first = samples)
        {
            SDL_PutAudioStreamData(stream, (nint)first, bytesNeeded);
        }
    }
}

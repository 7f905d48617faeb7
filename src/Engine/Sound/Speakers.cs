using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>
/// The machine's sound output. Without a device, sounds still play to their end, unheard, so that the game can wait for
/// them.
/// </summary>
public static unsafe class Speakers
{
    static SDL_AudioStream* stream;

    public static bool AreOpen => stream is not null;

    /// <summary>Opens the output; false on a machine that cannot play sound.</summary>
    public static bool Open()
    {
        if (AreOpen)
            return true;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, 0);
        if (!AreOpen)
        {
            Log.Warn($"There will be no sound: {SDL_GetError()}");
            return false;
        }
        SDL_ResumeAudioStreamDevice(stream);
        return true;
    }

    public static void Close()
    {
        if (!AreOpen)
            return;
        SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called on SDL's own thread whenever the device wants more.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint state, SDL_AudioStream* stream, int wanted, int total)
    {
        const int frameSize = 2 * sizeof(float);
        var output = stackalloc float[1024];
        for (var frames = (wanted + frameSize - 1) / frameSize; frames > 0;)
        {
            var count = Math.Min(frames, 512);
            Mixer.Mix(new Span<float>(output, count * 2));
            SDL_PutAudioStreamData(stream, (nint)output, count * frameSize);
            frames -= count;
        }
    }
}

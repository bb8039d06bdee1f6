using Engine.Objects;
using Engine.Sound;
using Roded.Debugging;
using Roded.Utilities;

namespace Roded.Audio;

/// <summary>A spoken line that comes by key, and how much of it has been heard.</summary>
public sealed class AddressableAudioClip
{
    /// <summary>The key it came by.</summary>
    public string Path { get; private set; } = "";

    [AliveOrNull]
    public SoundClip Audio { get; private set; }

    /// <summary>In seconds, as is <see cref="CurrentTime"/>.</summary>
    public float Duration { get; private set; }

    public float CurrentTime { get; set; }

    public bool Load(string path)
    {
        if (SyncAddressables.LoadAsset<SoundClip>(path) is not { } clip)
        {
            Devorni.LogFormat("AddressableVoiceover", "Voiceover {0} not found", path);
            return false;
        }
        (Path, Audio, Duration) = (path, clip, clip.Length);
        return true;
    }

    /// <summary>Lets go of the sound, which the engine frees when nobody else plays it.</summary>
    public void Unload()
    {
        Audio = null;
        Duration = CurrentTime = 0;
    }
}

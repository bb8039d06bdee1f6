using System.Collections.Generic;
using Roded.Audio;
using ZARQ.Utilities;

namespace ZARQ.Audio;

/// <summary>Plays effects that are heard everywhere, at full volume. Without a name, or before there is sound, nothing happens.</summary>
public static class SFX
{
    public static void Play(string name)
    {
        if (!string.IsNullOrEmpty(name) && !AudioManager.IsInstanceNull)
        {
            AudioManager.Instance.PlaySFX(name, volume: 1);
        }
    }

    /// <summary>Plays one of the sounds, by chance.</summary>
    public static void PlayRandom(List<string> names) => Play(names?.GetRandomValue(null));
}

/*
 * Selects direct output, which involves no SoundSource here; the rest is inherited from
 * AudioTarget.
 */
using Engine.Films;

namespace Roded.Videos.Output.Audio;

/// <summary>Straight from the film.</summary>
public sealed class AudioDeviceTarget : AudioTarget
{
    public override VideoAudioOutput OutputMode => VideoAudioOutput.Direct;
}

/*
 * Passes on the engine's master volume; its other answers are fixed.
 */
using Engine.Sound;

namespace Roded.Hardware.Devices;

public sealed class GenericSpeaker : ISpeaker
{
    public float Volume => SoundListener.MasterVolume;

    public float VolumeRatio => 0;

    public string AudioSource => null;
}

/*
 * Asks a platform class for the volume, its ratio and the sound's output, with a new static call
 * at each read.
 */
using Roded.Platforms.Plugins;

namespace Roded.Hardware.Devices.Android;

public sealed class AndroidSpeaker : ISpeaker
{
    /// <summary>
    /// Looked up by its text at run time, so it must match the platform's class exactly.
    /// </summary>
    private const string ClassName = "com.roded.hardware.AndroidSpeaker";

    public float Volume => Plugin.CallStatic<float>(ClassName, "getMusicStreamVolume");

    public float VolumeRatio => Plugin.CallStatic<float>(ClassName, "getMusicStreamVolumeRatio");

    public string AudioSource => Plugin.CallStatic<string>(ClassName, "getDeviceAudioSource");
}

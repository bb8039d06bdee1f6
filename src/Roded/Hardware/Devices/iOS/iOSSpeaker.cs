/*
 * Gives fixed answers without asking the system for its volume.
 */
namespace Roded.Hardware.Devices.iOS;

public sealed class iOSSpeaker : ISpeaker
{
    public float Volume => 1;

    public float VolumeRatio => 1;

    public string AudioSource => "";
}

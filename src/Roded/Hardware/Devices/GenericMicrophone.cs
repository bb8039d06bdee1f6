/*
 * Answers as a microphone that never records: StartRecording does nothing, so IsRecording stays
 * false, the position 0 and Audio null, whether or not StopRecording discards it.
 */
using System;
using Engine.Sound;

namespace Roded.Hardware.Devices;

/// <summary>A microphone that hears nothing: no system is asked for one yet.</summary>
public sealed class GenericMicrophone : IMicrophone
{
    public GenericMicrophone(string id)
    {
        ArgumentNullException.ThrowIfNull(id);
        ID = id;
    }

    public string ID { get; }

    public SoundClip Audio { get; private set; }

    public bool IsRecording => false;

    public int RecordingPosition => 0;

    /// <summary>
    /// A fixed range that comes from no device, so it is no guide to a real sample rate.
    /// </summary>
    public void GetFrequencyRange(out int minimum, out int maximum) => (minimum, maximum) = (0, 1);

    public void StartRecording(bool isLooping, int length, int sampleRate)
    {
    }

    public void StopRecording(bool discardAudio)
    {
        if (discardAudio)
        {
            Audio = null;
        }
    }
}

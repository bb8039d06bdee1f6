using Engine.Sound;

namespace Roded.Hardware.Devices;

public interface IMicrophone : IHardwareDevice
{
    /// <summary>The recording; null before there is one.</summary>
    SoundClip Audio { get; }

    bool IsRecording { get; }

    /// <summary>In samples.</summary>
    int RecordingPosition { get; }

    void GetFrequencyRange(out int minimum, out int maximum);

    /// <param name="length">In seconds.</param>
    void StartRecording(bool isLooping, int length, int sampleRate);

    void StopRecording(bool discardAudio);
}

/*
 * Keeps the settings of one audio track. VideoResource pairs them with the film's tracks by their
 * place in the list, and its SetClip writes the name, the channel count and the sample rate anew
 * from the film. Volume, mute and the enabled flag stay as they were set.
 */
using System.Globalization;
using Engine.Objects;

namespace Roded.Videos.Assets;

/// <summary>How one language of a film is heard.</summary>
public sealed class VideoAudioTrackData
{
    [Authored]
    private string _name = "";

    [Authored]
    private bool _isEnabled = true;

    [Authored]
    private bool _isMuted;

    /// <summary>
    /// Stored as given, since the setter doesn't clamp it.
    /// </summary>
    [Authored]
    private float _volume = 1;

    /// <summary>
    /// While this is empty, SetClip fills it from the film; a language that is already here wins
    /// over the film's.
    /// </summary>
    [Authored]
    private string _language = "";

    /// <summary>
    /// In Hz, and like the channel count replaced by the film's own value whenever SetClip reaches
    /// this track.
    /// </summary>
    [Authored]
    private uint _sampleRate;

    [Authored]
    private ushort _channelCount;

    public string Name { get => _name; set => _name = value; }

    public bool IsEnabled { get => _isEnabled; set => _isEnabled = value; }

    public bool IsMuted { get => _isMuted; set => _isMuted = value; }

    public float Volume { get => _volume; set => _volume = value; }

    /// <summary>As the film names it: "fre".</summary>
    public string Language { get => _language; set => _language = value; }

    public uint SampleRate { get => _sampleRate; set => _sampleRate = value; }

    public ushort ChannelCount { get => _channelCount; set => _channelCount = value; }

    /// <summary>
    /// The invariant culture keeps the text the same on all systems: a volume of 0.5 is written
    /// "0.5", also where a comma is usual.
    /// </summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{nameof(VideoAudioTrackData)} ({nameof(ChannelCount)}=\"{ChannelCount}\", {nameof(IsEnabled)}=\"{IsEnabled}\", {nameof(IsMuted)}=\"{IsMuted}\", {nameof(Language)}=\"{Language}\", {nameof(Name)}=\"{Name}\", {nameof(SampleRate)}=\"{SampleRate}\", {nameof(Volume)}=\"{Volume}\")");
}

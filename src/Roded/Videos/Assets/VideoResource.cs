/*
 * Describes how a film is to be shown, heard and controlled, and remembers how often it was seen.
 * Most of it is plain data with accessors; the logic lies in SetClip, which runs when a film is
 * assigned and again after the resource is read. It brings the track list in line with the film,
 * and GetAudioLanguageIndex then searches that list for a language. The view count isn't kept in
 * the resource but in Preferences, under a key made from the name, and IsSkippable compares it
 * with the required number. Subclasses may get their film from elsewhere by overriding
 * GetVideoClip.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Content;
using Engine.Device;
using Engine.Drawing;
using Engine.Films;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Videos.Assets.Attributes;

namespace Roded.Videos.Assets;

/// <summary>A film with its languages and its controls, and the number of viewings after which it may be skipped.</summary>
public class VideoResource : DataAsset, IContentHooks
{
    /// <summary>
    /// Returned in place of an index, so the value is 65535 and not negative. Callers must compare
    /// with it before they use the result as an index; a test for less than zero doesn't catch it.
    /// </summary>
    public enum ErrorCodes
    {
        /// <summary>No track has that language.</summary>
        IndexNotFound = ushort.MaxValue,
    }

    /// <summary>Heard instead of the film's own sound.</summary>
    [Authored]
    private SoundClip _audioClip;

    /// <summary>
    /// Entry i belongs to track i of the film, so the order matters. The list may be longer or
    /// shorter than the film's, and entries may be null until SetClip has filled them.
    /// </summary>
    [Authored]
    private List<VideoAudioTrackData> _audioTracks = [];

    /// <summary>
    /// SetClip overwrites this, also after reading, so the authored value doesn't outlast loading.
    /// </summary>
    [Authored]
    private ushort _controlledAudioTrackCount = 1;

    [Authored]
    private VideoAspectRatio _aspectRatio = VideoAspectRatio.FitInside;

    [Authored]
    private bool _glClearOnLoad = true;

    /// <summary>
    /// The 1 stands for true: the colour matters only while the flag above is set.
    /// </summary>
    [Authored, ConditionalHide(nameof(_glClearOnLoad), 1)]
    private Color _clearOnLoadColor = Color.White;

    [Authored]
    private bool _glClearOnClose = true;

    [Authored, ConditionalHide(nameof(_glClearOnClose), 1)]
    private Color _clearOnCloseColor;

    [Authored]
    private bool _isLooping;

    [Authored]
    private bool _sendFrameReadyEvents;

    [Authored]
    private bool _skipOnDrop;

    [Authored]
    private bool _waitForFirstFrame = true;

    /// <summary>
    /// Starts as VideoClip, the value 0, so the film below counts and not the address.
    /// </summary>
    [Authored]
    private VideoSource _source;

    [Authored, ConditionalHide(nameof(_source), (int)VideoSource.Url)]
    private string _url = "";

    /// <summary>
    /// Change it through Clip or SetClip; a direct assignment would leave the tracks and their
    /// count as they were for the film before.
    /// </summary>
    [Authored, ConditionalHide(nameof(_source), (int)VideoSource.VideoClip)]
    private Film _clip;

    [Authored]
    private float _playbackSpeed = 1;

    /// <summary>In seconds.</summary>
    [Authored]
    private double _startTime;

    [Authored]
    private VideoTimeSource _timeSource;

    [Authored]
    private Color _backgroundColor;

    [Authored]
    private bool _isUIVisibleOnPlaybackStart;

    [Authored]
    private Sprite _skipButtonSprite;

    [Authored]
    private Sprite _skipButtonSpriteOnPress;

    [Authored]
    private Sprite _pauseButtonSprite;

    [Authored]
    private Sprite _pauseButtonSpriteOnPress;

    [Authored]
    private Sprite _playButtonSprite;

    [Authored]
    private Sprite _playButtonSpriteOnPress;

    [Authored]
    private Sprite _sliderHandleSprite;

    [Authored]
    private Sprite _sliderBackgroundSprite;

    [Authored]
    private Sprite _sliderFillSprite;

    /// <summary>
    /// 1 | 2 = 3 at first; the pause button and the slider must be added to the mask to be shown.
    /// </summary>
    [Authored]
    private VideoResourceControlFlags _uiControlsMask = VideoResourceControlFlags.FullscreenButton | VideoResourceControlFlags.SkipButton;

    [Authored]
    private float _uiControlsHideDelay = 3;

    [Authored]
    private float _uiControlsShowDelay = 3;

    /// <summary>How often it must have been seen to its end.</summary>
    [Authored]
    private int _viewsBeforeSkipEnabled = 1;

    public SoundClip AudioClip { get => _audioClip; set => _audioClip = value; }

    /// <summary>
    /// The list itself and no copy, so changes by a caller are changes to the resource.
    /// </summary>
    public List<VideoAudioTrackData> AudioTracks => _audioTracks;

    /// <summary>How many the film has, for who wants to mix them. The player plays one, that of the language.</summary>
    public ushort ControlledAudioTrackCount => _controlledAudioTrackCount;

    public VideoAspectRatio AspectRatio { get => _aspectRatio; set => _aspectRatio = value; }

    public bool GLClearOnLoad { get => _glClearOnLoad; protected set => _glClearOnLoad = value; }

    public Color ClearOnLoadColor { get => _clearOnLoadColor; protected set => _clearOnLoadColor = value; }

    public bool GLClearOnClose { get => _glClearOnClose; protected set => _glClearOnClose = value; }

    public Color ClearOnCloseColor { get => _clearOnCloseColor; protected set => _clearOnCloseColor = value; }

    public bool IsLooping { get => _isLooping; set => _isLooping = value; }

    public bool SendFrameReadyEvents => _sendFrameReadyEvents;

    public bool SkipOnDrop { get => _skipOnDrop; set => _skipOnDrop = value; }

    public bool WaitForFirstFrame => _waitForFirstFrame;

    public VideoSource Source { get => _source; set => _source = value; }

    public string Url { get => _url; set => _url = value; }

    /// <summary>
    /// The setter does more than store: SetClip also renews the track data and the track count.
    /// </summary>
    public Film Clip { get => _clip; set => SetClip(value); }

    public float PlaybackSpeed => _playbackSpeed;

    public double StartTime => _startTime;

    public VideoTimeSource TimeSource => _timeSource;

    public Color BackgroundColor { get => _backgroundColor; set => _backgroundColor = value; }

    public bool IsUIVisibleOnPlaybackStart { get => _isUIVisibleOnPlaybackStart; set => _isUIVisibleOnPlaybackStart = value; }

    public Sprite SkipButtonSprite { get => _skipButtonSprite; set => _skipButtonSprite = value; }

    public Sprite SkipButtonSpriteOnPress { get => _skipButtonSpriteOnPress; set => _skipButtonSpriteOnPress = value; }

    public Sprite PauseButtonSprite { get => _pauseButtonSprite; set => _pauseButtonSprite = value; }

    public Sprite PauseButtonSpriteOnPress { get => _pauseButtonSpriteOnPress; set => _pauseButtonSpriteOnPress = value; }

    public Sprite PlayButtonSprite { get => _playButtonSprite; set => _playButtonSprite = value; }

    public Sprite PlayButtonSpriteOnPress { get => _playButtonSpriteOnPress; set => _playButtonSpriteOnPress = value; }

    public Sprite SliderHandleSprite { get => _sliderHandleSprite; set => _sliderHandleSprite = value; }

    public Sprite SliderBackgroundSprite { get => _sliderBackgroundSprite; set => _sliderBackgroundSprite = value; }

    public Sprite SliderFillSprite { get => _sliderFillSprite; set => _sliderFillSprite = value; }

    public VideoResourceControlFlags UIControlsMask { get => _uiControlsMask; set => _uiControlsMask = value; }

    public float UIControlsHideDelay => _uiControlsHideDelay;

    public float UIControlsShowDelay => _uiControlsShowDelay;

    /// <summary>
    /// With 0 or less the film can be skipped at the first viewing, as a count of 0 is then enough.
    /// </summary>
    public int ViewsBeforeSkipEnabled { get => _viewsBeforeSkipEnabled; set => _viewsBeforeSkipEnabled = value; }

    /// <summary>The film's, or its own without one.</summary>
    public string Name
    {
        // The view count is saved under this name. Another film or a new name therefore leads to
        // another count: "Intro" uses the key "Intro_ViewCount".
        get => Alive(_clip) ? _clip.Name : AssetName;
        set
        {
            // The asset is renamed too, so that Name gives the same answer once the film is gone.
            AssetName = value;
            // Nothing is assigned when there is no living film.
            IfAlive(_clip)?.Name = value;
        }
    }

    /// <summary>Resources of one name are one film to the player.</summary>
    public string ViewCountKey => Name + "_ViewCount";

    /// <summary>How often the player has seen the film to its end. The number is saved.</summary>
    public int ViewCount { get => GetViewCount(0); set => SetViewCount(value); }

    /// <summary>
    /// With the default of 1, the first viewing has 0 &gt;= 1 and can't be skipped; after one full
    /// viewing 1 &gt;= 1 allows it. The count is read from Preferences at each call.
    /// </summary>
    public bool IsSkippable => ViewCount >= ViewsBeforeSkipEnabled;

    /// <summary>
    /// A caller that must tell "never saved" from a saved 0 can pass a default such as -1;
    /// ViewCount passes 0.
    /// </summary>
    public int GetViewCount(int defaultValue) => Preferences.GetInt(ViewCountKey, defaultValue);

    public void SetViewCount(int value)
    {
        // Replaces the number and doesn't add to it, so whoever counts a viewing passes the old
        // count plus one.
        Preferences.SetInt(ViewCountKey, value);
        // While the game goes on: it must not stumble where a film ends.
        Preferences.SaveLater();
    }

    /// <summary>The film to play, unless it comes from an address.</summary>
    [AliveOrNull]
    public virtual Film GetVideoClip() => IfAlive(_clip);

    /// <summary>
    /// Searches with the film of this resource's own field. For a film that a subclass returns from
    /// GetVideoClip, pass that film to the overload.
    /// </summary>
    public int GetAudioLanguageIndex(string language) => GetAudioLanguageIndex(_clip, language);

    /// <summary>The last track of that language.</summary>
    public int GetAudioLanguageIndex(Film clip, string language)
    {
        // Without a living film or a language there is nothing to compare, and the result is
        // IndexNotFound.
        if (Alive(clip) && !string.IsNullOrEmpty(language))
        {
            // An index must be valid in both lists, so the search starts at the end of the shorter
            // one: 2 tracks and 3 entries start at 1. Going down makes the last match win, so
            // "eng", "fre", "fre" gives 2 for "fre".
            for (var i = Math.Min(clip.AudioTracks.Count, _audioTracks.Count) - 1; i >= 0; i--)
            {
                // A null entry gives a null language, which can't equal the one wanted. Only case
                // is ignored: "FRE" finds "fre", but "fr" doesn't.
                if (string.Equals(_audioTracks[i]?.Language, language, StringComparison.OrdinalIgnoreCase))
                {
                    return i;
                }
            }
        }
        return (int)ErrorCodes.IndexNotFound;
    }

    /// <summary>Takes what the film says of its languages, where nothing else is said here.</summary>
    public void SetClip(Film clip)
    {
        // Stored before the check, so that null also takes the old film away.
        _clip = clip;
        if (!Alive(clip))
        {
            // Only the count is cleared. The track entries stay, and with them their languages and
            // volumes, for a film that is set later.
            _controlledAudioTrackCount = 0;
            return;
        }
        // Only an empty list is filled up to the film's number of tracks. A list with entries
        // keeps its length, so 1 entry for 3 tracks still describes just the first.
        if (_audioTracks.Count == 0)
        {
            _audioTracks = [.. clip.AudioTracks.Select(static _ => new VideoAudioTrackData())];
        }
        // Stops at the shorter list; entries beyond the film's tracks stay untouched.
        for (var i = 0; i < _audioTracks.Count && i < clip.AudioTracks.Count; i++)
        {
            // A null entry is replaced in the list itself, so later readers find an object there.
            var (track, sound) = (_audioTracks[i] ??= new VideoAudioTrackData(), clip.AudioTracks[i]);
            // What is already there is kept, so an authored language can correct or replace what
            // the film says. The entry also keeps it when another film is set.
            track.Language = string.IsNullOrEmpty(track.Language) ? sound.Language : track.Language;
            (track.ChannelCount, track.SampleRate) = ((ushort)sound.Channels, (uint)sound.Frequency);
            // Must come last, as it is built from the values set just before: the first track with
            // 2 channels, 48000 Hz and "fre" becomes "Track 0 (2 ch, 48000 Hz) [fre]". A name
            // given by hand is overwritten.
            track.Name = string.Format(CultureInfo.InvariantCulture, "Track {0} ({1} ch, {2} Hz) [{3}]", i, track.ChannelCount, track.SampleRate, track.Language);
        }
        // Counted from the film and not from the list, so 3 tracks with 1 entry give 3.
        _controlledAudioTrackCount = (ushort)clip.AudioTracks.Count;
    }

    /// <summary>
    /// Takes over the caller's list without filling it; names, rates and missing languages come
    /// with the next SetClip. It must not be null, because SetClip and the language search read its
    /// Count.
    /// </summary>
    public void SetAudioTracks(List<VideoAudioTrackData> audioTracks) => _audioTracks = audioTracks;

    /// <summary>
    /// The interface asks for it, but the fields are written as they stand and need no preparation.
    /// </summary>
    void IContentHooks.BeforeWrite()
    {
    }

    /// <summary>Another film may have taken the place of the one that its file was written for.</summary>
    void IContentHooks.AfterRead() => SetClip(_clip);
}

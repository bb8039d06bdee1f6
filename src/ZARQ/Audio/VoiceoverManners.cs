using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Audio.Voiceovers.Assets;

namespace ZARQ.Audio;

/// <summary>How lines behave whose keys contain one of some words: "HINT", "COUNTDOWN".</summary>
public sealed class VoiceoverManner
{
    public List<string> Words = [];
    public VoiceoverInterruptPriority Priority;

    /// <summary>Breaks into any line.</summary>
    public bool IsForced;

    /// <summary>Waits for the line that plays, instead of being left out.</summary>
    public bool IsQueueable;

    /// <summary>Seconds after it in which it is not heard again.</summary>
    public float DisableDuration;

    /// <summary>Seconds until the same words may be heard again.</summary>
    public float RepeatsAfter = 60;

    /// <summary>Seconds of silence after it.</summary>
    public float PostPlaybackDelayDuration;

    public bool Fits(string key) => Words.Exists(word => ("_" + key + "_").Contains("_" + word + "_", StringComparison.Ordinal));
}

/// <summary>How all lines behave that have no resource file of their own. The first that fits a key counts.</summary>
public sealed class VoiceoverManners : DataAsset
{
    public List<VoiceoverManner> Manners = [];
}

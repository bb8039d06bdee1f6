using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>One sound of a chain: its loop goes on until the next one starts.</summary>
[Serializable]
public sealed class AudioClipInfo
{
    public string m_ClipID = "";

    /// <summary>How far the whole must be for this sound, 0 to 1.</summary>
    public float m_RatioStartingPoint;

    public string m_StartAudioClip = "";
    public string m_LoopingAudioClip = "";
    public string m_EndAudioClip = "";
}

/// <summary>Lets a pup sound different the further it gets with something.</summary>
public class AudioSequenceController : BaseCharacterController
{
    /// <summary>In rising order.</summary>
    [Authored]
    protected List<AudioClipInfo> m_AudioSequenceClips = [];

    public void UpdateAudioClipRatio(float newRatio)
    {
    }

    public void StopAudio(bool resetClipIndex)
    {
    }
}

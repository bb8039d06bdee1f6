using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Audio;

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
    /// <summary>Sorted by their time.</summary>
    [Authored]
    private List<AudioClipInfo> m_AudioSequenceClips = [];

    private int m_CurrentAudioClipIndex = -1;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_CurrentAudioClipIndex = -1;
    }

    public override void Dispose()
    {
        StopAudio(true);
        base.Dispose();
    }

    public void UpdateAudioClipRatio(float newRatio)
    {
        if (newRatio >= 1)
        {
            StopAudio(true);
            return;
        }
        var next = m_CurrentAudioClipIndex + 1;
        if (next >= m_AudioSequenceClips.Count || newRatio < m_AudioSequenceClips[next].m_RatioStartingPoint)
        {
            return;
        }
        if (m_CurrentAudioClipIndex >= 0)
        {
            StopAudio(false);
        }
        var sound = m_AudioSequenceClips[next];
        AudioManager.Instance.PlayLoopingSFX(sound.m_ClipID, sound.m_StartAudioClip, sound.m_LoopingAudioClip, sound.m_EndAudioClip, 1, false);
        m_CurrentAudioClipIndex = next;
    }

    public void StopAudio(bool resetClipIndex)
    {
        foreach (var sound in m_AudioSequenceClips)
        {
            if (sound.m_ClipID.Length > 0 && AudioManager.Existing is { } audio && audio.IsLoopingSFXPlaying(sound.m_ClipID))
            {
                audio.StopLoopingSFX(sound.m_ClipID, false);
            }
        }
        if (resetClipIndex)
        {
            m_CurrentAudioClipIndex = -1;
        }
    }
}

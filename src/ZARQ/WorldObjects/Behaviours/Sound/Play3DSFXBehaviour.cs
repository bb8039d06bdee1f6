using Engine.Objects;
using Engine.Sound;

namespace ZARQ.WorldObjects;

/// <summary>Plays a sound at a place in the world: once, or until it is triggered to end.</summary>
public class Play3DSFXBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_UseNonLoopingSFX = true;

    /// <summary>Each time one of these sounds plays, by chance.</summary>
    [Authored]
    protected string[] m_RandomSFXs = [];

    [Authored]
    protected bool m_UseLoopingSFX;

    [Authored]
    protected string m_LoopTag = "";

    /// <summary>Ends the loop instead of starting it.</summary>
    [Authored]
    protected bool m_EndCurrentlyLoopingSFX;

    [Authored]
    protected string m_LoopBeginClip = "";

    [Authored]
    protected string m_LoopClip = "";

    [Authored]
    protected string m_LoopEndClip = "";

    [Authored]
    protected ZARQAudioManager.eSfxType m_SFXType;

    /// <summary>The sound belongs to this object, not to a shared id.</summary>
    [Authored]
    protected bool m_UseThisObjectForId = true;

    [Authored]
    protected SceneObject m_SFXIdOverride;

    /// <summary>The sound comes from the place of this object.</summary>
    [Authored]
    protected bool m_PlayUnderThisTransform = true;

    [Authored]
    protected Transform m_TransformToPlayUnder;

    [Authored]
    protected bool m_OverrideAudioData;

    [Authored]
    protected ZARQAudioManager.AudioSourceData m_AudioData = new(isLooping: false, volume: 1, spatialBlend: 1, volumeRolloffMode: Rolloff.Linear, minDistance: 1, maxDistance: 10, useLowPassFilter: true, spread: 75);

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var owner = m_UseThisObjectForId ? SceneObject : IfAlive(m_SFXIdOverride) ?? SceneObject;
        var parent = m_PlayUnderThisTransform ? Transform : IfAlive(m_TransformToPlayUnder) ?? Transform;
        if (!parent.SceneObject.ActiveInHierarchy || ZARQAudioManager.Instance is not { } audio)
        {
            return;
        }
        var settings = m_OverrideAudioData ? m_AudioData : null;
        if (m_UseNonLoopingSFX)
        {
            audio.PlayRandom3DSFXUnderTransform(m_RandomSFXs, owner, m_SFXType, parent, settings);
        }
        else if (m_UseLoopingSFX && m_EndCurrentlyLoopingSFX)
        {
            audio.StopLooping3DSFX(m_LoopTag, owner);
        }
        else if (m_UseLoopingSFX && !audio.IsLooping3DSFXPlaying(m_LoopTag, owner))
        {
            audio.Play3DLoopingSFXUnderTransform(owner, m_SFXType, parent, m_LoopBeginClip, m_LoopClip, m_LoopEndClip, m_LoopTag, settings);
        }
    }
}

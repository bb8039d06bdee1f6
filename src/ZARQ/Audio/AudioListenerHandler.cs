using Engine.Objects;
using Engine.Sound;

namespace ZARQ.Audio;

/// <summary>A place from which the world could be heard; the one with the highest priority is.</summary>
public sealed class AudioListenerHandler : SceneComponent
{
    [Authored]
    private int m_Priority;

    [Authored]
    private SoundListener m_AudioListener;

    /// <summary>Tell <see cref="AudioListenerManager.Refresh"/> after a change.</summary>
    public int Priority
    {
        get => m_Priority;
        set => m_Priority = value;
    }

    /// <summary>The one beside it, unless content names another.</summary>
    public SoundListener AudioListener => m_AudioListener;

    protected override void OnCreated() => m_AudioListener = Alive(m_AudioListener) ? m_AudioListener : GetComponent<SoundListener>();

    protected override void OnFirstFrame() => AudioListenerManager.Register(this);

    protected override void OnDestroyed() => AudioListenerManager.Unregister(this);
}

using Engine.Drawing;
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

    /// <summary>Left is left in the picture, wherever it is turned to itself.</summary>
    [Authored]
    private bool m_TurnsWithPicture;

    /// <summary>Tell <see cref="AudioListenerManager.Refresh"/> after a change.</summary>
    public int Priority
    {
        get => m_Priority;
        set => m_Priority = value;
    }

    /// <summary>The one beside it, unless content names another.</summary>
    public SoundListener AudioListener => m_AudioListener;

    internal void TurnWithPicture()
    {
        if (m_TurnsWithPicture && Picture.MainCamera is { } camera)
        {
            Transform.Rotation = camera.Transform.Rotation;
        }
    }

    protected override void OnCreated() => m_AudioListener = Alive(m_AudioListener) ? m_AudioListener : GetComponent<SoundListener>();

    protected override void OnFirstFrame() => AudioListenerManager.Register(this);

    protected override void OnDestroyed() => AudioListenerManager.Unregister(this);
}

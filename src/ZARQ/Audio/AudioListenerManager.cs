using System.Collections.Generic;
using Engine.Frame;
using Roded.FrameHooks;

namespace ZARQ.Audio;

/// <summary>Chooses from where the world is heard: of all listeners whose objects are there, the one with the highest priority.</summary>
public static class AudioListenerManager
{
    private static readonly List<AudioListenerHandler> m_RegisteredAudioListeners = [];

    public static void Register(AudioListenerHandler audioListener)
    {
        if (!Alive(audioListener))
        {
            return;
        }
        m_RegisteredAudioListeners.Add(audioListener);
        RefreshActiveListener();
        // Late in each frame, since objects come and go without a word.
        _ = UpdateRunner.Instance;
        UpdateRunner.LateUpdateCallback -= RefreshActiveListener;
        UpdateRunner.LateUpdateCallback += RefreshActiveListener;
    }

    public static void Unregister(AudioListenerHandler audioListener)
    {
        m_RegisteredAudioListeners.Remove(audioListener);
        RefreshActiveListener();
    }

    public static void Refresh(AudioListenerHandler audioListener) => RefreshActiveListener();

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => m_RegisteredAudioListeners.Clear();

    private static void RefreshActiveListener()
    {
        AudioListenerHandler best = null;
        foreach (var handler in m_RegisteredAudioListeners)
        {
            if (Alive(handler) && Alive(handler.AudioListener) && handler.SceneObject.ActiveInHierarchy && (!Alive(best) || handler.Priority > best.Priority))
            {
                best = handler;
            }
        }
        foreach (var handler in m_RegisteredAudioListeners)
        {
            if (Alive(handler) && Alive(handler.AudioListener))
            {
                handler.AudioListener.ComponentEnabled = handler == best;
            }
        }
        IfAlive(best)?.TurnWithPicture();
    }
}

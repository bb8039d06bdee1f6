using Engine.Objects;
using Roded.Audio;
using Roded.Types;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Changes the music to another tune, or to that of an area.</summary>
public class SwapBackgroundMusicBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool _StopDefaultWorldMusicForDestination;

    [Authored]
    protected bool m_PlayDefaultWorldMusicForDestination = true;

    [Authored]
    protected Location m_DestinationLocationID;

    /// <summary>Plays once before the tune.</summary>
    [Authored]
    protected string m_MusicStart = "";

    [Authored]
    protected string m_MusicLoop = "";

    [Authored]
    private bool _changeAmbientSFX;

    [Authored, TypeSafeEnum(typeof(AmbientSFXType))]
    private string _AmbientSFXType = "NONE";

    [Authored]
    protected bool m_FadeOut;

    [Authored]
    protected bool m_CrossFade;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (ZARQAudioManager.Instance is not { } audio)
        {
            return;
        }
        if (_StopDefaultWorldMusicForDestination)
        {
            audio.StopBackgroundMusic(m_FadeOut);
        }
        if (m_PlayDefaultWorldMusicForDestination)
        {
            audio.PlayBackgroundMusicByLocation(m_DestinationLocationID);
            if (_changeAmbientSFX && !audio.IsAmbientSFXPlaying(_AmbientSFXType))
            {
                audio.PlayAmbientSFX(_AmbientSFXType);
            }
        }
        else if (!string.IsNullOrEmpty(m_MusicLoop))
        {
            if (string.IsNullOrEmpty(m_MusicStart))
            {
                AudioManager.Instance.PlayMusic(m_MusicLoop, m_CrossFade);
            }
            else
            {
                audio.PlayMusic(m_MusicStart, m_MusicLoop, m_FadeOut, m_CrossFade);
            }
        }
    }
}

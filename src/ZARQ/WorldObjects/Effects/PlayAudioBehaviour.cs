using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Plays a sound when its state begins.</summary>
public class PlayAudioBehaviour : WorldObjectBehavior
{
    [Authored]
    protected string m_AudioToPlay = "";
}

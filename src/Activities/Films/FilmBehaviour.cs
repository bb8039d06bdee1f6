using Engine.Drawing;
using Engine.Objects;
using Roded.Videos;
using Roded.Videos.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Shows a film on a thing of the town. Its state ends with the film.</summary>
public sealed class FilmBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private RodedVideoPlayer m_Player;

    [Authored, Needed]
    private VideoResource m_Film;

    /// <summary>Where the player shows it. Without a film it isn't seen.</summary>
    [Authored, Needed]
    private Renderer m_Screen;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Screen.ComponentEnabled = false;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_Player.PlaybackStarted += OnStarted;
        m_Player.PlaybackCompleted += OnCompleted;
        m_Player.Play(m_Film);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        End();
    }

    public override void Dispose()
    {
        End();
        base.Dispose();
    }

    private void End()
    {
        if (Alive(m_Player))
        {
            m_Player.PlaybackStarted -= OnStarted;
            m_Player.PlaybackCompleted -= OnCompleted;
            m_Player.Stop();
        }
        IfAlive(m_Screen)?.ComponentEnabled = false;
    }

    private void OnStarted(VideoResource film) => m_Screen.ComponentEnabled = true;

    private void OnCompleted(VideoResource film) => CurrentWorldObject?.ForceEndCurrentState();
}

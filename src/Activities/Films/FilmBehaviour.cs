using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Videos;
using Roded.Videos.Assets;
using Roded.Videos.Output.Video;

namespace ZARQ.WorldObjects;

/// <summary>Shows a film on a thing of the town. The state ends with the film.</summary>
public sealed class FilmBehaviour : WorldObjectBehavior
{
    // In pixels.
    private const int Width = 640, Height = 360;

    [Authored, Needed]
    private RodedVideoPlayer m_Player;

    [Authored, Needed]
    private VideoResource m_Film;

    /// <summary>Where the player paints it, for all screens. Without one it fills the only screen by itself.</summary>
    [Authored]
    private RenderTextureVideoTarget m_Picture;

    /// <summary>The surfaces that show the film. They are hidden without one.</summary>
    [Authored]
    private List<Renderer> m_Screens = [];

    private RenderTexture _texture;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        ShowScreens(false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Alive(m_Picture))
        {
            m_Picture.Modified += OnPictureModified;
            m_Picture.TargetTexture = new RenderTexture(Width, Height, "Film");
        }
        m_Player.PlaybackStarted += OnStarted;
        m_Player.PlaybackCompleted += OnCompleted;
        m_Player.Play(m_Film);
        AtEnd(End);
    }

    private void End()
    {
        if (Alive(m_Player))
        {
            m_Player.PlaybackStarted -= OnStarted;
            m_Player.PlaybackCompleted -= OnCompleted;
            m_Player.Stop();
        }
        ShowScreens(false);
        if (Alive(m_Picture))
        {
            m_Picture.Modified -= OnPictureModified;
        }
        Destroy(_texture);
    }

    private void ShowScreens(bool isShown)
    {
        foreach (var screen in m_Screens)
        {
            IfAlive(screen)?.ComponentEnabled = isShown;
        }
    }

    // The film has another shape, so there is another texture.
    private void OnPictureModified(VideoTarget target)
    {
        if (_texture != m_Picture.TargetTexture)
        {
            Destroy(_texture);
            _texture = m_Picture.TargetTexture;
        }
        foreach (var screen in m_Screens)
        {
            IfAlive(IfAlive(screen)?.Material)?.SetTexture("_MainTex", _texture);
        }
    }

    private void OnStarted(VideoResource film) => ShowScreens(true);

    private void OnCompleted(VideoResource film) => CurrentWorldObject?.ForceEndCurrentState();
}

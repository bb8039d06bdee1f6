using System;
using Engine.Films;
using Engine.Numbers;
using Engine.Objects;
using Roded.Videos.Utilities;

namespace Roded.Videos.Output.Video;

/// <summary>Shows the pictures of a film. With the first one it takes the film's proportions.</summary>
public abstract class VideoTarget : SceneComponent
{
    /// <summary>How the last film was fitted in.</summary>
    [NotAuthored]
    public VideoAspectRatio AspectRatio;

    /// <summary>Of its pictures, in pixels.</summary>
    [NotAuthored]
    public Vector2 Size;

    /// <summary>The player has to look at it again.</summary>
    public event Action<VideoTarget> Modified;

    public abstract VideoRenderMode RenderMode { get; }

    public virtual void Resize(Vector2 sourceSize, VideoAspectRatio mode)
    {
        (AspectRatio, Size) = (mode, sourceSize);
        if (ScalingMethods.GetMethod(mode) is { } scale)
        {
            SetScaledSize(scale(sourceSize, GetTargetSize()));
        }
    }

    protected abstract Vector2 GetTargetSize();

    protected abstract void SetScaledSize(Vector2 size);

    protected void NotifyModified() => Guard.Raise(Modified, this);
}

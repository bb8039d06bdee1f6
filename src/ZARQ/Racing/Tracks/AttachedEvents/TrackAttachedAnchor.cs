using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>Something that stands on a path and stays there when the path changes.</summary>
public class TrackAttachedAnchor : SceneComponent
{
    [Authored]
    private TrackPath _trackPath;

    [Authored]
    private float _ratioOnPath;

    /// <summary>It looks against the way of the path.</summary>
    [Authored]
    public bool IsReversed;

    public TrackPath TrackPath
    {
        get => IfAlive(_trackPath);
        set
        {
            Listen(false);
            _trackPath = value;
            Listen(true);
        }
    }

    public float RatioOnPath
    {
        get => _ratioOnPath;
        set => _ratioOnPath = RatioOnPathForEditor = value;
    }

    /// <summary>Where it was brought last.</summary>
    public float RatioOnPathForEditor { get; private set; }

    /// <summary>Without a path it stands free.</summary>
    public void SnapAnchorToClosestTrackPath(TrackAttachedAnchorPosition position)
    {
        if (position is null || !Alive(position.TrackPath))
        {
            Unsnap();
            return;
        }
        TrackPath = position.TrackPath;
        RatioOnPath = _trackPath.GetNearestPoint(position.TrackPathPointPosition, BezierPath.RatioIncrement);
        Turn();
        Transform.Position = position.TrackPathPointPosition;
    }

    public void Resnap() => SnapToCurrentRatio();

    public void Unsnap()
    {
        (TrackPath, RatioOnPath) = (null, 0);
        Transform.LocalRotation = Quaternion.Identity;
    }

    protected override void OnCreated()
    {
        RatioOnPathForEditor = _ratioOnPath;
        TrackAttachedEventController.Instance.RegisterTrackAttachedAnchor(this);
        Listen(true);
    }

    protected override void OnDestroyed()
    {
        if (!TrackAttachedEventController.IsInstanceNull)
        {
            TrackAttachedEventController.Instance.RemoveTrackAttachedAnchor(this);
        }
        Listen(false);
    }

    private void Listen(bool isListening)
    {
        if (Alive(_trackPath))
        {
            _trackPath.OnBezierUpdated = (Action)Delegate.Remove(_trackPath.OnBezierUpdated, SnapToCurrentRatio) + (isListening ? SnapToCurrentRatio : null);
        }
    }

    private void SnapToCurrentRatio()
    {
        if (Alive(_trackPath))
        {
            Transform.Position = _trackPath.GetPointOnPath(_ratioOnPath);
            Turn();
        }
    }

    private void Turn()
    {
        var forward = _trackPath.Transform.DirectionToWorld(_trackPath.GetLocalForward(_ratioOnPath));
        if (forward != Vector3.Zero)
        {
            Transform.Rotation = Quaternion.Look(IsReversed ? -forward : forward, _trackPath.GetWorldUp(_ratioOnPath));
        }
    }
}

using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>Stays at its place on a path, also when the path changes its shape.</summary>
public class TrackAttachedAnchor : SceneComponent
{
    [Authored]
    private TrackPath _trackPath;

    [Authored]
    private float _ratioOnPath;

    /// <summary>The anchor looks back along the path.</summary>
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

    /// <summary>The last value of <see cref="RatioOnPath"/>, for editor tools.</summary>
    public float RatioOnPathForEditor { get; private set; }

    /// <summary>Brings the anchor to a place on a path, or takes it off its path when there is none.</summary>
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

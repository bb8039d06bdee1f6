using System;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>A place for the camera, and the point at which it looks from there.</summary>
[Serializable]
public sealed class CameraTarget
{
    public Transform TargetPosition;
    public Transform TargetLookAt;
}

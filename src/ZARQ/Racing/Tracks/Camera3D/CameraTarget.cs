using System;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Where the camera goes, and what it looks at there.</summary>
[Serializable]
public sealed class CameraTarget
{
    public Transform TargetPosition;
    public Transform TargetLookAt;
}

using System;
using Engine.Objects;
using Engine.Numbers;

namespace ZARQ.Utilities;

/// <summary>Values that are added to a lens.</summary>
[Serializable]
public struct LensOffset
{
    public float FieldOfView;
    public float OrthographicSize;
    public float NearClipPlane;
    public float FarClipPlane;
    public float Dutch;
    public Vector2 LensShift;
}

/// <summary>Changes the lens of the virtual camera on its object by a little.</summary>
public class VirtualCameraLensOffset : SceneComponent
{
    public LensOffset m_Offset;
}

using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Turns a thing to one of several angles, so that many of one kind don't stand like soldiers.</summary>
public class TransformRandomRotation : SceneComponent
{
    /// <summary>In degrees.</summary>
    [Authored]
    protected List<Vector3> m_RandomRotations = [];

    protected override void OnCreated() => Transform.LocalEuler = m_RandomRotations.GetRandomValue(Vector3.Zero);
}

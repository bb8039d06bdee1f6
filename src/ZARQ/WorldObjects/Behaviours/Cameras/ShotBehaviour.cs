using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Shots;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>
/// Shows its thing through the shared camera while the state lasts, also when nobody has touched it, and says what else must
/// be seen. What a <see cref="Shot"/> leaves out needs nothing here.
/// </summary>
public class ShotBehaviour : WorldObjectBehavior
{
    /// <summary>Instead of the thing alone, all that can be seen of these.</summary>
    [Authored]
    protected List<Transform> m_Keeps = [];

    /// <inheritdoc cref="Shot.LeavesPup"/>
    [Authored]
    protected bool m_LeavesPup;

    /// <inheritdoc cref="Shot.Room"/>
    [Authored]
    protected float m_Room = 0.3f;

    /// <inheritdoc cref="Shot.From"/>
    [Authored]
    protected float m_From = float.NaN;

    /// <inheritdoc cref="Shot.Tilt"/>
    [Authored]
    protected float m_Tilt = float.NaN;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Hold(Locator.Get<SandboxCameraService>()?.Spotlight.Shots, new Shot { Keeps = m_Keeps.Count > 0 ? m_Keeps : [CurrentWorldObject.Transform], LeavesPup = m_LeavesPup, Room = m_Room, From = m_From, Tilt = m_Tilt });
    }
}

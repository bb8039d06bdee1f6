using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A timeline that also switches between cameras, and lets them look at the pup.</summary>
public class VirtualCameraTimelineBehaviour : WorldObjectTimelineBehaviour
{
    /// <summary>Cameras that keep several targets in the picture; the first of them is the pup.</summary>
    [Authored]
    protected List<VirtualCamera> m_TargetGroups = [];

    [Authored]
    protected bool m_EnableInteractionCamZoneOnDeactivate;

    private bool m_IsBound;

    public override void Dispose()
    {
        base.Dispose();
        Release();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        Release();
        if (m_EnableInteractionCamZoneOnDeactivate)
        {
            CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.SetCameraZoneEnable(true);
        }
    }

    public override void TriggerBehavior()
    {
        m_IsBound = true;
        TimelineUtility.BindCameraBrain(Timeline, clear: false);
        SetTarget(Pup is { } pup ? FindTarget(pup) : null);
        base.TriggerBehavior();
        Locator.Get<SandboxCameraService>()?.ApplyScreenOffset = false;
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.SetCameraZoneEnable(false);
    }

    // The camera follows the pup itself where that has got out of its vehicle.
    private static Transform FindTarget(Character pup)
        => pup.VehicleTransitionState?.PupOnGround is { ActiveInHierarchy: true } onFoot ? onFoot.Transform : pup.LookAtAnchor;

    private void SetTarget(Transform target) => m_TargetGroups.ForEach(camera =>
    {
        if (Alive(camera) && camera.Group.Count > 0)
        {
            camera.Group[0].Target = target;
        }
    });

    private void Release()
    {
        if (m_IsBound)
        {
            m_IsBound = false;
            TimelineUtility.BindCameraBrain(Timeline, clear: true);
            SetTarget(null);
            Locator.Get<SandboxCameraService>()?.ApplyScreenOffset = true;
        }
    }
}

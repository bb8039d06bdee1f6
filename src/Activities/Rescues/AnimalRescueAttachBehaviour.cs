using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>The pup's hook lands on the edge and drops from there to the animal.</summary>
public class AnimalRescueAttachBehaviour : WorldObjectAttachBehaviour
{
    /// <summary>Seconds that the hook takes down to the animal.</summary>
    private const float SEQUENCE_DURATION = 0.25f;

    [Authored]
    private SceneObject m_Hook;

    [Authored]
    private LineRenderer m_LineRenderer;

    /// <summary>A piece of rope that hangs elsewhere for a pup that flies.</summary>
    [Authored]
    private SceneObject m_LineContinuityCylinder;

    [Authored]
    private Transform m_AnimalAttachAnchor;

    [Authored]
    private string m_WinchDropSFX = "ZARQ_Spec_WinchDrop";

    [Authored]
    private string m_StartVO = "ZONE_TOLBOMOUNTAIN_RESCUE_BEAR";

    private Vector3 m_LineContinuityCylinderCachedPosition;
    private Tween m_Sequence;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (Alive(m_LineContinuityCylinder))
        {
            m_LineContinuityCylinderCachedPosition = m_LineContinuityCylinder.Transform.Position;
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        VOController.PlayVoiceOver(m_StartVO);
        if (Alive(m_LineContinuityCylinder))
        {
            var above = Pup?.CharacterID == CharacterID.LirraInVehicle
                ? CurrentWorldObject?.GetController<WorldObjectAttachInteractionController>()?.GetAttachAnchor(CharacterID.LirraInVehicle) : null;
            m_LineContinuityCylinder.Transform.Position = Alive(above) ? above.Position : m_LineContinuityCylinderCachedPosition;
        }
    }

    protected override void OnAttachCompleted()
    {
        IfAlive(m_LineRenderer)?.IsInWorldSpace = true;
        CurrentWorldObject?.GetComponentInChildren<WinchSpinTheWheelFixBehaviour>()?.SetWinchVisualsActive(true);
        m_Sequence = m_Hook.Transform.TweenPosition(m_AnimalAttachAnchor.Position, SEQUENCE_DURATION).OnCompleted(() =>
        {
            IfAlive(m_LineRenderer)?.Points = [m_LineRenderer.Transform.Position, m_Hook.Transform.Position];
            base.OnAttachCompleted();
        });
        // A pup that gives up while the hook drops hasn't fastened it.
        AtEnd(() => m_Sequence.Kill());
        PlayWinchDropSFX();
        IfAlive(m_WorldObjectInteractionController)?.SetCameraZoneEnable(true);
    }

    protected virtual void PlayWinchDropSFX() => SFX.Play(m_WinchDropSFX);
}

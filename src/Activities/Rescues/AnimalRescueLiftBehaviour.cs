using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>The animal comes up on the hook as far as the wheel is turned.</summary>
public class AnimalRescueLiftBehaviour : WinchSpinTheWheelFixBehaviour
{
    [Authored]
    private SceneObject m_AnimalContainer;

    /// <summary>The rope round the animal.</summary>
    [Authored]
    private SceneObject m_AnimalTieLoopCylinder;

    /// <summary>How far the hook has come across at each height.</summary>
    [Authored]
    private Curve m_CenteringCurve = Curve.Linear(0, 0, 1, 1);

    private Vector3 m_HookTopOffsetFromCylinder;
    private Vector3 m_HookBottomPosition;
    private Vector3 m_AnimalHookOffset;
    private Vector3 m_AnimalContainerCachedPosition;

    private Vector3 HookTopPosition => m_LineContinuityCylinder.Transform.Position + m_HookTopOffsetFromCylinder;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        SetTied(false);
        m_HookTopOffsetFromCylinder = m_Hook.Transform.Position - m_LineContinuityCylinder.Transform.Position;
    }

    public override void OnCancel()
    {
        base.OnCancel();
        SetTied(false);
        m_AnimalContainer.Transform.Position = m_AnimalContainerCachedPosition;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is { } character && character.CharacterID != CharacterID.GrumoInVehicle)
        {
            SetTied(true);
        }
        m_HookBottomPosition = m_Hook.Transform.Position;
        m_AnimalContainerCachedPosition = m_AnimalContainer.Transform.Position;
        m_AnimalHookOffset = m_AnimalContainerCachedPosition - m_HookBottomPosition;
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.ShowCancelButton();
    }

    protected override void OnWheelRatioUpdate(float ratio)
    {
        var lifted = Maths.Clamp01(ratio / m_RotationForCompletion);
        var (bottom, top) = (m_HookBottomPosition, HookTopPosition);
        var across = Vector3.Lerp(bottom, top, Maths.Clamp01(m_CenteringCurve.Evaluate(lifted)));
        m_Hook.Transform.Position = across with { Y = Maths.Lerp(bottom.Y, top.Y, lifted) };
        m_AnimalContainer.Transform.Position = m_Hook.Transform.Position + m_AnimalHookOffset;
        base.OnWheelRatioUpdate(ratio);
    }

    protected override void OnTimelineCompleted()
    {
        base.OnTimelineCompleted();
        SetTied(false);
    }

    private void SetTied(bool isTied) => IfAlive(m_AnimalTieLoopCylinder)?.SetActive(isTied);
}

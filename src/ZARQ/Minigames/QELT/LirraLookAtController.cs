using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Minigames.QELT;

/// <summary>Keeps Lirra turned to the street, or to what <see cref="SetTarget"/> names.</summary>
public sealed class LirraLookAtController : BaseCharacterController
{
    private const float Nearest = 0.00001f;

    /// <summary>Roughly how many seconds it takes.</summary>
    [Authored]
    private float m_LookAtSmoothTime = 0.15f;

    /// <summary>The place of Lirra's eyes.</summary>
    [Authored, Needed]
    private Transform m_CharacterOriginLookatAnchor;

    private Transform m_LookAtTarget;
    private Vector3 m_DefaultLookat;
    private Vector3 m_RotationVelocity;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_DefaultLookat = character.Transform.Forward;
        m_LookAtTarget = null;
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        m_Character.Transform.Forward = Vector3.SmoothDamp(m_Character.Transform.Forward, GetTargetForward(), ref m_RotationVelocity, m_LookAtSmoothTime, float.PositiveInfinity, deltaTime);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_LookAtTarget = null;
    }

    /// <summary>Null for the street.</summary>
    public void SetTarget(Transform target) => (m_LookAtTarget, m_RotationVelocity) = (target, Vector3.Zero);

    private Vector3 GetTargetForward()
    {
        if (!Alive(m_LookAtTarget))
        {
            return m_DefaultLookat;
        }
        var way = (m_LookAtTarget.Position - m_CharacterOriginLookatAnchor.Position) with { Y = 0 };
        return way.Length > Nearest ? way.Normalized : Vector3.Zero;
    }
}

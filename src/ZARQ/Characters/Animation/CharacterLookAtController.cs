using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Turns a pup's head towards a target.</summary>
public class CharacterLookAtController : BaseCharacterController
{
    [Authored]
    private Transform m_CharacterNeckAnchor;

    [Authored]
    private float m_SmoothTime = 0.1f;

    /// <summary>How far the head turns to each side, in degrees.</summary>
    [Authored]
    private float m_DeltaAngleClamp;

    private Transform m_InstantiatedCharacterNeckAnchor;
    private Vector3 m_SmoothVelocity;
    private Transform m_LookAtTarget;

    /// <summary>Null to look ahead.</summary>
    [AliveOrNull]
    public Transform LookAtTarget
    {
        get => IfAlive(m_LookAtTarget);
        set => m_LookAtTarget = value;
    }

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        if (!Alive(m_CharacterNeckAnchor))
        {
            return;
        }
        // The animator moves the neck itself, so a joint below the neck is turned.
        var pivot = new SceneObject("LookAt").Transform;
        pivot.SetParent(m_CharacterNeckAnchor.Parent, keepWorldPose: false);
        pivot.Position = m_CharacterNeckAnchor.Position;
        m_CharacterNeckAnchor.SetParent(pivot);
        m_InstantiatedCharacterNeckAnchor = pivot;
    }

    public override void UpdateController(float deltaTime)
    {
        if (!Alive(m_Character) || !Alive(m_InstantiatedCharacterNeckAnchor))
        {
            return;
        }
        var pivot = m_InstantiatedCharacterNeckAnchor;
        var wanted = LookAtTarget is { } target ? (target.Position - m_Character.Transform.Position).Normalized : m_Character.Transform.Forward;
        pivot.Forward = Vector3.SmoothDamp(pivot.Forward, wanted, ref m_SmoothVelocity, m_SmoothTime, float.PositiveInfinity, deltaTime);
        var yaw = pivot.LocalEuler.Y;
        yaw = yaw > 180 ? System.Math.Clamp(yaw, 360 - m_DeltaAngleClamp, 360) : System.Math.Clamp(yaw, 0, m_DeltaAngleClamp);
        pivot.LocalEuler = new Vector3(0, yaw, 0);
    }

    public override void Dispose()
    {
        m_LookAtTarget = m_InstantiatedCharacterNeckAnchor = null;
        base.Dispose();
    }
}

using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Shoots a thing on a line and pulls it back. A shot is over when it is home again.</summary>
public sealed class ShootingRetractableObjectController : ShootingObjectController
{
    /// <summary>Seconds.</summary>
    [Authored]
    private float m_RetractDuration = 0.25f;

    [Authored]
    private LineRenderer m_LineRenderer;

    /// <summary>The thing as it looks while it is home.</summary>
    [Authored]
    private SceneObject m_RetractableSkinnedRenderer;

    private Tween m_RetractSequence;
    private ShootableObject m_ShootableObject;

    public override bool CanMultiShoot => false;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_ShootableObject = ToDuplicate;
        m_ShootableObject.Transform.Position = ToShootFromAnchor.Position;
        m_ShootableObject.SceneObject.SetActive(!Alive(m_RetractableSkinnedRenderer));
    }

    public override void Dispose()
    {
        base.Dispose();
        m_RetractSequence?.Kill();
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (Alive(m_LineRenderer) && m_LineRenderer.ComponentEnabled)
        {
            m_LineRenderer.Points.Clear();
            m_LineRenderer.Points.Add(ToShootFromAnchor.Position);
            m_LineRenderer.Points.Add(m_ShootableObject.Transform.Position);
        }
    }

    protected override void CreateShootableItem()
    {
        if (!LaunchingItems.Contains(m_ShootableObject))
        {
            LaunchingItems.Add(m_ShootableObject);
        }
        m_ShootableObject.SceneObject.SetActive(true);
        IfAlive(m_RetractableSkinnedRenderer)?.SetActive(false);
        m_ShootableObject.Transform.Position = ToShootFromAnchor.Position;
        EnableLine(true);
    }

    protected override void OnArrived(ShootableBehavior target) => ArriveWithoutCompleting(target);

    protected override void OnTargetReached(ShootableObject shootableObject, ShootableBehavior target)
    {
        base.OnTargetReached(shootableObject, target);
        m_RetractSequence?.Kill();
        m_RetractSequence = Tweens.Sequence()
            .Append(m_ShootableObject.Transform.TweenLocalPosition(Vector3.Zero, m_RetractDuration))
            .Join(m_ShootableObject.Transform.TweenLocalRotation(Vector3.Zero, m_RetractDuration))
            .OnCompleted(OnRetracted);
    }

    private void OnRetracted()
    {
        EnableLine(false);
        if (Alive(m_RetractableSkinnedRenderer))
        {
            m_ShootableObject.SceneObject.SetActive(false);
            m_RetractableSkinnedRenderer.SetActive(true);
        }
        CompleteShooting();
    }

    private void EnableLine(bool isShown)
    {
        if (Alive(m_LineRenderer))
        {
            m_LineRenderer.ComponentEnabled = isShown;
        }
    }
}

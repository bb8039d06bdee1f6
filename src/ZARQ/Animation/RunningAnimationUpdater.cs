using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>Lets legs run as fast as a thing really moves.</summary>
public class RunningAnimationUpdater : AnimationUpdater
{
    /// <summary>At this speed the parameter is 1.</summary>
    [Authored]
    private float m_MaxSpeed = 1;

    [Authored]
    private string m_ParameterName = "RunSpeed";

    /// <summary>Added to the parameter, also for a thing that stands still.</summary>
    [Authored]
    private float _defaultMinimumParameterValue;

    private Transform m_Target;
    private Vector3 m_PreviousPosition;
    private bool _isActive;

    public float SpeedRatio { get; private set; }

    // Looks come and go while the thing runs.
    private bool IsActive => _isActive && Alive(m_Animator) && Alive(m_Target);

    public void Initialize(Transform target)
    {
        m_Target = target;
        _isActive = Alive(m_Animator) && Alive(target) && !string.IsNullOrEmpty(m_ParameterName) && m_MaxSpeed > 0;
    }

    public virtual void Dispose() => (m_Target, _isActive) = (null, false);

    public void ResetParameter(bool resetPosition = false)
    {
        if (!IsActive)
        {
            return;
        }
        m_Animator.SetFloat(m_ParameterName, 0);
        m_PreviousPosition = resetPosition ? m_Target.Position : m_PreviousPosition;
    }

    public override void UpdateAnimation(float deltaTime)
    {
        if (deltaTime <= 0 || !IsActive)
        {
            return;
        }
        var position = m_Target.Position;
        SpeedRatio = Maths.Clamp01(Vector3.Distance(position, m_PreviousPosition) / deltaTime / m_MaxSpeed) + _defaultMinimumParameterValue;
        m_Animator.SetFloat(m_ParameterName, SpeedRatio);
        m_PreviousPosition = position;
    }
}

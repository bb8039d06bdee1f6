/*
 * Gives hint signs their shared timings, scales and anchors, and the methods that derived signs
 * override. Show, Hide, DoShow and DoHide have empty bodies here, so showing starts no work unless
 * a derived class adds it.
 */
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A small sign above something, which turns to whoever looks.</summary>
public class BaseHintPopupController : WorldObjectBaseController
{
    public const float UP = 0.25f;
    public const float ON_FOOT_SCALE = 0.6f;
    public const float SCALE_DURATION = 0.4f;

    public static readonly Vector3 HIDE_SCALE_UP = new(1.75f, 1.75f, 1.75f);
    /// <summary>
    /// One full turn about Y in degrees. It ends facing the way it began, so it has to be animated
    /// as angles to be seen.
    /// </summary>
    public static readonly Vector3 ROTATION_360 = new(0, 360, 0);

    [Authored]
    protected bool _showOnInitialize;

    [Authored]
    protected float m_ValidHoverDuration = 0.5f;

    [Authored]
    protected float m_InvalidHoverDuration = 1;

    [Authored]
    protected float m_SpinTimerDuration = 2;

    [Authored]
    protected SceneObject m_Hint;

    /// <summary>Smaller for a pup on foot.</summary>
    [Authored]
    protected Transform m_ScaleAnchor;

    [Authored]
    protected ParticleEmitter m_StarSparkle;

    /// <summary>
    /// Constantly false and not virtual, so Show doesn't change it.
    /// </summary>
    public bool IsShown => false;

    public virtual bool ShowSparkleParticle => false;

    /// <summary>
    /// CharacterHintPopupController overrides this with its CanTrigger.
    /// </summary>
    public virtual bool IsPopupValid => true;

    public virtual void Show()
    {
    }

    public virtual void Hide(bool snap)
    {
    }

    protected virtual void DoShow()
    {
    }

    protected virtual void DoHide(bool snap)
    {
    }
}

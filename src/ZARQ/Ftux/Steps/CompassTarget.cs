using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using static ZARQ.Services.VFXService.eParticleType;

namespace ZARQ.Ftux;

/// <summary>The mark over the thing to which the needle on the pup points. The town has only one such mark: while somebody else uses it, none is shown here.</summary>
internal sealed class CompassTarget
{
    private SceneObject m_Marked;

    public void Show(Transform target)
    {
        if (m_Marked == target.SceneObject)
        {
            return;
        }
        Hide();
        m_Marked = target.SceneObject;
        if (Locator.Get<VFXService>() is { } effects && effects.ReserveParticles(COMPASS_TARGET, m_Marked))
        {
            effects.PlayParticleAnimation(COMPASS_TARGET);
            effects.PlayParticles(COMPASS_TARGET, target.Position, scale: Vector3.One);
        }
    }

    public void Hide()
    {
        // A destroyed thing still has the mark reserved.
        if ((object)m_Marked is not null && Locator.Get<VFXService>() is { } effects)
        {
            effects.StopParticles(COMPASS_TARGET, clear: true);
            effects.StopParticleAnimation(COMPASS_TARGET);
            effects.ReleaseParticles(COMPASS_TARGET, m_Marked);
        }
        m_Marked = null;
    }
}

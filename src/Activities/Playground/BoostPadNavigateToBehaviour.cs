using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A tap on a boost pad sends the pup over it, and the pad answers at once.</summary>
public sealed class BoostPadNavigateToBehaviour : NavigateToBehaviour
{
    /// <summary>The animator of the pad's model, which may be loaded later.</summary>
    [Authored]
    private Animator m_Animator;

    public override void OnNewVisualLoaded(SceneObject asset)
    {
        base.OnNewVisualLoaded(asset);
        m_Animator = asset.GetComponent<Animator>();
    }

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        IfAlive(m_Animator)?.SetTrigger("Touch");
    }
}

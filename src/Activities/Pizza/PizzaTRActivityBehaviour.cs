using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup eat a pizza close up, while one with the same sauce stays where it was made.</summary>
public class PizzaTRActivityBehaviour : TRActivityBehaviour
{
    /// <summary>Wears the sauce that the player has spread.</summary>
    [Authored, Needed]
    private Renderer m_FillingRenderer;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!Alive(Clone) || Clone.GetComponentInChildren<WorldObject>(includeInactive: true) is not { } copy)
        {
            return;
        }
        var sauce = IfAlive(m_FillingRenderer.Material)?.GetTexture(PizzaCloneBehaviour.PaintMap);
        copy.TryInitialize();
        copy.Context?.SetState("Clone");
        copy.GetBehaviour<PizzaCloneBehaviour>()?.SetRenderTexture(sauce);
    }
}

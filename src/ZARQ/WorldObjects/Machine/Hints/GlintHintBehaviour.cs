using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets a glint run over a thing from time to time, while that can be seen.</summary>
public class GlintHintBehaviour : HintBehaviour
{
    /// <summary>Empty for all visible parts of the object.</summary>
    [Authored]
    private List<MeshRenderer> m_Renderers = [];

    /// <summary>This object glints before others.</summary>
    [Authored]
    private bool m_IsHologram;

    public IReadOnlyList<MeshRenderer> Renderers => m_Renderers;

    public bool IsHologram => m_IsHologram;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (m_Renderers.Count == 0 && CurrentWorldObject is { } thing)
        {
            // Signs, bubbles and the like have no line round them.
            m_Renderers = thing.GetComponentsInChildren<MeshRenderer>().FindAll(static renderer => renderer.HasOutline);
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        AtEnd(DisableHint);
        if (Context is { IsVisible: true })
        {
            EnableHint();
        }
    }

    public override void OnVisible()
    {
        base.OnVisible();
        EnableHint();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        DisableHint();
    }

    public override void EnableHint() => Locator.Get<HintService>()?.OnGlintObjectVisible(this);

    public override void DisableHint() => Locator.Get<HintService>()?.OnGlintObjectHidden(this);

    public override void OnNewVisualLoaded(SceneObject asset)
    {
        base.OnNewVisualLoaded(asset);
        m_Renderers.AddRange(asset.GetComponentsInChildren<MeshRenderer>().FindAll(renderer => !m_Renderers.Contains(renderer)));
    }

    public override void OnVisualUnloading(SceneObject asset)
    {
        base.OnVisualUnloading(asset);
        m_Renderers.RemoveAll(asset.GetComponentsInChildren<MeshRenderer>().Contains);
    }
}

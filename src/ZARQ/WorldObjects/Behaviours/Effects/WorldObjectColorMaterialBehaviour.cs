/*
 * Has the MaterialDuplicator give the renderers materials of their own in Initialize, tweens the
 * colour of one of them on a trigger, and has the renderers reverted in Dispose. Without that
 * service Initialize picks no material, and a trigger has nothing to change.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Changes the colour of a thing slowly. Other things with the same material don't change.</summary>
public class WorldObjectColorMaterialBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<Renderer> m_Renderers = [];

    [Authored]
    protected Color m_ColorLerpTo;

    [Authored]
    protected float m_Duration = 1;

    private Material m_SharedMaterial;
    private Tween m_Tweener;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Tweener?.Kill();
        if (Locator.Get<MaterialDuplicator>() is not { } duplicator)
        {
            return;
        }
        foreach (var renderer in m_Renderers)
        {
            // Renderers that already have duplicates keep them, so they aren't copied a second
            // time.
            if (Alive(renderer) && !duplicator.IsRendererDuplicated(renderer))
            {
                duplicator.DuplicateRendererMaterials(renderer);
            }
        }
        // Read after duplicating, so that it finds the duplicate. This is the first living
        // material of the first living renderer, and the only one that is tweened.
        m_SharedMaterial = IfAlive(m_Renderers.Find(Alive))?.SharedMaterials.Find(Alive);
    }

    public override void Dispose()
    {
        // Stopped first, so that it doesn't write to a material that is being taken back.
        m_Tweener?.Kill();
        m_Renderers.ForEach(static renderer => Locator.Get<MaterialDuplicator>()?.RevertRenderer(renderer));
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_Tweener?.Kill();
        m_Tweener = IfAlive(m_SharedMaterial)?.TweenColor("_Color", m_ColorLerpTo, m_Duration);
    }
}

/*
 * Holds the renderers, the material and the duration of a sheen, 1.5 unless authored otherwise.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A sheen runs over something once.</summary>
public class RenderGlintBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<Renderer> _sheenRenderers = [];

    [Authored]
    protected Material _sheenMaterial;

    [Authored]
    protected float _sheenDuration = 1.5f;
}

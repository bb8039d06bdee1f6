using System.Collections.Generic;
using Engine.Drawing;

namespace ZARQ.VFX;

/// <summary>
/// Fades a thing of the town with its sparks and ropes while it stands before what a shot shows. <see cref="Shots.Foreground"/> adds
/// this component when it is first needed, also beside an <see cref="OcclusionFader"/> that fades the rest.
/// </summary>
public sealed class ForegroundFader : OcclusionFader
{
    protected internal override bool IsScenery => false;

    // No colliders are needed here: Foreground finds the thing by those of its own.
    protected override void OnFirstFrame()
    {
    }

    protected override void FindParts(List<Renderer> into)
    {
        SceneObject.GetComponentsInChildren(into);
        into.RemoveAll(part => part.GetComponentInParent<ForegroundFader>() != this || (part is MeshRenderer && part.GetComponentInParent<OcclusionFader>() is { IsScenery: true }));
    }
}

using System.Collections.Generic;
using Engine.Drawing;

namespace ZARQ.VFX;

/// <summary>
/// Lets a thing of the town give way to what a shot shows behind it, with its sparks and ropes. <see cref="Shots.Foreground"/> adds it when that
/// happens first, also beside an <see cref="OcclusionFader"/> that fades the rest.
/// </summary>
public sealed class ForegroundFader : OcclusionFader
{
    protected internal override bool IsScenery => false;

    // Nobody needs to find it: it is told when to fade.
    protected override void OnFirstFrame()
    {
    }

    protected override void FindParts(List<Renderer> into)
    {
        SceneObject.GetComponentsInChildren(into);
        into.RemoveAll(part => part.GetComponentInParent<ForegroundFader>() != this || (part is MeshRenderer && part.GetComponentInParent<OcclusionFader>() is { IsScenery: true }));
    }
}

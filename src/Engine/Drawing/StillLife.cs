using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Draws all that stands below it in one go, however many different things there are. They must not move, and are always
/// drawn as from near: for a street, not for a forest.
/// </summary>
public sealed class StillLife : SceneComponent
{
    private readonly List<MeshRenderer> _joined = [];
    private readonly List<SceneObject> _made = [];

    protected internal override void OnFirstFrame()
    {
        var coarse = GetComponentsInChildren<LodGroup>().SelectMany(static group => group.Levels.Skip(1)).SelectMany(static level => level.Renderers).ToHashSet();
        _joined.AddRange(GetComponentsInChildren<MeshRenderer>().Where(static renderer => renderer is not SkinnedRenderer && Alive(renderer.Mesh)));
        var parts = _joined.Where(renderer => !coarse.Contains(renderer))
            .SelectMany(static renderer => renderer.SharedMaterials.Select((material, part) => (Renderer: renderer, Material: material, Part: part)));
        foreach (var look in parts.GroupBy(static part => (part.Material, part.Renderer.HasOutline, part.Renderer.CastsShadows)).ToArray())
        {
            var joiner = new MeshJoiner();
            foreach (var (renderer, _, part) in look)
            {
                joiner.Add(renderer.Mesh!, part, Transform.Inverse * renderer.Transform.World);
            }
            var whole = new SceneObject(SceneObject.Name + " (joined)");
            whole.Transform.SetParent(Transform, keepWorldPose: false);
            var drawn = whole.AddComponent<MeshRenderer>();
            drawn.Mesh = joiner.ToMesh(SceneObject.Name);
            drawn.SharedMaterials.Add(look.Key.Material);
            (drawn.HasOutline, drawn.CastsShadows) = (look.Key.HasOutline, look.Key.CastsShadows);
            _made.Add(whole);
        }
        SetJoined(true);
    }

    protected internal override void OnDestroyed()
    {
        SetJoined(false);
        _made.ForEach(Destroy);
    }

    private void SetJoined(bool isJoined)
    {
        foreach (var renderer in _joined)
        {
            renderer.IsJoined = isJoined;
        }
    }
}

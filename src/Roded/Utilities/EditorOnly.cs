using Engine.Objects;

namespace Roded.Utilities;

/// <summary>Marks an object that only helps to build the scene. It is removed when the game runs.</summary>
public sealed class EditorOnly : SceneComponent
{
    protected override void OnCreated() => DestroyNow(SceneObject);
}

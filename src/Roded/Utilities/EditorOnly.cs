using Engine.Objects;

namespace Roded.Utilities;

/// <summary>Marks an object that only helps those who build the scene; it is gone when the game runs.</summary>
public sealed class EditorOnly : SceneComponent
{
    protected override void OnCreated() => DestroyNow(SceneObject);
}

using Engine.Objects;

namespace ZARQ.GameScene;

/// <summary>A lasting id for an object of a location, under which its state is saved.</summary>
public sealed class SceneInstanceID : SceneComponent
{
    [Authored]
    private string m_Guid = "";

    /// <summary>The object's own "id" as a rule.</summary>
    public string ID => m_Guid == "" ? SceneObject.StableId : m_Guid;
}

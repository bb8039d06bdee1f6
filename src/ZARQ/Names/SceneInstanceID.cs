using Engine.Objects;

namespace ZARQ.GameScene;

/// <summary>Names an object of a location for ever, so that what happened to it is found again in the save.</summary>
public sealed class SceneInstanceID : SceneComponent
{
    [Authored]
    private string m_Guid = "";

    /// <summary>The object's own "id" as a rule.</summary>
    public string ID => m_Guid == "" ? SceneObject.StableId : m_Guid;
}

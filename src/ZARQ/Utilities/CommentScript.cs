using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>A note on an object, for people who build the scene.</summary>
public sealed class CommentScript : SceneComponent
{
    public string m_Comment = "";
}

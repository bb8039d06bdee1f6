using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>A note on an object, for whoever builds its scene.</summary>
public sealed class CommentScript : SceneComponent
{
    public string m_Comment = "";
}

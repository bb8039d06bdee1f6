using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Content;

/// <summary>For types that keep something in content that their code holds in another shape.</summary>
public interface IContentHooks
{
    /// <summary>Before the fields are written to a file or copied.</summary>
    void BeforeWrite()
    {
    }

    /// <summary>After the fields were filled from a file or a copy, before any creation hook.</summary>
    void AfterRead()
    {
    }
}

/// <summary>For components that must know everything that content has written inside of them, not only directly.</summary>
public interface IPartHolder
{
    /// <summary>After its own fields were filled and before theirs are, in the order in which they are written.</summary>
    void HoldParts(IReadOnlyList<SceneComponent> parts);
}

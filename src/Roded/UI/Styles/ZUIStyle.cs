using Engine.Objects;
using Roded.Attributes;
using Roded.Patterns.Singleton;

namespace Roded.UI.Styles;

/// <summary>Names the style of all screens that have none of their own.</summary>
[ResourcePath("UI/ZUIStyle")]
public sealed class ZUIStyle : ScriptableSingleton<ZUIStyle>
{
    [Authored]
    private ZUIStyleResource _styleResource;

    public ZUIStyleResource Style => _styleResource;
}

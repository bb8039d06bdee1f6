using Engine.Assets;
using Engine.Objects;

namespace Roded.Projects;

/// <summary>Tells several builds of one game apart, where there are several.</summary>
public sealed class UniqueProjectIdentifier : DataAsset
{
    private const string ResourcePath = "ProjectNaming/UniqueProjectIdentifier";

    [Authored]
    private string _uniqueIdentifier = "";

    /// <summary>Can't change while the game runs.</summary>
    public string Identifier
    {
        get => _uniqueIdentifier ?? "";
        set
        {
        }
    }

    /// <summary>Empty when this build needs none.</summary>
    public static string GlobalIdentifier => Resources.Load<UniqueProjectIdentifier>(ResourcePath)?.Identifier ?? "";
}

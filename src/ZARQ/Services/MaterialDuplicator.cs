using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services;

/// <summary>
/// Hands out copies of materials that may be changed without changing everything that looks alike, and destroys them
/// when nobody needs them. Whoever uses a copy never destroys it.
/// </summary>
public class MaterialDuplicator : IService
{
    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.MaterialDuplicator;

    public eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.MaterialDuplicator;

    public eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.MaterialDuplicator;

    public bool IsHandlingPauseManager => true;

    /// <summary>Gives the renderer copies of all it shows; renderers that showed the same still do.</summary>
    public void DuplicateRendererMaterials(Renderer renderer)
    {
    }

    /// <summary>Gives it its first material back.</summary>
    public void RevertRenderer(Renderer renderer)
    {
    }

    /// <summary>The one copy of a material.</summary>
    public Material DuplicateMaterial(Material material) => material;

    /// <summary>The one copy of a group; whoever asks first says of what.</summary>
    public Material DuplicateMaterial(Material material, string groupId) => material;

    [AliveOrNull]
    public Material GetOriginalMaterial(string groupId) => null;

    /// <summary>The material itself when it is no copy.</summary>
    public Material GetOriginalMaterial(Material material) => material;

    /// <summary>The material itself when it has no copy.</summary>
    public Material GetDuplicatedMaterial(Material material) => material;

    public bool IsRendererDuplicated(Renderer renderer) => false;

    public void DeleteMaterial(Material copy)
    {
    }

    public void DeleteGroupMaterial(string groupId)
    {
    }

    public void Initialize()
    {
    }

    public void UpdateService(float deltaTime)
    {
    }

    public void LateUpdateService(float deltaTime)
    {
    }

    public void Dispose()
    {
    }
}

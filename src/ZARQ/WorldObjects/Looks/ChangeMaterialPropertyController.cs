using Engine.Drawing;

namespace ZARQ.WorldObjects;

/// <summary>Gives an object materials of its own, so that changing them changes nothing else.</summary>
public class ChangeMaterialPropertyController : WorldObjectBaseController
{
    public Material DuplicateRendererMaterials(Renderer renderer) => null;
}

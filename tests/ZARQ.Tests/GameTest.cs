using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Tests;
using ZARQ.Worlds;

namespace ZARQ.Tests;

/// <summary>The engine runs with the game's layers, and the start hooks of framework and game have been called.</summary>
public abstract class GameTest : EngineTest
{
    protected GameTest() : base([.. GameAssemblies.All])
        => Layers.SetNames(
        [
            "Default", "", "IgnoreRaycast", "", "", "", "", "", LayerConstants.LayerNames.OBSTACLES, LayerConstants.LayerNames.TERRAIN,
            LayerConstants.LayerNames.COLLISION_DETECTION, LayerConstants.LayerNames.DETECTION, LayerConstants.LayerNames.VEHICLE,
        ]);

    protected static BoxCollider MakeBox(string name, string layer, Vector3 at, Vector3 size)
    {
        var box = Make<BoxCollider>(name);
        box.SceneObject.Layer = Layers.NumberOf(layer);
        box.Transform.Position = at;
        box.Size = size;
        return box;
    }
}

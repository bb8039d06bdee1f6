using Engine.Objects;
using Roded.Procedural.StagedParametric;
using Tiles;
using ZARQ.Utilities;

namespace ZARQ.Debugging;

/// <summary>Shows developers the results of the ground generators: ./play --scene Yard.</summary>
public sealed class GeneratorYard : SceneComponent
{
    [Authored]
    private World _world;

    [Authored]
    private TerrainBuilder _builder;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        SimulationTimeDisplay.StartRecording();
        _world.Create();
        foreach (var quad in _world.SceneObject.GetComponentsInChildren<SetQuad>())
        {
            quad.UpdateMesh(updateNeighbours: false);
        }
        _builder.GenerateMap();
        SimulationTimeDisplay.StopRecording(printToConsole: false, titleMsg: null);
    }
}

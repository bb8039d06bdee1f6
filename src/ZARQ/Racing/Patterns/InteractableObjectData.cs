/*
 * Finds the WorldObject of a pooled object once, in Initialize, and passes resets and disposal on
 * to it while it is alive.
 */
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.PatternGeneration;

/// <summary>A thing of a pool that has states.</summary>
public class InteractableObjectData : ObjectData
{
    private WorldObject _worldObject;

    [AliveOrNull]
    public WorldObject WorldObjectData => IfAlive(_worldObject);

    public override void Reset() => WorldObjectData?.Context?.StartContext();

    public override void Initialize(SceneObject patternObject)
    {
        base.Initialize(patternObject);
        // Without such a component, Reset and the disposal call do nothing.
        _worldObject = patternObject.GetComponent<WorldObject>();
    }

    public override void Dispose()
    {
        WorldObjectData?.Dispose();
        _worldObject = null;
    }
}

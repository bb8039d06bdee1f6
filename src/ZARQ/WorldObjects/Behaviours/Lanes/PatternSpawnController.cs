/*
 * Passes the life of its object on to the pattern generator: Initialize opens it, UpdateController
 * turns its patterns and Dispose empties it. Patterns come only from calls to LoadPattern, which
 * this class doesn't make.
 */
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.PatternGeneration;

/// <summary>Starts and ends a generator of patterns together with its object.</summary>
public class PatternSpawnController : WorldObjectBaseController
{
    [Authored]
    private SimplePatternGenerator _simplePatternGenerator;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        IfAlive(_simplePatternGenerator)?.Initialize();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        IfAlive(_simplePatternGenerator)?.UpdatePattern(deltaTime);
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(_simplePatternGenerator)?.Dispose();
    }

    /// <summary>
    /// Takes away one pattern per call, the oldest; with none left, nothing happens.
    /// </summary>
    public void DestroyObject() => IfAlive(_simplePatternGenerator)?.DestroyPattern();
}

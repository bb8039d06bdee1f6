using System.Threading;

namespace Engine.Objects;

/// <summary>
/// The base of all objects that the engine makes and destroys: scene objects, components, data assets, meshes, sounds. A
/// destroyed object counts as missing at once, for all references to it: use <see cref="Life.Alive(object)"/>.
/// </summary>
public abstract class EngineObject
{
    private static int s_lastId;

    private bool _destroyed;
    private bool _doomed;

    /// <summary>Unique for the run.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref s_lastId);

    /// <summary>Destroyed itself, or about to go together with a parent.</summary>
    internal bool IsMissing => _destroyed | _doomed;

    internal bool IsDestroyRequested => _destroyed;

    internal void MarkDestroyed() => _destroyed = true;

    /// <summary>Goes with its parent, unless it is moved away before the end of the frame.</summary>
    internal void MarkDoomed(bool doomed) => _doomed = doomed;

    /// <summary>Runs when the object is really destroyed, after it started to count as missing.</summary>
    internal virtual void OnEnd()
    {
    }
}

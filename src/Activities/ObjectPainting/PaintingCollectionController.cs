using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Several things to paint. It triggers something when all of them are painted.</summary>
public class PaintingCollectionController : WorldObjectBaseController
{
    [Authored]
    private WorldObjectBehavior _triggerOnAllPaintingCompleted;

    private readonly List<ObjectPaintingActivityController> _paintingControllers = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        // One of them may be this object itself, which nobody finds by its tag yet.
        if (IfAlive(worldObject)?.GetController<ObjectPaintingActivityController>() is { } own)
        {
            RegisterController(own);
        }
    }

    public void RegisterController(ObjectPaintingActivityController activity)
    {
        if (!_paintingControllers.Contains(activity))
        {
            _paintingControllers.Add(activity);
        }
    }

    public void UnregisterController(ObjectPaintingActivityController activity) => _paintingControllers.Remove(activity);

    public void OnPaintingCompleted()
    {
        if (_paintingControllers.TrueForAll(static one => one.IsPainted || one.IsFullyPainted))
        {
            IfAlive(_triggerOnAllPaintingCompleted)?.TriggerBehavior();
        }
    }
}

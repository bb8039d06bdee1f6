using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Finds the line that is followed: the one that content names, or the one of the looks that are loaded.</summary>
internal sealed class FoundTracable
{
    private VisualController _visuals;

    [AliveOrNull]
    public TracableObject Object { get; private set; }

    public void Find(WorldObject worldObject, bool isDynamic, TracableObject named)
    {
        Object = IfAlive(named);
        _visuals = isDynamic ? IfAlive(worldObject)?.GetController<VisualController>() : null;
        if (Alive(_visuals))
        {
            _visuals.OnAssetInitialized += OnAssetInitialized;
            _visuals.OnAssetPreRelease += OnAssetPreRelease;
        }
    }

    public void Drop()
    {
        IfAlive(Object)?.KillFillTween();
        if (Alive(_visuals))
        {
            _visuals.OnAssetInitialized -= OnAssetInitialized;
            _visuals.OnAssetPreRelease -= OnAssetPreRelease;
        }
        (_visuals, Object) = (null, null);
    }

    private void OnAssetInitialized(SceneObject asset)
    {
        if (IfAlive(asset)?.GetComponent<AssetVisual>()?.GetAllAssetsOfBaseType<TracableObject>() is { Count: > 0 } found)
        {
            Object = found[0];
        }
    }

    private void OnAssetPreRelease(SceneObject asset)
    {
        if (Alive(Object) && Object.Transform.IsChildOf(asset.Transform))
        {
            Object = null;
        }
    }
}

/// <summary>Wipes the line that a finger has followed.</summary>
public class TracableObjectBehaviour : SelfTriggeringBehavior
{
    /// <summary>Whether the line loads with the object's model.</summary>
    [Authored]
    private bool _hasDynamicTracable;

    [Authored]
    private TracableObject _tracableObject;

    [Authored]
    private bool _resetTracableOnTrigger = true;

    private readonly FoundTracable _found = new();

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _found.Find(CurrentWorldObject, _hasDynamicTracable, _tracableObject);
    }

    public override void Dispose()
    {
        _found.Drop();
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_resetTracableOnTrigger)
        {
            IfAlive(_found.Object)?.ResetObject();
        }
    }
}

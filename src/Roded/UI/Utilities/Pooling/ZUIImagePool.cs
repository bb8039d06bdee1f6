using Engine.Objects;
using Roded.Patterns.Pooling;

namespace Roded.UI.Utilities.Pooling;

/// <summary>Lends pictures.</summary>
public sealed class ZUIImagePool : SceneObjectPool
{
    [Authored]
    private bool _preserveAspect = true;

    [Authored]
    private bool _raycastTarget;

    [Authored]
    private float _fillInterval = 0.1f;

    [Authored]
    private int _fillCount;

    [Authored]
    private string _instanceName = "Image";

    protected override void OnCreated()
    {
        base.OnCreated();
        ActionOnCreate += OnObjectCreated;
        TemporalFill(_fillCount, _fillCount > 0 ? _fillInterval : 0);
    }

    protected override void OnDestroyed()
    {
        ActionOnCreate -= OnObjectCreated;
        base.OnDestroyed();
    }

    private void OnObjectCreated(SceneObject made)
    {
        made.Name = _instanceName;
        var image = made.AddComponent<ZUIImage>();
        image.KeepsAspect = _preserveAspect;
        image.IsTouchTarget = _raycastTarget;
    }
}

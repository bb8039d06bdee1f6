/*
 * Completes pooled objects when the base pool raises ActionOnCreate: OnObjectCreated names the
 * object, has the subclass attach a graphic through AddGraphic, and sets whether that graphic
 * takes touches.
 */
using Engine.Objects;
using Roded.Patterns.Pooling;

namespace Roded.UI.Utilities.Pooling;

/// <summary>Lends things for a canvas, made in small portions before they are needed.</summary>
public abstract class ZUIPool : SceneObjectPool
{
    [Authored]
    private bool _raycastTarget;

    [Authored]
    private float _fillInterval = 0.1f;

    [Authored]
    private int _fillCount;

    [Authored]
    private string _instanceName;

    protected ZUIPool(string instanceName) => _instanceName = instanceName;

    /// <summary>What a new object shows.</summary>
    protected abstract Engine.Screen.Graphic AddGraphic(SceneObject made);

    protected override void OnCreated()
    {
        base.OnCreated();
        // Must come before the fill starts, or objects made by it could miss their name and
        // graphic.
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
        // AddGraphic must not return null, since its result is used at once.
        AddGraphic(made).IsTouchTarget = _raycastTarget;
    }
}

/*
 * Shows one of two materials and passes the start of a touch on to a single callback. A touch
 * component is registered on creation and unregistered on destruction. A tap alone does not change
 * the look: whoever handles it has to call SetButtonState.
 */
using Engine.Drawing;
using Engine.Objects;
using Roded.Touches;

namespace Roded.Gameplay.Tracks;

/// <summary>A button in the world that shows whether a path is open. Its owner handles the touches.</summary>
public class TrackHandlerButton : SceneComponent, ITouchable
{
    public delegate void OnButtonTapped(TrackHandlerButton sender);

    /// <summary>
    /// A plain delegate, not an event: assigning it replaces the handler set before.
    /// </summary>
    [NotAuthored]
    public OnButtonTapped OnButtonTaped;

    public Renderer Renderer;
    public Material EnabledMaterial;
    public Material DisabledMaterial;

    private TouchableComponent _touchComponent;

    public void SetButtonState(bool isEnabled)
    {
        var shown = isEnabled ? EnabledMaterial : DisabledMaterial;
        // Without a live renderer or material the old look stays.
        if (Alive(Renderer) && Alive(shown))
        {
            Renderer.SharedMaterials = [shown];
        }
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        OnButtonTaped?.Invoke(this);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (_touchComponent is null)
        {
            TouchManager.PrewarmInstance();
            _touchComponent = new TouchableComponent(this);
            _touchComponent.TouchHandler.HandleMultipleTouch = true;
            _touchComponent.RegisterTouchComponent(TouchPriority.Medium);
        }
    }

    protected override void OnDestroyed()
    {
        // Unregistering needs the reference, so it comes before the fields are cleared.
        _touchComponent?.UnregisterTouchComponent();
        (_touchComponent, OnButtonTaped) = (null, null);
        base.OnDestroyed();
    }
}

/*
 * Runs the derived class's UpdateNavigationLinks once in Initialize and again at each
 * LayoutCompleted or Rebuilt of the events given to it. If no live events have been given by the
 * first frame, OnFirstFrame takes the component of its own object, adding one if needed.
 * OnDestroyed detaches both handlers, so the events don't call a destroyed object.
 */
using Engine.Objects;
using Roded.Extensions;
using Roded.UI.Utilities;

namespace Roded.UI.Navigation;

/// <summary>Links the controls of a screen anew whenever the screen was laid out.</summary>
public abstract class NavigationLayout : SceneComponent
{
    protected CanvasElementEvents CanvasElementEvents { get; private set; }

    public abstract void UpdateNavigationLinks();

    public void Initialize(CanvasElementEvents events)
    {
        CanvasElementEvents = events;
        UpdateNavigationLinks();
        if (Alive(events))
        {
            events.LayoutCompleted += UpdateNavigationLinks;
            events.Rebuilt += UpdateNavigationLinks;
        }
    }

    // Unless somebody has done so with other events.
    protected override void OnFirstFrame()
    {
        if (!Alive(CanvasElementEvents))
        {
            Initialize(SceneObject.GetOrAddComponent<CanvasElementEvents>());
        }
    }

    protected override void OnDestroyed()
    {
        if (Alive(CanvasElementEvents))
        {
            CanvasElementEvents.LayoutCompleted -= UpdateNavigationLinks;
            CanvasElementEvents.Rebuilt -= UpdateNavigationLinks;
        }
    }
}

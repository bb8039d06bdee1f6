using Engine.Objects;
using Roded.UI.Scrollers;

namespace ZARQ.WorldMap;

/// <summary>The strip over the cards; a finger on it may be kept from the globe.</summary>
public class LocationTrayScrollTouchController : ScrollTouchController
{
    [Authored]
    private bool m_SwallowsTouch;

    protected override void RegisterTouchComponent()
    {
        base.RegisterTouchComponent();
        TouchComponent.TouchHandler.SwallowsTouches = m_SwallowsTouch;
    }
}

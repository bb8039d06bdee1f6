using ZARQ.WorldObjects;

namespace ZARQ.Touches;

/// <summary>Hands the touches of a world object to the state it is in.</summary>
public class WorldObjectTouchReceiver : BaseTouchHandler
{
    protected WorldObjectContext m_Context;

    public virtual void Initialize(WorldObjectContext context)
    {
    }

    /// <summary>A finger on the way to somewhere touched it, too.</summary>
    public void OnNavigationTouched()
    {
    }
}

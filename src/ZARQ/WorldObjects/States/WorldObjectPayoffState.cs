namespace ZARQ.WorldObjects;

/// <summary>Lasts until everything is paid out.</summary>
public class WorldObjectPayoffState : WorldObjectState
{
    public bool HasPendingPayoffs => false;

    public void OnPayoffBehaviourDone(WorldObjectPayoffBehaviour payoffBehaviour)
    {
    }
}
